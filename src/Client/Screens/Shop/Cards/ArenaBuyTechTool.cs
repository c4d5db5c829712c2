using Vantorel.Engine;

namespace Vorrak;

/// <summary>Sells a card of the day: one, or as many as it needs to rise.</summary>
public sealed class ArenaBuyTechTool : ToolBase
{
    readonly int techCode;
    PriceGuard guard;

    /// <summary>How many the button for several sells, also when midnight has filled the shelf anew.</summary>
    int offered;

    public ArenaBuyTechTool(MapView? view, int techCode) : base(view)
    {
        this.techCode = techCode;
        HasForm<UIFormBuyTech>(SetupForm, modal: true);
    }

    static RulesContext Rules => RulesContext.Client;

    int Left => Rules.Model.Ours.CardOnSale($"{techCode}").Count;

    /// <summary>What the card lacks for the next level that it can't reach yet, as far as there are so many.</summary>
    int Several
    {
        get
        {
            var missing = -Rules.Cards.GetCardsCountFromOurWorld(techCode);
            for (var level = Math.Max(1, Rules.Cards.GetCardLevelFromOurWorld(techCode)); missing <= 1; level++)
            {
                if (Rules.Cards.GetCardItem(techCode, level) is not { LevelMaxed: false } card)
                    break;
                missing += card.UpgradeMaterialCount;
            }
            return Math.Min(missing, Left);
        }
    }

    public bool CanNotBuyAnymore() => Several < 1;

    public static CostValueType GetCardsCost(int code, int cardsCount)
    {
        var purchase = new VorrakBuyTechAction(Rules, code, cardsCount);
        purchase.TryOut();
        return new(purchase.MineralsNeeded, ResourceType.minerals);
    }

    void SetupForm(UIFormBuyTech form)
    {
        guard.Close();
        Subscribe(form.CloseEvent, () => Destroy());
        Subscribe(form.BuyOneCardClickedEvent, () => Buy(form, 1));
        Subscribe(form.BuySomeCardsClickedEvent, () => Buy(form, offered));
        Subscribe(form.BuyCardsAnimationCompletedEvent, () => GoOn(form));
        Subscribe(form.CardClickedEvent,
            () => Open(new CardInfoTool(View, techCode, Math.Max(1, Rules.Cards.GetCardLevelFromOurWorld(techCode)))));
        var card = Rules.Cards.GetCardItem(techCode, 1);
        form.Title.text = L10N.GetCardName(StringUtils.TextForm(techCode), card?.Name);
        form.SetIcon(techCode, !string.IsNullOrEmpty(card?.Slot), card?.Rarity ?? RarityType.Common);
        ShowCounters(form);
        ShowProgress(form);
    }

    void ShowCounters(UIFormBuyTech form)
    {
        offered = Several;
        form.SetByOneCardValues(1, GetCardsCost(techCode, 1));
        form.SetBuySomeCardsValues(offered, GetCardsCost(techCode, offered));
        form.SetCardsLeftValue(Left);
    }

    void ShowProgress(UIFormBuyTech form)
    {
        var card = PresetManager.Instance.GetCardItem(techCode)!;
        form.SetProgressValue((int)card.ProgressValue, (int)card.MaxProgress);
    }

    void Buy(UIFormBuyTech form, int count)
    {
        if (guard.Stops())
            return;
        if (CanNotBuyAnymore() || count > Left)
        {
            // Either the last one is just leaving, or midnight has taken cards from the shelf.
            if (!form.PlayCardsAnimationIsRunning)
            {
                ShowMessage(GlobalConstants.ShopStrings.PriceHasChanged);
                Destroy();
            }
            return;
        }
        var purchase = new VorrakBuyTechAction(Rules, techCode, count);
        this.ExecuteActionWithChecksAndPrompts(purchase, _ =>
        {
            if (!form.Alive())
                return;
            if (!CanNotBuyAnymore())
                ShowCounters(form);
            // Under his hand stands another price now. Single cards go on as fast as he taps.
            if (count > 1)
                guard.Close();
            // What is paid for is counted when it has been seen.
            if (!CardPresentation.Show(this, techCode, purchase, form.GetCardDiscoveredPosition(), GoOnAfterPresentation))
                form.PlayBuyCardsAnimation(count);
        });

        // Whoever taps the card away may tap once too often.
        void GoOnAfterPresentation()
        {
            guard.Close();
            GoOn(form);
        }
    }

    void GoOn(UIFormBuyTech form)
    {
        if (CanNotBuyAnymore())
            Destroy();
        else if (form.Alive())
            ShowProgress(form);
    }
}

/*
 * Shows a bundle whose crate may hold a card the player lacks. Show draws on two sources: price,
 * amount and outfit come from the linked bundle; chance, end time, crate and card from the offer
 * itself. The buttons only raise static actions with the widget as argument, so the buying is left
 * to the subscribers.
 */
using Vantorel.Engine;
using static Vantorel.GlobalConstants;

namespace Vantorel;

/// <summary>"No hard feelings": a card that the player has run down and lacks, in a crate that comes with a Glint pack.</summary>
public sealed class UIEpicCardOfferWidget : UIOfferWidget<EpicCardOfferData>
{
    public WzText OfferTitle = null!, RedminCounter = null!, ChanceText = null!, PackName = null!;
    public UICardPicture Card = null!;
    public UIRenderer3D Renderer = null!;
    public Image SkinIcon = null!;

    public static readonly UIAction<UIEpicCardOfferWidget> OnItemClickEvent = new(), OnPackInfoClickEvent = new(), OnCardInfoClickEvent = new();

    // Called by the buttons

    public void OnItemClick() => InvokeUIAction(OnItemClickEvent, this);

    public void OnPackInfoClick() => InvokeUIAction(OnPackInfoClickEvent, this);

    public void OnCardInfoClick() => InvokeUIAction(OnCardInfoClickEvent, this);

    protected override void Show(EpicCardOfferData data)
    {
        // Without its bundle there is no price or amount to write, so the widget keeps whatever it
        // showed before, timer included.
        if (data.LinkedData is not { } pack)
            return;
        OfferTitle.text = L10N.GetLocalizedOrInputValue(string.Format(EpicCardOfferNamePrefixFormat, data.OfferCode));
        CostText.text = ShopPrices.Of(pack.Cost, pack.LocalizedCost);
        RedminCounter.text = L10N.Format(ShopStrings.RedminCounterText, [L10N.ToDigitNumber(pack.Amount)]);
        ChanceText.text = L10N.Format(ShopStrings.ChanceText, [data.Chance]);
        ShowTimer(data.Till);
        ShopBundles.ShowOutfit(SkinIcon, pack.SkinId);
        PackName.text = Packs.Instance.GetPackName(data.ChestCode, withArena: false);
        ShopCrates.Show(Renderer, data.ChestCode);
        Card.Show(data.CardCode);
    }
}

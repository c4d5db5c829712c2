using Vantorel.Engine;
using ButtonsVisibility = Vorrak.UIFormCardInfo.ButtonsVisibility;
using UseButton = Vorrak.CardInfoTool.UseChangeButtonMode;
using Words = Vantorel.GlobalConstants.InfoAboutArenaStrings;

namespace Vorrak;

/// <summary>The page about one arena. Its crates and cards can be looked at, and a card that the player has can go into his deck at once.</summary>
public sealed class InfoAboutArenaTool : ToolBase
{
    // Where a card waits for its place, from the middle of the upper edge
    static readonly System.Numerics.Vector2 MOVE_SELECTED_FOR_REPLACE_ITEM_POSITION = new(0, -240);

    // The parts of the page that the tabs go to, from its top down
    static readonly string[] TabParts = ["CardsLayout", "RewardLayout"];

    UIReplaceCardInPresetWidget? places;

    public InfoAboutArenaTool(MapView? view, int arena_code) : base(view)
    {
        var arena = InfoAboutArenaData.Of(arena_code);
        HasWindow<UIInfoAboutArenaContentWidget>(new UWData { TabButtons = [Tab(Words.CardUnlocksText), Tab(Words.BattleRewardText)] }, (page, window) =>
        {
            window.SetFormTitle(arena.ArenaName);
            page.RefreshBase(arena);
            window.TabIndex = 0;
            Subscribe(window.TabButtonClickedEvent, tab =>
            {
                window.TabIndex = tab;
                page.ScrollTo(TabParts[tab]);
            });
            Subscribe(window.OnFormCanvasEnableChangedEvent, page.OnFormCanvasEnableChanged);
            Subscribe(page.CardWidgetClickedEvent, ShowCard);
            Subscribe(page.RewardWidgetClickedEvent, ShowCrate);
            ShowUIForm<UIFormInvariantContent>();
        });
        // It lies over the window, so it comes after it.
        HasForm<UIFormInvariantContent>(form =>
        {
            places = form.Contents.Get<UIReplaceCardInPresetWidget>();
            places?.MoveSelectedWidgetTargetPosition = MOVE_SELECTED_FOR_REPLACE_ITEM_POSITION;
            OfferPlaces();
        }, shown: false);
    }

    /// <summary>The cards that the player has, and that are not in his deck.</summary>
    public static List<CardItem> GetAvailableCardDataExeptActiveDeckAndUnavailable()
    {
        var deck = PresetManager.Instance.GetTechsForPresetNew(PresetManager.Instance.GetSelectedOrActivePreset());
        return PresetManager.Instance.GetAllFoundCards().FindAll(card => !PresetManager.ContainsItemInPresetByCode(deck, card.Code));
    }

    /// <summary>Tells the player, for a card that he can't have yet, from which arena on he can.</summary>
    public static bool IsStillFarAway(CardConfig card)
    {
        var rules = RulesContext.Client;
        if (!rules.Cards.IsUnavailableForOurCurrentArena(card))
            return false;
        if (rules.Config.Value<JsonMap>("vorrak_arenas", $"{card.Arena}") is { } arena)
            App.get.ShowMessage(L10N.Format(GlobalConstants.DialogStrings.AvailableForArenaFormat, [L10N.GetArenaName($"{card.Arena}", arena.Get("Name", ""))]),
                MessageDetailsType.Critical);
        return true;
    }

    protected override void End()
    {
        if (places.Alive())
            places.StopChooseLogicAndClearData();
    }

    static UWData.TabButtonSetup Tab(string text) => new() { Text = text, Sound = SoundTags.Switcher };

    void ShowCrate(UIArenaRewardInfoWidget widget)
    {
        if (widget.Data is not { } crate)
            return;
        var at = UICamera.get.Camera.ToScreen(widget.Object.Position);
        Open(new ArenaPackInfoTool(View, PackOpenModeType.NoOptionalButton, crate.code, packId: "", new(at.X, at.Y)));
    }

    void ShowCard(UIProfileCardWidget widget)
    {
        var (code, level) = (widget.Data.Code, widget.Data.Level);
        if (RulesContext.Client.Cards.GetCardItem(code, level) is not { } card || IsStillFarAway(card))
            return;
        var canBeUsed = GetAvailableCardDataExeptActiveDeckAndUnavailable().Exists(one => one.Code == code);
        Open(new CardInfoTool(View, code, level, useChangeCardAction: () => AskForPlace(widget), useButton: UseButton.Use,
            showUseUpgradeButtons: canBeUsed ? ButtonsVisibility.UseChange : ButtonsVisibility.None, dontShowProgress: true));
    }

    void AskForPlace(UIProfileCardWidget widget)
    {
        if (IsDestroying || !places.Alive() || !widget.Alive())
            return;
        var card = PresetManager.Instance.GetCardItem(widget.Data.Code);
        places.ShowReplaceItemDialog(card, widget.Object.Position, madeRoom =>
        {
            var preset = PresetManager.Instance.GetSelectedOrActivePreset();
            PresetManager.Instance.SaveChosenItemToDeck(madeRoom, card, preset, PresetManager.Instance.GetTechsForPresetNew(preset));
            OfferPlaces();
        }, () => ShowShadow(true), () => ShowShadow(false));
    }

    void ShowShadow(bool show) => GetForm<UIFormInvariantContent>()?.ShowHideBackInstantly(show);

    void OfferPlaces() => places?.Refresh(new()
    {
        Compact = true,
        DataList = PresetManager.Instance.GetActiveDeckCardsData(onlyDeckCards: true, onlyHeroicCards: false),
        HeroicDataList = PresetManager.Instance.GetActiveDeckCardsData(onlyDeckCards: false, onlyHeroicCards: true),
    });
}

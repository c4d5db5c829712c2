using Vantorel.Engine;
using State = Vorrak.CardItemWidgetState;

namespace Vorrak;

/// <summary>Cards as lists show them: each state, then each kind of place.</summary>
sealed class CardItemsShot : ScreenShot
{
    public override string Name => "cards";

    public override (int Width, int Height) Size => (640, 1040);

    protected override void Show()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "new");
        var sheet = Scene.Tagged(UIFormManager.MAIN_CANVAS)!;
        Place<UICardItemWidget>(0, 0, 150009, State.Normal, held: 3);
        Place<UICardItemWidget>(1, 0, 150005, State.IsInDeck, held: 60);
        Place<UICardItemWidget>(2, 0, 150014, State.Grayscaled, held: 2);
        Place<UICardItemWidget>(3, 0, 150010, State.Locked, held: 0);
        Place<UICardItemWidget>(0, 1, 150036, State.Unavailable, held: 0);
        Place<UICardItemWidget>(1, 1, 0, State.Empty, held: 0);
        Place<UICardItemWidget>(2, 1, 150012, State.Normal, held: 2, CardItem.VisualMode.Compact);
        Place<UICardItemWidget>(3, 1, 155003, State.Normal, held: 1);
        Place<UICardInPresetItemWidget>(0, 2, 150009, State.Normal, held: 3);
        Place<UICardInPresetItemWidget>(1, 2, 150005, State.Normal, held: 60);
        Place<UICardInPresetItemWidget>(2, 2, 0, State.Empty, held: 0);
        Place<UICardToChangeItemWidget>(3, 2, 155006, State.Grayscaled, held: 3);
        Place<UICardInPresetItemFullWidget>(0, 3, 150036, State.Normal, held: 2000);
        Place<UICardInPresetItemFullWidget>(1.5f, 3, 150010, State.Normal, held: 3);

        void Place<T>(float column, int row, int code, State state, int held, CardItem.VisualMode mode = CardItem.VisualMode.Normal) where T : UICardItemWidget
        {
            var card = code == 0 ? new CardItem(rules) : rules.Presets.GetCardItem(code);
            (card.State, card.Mode, card.ProgressValue, card.Level) = (state, mode, held, Math.Max(card.Level, 1));
            var placed = ArenaObjectsPool.get.request_object(typeof(T).Name)!;
            placed.SetParent(sheet, keepWorld: false);
            var widget = placed.Get<T>()!;
            widget.Refresh(card, forceRefreshAll: false);
            widget.rectTransform.AnchorMin = widget.rectTransform.AnchorMax = new(0.5f, 1);
            widget.rectTransform.Pivot = new(0, 1);
            widget.rectTransform.AnchoredPosition = new(-290 + column * 146, -20 - row * 238);
        }
    }
}

/// <summary>The portraits of all cards, in the order of the configuration: who looks like whom, and who has none yet.</summary>
sealed class PortraitsSheet : ScreenShot
{
    const int Rows = 6;
    const float Width = 1610, Wide = 122, High = 157, Top = 14;

    public override string Name => "portraits";

    public override (int Width, int Height) Size => ((int)Width, 960);

    protected override void Show()
    {
        var cards = SharedBattleTables.Cards.All.Where(card => !card.NotInUse).ToList();
        var columns = (cards.Count + Rows - 1) / Rows;
        var scale = Math.Min(1, Width / (columns * Wide));
        for (var i = 0; i < cards.Count; i++)
        {
            var shown = Resources.Load<SceneObject>("CardPortrait")!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
            shown.Active = true;
            shown.LocalScale = new(scale);
            shown.GetBelow<UICardPicture>()!.Show(cards[i].CardCode);
            var place = shown.Get<UIRect>()!;
            place.AnchorMin = place.AnchorMax = place.Pivot = new(0.5f, 1);
            place.AnchoredPosition = new((i % columns - (columns - 1) / 2f) * Wide * scale, -High * (i / columns) - Top);
        }
    }
}

/// <summary>The page of a card. That of Deckhands, who can be raised, unless told.</summary>
sealed class CardPageShot : ScreenShot
{
    public int Card = 150009;

    public override string Name => "screen-card";

    protected override void Show()
    {
        if (SharedBattleTables.Cards.GetCardItem(Card, 1) == null)
            throw new VerbException($"There is no card {Card}. See content/config/battle/cards.json");
        ResourcesBarShot.OpenBar("new");
        new CardInfoTool(null, Card, 1, useButton: CardInfoTool.UseChangeButtonMode.Change, showUseUpgradeButtons: UIFormCardInfo.ButtonsVisibility.All)
            .SetupTool();
    }
}

/// <summary>The Brass for the next level is missing.</summary>
sealed class CardTooDearShot : ScreenShot
{
    public override string Name => "screen-card-dear";

    protected override void Show()
    {
        var bar = ResourcesBarShot.OpenBar("new");
        var (world, code) = (LibModel.Instance.our_world!, 150009);
        world.Map("vx_techs")!.Map($"{code}")!["count"] = 8;
        world.Map("user")!.Map("stats")!["minerals"] = 3;
        bar.StatsChangedHandler();
        new CardInfoTool(null, code, 1, showUseUpgradeButtons: UIFormCardInfo.ButtonsVisibility.Upgrade).SetupTool();
    }
}

/// <summary>Deckhands are raised: the button is pressed after a second.</summary>
sealed class CardRaisingShot : ScreenShot
{
    public override string Name => "screen-card-raised";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar("new");
        var (model, code) = (LibModel.Instance, 150009);
        model.our_world!.Map("vx_techs")!.Map($"{code}")!["count"] = 8;
        var page = new CardInfoTool(null, code, 1, showUseUpgradeButtons: UIFormCardInfo.ButtonsVisibility.Upgrade);
        page.SetupTool();
        wzTimer.Wait(1, () => page.GetForm<UIFormCardInfo>()!.UpgradeButon.OnPointerClick(null));
    }
}

/// <summary>Granny Moth tells about her Moths.</summary>
sealed class CardRowsShot : ScreenShot
{
    public override string Name => "screen-card-moths";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar("new");
        var page = new CardInfoTool(null, 150008, 1);
        page.SetupTool();
        wzTimer.Wait(1, () => page.GetForm<UIFormCardInfo>()!.Properties.Find(row => row.Data?.PopupInfoData != null)!.InfoButton!.OnPointerClick(null));
    }
}

/// <summary>The model alone</summary>
sealed class CardModelShot : ScreenShot
{
    public override string Name => "screen-card-model";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar("new");
        var page = new CardInfoTool(null, 150036, 1);
        page.SetupTool();
        wzTimer.Wait(1, () => page.GetForm<UIFormCardInfo>()!.ShowRendererButton.OnPointerClick(null));
    }
}

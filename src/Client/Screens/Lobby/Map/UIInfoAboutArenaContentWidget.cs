namespace Vantorel;

/// <summary>The page about an arena, in the window that shows it.</summary>
public sealed class UIInfoAboutArenaContentWidget : UIScrollItem<InfoAboutArenaData>
{
    public readonly UIAction<Vorrak.UIArenaRewardInfoWidget> RewardWidgetClickedEvent = new();
    public readonly UIAction<UIProfileCardWidget> CardWidgetClickedEvent = new();

    public UIDeck deck = null!;

    /// <summary>Goes to a part of the page: "CardsLayout" or "RewardLayout".</summary>
    public void ScrollTo(string widget_name) => deck.ScrollTo(widget_name, smooth: true);

    /// <summary>While another form covers the page, its crates need not turn.</summary>
    public void OnFormCanvasEnableChanged(bool enable) => (deck.Widget as UIInfoAboutArenaWidget)?.OnFormCanvasEnableChanged(enable);

    protected override void Show(InfoAboutArenaData data) => deck.Refresh(data, stopMoving: true, controlZeroAnchoredPosition: true);

    protected override void OnEnabled()
    {
        Vorrak.UIArenaRewardInfoWidget.OnRewardItemClickedEvent += TellCrate;
        UIProfileCardWidget.OnCardClickEvent += TellCard;
    }

    protected override void OnDisabled()
    {
        Vorrak.UIArenaRewardInfoWidget.OnRewardItemClickedEvent -= TellCrate;
        UIProfileCardWidget.OnCardClickEvent -= TellCard;
    }

    void TellCrate(Vorrak.UIArenaRewardInfoWidget crate) => InvokeUIAction(RewardWidgetClickedEvent, crate);

    void TellCard(UIProfileCardWidget card) => InvokeUIAction(CardWidgetClickedEvent, card);
}

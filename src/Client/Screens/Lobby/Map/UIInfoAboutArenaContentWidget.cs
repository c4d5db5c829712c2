namespace Vorrak;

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

    protected override void OnCreated()
    {
        PassOn(Vorrak.UIArenaRewardInfoWidget.OnRewardItemClickedEvent, RewardWidgetClickedEvent);
        PassOn(UIProfileCardWidget.OnCardClickEvent, CardWidgetClickedEvent);
    }
}

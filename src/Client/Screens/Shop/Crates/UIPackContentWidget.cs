namespace Vorrak;

/// <summary>All that came out of a crate, in a list of its own.</summary>
public sealed class UIPackContentWidget : UIBase
{
    public readonly UIAction<UIDeckPackContentItemWidget> PackItemsRefreshedEvent = new();

    public UIDeck Deck = null!;

    public void Refresh(PackContentData? content) => Deck.Refresh(content, stopMoving: true, controlZeroAnchoredPosition: true);

    protected override void OnCreated() => PassOn(UIDeckPackContentItemWidget.OnDeckItemsRefreshedEvent, PackItemsRefreshedEvent);
}

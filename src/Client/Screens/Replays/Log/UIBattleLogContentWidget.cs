/*
 * Holds the scroll list of the log and gathers the clicks made in its rows. OnCreated forwards the
 * static events of rows and cards to the events of this window, to which BattleLogTool subscribes;
 * the rows themselves come in through UpdateBattleLogScroll.
 */
namespace Vorrak;

/// <summary>The list of the player's last evenings.</summary>
public sealed class UIBattleLogContentWidget : UIWindowContent
{
    public readonly UIAction<UIArenaBattleLogWidget> ReplayClickEvent = new(), ShareClickEvent = new(), ProfileClickEvent = new();
    public readonly UIAction<UIDeckItemWidget> CardClickEvent = new();

    public UIPane Pane = null!;
    public UIScrollList BattleLogScroll = null!;

    public void UpdateBattleLogScroll(List<ArenaBattleLogData> evenings) => Pane.ShowRows(BattleLogScroll, evenings);

    public void ScrollTo(int index) => BattleLogScroll.JumpTo(index);

    [Given] public void ResetBattleLog() => UpdateBattleLogScroll([]);

    protected override void OnCreated()
    {
        // Each movement of the list puts off the pooled one-shot screenshots.
        BattleLogScroll.ScrollMoved.Subscribe(static _ => OneShotScreenshotsPool.PutOff());
        PassOn(UIArenaBattleLogWidget.OnReplayClickEvent, ReplayClickEvent);
        PassOn(UIArenaBattleLogWidget.OnShareClickEvent, ShareClickEvent);
        PassOn(UIArenaBattleLogWidget.OnOpponentProfileClickEvent, ProfileClickEvent);
        PassOn(UIDeckItemWidget.OnItemClickEvent, CardClickEvent);
    }
}

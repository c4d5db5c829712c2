/*
 * Opens the window with the player's own replays and keeps it in step with ReplayHelper. Once the
 * window is there, its clicks are tied to handlers, and the list is filled at once or after a
 * request. The answer to a request comes back through ReplaysFetchedCallback, which runs
 * ShowEvenings. The field place carries a row index from the saved state into the list, and from a
 * watched row back into Save.
 */
using Vantorel.Engine;
using Arrow = Vantorel.UIUniversalPopupWidget.ArrowPosition;

namespace Vantorel;

/// <summary>The player's last evenings, each of which can be seen again.</summary>
public sealed class BattleLogTool : ToolBase
{
    readonly bool canShare = ReplayScreens.CanShare;
    int place;

    /// <param name="battleLogDataScrollingIndex">The evening that the list shows first; -1 for the newest.</param>
    public BattleLogTool(MapView? view, int battleLogDataScrollingIndex) : base(view)
    {
        place = battleLogDataScrollingIndex;
        SavedTools.Makers.TryAdd(typeof(BattleLogTool), GetTool);
        HasWindow<UIBattleLogContentWidget>((log, window) =>
        {
            Subscribe(log.ReplayClickEvent, row => Watch(log, row));
            Subscribe(log.ShareClickEvent, row => ReplayScreens.Share(this, row.Data!.replay, "battle_log_replay"));
            Subscribe(log.ProfileClickEvent, row => ReplayScreens.ShowPlayerMenu(this, row.OpponentData, row.Opponent.Popup, Arrow.right));
            Subscribe(log.CardClickEvent, card => ReplayScreens.ShowCard(this, card));
            Subscribe(log.Pane.TryAgainEvent, () => Fetch(log));
            // While dirty is set the helper holds no replays, so they are asked for first, and the
            // callback fills the list.
            if (ReplayHelper.instance.dirty)
                Fetch(log);
            else
                ShowEvenings();
        });
    }

    public static ToolBase GetTool(MapView view, object? saved) => new BattleLogTool(view, (saved as SavedData)?.battleLogDataScrollingIndex ?? -1);

    public override object Save() => new SavedData(place);

    public override void Initialize() => Subscribe(ReplayHelper.instance.ReplaysFetchedCallback, ShowEvenings);

    static void Fetch(UIBattleLogContentWidget log)
    {
        // The helper stays dirty until Replays is assigned, so trying again after a failed request
        // does send a new one.
        log.Pane.AwaitAnswer();
        ReplayHelper.instance.FetchReplays();
    }

    void ShowEvenings() => GetInvariantContentObject<UIBattleLogContentWidget>((log, _) =>
    {
        log?.UpdateBattleLogScroll(ReplayHelper.instance.Replays.ConvertAll(replay =>
            new ArenaBattleLogData { replay = replay, ShowShareButton = canShare }));
        // Row 0 is at the top anyway, and -1 stands for no wish. The index is used up here, so
        // that a later refill does not move the list.
        if (place > 0)
            log?.ScrollTo(place);
        place = -1;
    });

    void Watch(UIBattleLogContentWidget log, UIArenaBattleLogWidget row)
    {
        // Noted before the replay starts, so that Save can hand over the row that was watched.
        place = log.BattleLogScroll.GetDataIndex(row);
        var replay = row.Data!.replay;
        ReplayScreens.Watch(this, replay, () => !IsDestroying, () =>
        {
            CloseFormProxy<UIFormUniversal>(immediate: true);
            Destroy();
        });
    }

    sealed record SavedData(int battleLogDataScrollingIndex);
}

using Vorrak;
using Arrow = Vantorel.UIUniversalPopupWidget.ArrowPosition;

namespace Vantorel;

/// <summary>The newest replays of every arena and league, one channel at a time.</summary>
public sealed class TVTool : ToolBase
{
    // Under these names the program remembers what it knows of the channels.
    public const string ViewedReplayIdentsPrefsName = "viewed_replay_idents", TVTimeStampPrefsName = "tv_timestamp";
    const string NextTVRequestTimestamp = "next_tv_request_timestamp";

    /// <summary>The channel that is open, and stays so for the next time.</summary>
    static int current;

    readonly List<int> codes = ChannelCodes();
    string shown;

    /// <param name="arena">The code of the channel; 0 for the one that was open last.</param>
    /// <param name="replayIdent">The replay that the list shows first.</param>
    public TVTool(MapView? view, int arena, string replayIdent) : base(view)
    {
        shown = replayIdent;
        if (arena != 0 || current == 0 || current >= codes.Count)
            // One that is gone gives way to the first.
            current = Math.Max(0, codes.IndexOf(arena != 0 ? arena : LibModel.Instance.OurCurrentArena));
        SavedTools.Makers.TryAdd(typeof(TVTool), GetTool);
        HasWindow<UITVContentWidget>((channel, _) =>
        {
            Subscribe(channel.PreviousArenaEvent, () => Browse(channel, -1));
            Subscribe(channel.NextArenaEvent, () => Browse(channel, 1));
            Subscribe(channel.Pane.TryAgainEvent, () => Browse(channel, 0));
            Subscribe(channel.ReplayEvent, row => Watch(row.Data!.replay!));
            Subscribe(channel.ShareEvent, Share);
            Subscribe(channel.BluePlayerClickEvent, row => ShowMenu(row.Data!.replay!.battle_options.blue, row.Blue, Arrow.left));
            Subscribe(channel.RedPlayerClickEvent, row => ShowMenu(row.Data!.replay!.battle_options.red, row.Red, Arrow.right));
            Subscribe(channel.CardItemClickEvent, card => ReplayScreens.ShowCard(this, card));
            Browse(channel, 0);
        });
    }

    int Code => codes[current];

    public static ToolBase GetTool(MapView view, object? saved) =>
        saved is SavedData data ? new TVTool(view, data.arena, data.replay_ident) : new TVTool(view, 0, "");

    public static string NextTVRequestTimestampKey(int arena) => NextTVRequestTimestamp + StringUtils.TextForm(arena);

    public override object Save() => new SavedData(Code, shown);

    public override void Initialize() => TVHelper.get.ReplaysFetchedCallback += ShowReplays;

    public override void UnsubscribeToEvents()
    {
        if (TVHelper.isInstantinated)
            TVHelper.get.ReplaysFetchedCallback -= ShowReplays;
    }

    public override void Destroy(bool stopAllJobs = false)
    {
        base.Destroy(stopAllJobs);
        App.get.UnlockInterface();
    }

    // From the first arena to the last, then from the highest league down
    static List<int> ChannelCodes()
    {
        var codes = RulesContext.Client.Config.GetArenasCodes();
        for (var level = LeagueHelper.LeagueLevels; level >= 1; level--)
            codes.Add(-level);
        return codes;
    }

    void Browse(UITVContentWidget channel, int step)
    {
        current = (current + step + codes.Count) % codes.Count;
        channel.SetupCurrentArena(Code);
        channel.SetupForLoadingReplays();
        TVHelper.get.FetchReplays(Code, Code < 0 ? -Code : null);
    }

    // What was asked for before may come when another channel is open.
    void ShowReplays(int arena, List<SyncData.TVReplay> replays)
    {
        if (arena != Code)
            return;
        GetInvariantContentObject<UITVContentWidget>((channel, _) =>
        {
            if (TVHelper.get.HasFailed)
                channel?.Pane.ShowFailed();
            else
                channel?.RefreshScroll(replays, replays.FindIndex(one => one.replay?.ident == shown));
        });
    }

    void Watch(SyncData.Replay replay)
    {
        shown = replay.ident ?? "";
        ReplayScreens.Watch(this, replay, Code > 0 ? Code : LibModel.Instance.OurCurrentArena, () => !IsDestroying, () => Destroy());
    }

    void Share(UITVItemWidget row)
    {
        var (data, replay) = (row.Data!, row.Data!.replay!);
        ReplayScreens.Share(this, replay);
        new IncReplaySharingCountAction(RulesContext.Client, replay.ident ?? "").Enqueue();
        LibProcessor.Instance.ProcessRequests(true);
        if (row.Data == data)
            row.RefreshBase(data);
    }

    void ShowMenu(in PlayerBattleData player, UIReplayPlayerWidget widget, Arrow arrow) =>
        ReplayScreens.ShowPlayerMenu(this, player, widget.Popup, arrow);

    sealed record SavedData(int arena, string replay_ident);
}

/*
 * Runs the window in which replays are browsed channel by channel, beside a tab of lessons while
 * there are any. The constructor registers the window and wires its events. Each move to a channel
 * goes through Browse, which puts the list into its waiting state and asks TVHelper; the answer
 * comes back through the callback subscribed in Initialize to ShowReplays. The open tab is a
 * static value shared by successive tools, while Save and GetTool carry channel, replay and tab
 * across the watching of a replay.
 */
using Vantorel.Engine;
using Arrow = Vantorel.UIUniversalPopupWidget.ArrowPosition;

namespace Vantorel;

/// <summary>The newest replays of every arena and league, one channel at a time, and as long as there are any, the lessons.</summary>
public sealed class TVTool : ToolBase
{
    // Under these names the program remembers what it knows of the channels.
    public const string ViewedReplayIdentsPrefsName = "viewed_replay_idents", TVTimeStampPrefsName = "tv_timestamp";
    const string NextTVRequestTimestamp = "next_tv_request_timestamp";

    /// <summary>
    /// Positions in the TabButtons that Look builds, so the order there has to match these numbers.
    /// </summary>
    const int LESSONS_TAB_INDEX = 0, TV_TAB_INDEX = 1;

    static readonly Remembered<int> openTab = new(LESSONS_TAB_INDEX);

    readonly Lessons lessons;
    readonly ReplayChannels channels;
    /// <summary>
    /// Ident of the replay that the list jumps to. Watch overwrites it, so that Save carries the
    /// one last watched.
    /// </summary>
    string shown;

    /// <param name="arena">The code of the channel; 0 for the one that was open last.</param>
    /// <param name="replayIdent">The replay that the list shows first.</param>
    /// <param name="beginsWithLessons">Whichever tab was open last.</param>
    public TVTool(MapView? view, int arena, string replayIdent, bool beginsWithLessons = false) : base(view)
    {
        (shown, channels) = (replayIdent, new(arena));
        // The maker rebuilds this screen from what Save returned. It is static, so the entry holds
        // on to no single tool, and TryAdd leaves an existing entry alone when another tool is
        // built.
        SavedTools.Makers.TryAdd(typeof(TVTool), GetTool);
        lessons = new(this, Leave);
        // Without a next lesson the replays open, whatever tab was remembered. With one, the
        // remembered tab stands unless beginsWithLessons is set.
        if (beginsWithLessons || lessons.Next == null)
            openTab.Value = lessons.Next != null ? LESSONS_TAB_INDEX : TV_TAB_INDEX;
        HasWindow<UITVContentWidget>(Look(), (channel, window) =>
        {
            Subscribe(channel.PreviousArenaEvent, () => Browse(channel, -1));
            Subscribe(channel.NextArenaEvent, () => Browse(channel, 1));
            // Step 0 stays on the channel and only asks for it again.
            Subscribe(channel.Pane.TryAgainEvent, () => Browse(channel, 0));
            Subscribe(channel.ReplayEvent, row => Watch(row.Data!.replay!));
            Subscribe(channel.ShareEvent, Share);
            Subscribe(channel.BluePlayerClickEvent, row => ShowMenu(row.Data!.replay!.battle_options.blue, row.Blue, Arrow.left));
            Subscribe(channel.RedPlayerClickEvent, row => ShowMenu(row.Data!.replay!.battle_options.red, row.Red, Arrow.right));
            Subscribe(channel.CardItemClickEvent, card => ReplayScreens.ShowCard(this, card));
            // Asked for even if the lessons open first, so the replays may already be there when
            // the player changes tabs.
            Browse(channel, 0);
            Subscribe(window.TabButtonClickedEvent, index => OpenTab(window, index));
            OpenTab(window, openTab.Value);
            ShowLessonsCount();
        });
    }

    public static ToolBase GetTool(MapView view, object? saved)
    {
        // With nothing usable saved, channel 0 makes ReplayChannels take the one that was open
        // last.
        if (saved is not SavedData data)
            return new TVTool(view, 0, "");
        var tool = new TVTool(view, data.arena, data.replay_ident);
        // Has to follow the constructor, which may itself set the tab when no lesson is next.
        openTab.Value = data.tab;
        return tool;
    }

    public static string NextTVRequestTimestampKey(int arena) => NextTVRequestTimestamp + StringUtils.TextForm(arena);

    /// <summary>
    /// Keeps the channel's code rather than its index, so ReplayChannels looks it up afresh and
    /// falls back to the first if it is gone.
    /// </summary>
    public override object Save() => new SavedData(channels.Code, shown, openTab.Value);

    public override void Initialize() => Subscribe(TVHelper.get.ReplaysFetchedCallback, ShowReplays);

    protected override void End() => this.DestroyTutorialBuilderTool();

    /// <summary>As a click on their tab does.</summary>
    public void OpenReplays()
    {
        if (GetForm<UIFormUniversal>() is { } window)
            OpenTab(window, TV_TAB_INDEX);
    }

    /// <summary>What a new player is led to here: the next lesson, or else the way out.</summary>
    public SceneObject? GetStartOrClaimWidgetButtonOrCloseBtn(out string buttonDescription)
    {
        // Set before the checks, so it also accompanies the null that is returned while there is
        // no window.
        buttonDescription = "Close Button";
        if (GetForm<UIFormUniversal>() is not { } window)
            return null;
        // The close button is the answer while the replays are open, while the window has no
        // lessons list, or when no button belongs to a next lesson.
        if (openTab.Value != LESSONS_TAB_INDEX || window.Contents.Get<UILessonsContentWidget>() is not { } list
            || lessons.ButtonOfNext(list) is not var (button, name))
            return window.CloseButton;
        buttonDescription = name;
        return button;
    }

    /// <summary>Tells on the tab how many lessons wait.</summary>
    public void ShowLessonsCount()
    {
        if (GetForm<UIFormUniversal>() is not { } window || window.Data?.GetTabButtonSetupByIndex(LESSONS_TAB_INDEX) is not { } lessonsTab)
            return;
        // Three waiting lessons show as 3; at zero the counter is emptied instead of showing 0.
        lessonsTab.RightTopCounterValue = AcademyHelper.GetAvailableAndNotClaimedLessonsCount() is > 0 and var count ? StringUtils.TextForm(count) : "";
        window.SetupTabButton(lessonsTab, LESSONS_TAB_INDEX);
    }

    UWData Look()
    {
        var look = new UWData { ShowNeonBorder = true };
        if (lessons.Exist)
            look.TabButtons = [new() { Text = GlobalConstants.FormTVConstants.LessonsText }, new() { Text = GlobalConstants.FormTVConstants.TVText }];
        return look;
    }

    void OpenTab(UIFormUniversal window, int index)
    {
        openTab.Value = window.TabIndex = index;
        window.SetFormTitle(index == TV_TAB_INDEX ? GlobalConstants.FormTVConstants.TVText : GlobalConstants.FormTVConstants.LessonsText);
        if (index == TV_TAB_INDEX)
        {
            // An arrow to a lesson's button would point at nothing here.
            this.DestroyTutorialBuilderTool();
            window.Contents.Switch<UITVContentWidget>();
        }
        else if (window.Contents.Get<UILessonsContentWidget>() is { } list)
        {
            window.Contents.Switch<UILessonsContentWidget>();
            lessons.Setup(list);
        }
    }

    void Leave()
    {
        CloseFormProxy<UIFormUniversal>(immediate: true);
        Destroy();
    }

    /// <summary>
    /// Channels form a ring: with five of them, step -1 from index 0 gives (0 - 1 + 5) % 5 = 4, the
    /// last.
    /// </summary>
    void Browse(UITVContentWidget channel, int step)
    {
        channels.Go(step);
        var code = channels.Code;
        channel.SetupCurrentArena(code);
        // Must come before the fetch. TVHelper answers a channel it still knows within the call
        // itself, and clearing afterwards would wipe the rows just shown.
        channel.SetupForLoadingReplays();
        // A league's code is its level below 0: -3 asks with arena -3 and league 3, while arena 5
        // asks with no league.
        TVHelper.get.FetchReplays(code, code < 0 ? -code : null);
    }

    // What was asked for before may come when another channel is open.
    void ShowReplays((int Arena, List<SyncData.TVReplay>? Replays) answer)
    {
        var (arena, replays) = answer;
        if (arena != channels.Code)
            return;
        GetInvariantContentObject<UITVContentWidget>((channel, _) =>
        {
            // Null means that the fetch failed; an empty list still counts as an answer. FindIndex
            // gives -1 when the remembered replay is not in this channel, and then the list stays
            // at its top.
            if (replays == null)
                channel?.Pane.ShowFailed();
            else
                channel?.RefreshScroll(replays, replays.FindIndex(one => one.replay?.ident == shown));
        });
    }

    void Watch(SyncData.Replay replay)
    {
        // Noted before leaving, because ReplayScreens.Watch starts the replay, saves the view and
        // only then calls Destroy, and Save reads this field.
        shown = replay.ident ?? "";
        ReplayScreens.Watch(this, replay, () => !IsDestroying, () => Destroy());
    }

    void Share(UITVItemWidget row)
    {
        var (data, replay) = (row.Data!, row.Data!.replay!);
        ReplayScreens.Share(this, replay, "tv_replay", hasLeftGame =>
        {
            // Only a link that has been passed on is counted here; the squad dialog reports false.
            if (hasLeftGame)
            {
                new IncReplaySharingCountAction(RulesContext.Client, replay.ident ?? "").Enqueue();
                LibProcessor.Instance.ProcessRequests(true);
            }
            // The row may have been given another replay while the dialog was open, so it is
            // redrawn only if it still holds the data it had at the click.
            if (row.Data == data)
                row.RefreshBase(data);
        });
    }

    void ShowMenu(in PlayerBattleData player, UIReplayPlayerWidget widget, Arrow arrow) =>
        ReplayScreens.ShowPlayerMenu(this, player, widget.Popup, arrow);

    sealed record SavedData(int arena, string replay_ident, int tab);
}

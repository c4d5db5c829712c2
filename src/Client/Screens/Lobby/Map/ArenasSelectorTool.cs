using Vantorel.Engine;
using BubbleArenaDesc = Vorrak.FormArensSelectBblController.BubbleArenaDesc;
using Listener = Vorrak.ArenaListinerPositionMgr.LISTINER_POSITION_TYPE;
using Scenario = Vorrak.ArenaSelectScrollWithProgress.START_ANIMATION_SCENARIOS;

namespace Vorrak;

/// <summary>The map: all arenas on their wheel. Behind a curtain it takes the place of the Bridge.</summary>
public sealed class ArenasSelectorTool : ToolBase
{
    const string ArenasTable = "ArenasMap", WheelTemplate = "ArenasSelectorView";
    const int NoArena = -1;

    /// <summary>Seconds behind the curtain.</summary>
    const float LongestWait = 2;

    /// <summary>So many frames are drawn behind the curtain, too: they take longer than any after them.</summary>
    const int FirstPictures = 3;

    /// <summary>A tester's rise or fall begins shortly before the next arena.</summary>
    const float ForcedProgress = 0.9f;

    // Set by testers, for the next opening
    public static bool s_playRiseAnimationForse, s_playFallAnimationForse;

    readonly int _previous_arena;
    ToolBase? _parentTool;
    SceneObject? _arenasSelectorObj;
    bool _exiting;

    /// <param name="parentTool">The screen that goes when the map has come.</param>
    /// <param name="previous_arena">Where the player has just come from; -1 when he only wants to look.</param>
    public ArenasSelectorTool(MapView? view, ToolBase? parentTool, int previous_arena) : base(view)
    {
        (_parentTool, _previous_arena) = (parentTool, previous_arena);
        HasForm<UIFormFadeInFadeOut>(Enter, canvasName: UIFormManager.TOP_CANVAS);
        // These come behind the curtain.
        HasForm<UIFormBackButton>(form => Subscribe(form.BackClickEvent, Leave), shown: false);
        HasForm<UIFormSelectedArenaInfo>(form =>
        {
            Subscribe(form.InfoEvent, arena => Open(new InfoAboutArenaTool(View, arena.ArenaIndex)));
            Subscribe(form.CardClickedEvent, ShowCard);
        }, shown: false);
    }

    static RulesContext Rules => RulesContext.Client;

    /// <summary>The codes of their templates.</summary>
    static IEnumerable<string> Islands => ArenaResourcesManager.get.Load<ArenasMapHolder>(ArenasTable)?.arenas.Select(static row => row.Prefab) ?? [];

    public override bool CheckFormsInModel() => false;

    protected override void End()
    {
        // Where the whole lobby goes, the wheel goes with it, or the screen whose place the map has not taken yet.
        RemoveWheel();
        LeaveParent();
    }

    // Coming

    void Enter(UIFormFadeInFadeOut curtain)
    {
        View?.ResourcesTool?.StopAnimations();
        curtain.FadeIn(() => Job.make(Reveal(curtain)));
    }

    IEnumerator<Wait?> Reveal(UIFormFadeInFadeOut curtain)
    {
        // Once it is drawn closed, nobody sees a long frame. Ten islands fill much room, which should not come on top of what lies unused.
        yield return null;
        if (IsDestroying)
            yield break;
        Garbage.Collect();
        Texture.AreSeenFromAfar = true;
        foreach (var island in Islands)
            ArenaObjectsPool.get.PrewarmObjectInstances(island, 1);
        ArenaObjectsPool.get.PrewarmObjectInstances(WheelTemplate, 1);
        // The islands are built one after the other, which nobody has to watch. Those that must be fetched may come later.
        var latest = Clock.RealNow + LongestWait;
        while (PoolCounters.get.ObjectsToPrewarm > 0 && Clock.RealNow < latest && !IsDestroying)
            yield return null;
        // Whoever has just come home still flies to the Bridge, and the lobby is not whole before the camera is there.
        while (View is { Initialized: false } && !IsDestroying)
            yield return null;
        if (IsDestroying || App.get.IsOnWayIntoBattle)
        {
            ForgetIslands();
            // The camera that flies there belongs to the Bridge, which stays.
            if (!IsDestroying)
                curtain.FadeOut();
            yield break;
        }
        // What their making has left behind weighs half as much as they do.
        Garbage.Collect();
        LeaveParent();
        ShowScene(true);
        BuildWheel();
        ShowUIForm<UIFormBackButton>(UIFormManager.MAIN_CANVAS);
        ShowUIForm<UIFormSelectedArenaInfo>(UIFormManager.MAIN_CANVAS);
        for (var i = 0; i < FirstPictures; i++)
            yield return null;
        // The next picture is begun while the last one is still being drawn.
        Garbage.BringRoom();
        if (!IsDestroying && !_exiting)
            curtain.FadeOut();
    }

    void LeaveParent()
    {
        _parentTool?.Destroy();
        _parentTool = null;
    }

    void BuildWheel()
    {
        _arenasSelectorObj = ArenaObjectsPool.get.request_object(WheelTemplate);
        if (_arenasSelectorObj?.GetBelow<ArenaSelectScrollWithProgress>(inactiveToo: true) is not { } wheel)
            return;
        var arenas = Rules.Config.Value<JsonMap>("vorrak_arenas")!.Count;
        var (ours, fame) = (Math.Clamp(Rules.Model.OurCurrentArena, 0, arenas - 1), UserInfo.Instance.fame);
        var arena = InfoAboutArenaData.Of(ours);
        var came = Math.Max(_previous_arena, 0);
        (wheel.ProgressElementIndex, wheel.ProgressValue) = (ours, Progress(arena, fame));
        wheel.StartAnimationScenarios = _previous_arena == NoArena ? Scenario.DEFAULT : ScenarioOf(came, ours);
        wheel.MoveFromPreviousArenaIndex = came;
        Force(ref s_playRiseAnimationForse, ours - 1);
        Force(ref s_playFallAnimationForse, ours + 1);
        (wheel.PlayerName, wheel.PlayerFame, wheel.PlayerFameStart) = (UserInfo.Instance.GetDisplayUserName() ?? "", fame, arena.TrophyLimit);
        Subscribe(wheel.OnSnapDoneCallback, ArenaSelectedHandler);
        Subscribe(wheel.OnStartDragCallback, SelectorStartDragHandler);
        wheel.SegmentCount = arenas;
        wheel.BubbleArenaDescList.Clear();
        for (var i = 0; i < arenas; i++)
        {
            var one = Rules.Config.Value<JsonMap>("vorrak_arenas", $"{i}") ?? [];
            wheel.BubbleArenaDescList.Add(new BubbleArenaDesc(i, L10N.GetArenaName($"{i}", one.Get("Name", "")), one.Get("TrophyLimit", 0)));
        }
        if (ArenaListinerPositionMgr.Initialized)
            ArenaListinerPositionMgr.instance.SetListinerPosition(Listener.ARENS_VIEW_SCROLL);

        void Force(ref bool wanted, int from)
        {
            from = Math.Clamp(from, 0, arenas - 1);
            if (wanted && from != ours)
                (wheel.ProgressValue, wheel.StartAnimationScenarios, wheel.MoveFromPreviousArenaIndex) = (ForcedProgress, ScenarioOf(from, ours), from);
            wanted = false;
        }
    }

    static Scenario ScenarioOf(int from, int to) => from < to ? Scenario.RISE : from > to ? Scenario.FALL : Scenario.DEFAULT;

    /// <summary>How far the player is on his way to the next arena, from 0 to 1. From the last one there is none.</summary>
    static float Progress(InfoAboutArenaData arena, int fame)
    {
        if (arena.ArenaIndex >= arena.NextArenaIndex)
            return 0;
        var way = InfoAboutArenaData.Of(arena.NextArenaIndex).TrophyLimit - arena.TrophyLimit;
        return way <= 0 ? 0 : Math.Clamp((float)(fame - arena.TrophyLimit) / way, 0, 1);
    }

    /// <summary>Puts the map in the place of the Bridge, or makes room for it again.</summary>
    void ShowScene(bool show)
    {
        if (!show)
        {
            Places.UseGameCamera(true);
            View?.ResourcesTool?.ShowResources();
            return;
        }
        View?.ResourcesTool?.HideResources();
        if (ArenaEnvironmentMgr.Initialized)
            ArenaEnvironmentMgr.instance.EnvironmentActive = true;
        Places.LeaveBridge();
    }

    // Looking around

    void ArenaSelectedHandler(int index) => GetUIForm<UIFormSelectedArenaInfo>(form =>
    {
        form.Refresh(InfoAboutArenaData.Of(index));
        form.Show();
    });

    void SelectorStartDragHandler() => GetUIForm<UIFormSelectedArenaInfo>(static form => form.Hide());

    void ShowCard(UIProfileCardWidget widget)
    {
        var (code, level) = (widget.Data.Code, widget.Data.Level);
        if (Rules.Cards.GetCardItem(code, level) is { } card && !InfoAboutArenaTool.IsStillFarAway(card))
            Open(new CardInfoTool(View, code, level, dontShowProgress: true));
    }

    // Going

    void Leave()
    {
        if (_exiting)
            return;
        _exiting = true;
        GetUIForm<UIFormFadeInFadeOut>(curtain => curtain.FadeIn(() => Job.make(MakeRoom(curtain))));
    }

    IEnumerator<Wait?> MakeRoom(UIFormFadeInFadeOut curtain)
    {
        RemoveWheel();
        CloseFormProxy<UIFormBackButton>(immediate: true);
        CloseFormProxy<UIFormSelectedArenaInfo>(immediate: true);
        GetToolView<VorrakBuilderMapView>()?.EnterNormalViewMode(skipTutorial: false);
        // Hardly anybody looks at the map again soon, and so many islands are large. They go at the end of this frame, and the next one still holds them.
        yield return null;
        yield return null;
        if (IsDestroying)
            yield break;
        Resources.Unload(Islands);
        curtain.FadeOut(() => Destroy());
    }

    void RemoveWheel()
    {
        Texture.AreSeenFromAfar = false;
        if (_arenasSelectorObj == null)
            return;
        ArenaObjectsPool.get.return_object_to_pool(_arenasSelectorObj, force_delete: true);
        _arenasSelectorObj = null;
        ForgetIslands();
        ShowScene(false);
    }

    static void ForgetIslands()
    {
        foreach (var island in Islands)
            ArenaObjectsPool.get.Forget(island);
    }
}

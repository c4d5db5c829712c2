/*
 * Builds the turning wheel of arenas and plays its beginning. OnStartImpl makes the places, rails,
 * progress bar, labels and ring from properties that must be set before it runs, then enters the
 * steps of OnChangeAnimationState. By default these are PROGRESS_RISING and DONE; after a change
 * of arena the wheel first waits on the old one and travels, and a rise adds a celebration.
 * Finished snaps, frame updates and the end of the celebration push the steps on. Only in DONE do
 * snaps reach the listeners and can islands be pointed at.
 */
using System.Numerics;
using Vantorel.Engine;
using BubbleArenaDesc = Vorrak.FormArensSelectBblController.BubbleArenaDesc;
using ViewMode = Vorrak.ArenaSceneViewControllerBase.ArenaViewModeEnum;

namespace Vorrak;

/// <summary>
/// The wheel on which all arenas stand. The player turns it to look at them; between his own arena and the next one lies his progress. Whoever has just
/// changed arenas first sees the old one, then travels to the new one.
/// </summary>
public sealed class ArenaSelectScrollWithProgress : ArenaSnapScrollBase
{
    const string LevelUpScreen = "ArenaLvlUpScreen";
    const int RingShown = 0, RingHidden = 1;

    // An island as it is seen, with the ring around it: how far it reaches to its sides, and how much less up and down
    const float IslandRadius = 2.2f, IslandFlatness = 0.55f;

    const float MusicOut = 0.5f, MusicIn = 2, BubblesIn = 2;

    /// <summary>
    /// The first lasts from OnCreated to OnDestroyed. The second holds only while the level-up
    /// screen is up, so it can be dropped without losing the first.
    /// </summary>
    readonly Subscriptions news = new(), celebration = new();
    readonly List<WheelPlace> places = [];
    readonly List<Renderer> ringRenderers = [];
    SceneObject? ring, sky;
    AnimatorViewController? ringAnimator;
    ArenaWheelProgress? progressBar;
    FormArensSelectArenaLvlUpScreen? levelUp;
    /// <summary>
    /// Written only by OnChangeAnimationState, which also does the work of the step it enters.
    /// Setting it elsewhere would skip that work.
    /// </summary>
    ANIMATION_STATE_ENUM state = ANIMATION_STATE_ENUM.PROGRESS_RISING;
    /// <summary>
    /// The first notes that this wheel has stopped the music and so owes its return. The second is
    /// set in OnDisabled and tells Land to send late islands back to the pool.
    /// </summary>
    bool musicIsOff, isReleased;
    int authoredLayers;

    // The stage

    /// <summary>Turns, with everything on it.</summary>
    public SceneObject PointerRotateTransform = null!;
    public Camera Camera = null!;

    /// <summary>How the sky lies when the wheel is not turned.</summary>
    public SceneObject CustomEnvRotationAxisTransform = null!;
    public FormArensSelectBblController BblController = null!;

    /// <summary>Where a new arena is shown large.</summary>
    public SceneObject ArenaLvlUpScreenArenaFaceTransform = null!;

    // The rail, piece by piece: at an arena, and between two. What the player has not reached is hidden in mist.
    public SceneObject OrbitFirst = null!, OrbitCenter = null!, OrbitLast = null!;
    public Material HidenMaterial = null!, OpenMaterial = null!;
    public SceneObject OrbitConnectorAvalible = null!, OrbitConnectorUnavalible = null!;

    /// <summary>What surrounds an island.</summary>
    public SceneObject OrbitRingAvalible = null!, OrbitRingUnavalible = null!;

    // The player's progress: the rail below it, one of its segments, and its tip
    public SceneObject OrbitConnectorMix = null!, OrbitConnectorSegment = null!, ProgressPointer = null!;

    /// <summary>Marks the island in front.</summary>
    public SceneObject OrbitSelector = null!;
    public Material AvalibleMaterial = null!, UnavalibleMaterial = null!;

    public ArenasMapHolder arenasMapHolder = null!;

    /// <summary>The template of arenas that the table lacks.</summary>
    public string ArenaSample = "";
    /// <summary>
    /// The pose that each island takes below its upright node; it replaces whatever pose the island
    /// came with.
    /// </summary>
    public Vector3 arenaPosition, arenaRotation, arenaScale = Vector3.One;

    // Its measures. Angles are in degrees, times in seconds.
    public float StartRotation = 15, Radius = 10, AngleBetweenElements = 30;

    /// <summary>Which islands are there, counted from the one in front.</summary>
    public Vector2 ElementsLogicVisibleRange = new(0, 10);
    public int ProgressSegmentCount = 13;
    public Vector2 ProgressSegmentAngleRange;
    public float ProgressSegmentAnimationTimelenght = 1, ProgressMixWide = 0.3f, ProgressAnimationTimelenght = 2;
    public float RiceMoveFromPrevArenaSnapTime = 6, FallMoveFromPrevArenaSnapTime = 4, MoveFromPreviousArenaWaitTime = 2;

    public enum START_ANIMATION_SCENARIOS { DEFAULT, RISE, FALL }

    /// <summary>The steps of the beginning.</summary>
    public enum ANIMATION_STATE_ENUM { WAIT_ON_PREVIOS_ARENA, MOVE_FROM_PREVIOS_ARENA, NEW_ARENA_CONGRATULATIONS_SCREEN, PROGRESS_RISING, DONE }

    // Set by the screen before the first frame

    /// <summary>The player's arena, and how far he is on his way to the next one, from 0 to 1.</summary>
    public int ProgressElementIndex { get; set; }
    public float ProgressValue { get; set; }
    public START_ANIMATION_SCENARIOS StartAnimationScenarios { get; set; }
    /// <summary>
    /// Read only when the scenario is not DEFAULT: the wheel then starts here and travels to
    /// ProgressElementIndex.
    /// </summary>
    public int MoveFromPreviousArenaIndex { get; set; }
    public string PlayerName { get; set; } = "";
    public int PlayerFame { get; set; }
    public int PlayerFameStart { get; set; }
    /// <summary>
    /// Needs at least one entry before the start. If there are more places than entries, the last
    /// entry serves the rest. A celebration reads the entry at ProgressElementIndex itself.
    /// </summary>
    public List<BubbleArenaDesc> BubbleArenaDescList { get; } = [];

    /// <summary>Hears which arena stands in front.</summary>
    public News<int> OnSnapDoneCallback { get; } = new();
    public News OnStartDragCallback { get; } = new();

    // Its making

    protected override void OnCreated()
    {
        // Kept before Draw can be called, since Draw sets the mask to 0 to hide the wheel and
        // needs the old value to show it again.
        authoredLayers = Camera.LayerMask;
        news.Add(UIScreenshoter.OnSceneCameraRotated, Draw);
    }

    protected override void OnDestroyed() => news.Dispose();

    // Behind a window stands a picture of the wheel.
    void Draw(bool isSeen) => Camera.LayerMask = isSeen ? authoredLayers : 0;

    protected override void OnStartImpl()
    {
        // All places come first, because the rails and the player's label below hang on them.
        for (var i = 0; i < SegmentCount; i++)
            AddPlace(i);
        // There is one rail fewer than places. With 5 places and the player at 2, rails 0 and 1
        // are open, rail 2 becomes the progress bar and rail 3 is closed. With the player at 4 no
        // rail matches, and progressBar stays null.
        for (var i = 0; i < SegmentCount - 1; i++)
            if (i == ProgressElementIndex)
                progressBar = new(this, places[i].Center);
            else
                Put(i < ProgressElementIndex ? OrbitConnectorAvalible : OrbitConnectorUnavalible, places[i].Center);
        // Without a progress bar the label stands at the last place, waits 0 seconds and gets a
        // duration of 1. With one it rides on the tip, and its duration is never below 1 second.
        BblController.AddPlayerBbl(progressBar?.PointerCenterTransform ?? places[^1].Upright, ProgressElementIndex, PlayerName, PlayerFame, PlayerFameStart,
            progressBar?.WaitBeforePointerStartMoveTimelenght ?? 0, MathF.Max(1, progressBar?.ProgressAnimationTimelenght ?? 0));
        sky = new SceneObject("TransitionEnvCameraObj", Object);
        if (ArenaEnvironmentMgr.Initialized)
            ArenaEnvironmentMgr.instance.ArenaEnvironment?.SetCustomTransform(sky);
        // The ring has to be there before the first step begins: without a progress bar
        // PROGRESS_RISING leads to DONE in the same call, and that already shows the ring.
        CreateSelector();

        var travels = StartAnimationScenarios != START_ANIMATION_SCENARIOS.DEFAULT;
        // The position is set before the step is entered, because DONE tells the listeners which
        // arena stands in front.
        SetLogicPosition(travels ? MoveFromPreviousArenaIndex : ProgressElementIndex);
        OnChangeAnimationState(travels ? ANIMATION_STATE_ENUM.WAIT_ON_PREVIOS_ARENA : ANIMATION_STATE_ENUM.PROGRESS_RISING);
    }

    /// <summary>A copy that stands exactly where its parent does.</summary>
    internal static SceneObject Put(SceneObject template, SceneObject parent)
    {
        var made = template.Copy(parent);
        TransformHelper.ResetTransform(made);
        made.Active = true;
        return made;
    }

    void AddPlace(int i)
    {
        var center = new SceneObject(StringUtils.TextForm(i), PointerRotateTransform) { LocalRotation = Turn.FromEuler(0, i * AngleBetweenElements, 0) };
        // The offset is turned by the place's own angle, which puts all places on a circle. With
        // 30 degrees between them and a radius of 10, place 0 lies at (-10, 0, 0), and place 3 is
        // turned by 90 degrees and just as far from the middle.
        center.LocalPosition = Vector3.Transform(new Vector3(-Radius, 0, 0), center.LocalRotation);
        var place = new WheelPlace(center, new SceneObject("lock_rotate", center));
        places.Add(place);
        // The player's own arena counts as reached.
        var isReached = ProgressElementIndex >= i;
        BblController.AddArenaBbl(place.Upright, BubbleArenaDescList[Math.Min(i, BubbleArenaDescList.Count - 1)], i, isReached);
        // On a wheel with a single place the first piece wins over the last.
        var piece = Put(i == 0 ? OrbitFirst : i == SegmentCount - 1 ? OrbitLast : OrbitCenter, center);
        piece.GetBelow<Renderer>(inactiveToo: true)?.Shared = isReached ? OpenMaterial : HidenMaterial;
        Put(isReached ? OrbitRingAvalible : OrbitRingUnavalible, place.Upright);
        // An arena without a row, or whose row names no prefab, gets ArenaSample; without a row it
        // also gets no markers.
        var row = arenasMapHolder.arenas.Find(row => row.Arena == i);
        // The island may come much later, or not at all. Until Land has run, the place stands on
        // the wheel with its Island null.
        ArenaObjectsPool.get.request_object_async(string.IsNullOrEmpty(row?.Prefab) ? ArenaSample : row.Prefab,
            island => Land(island, place, row?.UseTraningMarkers ?? false));
    }

    void Land(SceneObject? island, WheelPlace place, bool usesMarkers)
    {
        // The place then stays empty, and a celebration there is skipped.
        if (island == null)
            return;
        // The wheel may have been disabled, or the place destroyed, while the island was loading.
        // It goes back to the pool, since nothing here would look after it any more.
        if (isReleased || !place.Upright.Alive())
        {
            ArenaObjectsPool.get.return_object_to_pool(island);
            return;
        }
        if (island.Get<ArenaSceneViewControllerBase>() is { } scenery)
        {
            scenery.OnInstantiate(ViewMode.FORM_ARENA_INFO);
            scenery.UseTraningMarkersOnGround(usesMarkers, true);
        }
        ObjectLayer.SetLayerForObject(island, Object.Layer, includeChildren: true);
        island.SetParent(place.Upright, keepWorld: false);
        (island.LocalPosition, island.LocalRotation, island.LocalScale) = (arenaPosition, Turn.FromEuler(arenaRotation), arenaScale);
        place.Island = island;
        // Its lights and smoke are made for an island of full size.
        List<QuadRenderer> effects = [];
        island.GetAllBelow(effects, inactiveToo: true);
        effects.ForEach(static effect => effect.Enabled = false);
    }

    // Turning

    protected override void SetVisualPositionImpl(float logicPosition)
    {
        // Places outside the range are switched off. With the range 0 to 10 and the wheel at 2.5,
        // places 3 to 12 are on; at exactly 2, places 2 to 12.
        for (var i = 0; i < places.Count; i++)
            places[i].Center.Active = i >= ElementsLogicVisibleRange.X + logicPosition && i <= ElementsLogicVisibleRange.Y + logicPosition;
        // Turns the place at logicPosition to StartRotation. With 15 and 30 degrees, position 2
        // gives 15 - 60 = -45; place 2 itself stands at 60, so together they come to 15.
        var turn = Turn.FromEuler(0, StartRotation - AngleBetweenElements * logicPosition, 0);
        PointerRotateTransform.LocalRotation = turn;
        // The sky is turned against the wheel, on top of how it lies at rest. It is null before
        // OnStartImpl has made it and after OnDisabled.
        sky?.LocalRotation = Quaternion.Inverse(turn) * CustomEnvRotationAxisTransform.LocalRotation;
        // This sets the rotation in the world, so it has to follow the turn of the wheel above;
        // done earlier, the islands would be carried round by it.
        foreach (var place in places)
            place.Upright.Rotation = Quaternion.Identity;
        BblController.UpdateArenaBbls(logicPosition);
        BblController.UpdatePlayerBblPos(logicPosition, ProgressValue);
    }

    protected override void OnUpdateImpl()
    {
        // The bar is moved on only in this step, and its Update returns true once it has finished.
        if (state == ANIMATION_STATE_ENUM.PROGRESS_RISING && progressBar?.Update(Clock.Delta) == true)
            OnChangeAnimationState(ANIMATION_STATE_ENUM.DONE);
    }

    protected override void OnSnapDoneImpl(int index)
    {
        // The end of the journey leads on to the celebration after a rise, and straight to the
        // progress otherwise. Snaps in the steps before DONE are told to nobody.
        if (state == ANIMATION_STATE_ENUM.MOVE_FROM_PREVIOS_ARENA)
            OnChangeAnimationState(StartAnimationScenarios == START_ANIMATION_SCENARIOS.RISE
                ? ANIMATION_STATE_ENUM.NEW_ARENA_CONGRATULATIONS_SCREEN
                : ANIMATION_STATE_ENUM.PROGRESS_RISING);
        else if (state == ANIMATION_STATE_ENUM.DONE)
            TellArena(index);
    }

    public override int? SegmentSeenAt(Vector2 screen)
    {
        if (state != ANIMATION_STATE_ENUM.DONE)
            return null;
        // A distance of 1 is the rim of an island, so starting with 1 rejects whatever lies on the
        // rim or outside. Where islands overlap, the one whose middle is relatively nearest wins.
        var (nearest, least) = (-1, 1f);
        for (var i = 0; i < places.Count; i++)
        {
            if (!places[i].Center.Active)
                continue;
            var middle = Camera.ToScreen(places[i].Upright.Position);
            // A point at the island's side is projected too, which gives its width on the screen
            // at its present distance from the camera.
            var side = Camera.ToScreen(places[i].Upright.Position + Camera.Object.Right * IslandRadius);
            // Height is stretched by the flatness to make the ellipse a circle. With a half width
            // of 100, a pointer 50 beside and 27.5 above the middle gives 50 and 50, about 71 in
            // all, so 0.71 and a hit. Straight above, the rim is at 55. A width of 0 gives
            // infinity or NaN, and neither passes the test below.
            var away = new Vector2(screen.X - middle.X, (screen.Y - middle.Y) / IslandFlatness).Length() / MathF.Abs(side.X - middle.X);
            if (middle.Z > 0 && away < least)
                (nearest, least) = (i, away);
        }
        return nearest < 0 ? null : nearest;
    }

    public override void OnPointedAt(int? segment) => BblController.PointAt(segment);

    protected override void OnStartDrag()
    {
        // The ring fades out here and comes back through TellArena when the wheel has come to
        // rest.
        HideSelector();
        OnStartDragCallback.Tell();
    }

    // How it begins

    void OnChangeAnimationState(ANIMATION_STATE_ENUM next)
    {
        // Set before the work begins, because some steps enter the next one from inside the
        // switch, and the innermost step has to be the one that remains.
        state = next;
        switch (next)
        {
            case ANIMATION_STATE_ENUM.WAIT_ON_PREVIOS_ARENA:
                StopMusic();
                BblController.HideAllArensBbls();
                Routines.Start(WaitOnPreviousArena(), this);
                break;
            case ANIMATION_STATE_ENUM.MOVE_FROM_PREVIOS_ARENA:
                var rises = StartAnimationScenarios == START_ANIMATION_SCENARIOS.RISE;
                Play(rises ? AudioConstants.RiseSound : AudioConstants.FallSound);
                // The time has to be set before the snap that uses it. It stays in force until
                // DONE restores the usual one for the player's own turning.
                OverrideFullSegmentSnapTime(rises ? RiceMoveFromPrevArenaSnapTime : FallMoveFromPrevArenaSnapTime);
                SnapToPosition(ProgressElementIndex);
                break;
            case ANIMATION_STATE_ENUM.NEW_ARENA_CONGRATULATIONS_SCREEN:
                if (!Celebrate())
                    OnChangeAnimationState(ANIMATION_STATE_ENUM.PROGRESS_RISING);
                break;
            case ANIMATION_STATE_ENUM.PROGRESS_RISING:
                BblController.HideAllArensBbls();
                BblController.OnStartProgressAnimation();
                // On the last arena there is nothing to rise, and OnUpdateImpl would wait for a
                // bar that does not exist.
                if (progressBar == null)
                    OnChangeAnimationState(ANIMATION_STATE_ENUM.DONE);
                break;
            case ANIMATION_STATE_ENUM.DONE:
                RestoreFullSegmentSnapTime();
                BblController.OnStopProgressAnimation();
                BblController.StartFadeinAnimationForArensBbls(BubblesIn);
                // The listeners hear of the arena in front once without any turning, so what
                // depends on it can be filled at the start.
                TellArena(CurrentLogicSegmentIndex);
                break;
        }
    }

    IEnumerator<Wait?> WaitOnPreviousArena()
    {
        yield return Wait.Game(MoveFromPreviousArenaWaitTime);
        OnChangeAnimationState(ANIMATION_STATE_ENUM.MOVE_FROM_PREVIOS_ARENA);
    }

    /// <summary>False when there is nothing to celebrate with: then the wheel goes on.</summary>
    bool Celebrate()
    {
        // The island is loaded on its own and may not have arrived by the end of the journey. The
        // caller goes on to PROGRESS_RISING whenever this method returns false.
        if (places[ProgressElementIndex].Island is not { } island)
            return false;
        Play(AudioConstants.AchievedSound);
        if (ArenaObjectsPool.get.request_object(LevelUpScreen) is not { } screen)
            return false;
        TransformHelper.LinkAndResetTransform(Object.Parent ?? Object, screen);
        if (screen.Get<FormArensSelectArenaLvlUpScreen>() is not { } overlay)
        {
            // A screen without its overlay component could never report its end, and the wheel
            // would wait for it without end.
            ArenaObjectsPool.get.return_object_to_pool(screen, force_delete: true);
            return false;
        }
        levelUp = overlay;
        // The player's own label would shine through the night.
        BblController.Object.Active = false;
        // Subscribed before Show, so that the end of the animation cannot be missed.
        celebration.Add(overlay.OnFadeoutAnnimationCompliteCallback, OnLvlUpArenaScreenAnimationComplete);
        overlay.Show(island, BubbleArenaDescList[ProgressElementIndex].Name, Camera, ArenaLvlUpScreenArenaFaceTransform);
        return true;
    }

    void OnLvlUpArenaScreenAnimationComplete()
    {
        ReleaseLvlUpArenaScreen();
        // The labels are switched on again before the next step, which starts their progress
        // animation.
        BblController.Object.Active = true;
        OnChangeAnimationState(ANIMATION_STATE_ENUM.PROGRESS_RISING);
    }

    void ReleaseLvlUpArenaScreen()
    {
        // This runs from OnDisabled as well, where there may be no overlay; then only the music is
        // left to restore.
        celebration.Dispose();
        if (levelUp.Alive())
            ArenaObjectsPool.get.return_object_to_pool(levelUp.Object, force_delete: true);
        levelUp = null;
        TryRestoreMusic();
    }

    void TellArena(int index)
    {
        OnSnapDoneCallback.Tell(index);
        ShowSelector(index);
    }

    // The ring around the island in front

    void CreateSelector()
    {
        ring = Put(OrbitSelector, Object);
        ringAnimator = ring.Get<AnimatorViewController>();
        ring.GetAllBelow(ringRenderers, inactiveToo: true);
        // The ring stays unseen until ShowSelector has given it a place and a material.
        ringRenderers.ForEach(static part => part.Enabled = false);
    }

    void ShowSelector(int index)
    {
        // A wrong index is logged, and the ring stays where it was.
        if (index < 0 || index >= places.Count)
        {
            wzLog.Error(this, $"Arena scroll info -> ShowSelector() bad argumentIndex is {index} and elementCount is {places.Count}");
            return;
        }
        // The one ring moves from place to place. It hangs on the turning node, not the upright
        // one, and appears at once, while HideSelector lets it fade.
        TransformHelper.LinkAndResetTransform(places[index].Center, ring!);
        ringAnimator?.SetSpecialState(RingShown, in_instantly: true);
        foreach (var part in ringRenderers)
        {
            part.Shared = index > ProgressElementIndex ? UnavalibleMaterial : AvalibleMaterial;
            part.Enabled = true;
        }
    }

    void HideSelector() => ringAnimator?.SetSpecialState(RingHidden, in_instantly: false);

    // Sounds

    void StopMusic()
    {
        if (!WzAudioManager.isInstantinated)
            return;
        WzAudioManager.get.StopAllPlaylists(fadeOut: true, MusicOut);
        musicIsOff = true;
    }

    void TryRestoreMusic()
    {
        // Only a wheel that has stopped the music starts it again, so a default start leaves the
        // playlist alone. It returns when the celebration is released or, without one, when the
        // wheel is disabled.
        if (musicIsOff && WzAudioManager.isInstantinated)
            WzAudioManager.get.StartPlaylist(AudioConstants.builder, fadeIn: true, MusicIn);
        musicIsOff = false;
    }

    static void Play(string sound)
    {
        if (WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySound2D(sound, WzAudioManager.get.UIMixerGroup);
    }

    protected override void OnDisabled()
    {
        // The environment lets go of the sky node before that is destroyed below.
        if (ArenaEnvironmentMgr.Initialized)
            ArenaEnvironmentMgr.instance.ArenaEnvironment?.SetCustomTransform(null);
        // From here on Land returns arriving islands to the pool. The flag is not taken back when
        // the wheel is enabled again.
        isReleased = true;
        sky?.Destroy();
        ring?.Destroy();
        (sky, ring, ringAnimator, progressBar) = (null, null, null, null);
        ReleaseLvlUpArenaScreen();
    }

    /// <summary>Where an island stands: on the turning wheel, and in it a node that never turns itself.</summary>
    sealed record WheelPlace(SceneObject Center, SceneObject Upright)
    {
        /// <summary>Null until it has arrived.</summary>
        public SceneObject? Island { get; set; }
    }
}

using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The camera rig of lobby and battle. One camera flies between their poses; at rest another takes over: one with parallel rays in battles,
/// one with perspective in the lobby. What the player does on the arena comes through here, too.
/// </summary>
public sealed class VorrakCamera : MonoSingleton<VorrakCamera>
{
    public enum Mode { none, builder, battle }

    /// <param name="Distance">Along the ray to the ground.</param>
    /// <param name="Hit">The point on the ground.</param>
    public readonly record struct RayAndHitData(float Distance, Vector3 Hit, Ray Ray);

    // Where battles are watched from: x for blue and for red, the height, and how steeply down.
    const float BlueX = -17.6f, RedX = 49.6f;
    const float Height = 41.6f;

    // The field stands a little lower, away from the buttons, and still above both hands.
    const float ReplayHeight = 43;
    const float MiddleZ = 9;
    const float Steepness = 54.129f;

    // Tall screens show a part of the field's margins only.
    const float UsualAspect = 0.5625f, TallScreenSize = 0.845f;

    // Any nearer, and the field's ends would lie under the hand and the window's edge.
    const float NearestTallSize = 0.95f;

    /// <summary>How long the camera takes back to its pose after two fingers have moved it.</summary>
    internal const float PINCH_COMEBACK_TIME = 0.5f;

    readonly Subscriptions news = new();
    readonly TouchGestures gestures;
    Vector3 lobbyPosition;
    Quaternion lobbyRotation;
    float referenceSize;
    int? lobbyLayers;
    bool red, replay;
    Vector2 screen;

    public VorrakCamera() => gestures = new(this);

    // What the template says.

    /// <summary>The one that flies. It shows whenever neither of the other two does.</summary>
    public Camera TransitionCamera = null!;
    public CameraFly CameraFlyManager = null!;

    /// <summary>Draws health bars; the canvases of screens that stand in the world take it, too.</summary>
    public Camera BubblesCamera = null!;
    public Camera OrthoCamera = null!;
    public Camera PerspectiveCamera = null!;

    public Mode CameraMode { get; private set; }

    // Each of these keeps touches from moving the camera; the second keeps all events back, too.

    public bool CameraControlledByFlyby => FlightHold.IsAny;
    public bool Locked => TouchHold.IsAny;
    public bool Lock => CameraHold.IsAny;
    public bool ARLock { get; private set; }

    // How large actors are.

    /// <summary>How much larger actors are drawn on a small screen.</summary>
    public static float ActorDpiSizeScale { get; private set; } = 1;
    public static float ActorInverseDpiSizeScale => 1 / ActorDpiSizeScale;

    /// <summary>The enlargement that follows from this screen, in whole percent.</summary>
    public static int GetUnitAutoScalePercent() => ScreenScale.UnitPercent(Constants);

    static ConfigConstants Constants => RulesContext.Client.Config.Constants;

    /// <summary>Takes over the player's choice and the size of the screen.</summary>
    public void UpdateScreenAdjustedScales() => ActorDpiSizeScale = ScreenScale.OfUnits(Constants, ScreenScale.Progress);

    // Which camera shows.

    public void SetOrthoCamera(bool in_enable) => Show(OrthoCamera, PerspectiveCamera, in_enable);
    public void SetPerspectiveCamera(bool in_enable) => Show(PerspectiveCamera, OrthoCamera, in_enable);

    public Camera GetActiveCamera() => PerspectiveCamera.Enabled ? PerspectiveCamera : OrthoCamera.Enabled ? OrthoCamera : TransitionCamera;

    // Where it stands.

    /// <summary>Turns the world for the player of a side, and the camera with it, at once.</summary>
    public void RotateToSide(ActorSide side, bool replayCameraMode)
    {
        if (!CameraControlledByFlyby)
        {
            CameraFlyManager.CompleteFlight(1);
            CameraToBattle(0, side == ActorSide.r, replayCameraMode);
            CameraFlyManager.CompleteFlight(1);
        }
        SceneRenderMgr.instance.RotateWorldBySide(side);
    }

    public void CameraToBattle(float time, bool red, bool replayCameraMode)
    {
        UpdateScreenAdjustedScales();
        (this.red, replay, screen) = (red, replayCameraMode, ScreenSize);
        CameraFlyManager.BattleSize = referenceSize * (GraphicSettingsMgr.IsLongVerticlalScreen
            ? Math.Max(NearestTallSize, UsualAspect / (screen.X / screen.Y) * TallScreenSize)
            : ScreenScale.OfBattle(ScreenScale.Progress));
        CameraMode = Mode.battle;
        ResetCameraTouches();
        CameraFlyManager.SetTargetPosAndTime(
            new Vector3(red ? RedX : BlueX, replayCameraMode ? ReplayHeight : Height, MiddleZ), Turn.FromEuler(Steepness, red ? -90 : 90, 0),
            time, ortho: true, CameraFlyManager.NormalFOV, CameraFlyManager.BattleSize);
    }

    public void CameraToBuilder(float time)
    {
        CameraMode = Mode.builder;
        ResetCameraTouches();
        CameraFlyManager.SetTargetPosAndTime(lobbyPosition, lobbyRotation, time, ortho: false, CameraFlyManager.NormalFOV, 0);
    }

    public void SetCameraPositionAndRotationToBuilderStarts()
    {
        if (CameraMode == Mode.battle)
            return;
        CameraFlyManager.CompleteFlight(1);
        Object.SetPose(lobbyPosition, lobbyRotation);
        Object.LocalScale = Vector3.One;
    }

    /// <summary>For the configuration's scripts.</summary>
    public void SetupCameraLua(float time, float lookAtX, float lookAtY, float lookAtZ, float angelX, float angelY, float angelZ, float zoom, bool ortho)
    {
        ResetCameraTouches();
        CameraFlyManager.SetTargetPosAndTime(new Vector3(lookAtX, lookAtY, lookAtZ), Turn.FromEuler(angelX, angelY, angelZ), time, ortho,
            CameraFlyManager.NormalFOV, CameraFlyManager.BattleSize * zoom);
    }

    /// <summary>Flies back to where the player of this battle, or of the lobby, should be.</summary>
    public void RestoreCameraAfterPinch(float time)
    {
        if (CameraMode == Mode.battle)
            CameraToBattle(time, red, replay);
        else if (CameraFlyManager.FlyDone)
            CameraToBuilder(time);
    }

    /// <summary>Shakes the picture of the battle.</summary>
    public void AddJolt(float in_time, float in_amplitude, bool vibrate)
    {
        if (OrthoCamera.Object.Get<JoltingCamera>() is not { } jolting)
            return;
        jolting.AddJolt(in_time, in_amplitude);
        if (vibrate)
            Vibration.Vibrate(Vibration.VibrationType.Big);
    }

    // A battle on the player's table, seen through the device's camera. No device here can do that; only these switches are left of it.

    /// <summary>On its way back from there.</summary>
    public bool TransitioningToNormalFromAR { get; private set; }

    public void ToAR()
    {
        if (CameraMode != Mode.battle || TransitioningToNormalFromAR)
            return;
        ARLock = true;
        Object.SetPose(Vector3.Zero, Quaternion.Identity);
        Object.LocalScale = Vector3.One;
        OrthoCamera.Enabled = PerspectiveCamera.Enabled = false;
        TransitionCamera.Enabled = true;
        ArenaEnvironmentMgr.instance.SetSkyBoxVisibility(false);
    }

    public void ToNormalFromAR(bool smooth)
    {
        if (TransitioningToNormalFromAR)
            return;
        TransitioningToNormalFromAR = smooth;
        ARLock &= smooth;
        OrthoCamera.Enabled = PerspectiveCamera.Enabled = false;
        TransitionCamera.Enabled = true;
        RestoreCameraAfterPinch(smooth ? 1 : 0);
    }

    public void ToNormalFromARImmediate() => TransitioningToNormalFromAR = ARLock = false;

    // What the player does on the arena. The points lie on the ground.

    public News<Vector3> OnTouch { get; } = new();
    public News<(Ray Ray, float Distance)> OnTouchWithRay { get; } = new();
    public News<Vector3> OnTouchDown { get; } = new();
    public News<(Ray Ray, float Distance)> OnTouchDownWithRay { get; } = new();
    public News<Vector3> OnStationary { get; } = new();
    public News<Vector3> OnAutoTouch { get; } = new();
    public News<Vector3> OnDrag { get; } = new();

    /// <summary>How many pixels a finger moves before that is a drag.</summary>
    public float MinDragPoint = 6;

    // In seconds: when a resting finger tells that it rests, and when it begins to tap by itself, and how often.
    public float StationaryEventDelay = 0.4f;
    public float AutoTouchDelay = 0.5f;
    public float AutoTouchInterval = 0.1f;

    // Zooming with two fingers: allowed at all; their least distance and movement in pixels; how near it goes.
    public bool ZoomingEnabled = true;
    public float Min2FingerDistance = 15;
    public float HeightMinForce = 1;
    public float MinPercent = 0.3f;

    public bool DualTouchActive() => gestures.IsPinching;
    public void ResetCameraTouches() => gestures.ResetPinch();

    /// <summary>Where the line of sight through a point of the screen meets the ground.</summary>
    public RayAndHitData GetRayAndHit(Vector2 screenPoint)
    {
        var ray = GetActiveCamera().RayAt(screenPoint);
        var distance = ray.Direction.Y == 0 ? 0 : -ray.Origin.Y / ray.Direction.Y;
        return new(distance, ray.At(distance), ray);
    }

    internal void RaiseTouchDown(in RayAndHitData at)
    {
        if (Locked)
            return;
        OnTouchDown.Tell(at.Hit);
        OnTouchDownWithRay.Tell((at.Ray, at.Distance));
    }

    internal void RaiseTouch(in RayAndHitData at)
    {
        if (Locked)
            return;
        OnTouch.Tell(at.Hit);
        OnTouchWithRay.Tell((at.Ray, at.Distance));
    }

    internal void RaiseStationary(Vector3 at) => Raise(OnStationary, at);
    internal void RaiseAutoTouch(Vector3 at) => Raise(OnAutoTouch, at);
    internal void RaiseDrag(Vector3 at) => Raise(OnDrag, at);

    protected override void OnCreated()
    {
        (lobbyPosition, lobbyRotation) = (Object.Position, Object.Rotation);
        referenceSize = CameraFlyManager.BattleSize;
        news.Add(UIScreenshoter.OnSceneCameraRotated, DrawLobby);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        news.Dispose();
    }

    protected override void OnFrame()
    {
        if (TransitioningToNormalFromAR)
        {
            if (!CameraFlyManager.FlyDone)
                return;
            ToNormalFromARImmediate();
            if (CameraMode == Mode.battle && !OrthoCamera.Enabled)
                SetOrthoCamera(true);
        }
        if (CameraMode == Mode.battle && CameraFlyManager.FlyDone && screen != ScreenSize && !CameraControlledByFlyby)
            CameraToBattle(0, red, replay);
        if (!Locked && !Lock && !ARLock && !CameraControlledByFlyby)
            gestures.Update();
    }

    // Flights may end, or begin and end, at any point of a frame.
    protected override void OnLateFrame()
    {
        if (OrthoCamera.HalfHeight != CameraFlyManager.DynamicSize)
            OrthoCamera.HalfHeight = CameraFlyManager.DynamicSize;
    }

    // Nobody sees the lobby behind the picture of it that a modal form stands on.
    void DrawLobby(bool draw)
    {
        if (draw)
            PerspectiveCamera.LayerMask = lobbyLayers ?? PerspectiveCamera.LayerMask;
        else
            (lobbyLayers, PerspectiveCamera.LayerMask) = (PerspectiveCamera.LayerMask, 0);
    }

    static Vector2 ScreenSize => new(Window.Width, Window.Height);

    void Raise(News<Vector3> what, Vector3 at)
    {
        if (!Locked)
            what.Tell(at);
    }

    void Show(Camera camera, Camera other, bool enable)
    {
        ArenaEnvironmentMgr.instance.SetSkyBoxVisibility(true);
        TransformHelper.ResetTransform(OrthoCamera.Object);
        TransformHelper.ResetTransform(PerspectiveCamera.Object);
        if (enable)
            other.Enabled = false;
        camera.Enabled = enable;
        TransitionCamera.Enabled = !enable;
    }
}

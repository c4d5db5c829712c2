using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The player's eyes on the bridge: they turn with his drag, go close to the window when a battle begins, and come back after it.</summary>
public sealed class CockpitCameraController : Component
{
    public enum ZoomAnimationTypeEnum { NONE = 0, TO_BATTLE = 1, TO_LOBBY = 2 }

    /// <summary>A view, within the bridge.</summary>
    /// <param name="CameraRectVerticalScale">The share of the window's height that it fills.</param>
    public readonly record struct CameraZoomAnimationState(Vector3 Position, Quaternion Rotation, float FOV, float CameraRectVerticalScale);

    const string LongScreenPanels = "AddititionalResForLongScreen";

    /// <summary>The bridge is built for this shape of window, a narrower one shows as much of its width.</summary>
    const float LeastWidth = Canvas.ReferenceWidth / Canvas.ReferenceHeight;

    /// <summary>On tall screens the bridge keeps this shape.</summary>
    const float TallShape = 0.5625f;

    CameraZoomAnimationState lobby, battle, start, target;
    ZoomAnimationTypeEnum zoom;
    float progress, speed, authoredFov;
    Vector2 screen, turned;

    // Who sees more at once need not turn as far.
    float widthShare = 1;
    SceneObject? linkedFrom;
    CockpitAddititionalResForLongScreenController? panels;

    public Camera CockpitCamera = null!;

    /// <summary>Draws the Captain alone, over the monitors behind him.</summary>
    public Camera PilotCamera = null!;

    // In seconds
    public float BattleZoomInTimelenght = 1, BattleZoomOutTimelenght = 1;

    public Vector3 BattleZoomPos, BattleZoomRotation;
    public float BattleZoomFov = 40;

    /// <summary>Y: degrees to the side.</summary>
    public Vector2 RotationRangeHorizontal;

    /// <summary>X: degrees down; Y: degrees up.</summary>
    public Vector2 RotationRangeVertical;

    /// <summary>How far he also looks down at the sides, or the winches before him would sink under the lower edge.</summary>
    public float DownAside;

    // In metres: forwards when he looks down and up, sideways when he looks left and right
    public Vector2 OffsetFrontRange, OffsetSideRange;
    public Curve OffsetCurve = Curve.Constant(0);

    /// <summary>The view is back in the lobby.</summary>
    public News OnZoomAnimationCompliteCallback { get; } = new();

    /// <summary>The scene's camera moves with this one.</summary>
    public bool CameraIsLinkedNow { get; private set; }

    /// <summary>Grows whenever the bridge is seen in another way.</summary>
    public int Views { get; private set; }

    /// <summary>The player is neither on his way into a battle nor back from it.</summary>
    public bool IsAtHome => zoom == ZoomAnimationTypeEnum.NONE && target == lobby;

    public Camera? LongScreenCamera => panels?.LongScreenCamera;

    /// <summary>Off while something hides the whole bridge.</summary>
    public bool IsDrawn { set => CockpitCamera.Enabled = PilotCamera.Enabled = value; }

    public void Init()
    {
        authoredFov = CockpitCamera.Fov;
        battle = new(BattleZoomPos, Turn.FromEuler(BattleZoomRotation), BattleZoomFov, 1);
        lobby = new(CockpitCamera.Object.LocalPosition, CockpitCamera.Object.LocalRotation, authoredFov, 1);
        target = lobby;
        FitScreen();
    }

    /// <summary>How high over the lower edge of the screen a place of the bridge is seen at rest, in units of the interface.</summary>
    public float HeightAtRest(Vector3 place)
    {
        var seen = Vector3.Transform(place - lobby.Position, Quaternion.Inverse(lobby.Rotation));
        var up = seen.Y / seen.Z / MathF.Tan(lobby.FOV * MathF.PI / 360) * lobby.CameraRectVerticalScale;
        return (up + 1) / 2 * Canvas.LayoutSize(Window.Width, Window.Height).Y;
    }

    // Turning

    public void SetRotation(Vector2 logicPosition)
    {
        if (zoom != ZoomAnimationTypeEnum.NONE)
            return;
        turned = logicPosition;
        var (x, y) = (logicPosition.X, logicPosition.Y);
        var aside = Turn.About(Vector3.UnitY, x * RotationRangeHorizontal.Y * widthShare);
        // In upright windows only the nearest winch needs it, and in very wide ones he hardly turns.
        var lower = MathF.Abs(x) * DownAside * widthShare * MathF.Max(1 - widthShare, 0.35f);
        var down = Turn.About(Vector3.UnitX, lower - y * (y > 0 ? RotationRangeVertical.Y : RotationRangeVertical.X));
        var forward = y == 0 ? 0 : (y > 0 ? OffsetFrontRange.Y : OffsetFrontRange.X) * OffsetCurve.At(MathF.Abs(y));
        var shift = new Vector3(x * (x > 0 ? OffsetSideRange.Y : OffsetSideRange.X) * widthShare, 0, 0) + Vector3.Transform(new Vector3(0, 0, forward), aside);
        Place(lobby with { Position = shift + lobby.Position, Rotation = aside * down * lobby.Rotation });
    }

    // Zooming

    public void PlayZoomAnimation(ZoomAnimationTypeEnum type)
    {
        if (type == zoom)
            return;
        (zoom, progress, start) = (type, 0, Now);
        if (type == ZoomAnimationTypeEnum.TO_BATTLE)
            (target, speed) = (battle, 1 / BattleZoomInTimelenght);
        else if (type == ZoomAnimationTypeEnum.TO_LOBBY)
            (target, speed) = (lobby, 1 / BattleZoomOutTimelenght);
    }

    /// <summary>Jumps to where the last zoom has led, so that the way home begins there.</summary>
    public void SetCameraViewOnZoomout()
    {
        start = battle;
        Place(target);
    }

    // The scene behind the bridge

    /// <summary>Lets the scene's camera turn with the bridge's own: the bridge stands around it, and it hangs on the player's eyes.</summary>
    public void PlaceLobbyToSceneCameraViewAndLinkSceneCameraToLobbyCamera(SceneObject sceneCamera)
    {
        if (CameraIsLinkedNow)
            return;
        CameraIsLinkedNow = true;
        VorrakCamera.get.SetCameraPositionAndRotationToBuilderStarts();
        var (bridge, eyes) = (Bridge, CockpitCamera.Object);
        linkedFrom = sceneCamera.Parent;
        var turn = Quaternion.Inverse(eyes.LocalRotation);
        bridge.SetPose(sceneCamera.Position - Vector3.Transform(eyes.LocalPosition, sceneCamera.Rotation * turn), sceneCamera.Rotation * turn);
        TransformHelper.LinkAndResetTransform(eyes, sceneCamera);
    }

    public void UnlinkSceneCameraFromLobbyCamera(SceneObject sceneCamera)
    {
        if (!CameraIsLinkedNow)
            return;
        CameraIsLinkedNow = false;
        sceneCamera.SetParent(linkedFrom, keepWorld: true);
        TransformHelper.ResetTransform(Bridge);
    }

    // Tall screens

    public void ShowLongScreenAdditionalResources() => panels?.Object.Active = true;

    public void HideLongScreenAdditionalResources() => panels?.Object.Active = false;

    protected override void OnFrame()
    {
        if (screen != new Vector2(Window.Width, Window.Height))
            FitScreen();
        if (zoom == ZoomAnimationTypeEnum.NONE)
            return;
        progress += speed * Clock.Delta;
        if (progress < 1)
        {
            Place(new(Vector3.Lerp(start.Position, target.Position, progress), Quaternion.Slerp(start.Rotation, target.Rotation, progress),
                float.Lerp(start.FOV, target.FOV, progress), float.Lerp(start.CameraRectVerticalScale, target.CameraRectVerticalScale, ScalePart)));
            return;
        }
        if (zoom == ZoomAnimationTypeEnum.TO_LOBBY)
            OnZoomAnimationCompliteCallback.Tell();
        zoom = ZoomAnimationTypeEnum.NONE;
        Place(target);
    }

    SceneObject Bridge => CockpitCamera.Object.Parent!;

    CameraZoomAnimationState Now =>
        new(CockpitCamera.Object.LocalPosition, CockpitCamera.Object.LocalRotation, CockpitCamera.Fov, CockpitCamera.Viewport.W);

    // The panels leave early and come late.
    float ScalePart => panels == null ? progress
        : zoom == ZoomAnimationTypeEnum.TO_BATTLE ? panels.CameraRectVerticalScaleOnZoom.At(progress)
        : 1 - panels.CameraRectVerticalScaleOnZoom.At(1 - progress);

    // The window may have another size at any time.
    void FitScreen()
    {
        screen = new(Window.Width, Window.Height);
        var shape = screen.X / screen.Y;
        var isTall = GraphicSettingsMgr.IsLongVerticlalScreen;
        if (isTall && panels == null && ArenaObjectsPool.get.request_object(LongScreenPanels, activate: false) is { } made)
        {
            TransformHelper.LinkAndResetTransform(Bridge, made);
            panels = made.Get<CockpitAddititionalResForLongScreenController>();
            made.Active = true;
        }
        var narrow = MathF.Max(1, LeastWidth / MathF.Max(shape, TallShape));
        widthShare = MathF.Min(1, LeastWidth / shape);
        var wasAtHome = target == lobby;
        lobby = lobby with
        {
            FOV = 2 * MathF.Atan(MathF.Tan(authoredFov * MathF.PI / 360) * narrow) * 180 / MathF.PI,
            CameraRectVerticalScale = isTall ? shape / TallShape : 1,
        };
        if (!wasAtHome)
            return;
        target = lobby;
        if (zoom == ZoomAnimationTypeEnum.NONE)
            SetRotation(turned);
    }

    void Place(in CameraZoomAnimationState view)
    {
        Views++;
        (CockpitCamera.Object.LocalPosition, CockpitCamera.Object.LocalRotation) = (view.Position, view.Rotation);
        CockpitCamera.Fov = PilotCamera.Fov = view.FOV;
        var height = view.CameraRectVerticalScale;
        CockpitCamera.Viewport = PilotCamera.Viewport = new(0, (1 - height) / 2, 1, height);
        panels?.SetCameraVerticalScale(height);
    }
}

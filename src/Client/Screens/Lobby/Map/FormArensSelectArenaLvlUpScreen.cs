using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Celebrates a new arena: takes its island off the wheel, shows it large under its name, and puts it back.</summary>
[Awaits(nameof(OnFadeinAnimationComplite_FromAnimation), nameof(OnFadeoutAnnimationComplite_FromAnimation))]
public sealed class FormArensSelectArenaLvlUpScreen : Component
{
    const int FadeInState = 0, FadeOutState = 2;

    Held? arena;
    SceneObject? face;
    Camera? camera;
    float startFov;
    Material? frame;
    ArenaLvlUpScreenEnum state;

    public float CameraTargetFov = 60;
    public AnimatorViewController AnimatorVC = null!;

    public WzText LevelUpTextField = null!, ArenaTextField = null!;

    /// <summary>The frame through which a light runs. The range says where its mask lies without light and with all of it.</summary>
    public List<Graphic> FrameElements = [];
    public Material? FrameMaterialRef;
    public Vector2 FrameMaskTextureOffsetRange;

    // Clips drive these from 0 to 1: the island's way, the camera's angle, and the light in the frame.
    public float MoveValue_FromAnimation, CameraFovValue_FromAnimation, FrameOpacity_FromAnimation;

    /// <summary>It is over, and the island back in its place.</summary>
    public News OnFadeoutAnnimationCompliteCallback { get; } = new();

    enum ArenaLvlUpScreenEnum { NONE, FADEIN, STAY, FADEOUT }

    /// <param name="camera">Sees the wheel; a copy of it will see this.</param>
    /// <param name="face">Where the island goes.</param>
    public void Show(SceneObject arena, string name, Camera camera, SceneObject face)
    {
        this.face = face;
        this.arena = Take(arena);
        state = ArenaLvlUpScreenEnum.FADEIN;
        AnimatorVC.SetSpecialState(FadeInState, in_instantly: true);
        LevelUpTextField.text = GlobalConstants.FormUniversalConstants.UnlockedWithExclamationMark;
        ArenaTextField.text = name;
        CloneCamera(camera);
        if (FrameMaterialRef == null)
            return;
        frame = new(FrameMaterialRef) { Name = FrameMaterialRef.Name + "(Clone)" };
        foreach (var element in FrameElements)
            element.Material = frame;
    }

    public void OnCloseScreen()
    {
        if (state == ArenaLvlUpScreenEnum.FADEOUT)
            return;
        state = ArenaLvlUpScreenEnum.FADEOUT;
        AnimatorVC.SetSpecialState(FadeOutState, in_instantly: true);
    }

    /// <summary>Puts the island back.</summary>
    public void ReturnArena()
    {
        if (arena is { } held && held.Island.Alive())
        {
            held.Island.SetParent(held.Parent, keepWorld: false);
            (held.Island.LocalPosition, held.Island.LocalRotation, held.Island.LocalScale) = held.LocalPose;
            ObjectLayer.SetLayerForObject(held.Island, held.Layer, includeChildren: true);
        }
        ReleaseArena();
    }

    /// <summary>Leaves it where it is.</summary>
    public void ReleaseArena() => arena = null;

    // Called by the clips

    public void OnFadeinAnimationComplite_FromAnimation()
    {
        if (state == ArenaLvlUpScreenEnum.FADEIN)
            state = ArenaLvlUpScreenEnum.STAY;
    }

    public void OnFadeoutAnnimationComplite_FromAnimation()
    {
        ReturnArena();
        OnFadeoutAnnimationCompliteCallback.Tell();
    }

    protected override void OnLateFrame()
    {
        if (state is not (ArenaLvlUpScreenEnum.FADEIN or ArenaLvlUpScreenEnum.FADEOUT))
            return;
        if (arena is { } held && held.Island.Alive() && face.Alive())
        {
            held.Island.SetPose(Vector3.Lerp(held.Position, face.Position, MoveValue_FromAnimation),
                Quaternion.Lerp(held.Rotation, face.Rotation, MoveValue_FromAnimation));
            held.Island.LocalScale = Vector3.Lerp(held.Scale, face.WorldScale, MoveValue_FromAnimation);
        }
        camera?.Fov = float.Lerp(startFov, NarrowWindowCamera.Fov(CameraTargetFov, camera.Aspect), CameraFovValue_FromAnimation);
        frame?.Set(ShaderPropertyIDHolder.MaskTextureUV,
            new Vector4(1, 1, float.Lerp(FrameMaskTextureOffsetRange.X, FrameMaskTextureOffsetRange.Y, FrameOpacity_FromAnimation), 0));
    }

    protected override void OnDestroyed()
    {
        if (arena is { } held && held.Island.Alive())
            held.Island.Destroy();
        if (camera.Alive())
            camera.Object.Destroy();
        frame?.Dispose();
    }

    Held Take(SceneObject island)
    {
        var (parent, local, layer) = (island.Parent, (island.LocalPosition, island.LocalRotation, island.LocalScale), island.Layer);
        island.SetParent(null, keepWorld: true);
        ObjectLayer.SetLayerForObject(island, Object.Layer, includeChildren: true);
        return new(island, parent, local, layer, island.Position, island.Rotation, island.WorldScale);
    }

    void CloneCamera(Camera original)
    {
        var copy = new SceneObject("LvlUpCamera", Object);
        copy.SetPose(original.Object.Position, original.Object.Rotation);
        camera = copy.Add<Camera>();
        camera.CopyFrom(original);
        // What lies below has its ink already.
        (camera.Depth, camera.LayerMask, camera.Clear, camera.Ink) = (original.Depth + 1, 1 << Object.Layer, Clearing.Depth, 0);
        startFov = camera.Fov;
    }

    /// <summary>The island with everything that it gets back: its place on the wheel, and where in the world that was.</summary>
    sealed record Held(SceneObject Island, SceneObject? Parent, (Vector3, Quaternion, Vector3) LocalPose, int Layer, Vector3 Position, Quaternion Rotation,
        Vector3 Scale);
}

using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Turns the camera of the sky with the one that looks at the scene.</summary>
public sealed class ArenaEnvironmentViewController : Component
{
    static readonly Quaternion sideFlip = Turn.FromEuler(0, 180, 0);

    SceneObject? sceneCamera;
    bool isFlipped;

    public SceneObject EnvironmentCameraTransform = null!;
    public SceneObject? SkyBox;

    /// <summary>Shows one material for each arena.</summary>
    public Renderer? ArenaBackNebulaRenderer;
    public Material[] MaterialForArenaBackNebulaArray = [];

    /// <summary>Whom it turns with.</summary>
    public SceneObject? CurrentTransform { get; private set; }

    public void OnInstantiate()
    {
        if (!VorrakCamera.isInstantinated)
            return;
        CurrentTransform = sceneCamera = VorrakCamera.get.TransitionCamera.Object;
        Follow(CurrentTransform);
    }

    /// <param name="transform">Null for the camera of the scene.</param>
    public void SetCustomTransform(SceneObject? transform)
    {
        CurrentTransform = transform ?? sceneCamera;
        // The camera of battles looks down at clouds that fill its whole picture.
        EnvironmentCameraTransform.Get<Camera>()?.Enabled = CurrentTransform != sceneCamera;
    }

    public void SetSkyBoxVisibility(bool visible) => SkyBox?.Active = visible;

    public void SetArenaBackNebulaIndex(int arena)
    {
        if (MaterialForArenaBackNebulaArray.Length > 0)
            ArenaBackNebulaRenderer?.Shared = MaterialForArenaBackNebulaArray[Math.Clamp(arena, 0, MaterialForArenaBackNebulaArray.Length - 1)];
    }

    public void SetSideFlipRotationForEnvCamera(ActorSide side) => isFlipped = side != ActorSide.b;

    protected override void OnLateFrame()
    {
        if (CurrentTransform == null)
            return;
        if (CurrentTransform.Alive())
        {
            Follow(CurrentTransform);
            return;
        }
        wzLog.Error(this, "m_currentSourceTransform is null!");
        CurrentTransform = null;
    }

    void Follow(SceneObject camera) => EnvironmentCameraTransform.LocalRotation = isFlipped ? sideFlip * camera.Rotation : camera.Rotation;
}

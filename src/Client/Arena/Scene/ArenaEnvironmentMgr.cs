/*
 * Takes the sky object from the pool when the manager is created, and keeps it with its controller
 * for all later calls. The setters only pass their value on to the controller, which turns the
 * sky's camera itself in each late frame. If the pool gives no object, they do nothing, and the
 * getters answer false or null.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Keeps a sky far behind every scene that leaves room for it, with a camera of its own.</summary>
public sealed class ArenaEnvironmentMgr : SubsystemMgrBase<ArenaEnvironmentMgr>
{
    const string ENVIRONMENT_PREFAB_NAME = "ArenaEnvironment";

    SceneObject? environment;

    public ArenaEnvironmentViewController? ArenaEnvironment { get; private set; }

    /// <summary>Switched on, whatever stands above it.</summary>
    public bool EnvironmentActive
    {
        get => environment?.Active ?? false;
        set => environment?.Active = value;
    }

    [Given] public bool IsVisible => environment?.ActiveInTree ?? false;

    [Given] public Camera? GetEnvCamera() => ArenaEnvironment?.EnvironmentCameraTransform.Get<Camera>();

    public void SetSkyBoxVisibility(bool visible) => ArenaEnvironment?.SetSkyBoxVisibility(visible);
    public void SetArenaBackNebulaIndex(int in_arenaIndex) => ArenaEnvironment?.SetArenaBackNebulaIndex(in_arenaIndex);
    public void SetSideFlipRotationForEnvCamera(ActorSide side) => ArenaEnvironment?.SetSideFlipRotationForEnvCamera(side);

    protected override void OnMgrCreated()
    {
        environment = ArenaObjectsPool.get.request_object(ENVIRONMENT_PREFAB_NAME);
        ArenaEnvironment = environment?.Get<ArenaEnvironmentViewController>();
        // The controller looks for the scene's camera only in this call. If VorrakCamera does not
        // exist yet, the sky follows nothing until SetCustomTransform names something.
        ArenaEnvironment?.OnInstantiate();
    }
}

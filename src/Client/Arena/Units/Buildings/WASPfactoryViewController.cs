using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Whirl Loft. While it arrives, one of its tenants spins on the roof.</summary>
[Awaits(nameof(PlayWorkingSound))]
public sealed class WASPfactoryViewController : ArenaBuildingViewController
{
    const string WorkingSound = "WASP_factory_work";

    SceneObject? tenant;

    /// <summary>The code of the tenant's template, and where he spins.</summary>
    public string SpawnUnitName = "";
    public SceneObject InstantiateUnitTransform = null!;

    /// <summary>One of them beside his house, on his card's page alone.</summary>
    public SceneObject? CicadaInfo;

    /// <summary>Called by clips.</summary>
    public void PlayWorkingSound() => PlaySoundFromController(WorkingSound);

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        CicadaInfo?.Active = false;
    }

    public override void OnUISetup()
    {
        base.OnUISetup();
        CicadaInfo?.Active = true;
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        Release();
        if (in_state != StateType.Deploy || SpawnUnitName == "" || Record == null)
            return;
        var code = IsEnemy ? ArenaObjectsPool.EnemyCode(SpawnUnitName) : SpawnUnitName;
        tenant = ArenaObjectsPool.get.request_object_async(code, InstantiateUnitTransform.Position, MoveTransform.Rotation, activate: true);
        if (tenant == null)
            return;
        TransformHelper.LinkAndResetTransform(InstantiateUnitTransform, tenant);
        // Only to be looked at: without a record he has no bar, no shadow and no place of his own.
        tenant.Get<ArenaUnitViewController>()?.OnInstantiate(null, null);
    }

    public override void OnReleaseGameObj()
    {
        Release();
        base.OnReleaseGameObj();
    }

    void Release()
    {
        if (tenant == null)
            return;
        tenant.Get<ArenaUnitViewController>()?.OnReleaseGameObj();
        ArenaObjectsPool.get.return_object_to_pool(tenant);
        tenant = null;
    }
}

/*
 * Runs the managers' Init calls in a fixed order; Starter.Begin calls it before the first flight,
 * because ViewSwitch.CameraToBattle reads ArenaLobbyMgr.instance without asking whether it is
 * there.
 */
namespace Vantorel;

/// <summary>Sets up the managers of the scenes, each after those that it needs.</summary>
public static class SubsystemMgrHelper
{
    public static void InitAllSubsystemMgrs()
    {
        GraphicSettingsMgr.Init();
        GameObjectMaterialSwitchMgr.Init();
        LostDeviceCheckerMgr.Init();
        // Start goes through the instance, so it has to stay behind Init.
        LostDeviceCheckerMgr.instance.Start();
        SceneRenderMgr.Init();

        ArenaUnitDeathEffectMgr.Init();
        ArenaTeleportFxMgr.Init();
        ArenaGhostFxMgr.Init();
        DeploySoundMgr.Init();
        DamageAndBuffHighlightMgr.Init();
        StasisBuffRenderMgr.Init();
        SplashDamageRenderMgr.Init();
        ArenaLobbyMgr.Init();
        ArenaEnvironmentMgr.Init();
        ArenaHangarMgr.Init();
        ArenaBlobShadowMgr.Init();
        BackplateHiglightMgr.Init();
        ArenaListinerPositionMgr.Init();
    }
}

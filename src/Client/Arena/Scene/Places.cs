namespace Vorrak;

/// <summary>
/// Which place is seen. Bridge and arena lie before one camera; the Hangar, the map and the film have cameras of their own, and take the place of both.
/// </summary>
static class Places
{
    public static void ShowBridge()
    {
        ArenaLobbyMgr.instance.SetLobbyVisible(true);
        SceneRenderMgr.instance.MainSceneLevelActive = true;
    }

    /// <summary>The Hangar or the map has come. The Bridge's own screen brings back what goes now, but for the camera.</summary>
    public static void LeaveBridge()
    {
        UseGameCamera(false);
        if (SceneRenderMgr.Initialized)
            SceneRenderMgr.instance.MainSceneLevelActive = false;
        HideBridge();
    }

    /// <summary>The camera sets out for the arena, wherever the player is, and would never arrive if it rested.</summary>
    public static void BeginFlightToArena()
    {
        UseGameCamera(true);
        if (SceneRenderMgr.Initialized)
            SceneRenderMgr.instance.MainSceneLevelActive = true;
    }

    public static void HideBridge()
    {
        if (ArenaLobbyMgr.Initialized)
            ArenaLobbyMgr.instance.SetLobbyVisible(false);
    }

    public static void UseGameCamera(bool use)
    {
        if (VorrakCamera.isInstantinated)
            VorrakCamera.get.Object.Active = use;
    }
}

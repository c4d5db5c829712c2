using Vantorel.Engine;

namespace Vantorel;

/// <summary>Owns the level: the arena on its place, the border of the deploy zone, and the light. It turns all of it for the player of the red side.</summary>
public sealed class SceneRenderMgr : SubsystemMgrBase<SceneRenderMgr>
{
    const string MAIN_SCENE_LEVEL_NAME = "Level";
    const string ARENA_LIGHT = "ArenaLight";

    SceneObject? level;
    bool wasCreated, isActive;
    System.Numerics.Quaternion? lightForBlue;

    /// <summary>Loads the level, once. Whoever needs it earlier has it then.</summary>
    public void CreateMainSceneLevel()
    {
        if (wasCreated)
            return;
        wasCreated = true;
        wzLog.Debug(this, "Adding level");
        level = Resources.Load<SceneObject>(MAIN_SCENE_LEVEL_NAME)?.Copy();
        MainSceneLevelActive = true;
        wzLog.Debug(this, "Adding level done");
    }

    /// <summary>Screens that hide the whole arena switch it off.</summary>
    public bool MainSceneLevelActive
    {
        get
        {
            CreateMainSceneLevel();
            return isActive;
        }
        set
        {
            CreateMainSceneLevel();
            isActive = value;
            level?.Active = value;
        }
    }

    // Null when the level lacks it.
    public SceneObject? GetMainSceneLevel()
    {
        CreateMainSceneLevel();
        return level;
    }

    public ArenasSelector? GetArenasSelector() => Part<ArenasSelector>();
    public BorderViewController? GetBorderViewController() => Part<BorderViewController>();
    public LevelManager? GetLevelManager() => Part<LevelManager>();
    public ArenaSceneViewControllerBase? GetArenaSceneViewController() => GetArenasSelector()?.ArenaSceneViewController;

    /// <param name="complete">Hears whether the arena stands there.</param>
    public void SetArena(int in_arenaIndex, bool in_useTrainingMarkers, Action<bool>? complete)
    {
        if (GetArenasSelector() is not { } selector)
        {
            complete?.Invoke(false);
            return;
        }
        selector.SetArena(in_arenaIndex, in_useTrainingMarkers, placed =>
        {
            // An arena that nobody wants any more brings no sky either.
            if (ArenaEnvironmentMgr.Initialized && selector.LastArena == in_arenaIndex)
                ArenaEnvironmentMgr.instance.SetArenaBackNebulaIndex(in_arenaIndex);
            complete?.Invoke(placed);
        });
    }

    public void RemoveCurrentArena() => GetArenasSelector()?.RemoveCurrentArena();

    /// <summary>The template of a row of the table of arenas, counted from 0; empty for a row that it lacks.</summary>
    public string GetArenaPrefabCode(int arenaIndex) =>
        GetArenasSelector()?.ArenasMap.arenas is { } rows && arenaIndex >= 0 && arenaIndex < rows.Count ? rows[arenaIndex].Prefab : "";

    /// <summary>Turns the world so that the player of that side sees his own half in front.</summary>
    public void RotateWorldBySide(ActorSide side)
    {
        GetArenasSelector()?.RotateArenaBySide(side);
        GetBorderViewController()?.RotateForSide(side);
        if (ArenaEnvironmentMgr.Initialized)
            ArenaEnvironmentMgr.instance.SetSideFlipRotationForEnvCamera(side);
        GraphicSettingsMgr.instance.SetCustomGlobalEnvCubemap(side);
        if (ArenaListinerPositionMgr.Initialized)
            ArenaListinerPositionMgr.instance.SetListinerPosition(
                side == ActorSide.b
                    ? ArenaListinerPositionMgr.LISTINER_POSITION_TYPE.ARENA_SIDE_A
                    : ArenaListinerPositionMgr.LISTINER_POSITION_TYPE.ARENA_SIDE_B);
        if (level?.Child(ARENA_LIGHT) is not { } light)
            return;
        lightForBlue ??= light.LocalRotation;
        light.LocalRotation = side == ActorSide.b ? lightForBlue.Value : Turn.FromEuler(0, 180, 0) * lightForBlue.Value;
    }

    T? Part<T>() where T : class => GetMainSceneLevel()?.GetBelow<T>(inactiveToo: true);
}

using Vantorel.Engine;
using static Vorrak.ArenaSceneViewControllerBase;

namespace Vorrak;

/// <summary>The arena outlives its battles. Here it is made ready for one, and put back as it was for the lobby or the next.</summary>
static class BattleArena
{
    const float MusicFade = 3;

    static SceneRenderMgr Scene => SceneRenderMgr.instance;

    /// <summary>Brings the player's current arena, in place of any other.</summary>
    public static Wait Place()
    {
        var isPlaced = false;
        MapView.SetupArena(_ => isPlaced = true);
        return Wait.While(() => !isPlaced);
    }

    /// <summary>Whoever leads into a battle chooses its arena. Only where nobody has, the player's own comes.</summary>
    public static Wait Await() => Scene.GetArenasSelector() is { ArenaExists: false } ? Place() : Wait.While(static () => false);

    /// <summary>
    /// Brings the arena where the evening is fought, for whoever has come from another one: while both sides are introduced, nobody sees it change.
    /// </summary>
    public static Wait MoveTo(int arena)
    {
        if (Scene.GetArenasSelector() is not { } selector || selector.ArenaExists && selector.LastArena == arena)
            return Wait.While(static () => false);
        var isDone = false;
        Scene.SetArena(arena, false, isPlaced =>
        {
            isDone = true;
            if (isPlaced)
                Scene.GetArenaSceneViewController()?.OnChangeArenaViewMode(ArenaViewModeEnum.BATTLE);
            else if (!selector.ArenaExists)
                MapView.SetupArena();
        });
        return Wait.While(() => !isDone);
    }

    public static void Enter() => Scene.GetArenaSceneViewController()?.OnChangeArenaViewMode(ArenaViewModeEnum.BATTLE);

    /// <summary>Takes away what stands there while nobody fights.</summary>
    public static void Clear() => Scene.GetLevelManager()?.ShowOrHideNonBattleArenaItems(false);

    public static void Leave()
    {
        Scene.GetArenaSceneViewController()?.OnChangeBattlePhase(BattlePhaseEnum.End, true);
        WzAudioManager.get.Crossfade(AudioConstants.battle, AudioConstants.builder, MusicFade);
        TimeScaleChanger.Stop();
        PaceHold.EndAll();
        UICamera.get.ShowGUI();
        Scene.GetLevelManager()?.ShowOrHideNonBattleArenaItems(true);
        // The next pass goes on from where the camera is.
        if (BenchmarkTool.HasMorePasses)
            return;
        var camera = VorrakCamera.get;
        camera.RotateToSide(ActorSide.b, replayCameraMode: false);
        camera.SetOrthoCamera(false);
    }
}

using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows a battle that two bots have fought: once a frame it lets the ticks run that are due, and has the world drawn.</summary>
[FrameOrder(100)]
sealed class BattleStage : Component
{
    // In front of the player's own lights, in battle units from his own edge.
    const int DragX = 10000, DragY = 7000;

    readonly GhostManager ghosts = new();
    double start;
    int dragged;

    public BattleProcessor Battle { get; private set; } = null!;
    public MainRenderer Renderer { get; private set; } = null!;

    /// <summary>Sets up everything that a battle on the screen needs but its interface, once the services run.</summary>
    /// <param name="number">Of the battle, see the verb duel.</param>
    /// <param name="alone">Nobody plays a card: what happens is up to the caller.</param>
    public static BattleStage Open(int number, int level, int arena, bool red, bool alone = false)
    {
        var duels = new Duels(RulesContext.Client.Config, level, anyCards: false);
        var stage = new SceneObject("Battle").Add<BattleStage>();
        var duel = duels.Fight(number);
        stage.Battle = duels.Refight(alone ? duel with { Commands = [] } : duel, new() { Time = () => (float)(Clock.Now - stage.start) });
        stage.Battle.AIInst.SetTrueBlue(!red);
        stage.Renderer = new SceneObject("MainRenderer").Add<MainRenderer>();

        var side = red ? ActorSide.r : ActorSide.b;
        SceneRenderMgr.instance.GetLevelManager()?.ShowOrHideNonBattleArenaItems(false);
        SceneRenderMgr.instance.SetArena(arena, false, _ =>
        {
            SceneRenderMgr.instance.RotateWorldBySide(side);
            SceneRenderMgr.instance.GetArenaSceneViewController()?.OnChangeArenaViewMode(ArenaSceneViewControllerBase.ArenaViewModeEnum.BATTLE);
        });
        // The camera that looks at a battle at rest.
        var camera = VorrakCamera.get;
        camera.RotateToSide(side, replayCameraMode: false);
        camera.SetOrthoCamera(true);
        return stage;
    }

    /// <summary>An empty evening for close looks: the lights only watch.</summary>
    public static BattleStage OpenForActors(bool red)
    {
        var stage = Open(number: 1, level: 1, arena: 7, red, alone: true);
        foreach (var light in stage.Battle.AIInst.Actors)
            light.Properties.AttackRange = light.Properties.ScanRange = 0;
        return stage;
    }

    /// <summary>Brings the battle camera near to a place of the field.</summary>
    /// <param name="zoom">How much of the field is seen, as a part of what a battle shows.</param>
    public static void LookAt(Int2 place, float zoom)
    {
        var camera = VorrakCamera.get;
        var turn = camera.OrthoCamera.Object.Rotation;
        var at = MovingState.GetConvertedVectorFromInt2(place) + new Vector3(0, 1, 0) - Vector3.Transform(Vector3.UnitZ, turn) * 50;
        var angles = Turn.ToEuler(turn);
        camera.SetupCameraLua(0, at.X, at.Y, at.Z, angles.X, angles.Y, angles.Z, zoom, ortho: true);
        camera.CameraFlyManager.CompleteFlight(1);
    }

    /// <summary>Lets time pass without a picture.</summary>
    public void Skip(double seconds)
    {
        start -= seconds;
        Run();
    }

    /// <summary>Holds a card over the arena from now on.</summary>
    public void Drag(int card)
    {
        dragged = card;
        Renderer.Ghosts = ghosts;
        ghosts.SetCardManager(Battle.GetCardManagerBySide(Side));
        SceneRenderMgr.instance.GetBorderViewController()?.Show(Battle.AIInst.GetTowersDestroyed(Side));
    }

    ActorSide Side => Battle.AIInst.TrueBlue ? ActorSide.b : ActorSide.r;

    protected override void OnFrame()
    {
        Run();
        if (dragged != 0)
        {
            var place = Side == ActorSide.b ? new Int2(DragX, DragY) : new Int2(MapData.X_SIZE - DragX, MapData.Y_SIZE - DragY);
            var card = Battle.Context.Cards.GetCardItem(dragged, 1)!;
            ghosts.Preview(dragged, 1, place, Battle.AIInst, Battle.AIInst.CurrentTick, Side,
                energyReserved: false, card.EnergyCost, 0, JoystickPreview: false);
            ghosts.OnTickUpdate(Battle.AIInst.CurrentTick);
        }
        Renderer.RenderTick(Battle.AIInst, Battle.GetTickProgress());
    }

    void Run()
    {
        while (!Battle.IsOverHere() && Battle.NextTickIsReady())
            Battle.ExecuteTick(int.MaxValue);
    }
}

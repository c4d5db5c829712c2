using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>Shows a battle that two bots have fought: once a frame it lets the ticks run that are due, and has the world drawn.</summary>
[FrameOrder(100)]
sealed class BattleStage : Component
{
    double start;

    public BattleProcessor Battle { get; private set; } = null!;
    public MainRenderer Renderer { get; private set; } = null!;

    /// <summary>Sets up everything that a battle on the screen needs but its interface.</summary>
    /// <param name="number">Of the battle, see the verb duel.</param>
    public static BattleStage Open(int number, int level, int arena, bool red)
    {
        Services.Start();
        var config = ContentParts.Read().ToConfig();
        var duels = new Duels(config, level, anyCards: false);
        var stage = new SceneObject("Battle").Add<BattleStage>();
        stage.Battle = duels.Refight(duels.Fight(number), new() { Time = () => (float)(Clock.Now - stage.start) });
        stage.Battle.AIInst.SetTrueBlue(!red);
        stage.Renderer = new SceneObject("MainRenderer").Add<MainRenderer>();

        SceneRenderMgr.instance.SetArena(arena, false, null);
        // The camera that looks at a battle at rest.
        var camera = VorrakCamera.get;
        camera.RotateToSide(red ? ActorSide.r : ActorSide.b, replayCameraMode: false);
        camera.SetOrthoCamera(true);
        return stage;
    }

    /// <summary>Lets time pass without a picture.</summary>
    public void Skip(double seconds)
    {
        start -= seconds;
        Run();
    }

    protected override void OnFrame()
    {
        Run();
        Renderer.RenderTick(Battle.AIInst, Battle.GetTickProgress());
    }

    void Run()
    {
        var world = Battle.AIInst;
        while (!world.BattleEnded(world.CurrentTick, out _) && Battle.NextTickIsReady())
            Battle.ExecuteTick(int.MaxValue);
    }
}

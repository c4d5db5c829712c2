using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A battle between bots whose views follow it, frame by frame.</summary>
sealed class ShownBattle
{
    const int ColdSnap = 53002;

    static readonly Lazy<Duels> duels = new(() => new(ContentParts.Read().ToConfig(), level: 9, anyCards: false));

    readonly DuelResult duel;

    /// <param name="late">Which of its commands, counted from 0, has not come yet; -1 for none.</param>
    public ShownBattle(int number, int late = -1) : this(duels.Value.Fight(number), late) { }

    ShownBattle(DuelResult duel, int late)
    {
        this.duel = duel;
        if (late >= 0)
            Late = duel.Commands[late];
        Processor = duels.Value.Refight(duel with { Commands = [.. duel.Commands.Where((_, i) => i != late)] }, new() { Time = () => (float)Clock.Now });
        Renderer = new SceneObject("MainRenderer").Add<MainRenderer>();
    }

    /// <summary>A field on which nobody plays a card and the lights only watch.</summary>
    public static ShownBattle Alone()
    {
        var battle = new ShownBattle(duels.Value.Fight(1) with { Commands = [] }, late: -1);
        foreach (var light in battle.World.Actors)
            light.Properties.AttackRange = light.Properties.ScanRange = 0;
        return battle;
    }

    /// <summary>Puts somebody on the field, in metres from the blue player's corner.</summary>
    public Actor Put(int code, ActorSide side, float x, float y) =>
        World.CreateActor(code, 9, side, new((int)(x * 1000), (int)(y * 1000)), World.Deploy);

    /// <summary>Lays Cold Snap over somebody.</summary>
    public void Freeze(Actor actor) => World.CreateActor(ColdSnap, 9, actor.Side.Opponent(), actor.Position, World.Deploy);

    public T ViewOf<T>(Actor actor) where T : ArenaViewControllerBase => (T)Renderer.GetArenaViewControllerBaseByActor(actor)!;

    public BattleProcessor Processor { get; }
    public MainRenderer Renderer { get; }
    public BattleActionStruct Late { get; }
    public AI World => Processor.AIInst;

    /// <summary>Everybody alive who is seen, by what makes him the same after a step back.</summary>
    public Dictionary<(int Code, ActorSide, int DeployTick, Int2), SceneObject> Seen => World.Actors
        .Where(a => !a.ActorData.Dead && Renderer.GetActorViewDataByActor(a) != null)
        .DistinctBy(Identity).ToDictionary(Identity, a => Renderer.GetActorViewDataByActor(a)!.GameObj!);

    /// <summary>All views that stand in the scene, whoever knows of them.</summary>
    public int ViewsInScene => Scene.Roots.Count(root => root.ActiveInTree && root.Get<ArenaViewControllerBase>() != null);

    /// <summary>What hangs and lies about: health bars, shadows, plates, and effects that would not end by themselves.</summary>
    public static (int Bars, int Shadows, int Plates, int Effects) Belongings =>
        (ProgressBblArenaMgr.instance.Bars.Count, ArenaBlobShadowMgr.instance.Count, BackplateHiglightMgr.instance.Count, Scene.Roots.Count(IsLastingEffect));

    /// <summary>All that stands, flies or lies about, but for what the managers of rings and marks keep for all.</summary>
    public static string Things() => string.Join(' ', Scene.Roots
        .Where(root => root.ActiveInTree && root.TemplateCode != "Level" && !root.Name.EndsWith("Singleton", StringComparison.Ordinal)
            && root.Get<ParticleSystem>() is not { Emitting: false })
        .Select(root => root.Name).Order());

    public long CommandTick(int command) => duel.Commands[command].t;

    public void TakeLateCommand() => Processor.BattleManager.BattleUpdatedHandler(new() { actions = [Late], ts = Late.t });

    public void RunTo(long tick, double frame = 1 / 60.0)
    {
        while (World.CurrentTick < tick)
            Frame(frame);
    }

    public void Frame(double seconds = 1 / 60.0)
    {
        MainLoop.Frame(seconds);
        while (Processor.NextTickIsReady())
            Processor.ExecuteTick(int.MaxValue);
        Renderer.RenderTick(World, Processor.GetTickProgress());
    }

    // Those that never emit are the managers' own, which hold all shadows or all rings.
    static bool IsLastingEffect(SceneObject root) => root.ActiveInTree && root.Get<ParticleSystem>() is { Emitting: true }
        && root.Get<ArenaViewControllerBase>() == null && root.Get<ArenaAutoDisableObject>() is not { IsTimerActive: true };

    static (int, ActorSide, int, Int2) Identity(Actor actor) => (actor.Properties.ActorCode, actor.Side, actor.DeployTick, actor.DeployPos);
}

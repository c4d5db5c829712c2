/*
 * Checks what MainRenderer shows when the simulation steps back, when an actor dies or never
 * comes, and what a view is told of changes. Most tests drive a ShownBattle: RunTo plays frames up
 * to a tick, BackupManager saves and restores the world, and TakeLateCommand hands in a command
 * that was left out at the start. The tests of ViewTick.Tell run no frames; they change an actor
 * by hand and compare the calls a ListeningView wrote down. Belongings counts what sits in shared
 * managers, so a battle must be cleared before another is measured against it.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class MainRendererTests : EngineTest
{
    const int Battle = 7, LateCommand = 5;

    public MainRendererTests() => Services.Start();

    [Fact]
    public void A_step_back_is_not_seen()
    {
        // Somebody has come just before the late one.
        var whole = new ShownBattle(Battle);
        // Takes the first command from index 5 on that follows its predecessor by less than 20
        // ticks. The backup below lies 25 ticks before the late command, so the predecessor falls
        // after it and is undone and played again.
        var battle = new ShownBattle(Battle, Enumerable.Range(LateCommand, 30).First(i => whole.CommandTick(i) - whole.CommandTick(i - 1) < 20));
        var late = battle.Late.t;
        battle.RunTo(late - 25);
        battle.Processor.BackupManager.Backup();
        battle.RunTo(late + 15);
        var before = battle.Seen;
        // Without somebody deployed after the backup, the test would say nothing about views whose
        // actor is undone and made anew.
        Assert.Contains(before.Keys, one => one.DeployTick > late - 25);

        battle.TakeLateCommand();
        // Handing in the command has already put the world back before its tick. The next Frame
        // catches up in one go, as it executes ticks until none is ready.
        Assert.True(battle.World.CurrentTick < late);
        battle.Frame();

        Assert.True(battle.World.CurrentTick > late);
        // The same scene object must serve the actor made anew, who is matched by code, side,
        // deploy tick and place.
        Assert.All(before.Where(one => battle.Seen.ContainsKey(one.Key)), one => Assert.Same(one.Value, battle.Seen[one.Key]));
        // At most two of the earlier views may be missing, as the late command can change the
        // battle: of 10, at least 8 must remain.
        Assert.True(battle.Seen.Keys.Intersect(before.Keys).Count() > before.Count - 3);
    }

    [Fact]
    public void A_step_back_leaves_nobody_and_nothing_behind()
    {
        var straight = new ShownBattle(Battle);
        var end = straight.CommandTick(LateCommand) + 160;
        straight.RunTo(end);
        var expected = (straight.ViewsInScene, ShownBattle.Belongings);
        // The bars, shadows and plates live in shared managers, so whatever is left here would be
        // counted again with the second battle.
        straight.Renderer.ClearAll();
        Assert.Equal((0, (0, 0, 0, 0)), (straight.ViewsInScene, ShownBattle.Belongings));

        var disturbed = new ShownBattle(Battle, LateCommand);
        // Starting at the remainder makes the steps of 30 end exactly on the late tick. With a
        // late tick of 100 the backups fall on 10, 40 and 70, and each time 25 ticks are played
        // and taken back.
        for (var tick = disturbed.Late.t % 30; tick < disturbed.Late.t; tick += 30)
        {
            disturbed.RunTo(tick);
            disturbed.Processor.BackupManager.Backup();
            disturbed.RunTo(tick + 25);
            disturbed.Processor.BackupManager.RestoreBackup("test");
        }
        disturbed.RunTo(disturbed.Late.t + 12);
        disturbed.TakeLateCommand();
        disturbed.RunTo(end);
        Assert.Equal(expected, (disturbed.ViewsInScene, ShownBattle.Belongings));
    }

    [Fact]
    public void Who_never_came_after_all_takes_his_bar_shadow_plate_and_effects_along()
    {
        const int Deckhand = 50010, BucketOfBolts = 152002;
        var battle = ShownBattle.Alone();
        battle.RunTo(20);
        var before = ShownBattle.Belongings;
        battle.Processor.BackupManager.Backup();
        // He and the card after him go straight into the world and not through a command, so
        // nothing brings them again once the backup is restored.
        battle.Put(Deckhand, ActorSide.r, 20, 9).SetVisual1("rim");
        battle.Processor.BlueCardManager.UseCardNoDeckCheck(BucketOfBolts, 1, new(24000, 9000), battle.World, battle.World.CurrentTick);
        battle.RunTo(28);
        // The light of his arrival.
        Assert.Equal((before.Bars + 1, before.Shadows + 1, 1, 1), ShownBattle.Belongings);

        battle.Processor.BackupManager.RestoreBackup("test");
        battle.RunTo(80);
        Assert.Equal((6, before, 0), (battle.ViewsInScene, ShownBattle.Belongings, ArenaAutoDisableObject.Count));
    }

    [Fact]
    public void Who_dies_in_ice_stands_there_until_it_explodes()
    {
        const int KiteRay = 50007, ColdSnap = 53002;
        var battle = ShownBattle.Alone();
        var ray = battle.Put(KiteRay, ActorSide.r, 20, 9);
        battle.RunTo(30);
        battle.Put(ColdSnap, ActorSide.b, 20, 9);
        battle.RunTo(40);
        // The blow falls while Cold Snap holds him. His view must then outlast him past tick 80
        // and be gone by tick 120.
        ray.ReceiveDamage(10000, ray);

        battle.RunTo(80);
        Assert.NotNull(battle.Renderer.GetActorViewDataByActor(ray));
        battle.RunTo(120);
        Assert.Null(battle.Renderer.GetActorViewDataByActor(ray));
    }

    [Fact]
    public void Five_views_come_in_a_frame()
    {
        new ShownBattle(Battle).RunTo(10);
        var battle = new ShownBattle(Battle);
        battle.Frame();
        // No more than five views are made in a frame, so the sixth actor of the opening field has
        // to wait for the second.
        Assert.Equal(5, battle.Seen.Count);
        battle.Frame();
        Assert.Equal(6, battle.Seen.Count);
    }

    [Fact]
    public void Who_comes_late_sees_which_lights_have_fallen()
    {
        var battle = ShownBattle.Alone();
        var light = battle.World.SecondaryTowers[0];
        light.AIOwner.Dead.CreateState(light);
        // Ticks are executed without Frame, so the light is dead and out of the world before the
        // renderer has looked at it once.
        while (battle.World.Actors.Contains(light))
            battle.Processor.ExecuteTick(int.MaxValue);
        for (var i = 0; i < 3; i++)
            battle.Frame();
        // Six views stand for five living actors: the sixth shows the fallen light, and ClearAll
        // must remove that one too.
        Assert.Equal((6, 5), (battle.ViewsInScene, battle.Seen.Count));
        battle.Renderer.ClearAll();
        Assert.Equal(0, battle.ViewsInScene);
    }

    /// <summary>What happens to an actor, and what his view is told of it in this order.</summary>
    public static TheoryData<string, Action<Actor>, string[]> Changes => new()
    {
        { "nothing", _ => { }, [] },
        { "walks", a => SetState(a, a.AIOwner.Moving), ["OnStateChange Moving", "Animation Moving"] },
        { "strikes", a => SetState(a, a.AIOwner.Attack), ["OnStateChange Attack", "Animation Attack"] },
        { "freezes", a => a.ActorData.WasFreezedLastTick = true, ["OnFreezed True", "Speed 0"] },
        { "is hit", a => (a.ActorData.HP, a.ActorData.RendReceivedDamage) = (a.ActorData.HP - 1, true), ["OnChangeHP", "OnDamageReceived"] },
        { "is hit on his shield", a =>
            (a.ActorData.HP, a.ActorData.RendReceivedDamage, a.ActorData.HasShield) = (a.ActorData.HP - 1, true, true),
            ["OnChangeHP", "OnChangeHP", "OnShieldDamageReceived"] },
    };

    [Theory]
    [MemberData(nameof(Changes))]
    public void A_view_hears_what_has_changed(string what, Action<Actor> change, string[] told)
    {
        var world = new ShownBattle(Battle).World;
        var actor = world.CreateActor(50010, 1, ActorSide.b, new Int2(8000, 8000), world.MinDelay);
        var view = new SceneObject().Add<ListeningView>();
        // The record starts out with the actor's own state and health, so that neither counts as a
        // change.
        var record = new ActorViewData
        { ActorObj = actor, ViewController = view, LastState = StateType.Delay, HPOnPrevTick = actor.ActorData.HP, MaxHP = actor.ActorData.HP };
        // Lets the record settle on the actor as he is. What this call tells is thrown away, so
        // the second one tells only of the change.
        ViewTick.Tell(record);
        view.Heard.Clear();
        change(actor);
        ViewTick.Tell(record);
        Assert.Equal(["OnEveryTickUpdateStart", .. told], view.Heard);
        // The parameter only labels the case; reading it here keeps it in use, which xUnit's
        // analyzers ask of theory parameters.
        Assert.NotEmpty(what);
    }

    [Fact]
    public void A_blow_ends_with_its_state_and_leaves_the_animation_to_play_on()
    {
        var world = new ShownBattle(Battle).World;
        var actor = world.CreateActor(50010, 1, ActorSide.b, new Int2(8000, 8000), world.Attack);
        var view = new SceneObject().Add<ListeningView>();
        var record = new ActorViewData { ActorObj = actor, ViewController = view, LastState = StateType.Attack, HPOnPrevTick = actor.ActorData.HP };
        SetState(actor, world.Recharge);
        ViewTick.Tell(record);
        // Recharge is told as Delay. The culmination comes with the change of state, and no
        // Animation entry may appear, only the speed of 1 at which the strike plays on.
        Assert.Equal(["OnEveryTickUpdateStart", "OnStateChange Delay", "OnAttackCulmination", "Speed 1"], view.Heard);
    }

    /// <summary>
    /// Queues the state one tick behind the actor's NextState, at the place where he stands.
    /// </summary>
    static void SetState(Actor actor, AILogicalState state) => actor.AddNextState(actor.Position, actor.ActorData.NextState.Tick + 1, state);

    /// <summary>
    /// Writes down the calls in the order they come. Arguments such as health or in_instantly are
    /// left out, so the expected lists don't depend on them.
    /// </summary>
    sealed class ListeningView : ArenaViewControllerBase
    {
        public readonly List<string> Heard = [];

        public override void OnEveryTickUpdateStart() => Heard.Add(nameof(OnEveryTickUpdateStart));
        public override void OnStateChange(StateType in_state, bool in_instantly) => Heard.Add($"OnStateChange {in_state}");
        public override void OnAttackCulmination(bool in_dealDamage) => Heard.Add(nameof(OnAttackCulmination));
        public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed) => Heard.Add($"Animation {in_state}");
        public override void ChangeAnimationSpeed(float in_playSpeed) => Heard.Add($"Speed {in_playSpeed}");
        public override void OnFreezedStateChange(bool in_isFrozen) => Heard.Add($"OnFreezed {in_isFrozen}");
        public override void OnChangeHP(int in_currentHP, float in_relativeHP) => Heard.Add(nameof(OnChangeHP));
        public override void OnDamageReceived() => Heard.Add(nameof(OnDamageReceived));
        public override void OnShieldDamageReceived() => Heard.Add(nameof(OnShieldDamageReceived));
    }
}

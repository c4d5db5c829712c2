/*
 * Puts single crew members and buildings into a lone battle and watches their views for what their
 * kind alone does: shields, beams, muzzle flames, doors, landings. The constructor only creates
 * the battle, so each test decides with RunTo how far it has come before it looks. Two theories
 * run over the whole crew; Live leads somebody through a full life to show that nothing stays
 * behind and that his view can be used again. Many tests first wait frame by frame for an event
 * and then compare the view with the state of the rules.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What only one kind of crew or building shows.</summary>
public sealed class CrewViewTests : EngineTest
{
    const int Porter = 50001, Keelguard = 50011;

    readonly ShownBattle battle;

    public CrewViewTests()
    {
        Services.StartWithContent();
        battle = ShownBattle.Alone();
    }

    public static TheoryData<int> Everybody => [.. WholeCardTests.Crew];

    [Theory]
    [MemberData(nameof(Everybody))]
    public void Whoever_fights_and_runs_down_leaves_nothing_behind_and_is_whole_again(int code)
    {
        battle.RunTo(5);
        var before = ShownBattle.Things();
        // The first life shows that everything is cleared away, the second that the same object
        // comes back from it fit for use; Live checks its bones on the way.
        var first = Live(code);
        Assert.Equal(before, ShownBattle.Things());
        var second = Live(code);
        Assert.Same(first, second);
        Assert.Equal(before, ShownBattle.Things());
    }

    /// <summary>Particles that nobody lets play, a group that is switched on empty: such things load, work, and are never seen.</summary>
    [Theory]
    [MemberData(nameof(Everybody))]
    public void Whatever_shines_on_somebody_is_seen_at_some_time_of_his_life(int code)
    {
        // A life lasts 400 ticks, and then there are up to 100 more in which he is struck down and
        // his view has to vanish.
        const int Lives = 5, Ticks = 400;
        const float Frame = 1 / 30f;
        var (all, seen) = (new List<QuadRenderer>(), new HashSet<string>());
        // Starts with one entry, since the loop runs only while something is still dark and would
        // otherwise skip the first life.
        var dark = new List<string> { "" };
        // Chance decides about some of it.
        for (var life = 0; life < Lives && dark.Count > 0; life++)
        {
            var start = battle.World.CurrentTick;
            var (one, other) = (battle.Put(code, ActorSide.b, 6, 9), battle.Put(Keelguard, ActorSide.r, 17, 9));
            // Three ticks pass before the view is asked for, so that it has been made.
            battle.RunTo(start + 3, Frame);
            var view = battle.ViewOf<ArenaViewControllerBase>(one);
            for (var tick = start + 3; view.Object.Active && tick < start + Ticks + 100; tick++)
            {
                // The blow is repeated in each tick until the view is switched off, so one that is
                // absorbed does not keep him alive.
                if (tick > start + Ticks)
                    one.ReceiveDamage(100000, other);
                battle.RunTo(tick, Frame);
                view.Object.GetAllBelow(all, inactiveToo: true);
                // An effect counts as seen when it works and its bounds hold something. Names are
                // gathered over all lives, so what chance left out in one may still turn up in the
                // next.
                seen.UnionWith(all.Where(effect => effect is { Works: true, Bounds.IsEmpty: false }).Select(effect => effect.Name));
            }
            other.ReceiveDamage(100000, one);
            dark = [.. all.Select(effect => effect.Name).Except(seen)];
        }
        Assert.Empty(dark);
    }

    /// <summary>Whoever writes a view gives it to somebody, or to a sample that shot can draw.</summary>
    [Fact]
    public void Every_view_is_worn()
    {
        var templates = string.Concat(Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content", "templates"), "*.xml", SearchOption.AllDirectories)
            .Select(File.ReadAllText));
        // A view counts as worn when its type name opens an element in some template. The names
        // left over are joined into one text, so a failure says at once which views they are.
        Assert.Equal("", string.Join(' ', typeof(ArenaViewControllerBase).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(ArenaViewControllerBase)))
            .Select(type => type.Name).Where(name => !templates.Contains($"<{name}", StringComparison.Ordinal))));
    }

    [Fact]
    public void A_piano_plays_each_of_its_notes_once_while_it_loads_and_none_before_it_has_arrived()
    {
        // At tick 3 he has not arrived yet, and even a full load of 1 must leave him calm.
        var view = battle.ViewOf<M1A1ViewController>(Arrive(50041, ticks: 3));
        Assert.Equal("Calm", Note(1));
        battle.RunTo(40);
        // Reaching 0.5 plays the first note, and the same 0.5 again plays none. Note puts the
        // animator back to Calm before it asks, so a note that shows was started by that very
        // call.
        Assert.Equal(["Calm", "Note1", "Calm", "Note2", "Note3"], new[] { 0.2f, 0.5f, 0.5f, 0.9f, 1 }.Select(Note));

        string Note(float progress)
        {
            view.AnimatorController!.ChangeStateAnimator.Play("Calm");
            view.SetAttackReadyProgressLevel(progress);
            return view.AnimatorController.ChangeStateAnimator.StateName(layer: 1);
        }
    }

    [Fact]
    public void A_signalman_loses_his_shield_at_the_first_hit_below_half_and_has_it_again_when_he_is_used_next()
    {
        var view = battle.ViewOf<SS8_ViewController>(Arrive(50004, ticks: 30));
        var seen = new List<bool>();
        // Exactly half is not below half, so the shield stays at 0.5 and falls at 0.49. It must
        // not return with the next hit at 0.3.
        foreach (var health in new[] { 0.5f, 0.49f, 0.3f })
        {
            view.OnChangeHP(0, health);
            view.OnDamageReceived();
            seen.Add(view.ArmShield.PartsTransformForPhysxCopy[0].Active);
        }
        // The view is set up anew, as for its next owner, and this has to bring the shield back.
        view.OnInstantiate(null, null);
        Assert.Equal([true, false, false, true], [.. seen, view.ArmShield.PartsTransformForPhysxCopy[0].Active]);
    }

    [Fact]
    public void A_frozen_Signalman_sends_no_light()
    {
        var (signalman, _) = (Arrive(50004, ticks: 30), battle.Put(Porter, ActorSide.r, 14, 9));
        var beam = battle.ViewOf<SS8_ViewController>(signalman).Beam;
        // Waits until the beam is really lit; otherwise its absence after the freeze would prove
        // nothing.
        while (!beam.Active)
            battle.Frame();
        battle.Freeze(signalman);
        battle.RunTo(battle.World.CurrentTick + 20);
        Assert.Equal((true, false), (signalman.Freezed(), beam.Active));
    }

    [Fact]
    public void The_shot_of_a_gull_that_kills_is_seen_like_all_others()
    {
        var (gull, porter) = (Arrive(50002, ticks: 30), battle.Put(Porter, ActorSide.r, 14, 9));
        var shots = battle.ViewOf<HornetLikeViewController>(gull).BulletPS;
        // Both values go down to 1, so that the first hit kills.
        porter.ActorData.HP = porter.ActorData.NextHP = 1;
        while (!porter.ActorData.Dead)
            battle.Frame();
        // The bullet may show a little later than the death it causes, so four more frames are
        // granted.
        for (var frame = 0; frame < 4 && shots.Count == 0; frame++)
            battle.Frame();
        Assert.True(shots.Count > 0);
    }

    [Fact]
    public void No_flame_stays_before_a_dowagers_guns_when_her_target_falls()
    {
        var (dowager, porter) = (Arrive(50037, ticks: 30), battle.Put(Porter, ActorSide.r, 14, 9));
        var flame = battle.ViewOf<DestroyerViewController>(dowager).FireMuzzleRenderer.Get<ParticleSystem>()!;
        porter.ActorData.HP = porter.ActorData.NextHP = 1;
        // The flame must have burned once before its end can be checked.
        while (flame.Count == 0)
            battle.Frame();
        battle.RunTo(battle.World.CurrentTick + 20);
        Assert.Equal((true, 0), (porter.ActorData.Dead, flame.Count));
    }

    [Fact]
    public void The_doors_of_a_slipway_open_half_a_second_before_somebody_comes_out()
    {
        var slipway = Arrive(51008, ticks: 30);
        var animator = battle.ViewOf<ArenaBuildingViewController>(slipway).AnimatorController!.ChangeStateAnimator;
        // Runs 60 ticks past the first arrival, so that the one measured below comes from the
        // regular round.
        battle.RunTo(slipway.ActorData.NextSpawnTick + 60);
        // Kept before the wait, since the actor's own value may move on to the next arrival.
        var due = slipway.ActorData.NextSpawnTick;
        while (animator.StateName() != "Attack")
            battle.Frame();
        // The doors start 9 or 10 ticks ahead, which is the half second.
        Assert.InRange(due - battle.World.CurrentTick, 9, 10);
    }

    [Fact]
    public void A_cannonball_touches_down_in_the_tick_of_his_blow()
    {
        var (ball, porter) = (Arrive(50014, ticks: 1), battle.Put(Porter, ActorSide.r, 16, 9));
        var view = battle.ViewOf<ArenaFirestarterViewController>(ball);
        battle.RunTo(25);
        while (!ball.Dashing())
            battle.Frame();
        // Read only once he is in the air, so the next change of health is the blow of his
        // landing.
        var health = porter.ActorData.HP;
        while (porter.ActorData.HP == health)
            battle.Frame();
        var animator = view.AnimatorController!.ChangeStateAnimator;
        var (landing, length) = (view.LandingTimeOnJumpAnimation, ClipSet.Find("cannonball")!.Clips["jump"].Length);
        Assert.Equal("Jump", animator.StateName());
        // StateTime is a share of the clip; times the clip's length it gives seconds, and these
        // may miss the landing by a tenth at most.
        Assert.InRange(animator.StateTime() * length, landing - 0.1f, landing + 0.1f);
    }

    /// <summary>
    /// RunTo takes a tick of the battle and not a span, so this fits a battle that has just begun;
    /// later on CurrentTick would have to be added.
    /// </summary>
    Actor Arrive(int code, int ticks)
    {
        var one = battle.Put(code, ActorSide.b, 12, 9);
        battle.RunTo(ticks);
        return one;
    }

    /// <summary>He arrives, fights, does some of it again after a step back in time, and runs down.</summary>
    SceneObject Live(int code)
    {
        const float Frame = 1 / 30f;
        var start = battle.World.CurrentTick;
        var (one, other) = (battle.Put(code, ActorSide.b, 12, 9), battle.Put(Porter, ActorSide.r, 14.5f, 9));
        battle.RunTo(start + 3, Frame);
        var view = battle.ViewOf<ArenaViewControllerBase>(one);
        // A bone left switched off or torn loose by an earlier life would show here.
        Assert.All(view.Object.GetBelow<ModelRenderer>()!.Bones, bone => Assert.True(bone is { ActiveInTree: true, Parent: not null }, bone.Name));
        battle.RunTo(start + 50, Frame);
        battle.Processor.BackupManager.Backup();
        battle.RunTo(start + 80, Frame);
        // Goes back to the state of tick start + 50, so the 30 ticks after it are played twice and
        // the view has to bear the repetition.
        battle.Processor.BackupManager.RestoreBackup("test");
        battle.RunTo(start + 110, Frame);
        // Three waves also catch those who appear only when somebody falls.
        for (var wave = 0; wave < 3; wave++)
        {
            // The list is copied before anybody is hurt, so the loop does not depend on what the
            // damage does to World.Actors. Towers are left standing.
            foreach (var actor in battle.World.Actors.Where(a => !AI.IsMainOrSecondaryTower(a.Properties.ActorCode) && !a.ActorData.Dead).ToList())
                if (actor.Properties.IsUnit || actor.Properties.IsBuilding)
                {
                    actor.ReceiveDamage(100000, other);
                    // The first blow may only break a shield, the second goes through.
                    actor.ReceiveDamage(100000, other);
                }
            battle.RunTo(battle.World.CurrentTick + 50, Frame);
        }
        battle.RunTo(battle.World.CurrentTick + 160, Frame);
        // A sound that still plays would be something left behind which Things need not count.
        Assert.Equal(0, WzAudioManager.get.GetCurrentlyPlayingSounds);
        return view.Object;
    }
}

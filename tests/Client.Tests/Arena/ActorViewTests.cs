/*
 * Plays small battles and compares what is drawn (places, poses, bars, shadows, effects) with what
 * the rules say of the same actors. Each test puts actors into the battle that the constructor
 * made, moves it on with RunTo up to a tick or with Frame by a single frame, and asks ViewOf for
 * the view of an actor. Ticks belong to the rules and frames to the picture, so a frame may pass
 * without a tick. That is why many tests wait a few ticks before they look: the view follows the
 * rules.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What is seen of actors, beside what they do.</summary>
public sealed class ActorViewTests : EngineTest
{
    const int Porter = 50001, Puffin = 50006, Deckhand = 50010, Flarist = 50016, Parasoldier = 50027, Teacup = 50028, Cask = 50033;
    /// <summary>
    /// Views know their effects by text, so this number is turned into a string before it is
    /// sought.
    /// </summary>
    const int Frost = 54003;

    readonly ShownBattle battle;

    public ActorViewTests()
    {
        Services.Start();
        battle = ShownBattle.Alone();
    }

    [Theory]
    [InlineData(20)]
    [InlineData(24)]
    [InlineData(33)]
    [InlineData(60)]
    public void Whoever_walks_goes_as_fast_in_each_frame_of_any_length(int framesPerSecond)
    {
        var walker = battle.Put(Deckhand, ActorSide.b, 8, 3.5f);
        // By tick 40 he is on his way, so that only steady walking is measured below, for one
        // second at the given rate.
        battle.RunTo(40, 1.0 / framesPerSecond);
        var view = battle.ViewOf<ArenaUnitViewController>(walker);
        var steps = new List<float>();
        for (var i = 0; i < framesPerSecond; i++)
        {
            var from = view.MoveTransform.Position;
            battle.Frame(1.0 / framesPerSecond);
            steps.Add(Vector3.Distance(from, view.MoveTransform.Position));
        }
        // The shortest and the longest step may differ from the average by 3 percent: with an
        // average of 0.1, steps from 0.097 to 0.103 pass.
        Assert.InRange(steps.Min(), steps.Average() * 0.97f, steps.Average());
        Assert.InRange(steps.Max(), steps.Average(), steps.Average() * 1.03f);
    }

    /// <summary>Bodies are drawn larger than the rules have them, and flyers may even share one point.</summary>
    [Theory]
    [InlineData(Puffin, 0.8f)]
    [InlineData(Deckhand, 1.2f)]
    public void In_a_crowd_everybody_is_seen_beside_the_others_and_near_his_place(int code, float least)
    {
        // All four are put on the same point, so whatever distance is seen later has been made by
        // the rules or the view.
        var crowd = Enumerable.Range(0, 4).Select(_ => battle.Put(code, ActorSide.b, 12, 9)).ToList();
        var alone = battle.Put(code, ActorSide.r, 20, 4);
        battle.RunTo(60);
        var places = crowd.ConvertAll(PlaceOf);
        // Skipping the first i + 1 places compares each pair just once, which makes six pairs for
        // four actors.
        foreach (var (i, place) in places.Index())
            Assert.All(places.Skip(i + 1), other => Assert.True(Vector3.Distance(place, other) > least));
        Assert.All(crowd, one => Assert.InRange(Aside(one), 0, code == Puffin ? 1.9f : 1.4f));
        // One who stands alone is drawn where the rules have him, which shows that the larger
        // shifts above come from the crowd.
        Assert.InRange(Aside(alone), 0, 0.1f);

        Vector3 PlaceOf(Actor actor) => battle.ViewOf<ArenaUnitViewController>(actor).MoveTransform.Position;
        // Between two ticks they are a little behind the rules.
        float Aside(Actor actor) => Vector3.Distance(PlaceOf(actor), MovingState.GetConvertedVectorFromInt2(actor.Position));
    }

    [Fact]
    public void Of_two_Dinghies_one_is_the_mirror_image_of_the_other_in_a_crowd_too()
    {
        const int Dinghy = 50023;
        var crowd = Enumerable.Range(0, 4).Select(_ => battle.Put(Dinghy, ActorSide.b, 12, 9)).ToList();
        battle.RunTo(60);
        var sizes = crowd.ConvertAll(one => battle.ViewOf<SubRhinoViewController>(one).MirrorScaleForSkinTrm.LocalScale);
        // Sorting the signs leaves open who is mirrored: it only matters that two of the four are.
        Assert.Equal([-1, -1, 1, 1], sizes.Select(static size => MathF.Sign(size.X)).Order());
        // Equal amounts in X and Y mean that the mirroring turns the sign and does not stretch the
        // body.
        Assert.All(sizes, static size => Assert.Equal(size.Y, MathF.Abs(size.X)));
        Assert.NotEqual(1, sizes.Distinct().Count());
    }

    [Fact]
    public void A_grid_of_light_runs_down_whoever_arrives_and_those_of_one_kind_share_it()
    {
        Actor[] crew = [battle.Put(Deckhand, ActorSide.b, 8, 4), battle.Put(Deckhand, ActorSide.b, 8, 9), battle.Put(Porter, ActorSide.b, 8, 14),
            battle.Put(Deckhand, ActorSide.r, 24, 9)];
        // A single tick brings the crew into the world, and the frame after it shows them while
        // their arrival is still going on.
        battle.RunTo(battle.World.CurrentTick + 1);
        battle.Frame();
        var lights = Array.ConvertAll(crew, one => battle.ViewOf<ArenaUnitViewController>(one).DeployTeleportationFXController!);
        var grids = Array.ConvertAll(lights, light => light.ScanGridRenderers[0].Shared);
        // IndexOf gives the first place with the same grid. The second Deckhand therefore yields 0
        // like the first, while the Porter and the Deckhand of the other side yield their own
        // places, 2 and 3.
        Assert.Equal([0, 0, 2, 3], grids.Select(grid => Array.IndexOf(grids, grid)));
        var heights = new List<float>();
        // The frame runs after each reading, so the first height is the one from before the loop
        // moves anything.
        for (var i = 0; i < 18; i++, battle.Frame())
            heights.Add(lights[0].GridTransform.LocalPosition.Y);
        // A list that equals its own descending order never rises, though it may stand still.
        Assert.Equal(heights.OrderDescending(), heights);
        Assert.True(heights[0] > 4 && heights[^1] < 1);
    }

    [Fact]
    public void What_breaks_off_somebody_is_painted_like_him()
    {
        var hand = battle.Put(Deckhand, ActorSide.r, 12, 9);
        battle.RunTo(40);
        var body = battle.ViewOf<ArenaUnitViewController>(hand).Object.GetBelow<ModelRenderer>()!;
        // AnyPaint gives one paint at a time, so many draws are needed to gather the set. It is
        // done before the blow, while the body is there to be asked.
        var paints = Enumerable.Range(0, 400).Select(_ => body.AnyPaint()).ToHashSet();
        // The damage is far beyond his health, so that he breaks at once.
        hand.ReceiveDamage(100_000, battle.Put(Porter, ActorSide.b, 11, 9));
        battle.RunTo(battle.World.CurrentTick + 3);
        var pieces = Scene.Roots.Where(one => one.ActiveInTree && one.Get<UnitDeathBreakFXPartController>() != null).ToList();
        Assert.NotEmpty(pieces);
        // One block serves for all pieces, as GetBlock fills it anew before each look.
        var look = new PropertyBlock();
        foreach (var piece in pieces)
        {
            piece.GetBelow<ModelRenderer>()!.GetBlock(look);
            Assert.Contains(look.Get(ShaderPropertyIDHolder.Color), paints);
        }
    }

    [Fact]
    public void A_whirl_hovers_beside_its_loft_on_the_cards_page_alone()
    {
        var loft = Resources.Load<SceneObject>("51004")!.Copy().Get<WASPfactoryViewController>()!;
        // The whirl is hidden after this call, and only the setup for the page shows it. No battle
        // is involved, since the loft is a bare copy of its template.
        loft.OnInstantiate(null, null);
        Assert.False(loft.CicadaInfo!.Active);
        loft.OnUISetup();
        Assert.True(loft.CicadaInfo.Active);
    }

    [Theory]
    [InlineData(Deckhand)]
    [InlineData(Porter)]
    public void A_blow_is_seen_when_its_damage_falls(int fighter)
    {
        var attacker = battle.Put(fighter, ActorSide.b, 10, 9);
        var building = battle.Put(51008, ActorSide.r, 13, 9);
        var animator = (AnimatorViewController?)null;
        battle.RunTo(20);
        var health = building.ActorData.HP;
        // The loop counts hits and not frames, so it runs until three blows have landed.
        for (var hits = 0; hits < 3;)
        {
            battle.Frame();
            // Old age takes single points.
            if (building.ActorData.HP > health - 5)
            {
                // The mark follows the slow loss. If it stayed, five single points would add up to
                // a false hit: from 1000, a fall to 999 only moves the mark, while a fall from 999
                // to 900 counts.
                health = building.ActorData.HP;
                continue;
            }
            health = building.ActorData.HP;
            hits++;
            // The view is looked up with the first hit and kept for the others.
            animator ??= battle.ViewOf<ArenaUnitViewController>(attacker).AnimatorController!;
            var clip = ClipSet.Find(animator.Object.GetBelow<ModelRenderer>()!.Model)!.Clips["attack"];
            Assert.Equal("Attack", animator.ChangeStateAnimator.StateName());
            // StateTime is a share of the clip, so its product with the length can be compared
            // with Blow. The frame that shows the damage may come up to 0.05 later than the blow
            // itself.
            Assert.InRange(animator.ChangeStateAnimator.StateTime() * clip.Length, clip.Blow, clip.Blow + 0.05f);
        }
    }

    [Fact]
    public void Own_crews_get_their_health_bars_with_the_first_scratch_and_all_bars_and_shadows_go_with_their_owners()
    {
        battle.RunTo(5);
        // Counted before the two arrive, so that what the battle owns already does not matter
        // below.
        var lights = ShownBattle.Belongings;
        var (own, other) = (battle.Put(Deckhand, ActorSide.b, 9, 9), battle.Put(Deckhand, ActorSide.r, 13, 9));
        battle.RunTo(30);
        // Two shadows but one bar: the rival has his bar from the start, and the own Deckhand has
        // none while he is unhurt.
        Assert.Equal((lights.Bars + 1, lights.Shadows + 2, 0, 0), ShownBattle.Belongings);
        while (own.ActorData.HP == own.Properties.Hitpoints)
            battle.Frame();
        Assert.Equal(lights.Bars + 2, ShownBattle.Belongings.Bars);

        // One falls, and one simply leaves the world.
        own.SetHP(1);
        while (!own.ActorData.Dead)
            battle.Frame();
        // Removed without dying, he must lose his bar and shadow on another path than the one who
        // falls.
        battle.World.Actors.Remove(other);
        battle.RunTo(battle.World.CurrentTick + 60);
        Assert.Equal(lights, ShownBattle.Belongings);

        // This clears even what was there before the two came, so the counts fall to zero and not
        // to the first reading.
        battle.Renderer.ClearAll();
        Assert.Equal((0, 0, 0, 0), ShownBattle.Belongings);
        Assert.Equal((0, 0, 0), (DamageAndBuffHighlightMgr.instance.Count, ArenaUnitDeathEffectMgr.instance.Count, SplashDamageRenderMgr.instance.Count));
    }

    [Fact]
    public void A_dome_adds_to_the_health_of_whoever_is_under_it()
    {
        battle.RunTo(5);
        var guest = battle.Put(Deckhand, ActorSide.r, 20, 9);
        battle.RunTo(30);
        // The bar is found by its health, so no other bar may show the same number at this moment,
        // or Single throws.
        var bar = ProgressBblArenaMgr.instance.Bars.Single(b => b.HP == guest.ActorData.HP);
        var half = guest.ActorData.HP / 2;
        // Subtracting leaves exactly half also for odd health: with 101, half is 50 and the damage
        // 51.
        guest.ReceiveDamage(guest.ActorData.HP - half, guest);
        guest.Properties.ShieldHitpoints = 10;
        guest.OpenShield();
        battle.RunTo(33);
        Assert.Equal(half + 10, bar.HP);
        // The shield takes the blow: 10 - 4 = 6 are left on top of the same half.
        guest.ReceiveDamage(4, guest);
        battle.RunTo(36);
        Assert.Equal(half + 6, bar.HP);
    }

    [Theory]
    [InlineData(Deckhand)]
    [InlineData(Parasoldier)]
    [InlineData(Teacup)]
    public void Whoever_comes_has_a_full_bar_that_shows_only_once_he_is_hurt(int code)
    {
        battle.RunTo(5);
        var guest = battle.Put(code, ActorSide.r, 20, 9);
        battle.RunTo(30);
        var bar = ProgressBblArenaMgr.instance.Bars.Single(b => b.HP == guest.ActorData.HP);
        // The bar exists and is full, yet hidden, so a missing bar would fail one line earlier.
        Assert.Equal((1, false), (bar.CurrentValue, bar.ProgressIsShown));
        // Whole numbers round the half, and the range below leaves room for that.
        guest.ReceiveDamage(guest.ActorData.HP / 2, guest);
        battle.RunTo(33);
        Assert.True(bar.ProgressIsShown);
        Assert.InRange(bar.CurrentValue, 0.45f, 0.55f);
    }

    /// <summary>
    /// At tick 30 he walks already, and at tick 3 he still stands; frost has to hold either pose.
    /// </summary>
    [Theory]
    [InlineData(30, "Walk")]
    [InlineData(3, "Idle")]
    public void Frost_stops_a_body_on_its_feet_and_covers_it_for_as_long_as_it_lasts(int tick, string pose)
    {
        var walker = battle.Put(Deckhand, ActorSide.b, 9, 9);
        battle.RunTo(tick);
        var view = battle.ViewOf<ArenaUnitViewController>(walker);
        battle.Freeze(walker);
        battle.RunTo(tick + 10);
        var (animator, place) = (view.AnimatorController!.ChangeStateAnimator, walker.Position);
        // An animator with speed 0 keeps its state, so the name of the pose is still the one from
        // before the frost.
        Assert.Equal((true, 1, 0f, pose), (view.EffectExist(Frost.ToString()), StasisBuffRenderMgr.instance.Count, animator.Speed, animator.StateName()));
        battle.RunTo(tick + 60);
        Assert.Equal(place, walker.Position);
        // Late enough for the frost to have ended in both cases, 130 or 157 ticks after it began.
        battle.RunTo(160);
        Assert.Equal((false, 0), (view.EffectExist(Frost.ToString()), StasisBuffRenderMgr.instance.Count));
        Assert.InRange(animator.Speed, 0.5f, 1.5f);
    }

    [Fact]
    public void Whoever_is_frozen_as_he_fights_does_not_turn_after_his_target()
    {
        var (fighter, porter) = (battle.Put(Deckhand, ActorSide.b, 10, 9), battle.Put(Porter, ActorSide.r, 12.2f, 9));
        // The fight is on by now, so the fighter faces the Porter when the frost comes.
        battle.RunTo(45);
        battle.Freeze(fighter);
        battle.RunTo(50);
        var (view, place) = (battle.ViewOf<ArenaUnitViewController>(fighter), porter.Position);
        var looks = view.MoveTransform.Forward;
        battle.RunTo(100);
        // The Porter must have gone more than 1000 units of the rules (1000 squared is 1,000,000).
        // If he had stood still, an unchanged look would prove nothing.
        Assert.Equal((looks, true), (view.MoveTransform.Forward, porter.Position.GetDistanceSquared(place) > 1_000_000));
    }

    [Fact]
    public void Who_bursts_is_gone_at_once_and_who_runs_down_burns_first()
    {
        var (cask, porter) = (battle.Put(Cask, ActorSide.b, 10, 9), battle.Put(Porter, ActorSide.r, 12, 9));
        battle.RunTo(25);
        // Both views are fetched while their actors live, because they are still examined after
        // the deaths.
        var (first, second) = (battle.ViewOf<ArenaUnitViewController>(cask), battle.ViewOf<ArenaUnitViewController>(porter));
        while (!cask.ActorData.Dead)
            battle.Frame();
        // Checked in the very frame that brings the death, with no tick in between.
        Assert.False(first.Object.Active);

        // With one point left, the blow surely kills him. Two ticks later he is still seen with
        // one death effect, and after 60 more both are gone.
        porter.SetHP(1);
        porter.ReceiveDamage(10, cask);
        battle.RunTo(battle.World.CurrentTick + 2);
        Assert.Equal((true, 1), (second.Object.Active, ArenaUnitDeathEffectMgr.instance.Count));
        battle.RunTo(battle.World.CurrentTick + 60);
        Assert.Equal((false, 0), (second.Object.Active, ArenaUnitDeathEffectMgr.instance.Count));
    }

    [Fact]
    public void Two_crews_that_walk_leave_no_garbage_between_ticks()
    {
        battle.Put(Deckhand, ActorSide.b, 8, 3.5f);
        battle.Put(Flarist, ActorSide.r, 24, 14.5f);
        // These ticks bring both crews past their arrival, whose allocations are not meant here.
        battle.RunTo(60);
        var garbage = new List<long>();
        for (var i = 0; i < 120; i++)
        {
            var tick = battle.World.CurrentTick;
            var before = GC.GetAllocatedBytesForCurrentThread();
            battle.Frame();
            // Frames in which the rules took a tick are left out, as those may allocate. The list
            // may grow while it adds, since the difference has been taken by then.
            if (battle.World.CurrentTick == tick)
                garbage.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }
        // This is the median: a stray allocation in a few frames does no harm, but more than half
        // of them must be free of it.
        Assert.Equal(0, garbage.Order().ElementAt(garbage.Count / 2));
    }
}

/*
 * Plays cards and sets up shooters and targets on a quiet field, then checks the bullets, beams,
 * sounds and effects that their views show. The constructor loads the content and brings a battle
 * without commands to tick 5, from where each test goes on. Put and Play change the world, Frame
 * and RunTo advance and render it, and ViewOf fetches an actor's view, which is there only after a
 * frame has made it. The tests count in metres and the world in thousandths, and the world's y is
 * the scene's z.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What flies, strikes and beams.</summary>
public sealed class ShotViewTests : EngineTest
{
    const int Porter = 50001, Moth = 50009, PaperMoon = 50012, Stormstress = 50039, Netfisher = 50040, Mortar = 51005, Sunpetal = 51006, StormMast = 51007,
        CrowsNest = 51009, Windwell = 51010;
    const int SpecialDelivery = 152001, BucketOfBolts = 152002, Finale = 152004, WhirlParcel = 152005, CrackerString = 152011;

    readonly ShownBattle battle;

    public ShotViewTests()
    {
        Services.StartWithContent();
        battle = ShownBattle.Alone();
        battle.RunTo(5);
    }

    [Theory]
    [InlineData(SpecialDelivery)]
    [InlineData(BucketOfBolts)]
    [InlineData(Finale)]
    [InlineData(WhirlParcel)]
    [InlineData(CrackerString)]
    public void A_Stunt_leaves_nothing_behind_whether_it_lands_or_never_came(int card)
    {
        var before = ShownBattle.Things();
        battle.Processor.BackupManager.Backup();
        Play(card);
        battle.RunTo(battle.World.CurrentTick + 14);
        // Something of the card must show by now, or finding the old state after the restore would
        // prove nothing.
        Assert.NotEqual(before, ShownBattle.Things());
        battle.Processor.BackupManager.RestoreBackup("test");
        battle.RunTo(battle.World.CurrentTick + 100);
        Assert.Equal(before, ShownBattle.Things());

        Play(card);
        battle.RunTo(battle.World.CurrentTick + 60);
        // Units that a card has set down would live on and be counted as leftovers, so they are
        // killed first; without units the loop does nothing. ToList makes a copy, so the blows
        // cannot disturb the walk through Actors.
        foreach (var whirl in battle.World.Actors.Where(a => a.Properties.IsUnit).ToList())
            whirl.ReceiveDamage(100000, whirl);
        battle.RunTo(battle.World.CurrentTick + 160);
        Assert.Equal((before, 0), (ShownBattle.Things(), WzAudioManager.get.GetCurrentlyPlayingSounds));
    }

    [Fact]
    public void Six_beams_close_on_the_place_in_the_moment_of_the_hit()
    {
        Play(Finale);
        var ways = new List<float>();
        // Skips the frames before the first beam, then notes the distance of the farthest beam in
        // each frame, and ends with the first frame that has none left.
        while (true)
        {
            battle.Frame();
            var beams = Scene.Roots.Where(root => root.ActiveInTree && root.Get<DevastatorTargetingRayViewController>() != null).ToList();
            if (beams.Count == 0 && ways.Count > 0)
                break;
            if (beams.Count == 0)
                continue;
            // The beams must come and go together: any other number than six or none fails.
            Assert.Equal(6, beams.Count);
            // The point is the one at which Play aims, 15000 and 9000 in the world's units.
            ways.Add(beams.Max(beam => Vector3.Distance(beam.Position, new(15, 0, 9))));
        }
        Assert.True(ways[0] > 2.5f);
        Assert.InRange(ways[^1], 0, 0.4f);
        // Looked for in the very frame in which the beams are gone, so there may be no gap between
        // them and the blast.
        Assert.Contains(Scene.Roots, root => root.ActiveInTree && root.TemplateCode == "fx_finale");
    }

    [Theory]
    [InlineData(1 / 60.0)]
    [InlineData(0.7)]
    public void Nine_crackers_go_off_however_long_the_frames_are(double frame)
    {
        Play(CrackerString);
        battle.RunTo(battle.World.CurrentTick + 2);
        // Single also demands that the card has put just one bullet into the world.
        var string9 = battle.ViewOf<ArenaCarpetBombBulletViewController>(battle.World.Actors.Single(a => a.Properties.IsBullet));
        // The string holds nine, as the count below shows, so one has gone off within the first
        // two ticks.
        Assert.Equal(8, string9.Crackers.Count(cracker => cracker.Active));
        var places = new HashSet<float>();
        while (string9.Crackers.Any(cracker => cracker.Active))
        {
            battle.Frame(frame);
            places.Add(string9.MoveEmiterTransform.Position.X);
        }
        var laid = string9.Crackers.Select(cracker => cracker.Position.X).ToList();
        // A frame of 0.7 seconds can pass over several crackers at once; the emitter must still
        // get as far as the last of them.
        Assert.Equal((9, laid.Max()), (laid.Count, places.Max()));
        Assert.InRange(laid.Max() - laid.Min(), 8.9f, 9.1f);
    }

    [Fact]
    public void Five_whirls_fly_out_of_their_parcel_and_land_once()
    {
        const int Whirl = 50003;
        Play(WhirlParcel);
        battle.RunTo(battle.World.CurrentTick + 2);
        var parcel = battle.ViewOf<WaspPackBulletViewController>(battle.World.Actors.Single(a => a.Properties.IsBullet));
        while (!parcel.BreakDropPodObj.Active)
            battle.Frame();
        // For 30 ticks each frame must show exactly five whirls: those of the parcel until the
        // first unit has a view, from then on the units. A frame with both missing, or with only
        // some of the units, fails.
        for (var end = battle.World.CurrentTick + 30; battle.World.CurrentTick < end; battle.Frame())
        {
            var landed = battle.World.Actors.Where(a => a.Properties.ActorCode == Whirl && battle.Renderer.GetActorViewDataByActor(a) != null)
                .Select(a => battle.ViewOf<ArenaUnitViewController>(a).Object.GetBelow<ModelRenderer>()!.Bones[0]).ToList();
            Assert.Equal(5, landed.Count > 0 ? landed.Count : parcel.WaspArray.Count(whirl => whirl.obj.Active));
            // Whoever has landed stays near the ground. A unit whose view played a fall of its own
            // would be seen above 1 metre.
            Assert.All(landed, body => Assert.InRange(body.Position.Y, 0, 1));
        }
    }

    [Fact]
    public void Three_shells_land_together_near_the_target()
    {
        battle.Put(Mortar, ActorSide.b, 9, 9);
        battle.Put(Windwell, ActorSide.r, 14, 9);
        List<SceneObject> Shells() => [.. Scene.Roots.Where(root => root.ActiveInTree && root.TemplateCode == "SiegeCanonMissile")];
        while (Shells().Count == 0)
            battle.Frame();
        // Kept in a list, so that the same three are looked at after the hit, whether or not
        // Shells would still find them.
        var shells = Shells();
        Assert.Equal(3, shells.Count);
        while (battle.World.Actors.Any(a => a.Properties.IsBullet && !a.ActorData.Dead))
            battle.Frame();
        // One frame more, so that the views can act on the death of the last bullet.
        battle.Frame();
        Assert.All(shells, shell => Assert.InRange(Vector3.Distance(shell.Position, new(14, 0, 9)), 0, 2.6f));
        Assert.All(shells, shell => Assert.False(shell.Child("Ball")!.Active));
    }

    [Fact]
    public void Shooters_who_share_a_bullet_are_heard_each_in_his_own_way()
    {
        const int OrganGrinder = 50025, PepperMill = 51011;
        var audio = WzAudioManager.get;
        battle.Put(Windwell, ActorSide.r, 14, 9);
        foreach (var (code, sound) in new[] { (OrganGrinder, "OrganGrinder_damage"), (PepperMill, "PepperMill_damage") })
        {
            // Loaded ahead of the shooter, so that his shots don't come before their sound is
            // there.
            audio.PrewarmSound(sound);
            Await(() => audio.SoundLoaded(sound));
            var shooter = battle.Put(code, ActorSide.b, 10, 9);
            var heard = new HashSet<string>();
            for (var end = battle.World.CurrentTick + 160; battle.World.CurrentTick < end; battle.Frame())
            {
                var sources = new List<WzAudioSource>();
                audio.Object.GetAllBelow(sources);
                // Gathers the names of the hit sounds on all sources over 160 ticks. A set keeps
                // repeated shots as one entry, so the check below fails only on a foreign sound or
                // on none.
                heard.UnionWith(sources.Select(source => source.currentAudioGroup?.Name ?? "").Where(name => name.EndsWith("_damage")));
            }
            Assert.Equal([sound], heard);
            // He has to be gone, and 20 ticks have to pass, before the next one is listened to, or
            // his sound could turn up there.
            shooter.ReceiveDamage(1000, shooter);
            battle.RunTo(battle.World.CurrentTick + 20);
        }
    }

    [Theory]
    [InlineData(0.7f, 5)]
    [InlineData(0.6f, 4)]
    [InlineData(0.3f, 3)]
    public void A_paper_moon_loses_a_petal_with_each_third_of_its_health(float health, int petals)
    {
        var moon = battle.Put(PaperMoon, ActorSide.b, 12, 9);
        battle.RunTo(40);
        var view = battle.ViewOf<MegaOrbViewController>(moon);
        // Takes away the share that is to be missing: with 1000 health and 0.6 that is 400. The
        // cases lie around the thirds: 0.7 is above two thirds and keeps five petals, 0.6 is below
        // and keeps four, 0.3 is below one third and keeps three.
        moon.ReceiveDamage((int)(moon.ActorData.HP * (1 - health)), moon);
        battle.RunTo(45);
        Assert.Equal(petals, view.Petals.Count(petal => petal.PartsTransformForPhysxCopy[0].Active));
    }

    [Fact]
    public void Three_moths_share_one_meal_which_ends_with_the_last_of_them()
    {
        var moths = new[] { 8.6f, 9, 9.4f }.Select(y => battle.Put(Moth, ActorSide.b, 12.5f, y)).ToList();
        var porter = battle.Put(Porter, ActorSide.r, 13.5f, 9);
        battle.RunTo(60);
        var view = battle.ViewOf<ArenaUnitViewController>(porter);
        Assert.Single(Meals(view));
        foreach (var moth in moths)
        {
            // Asked before each kill, so the effect must still be there for the last moth alone;
            // three ticks after her death it must be gone.
            Assert.True(view.EffectExist("seeresOrb_damage"));
            moth.ReceiveDamage(1000, porter);
            battle.RunTo(battle.World.CurrentTick + 3);
        }
        Assert.False(view.EffectExist("seeresOrb_damage"));

        static List<SeeresOrbDamageEffectViewController> Meals(ArenaViewControllerBase on)
        {
            var found = new List<SeeresOrbDamageEffectViewController>();
            on.Object.GetAllBelow(found);
            return found;
        }
    }

    [Fact]
    public void A_stormstress_strikes_two_with_bolts_that_do_not_cross()
    {
        var stormstress = battle.Put(Stormstress, ActorSide.b, 9, 9);
        battle.Put(Windwell, ActorSide.r, 12.5f, 11);
        battle.Put(Windwell, ActorSide.r, 12.5f, 7);
        var view = (ZeusViewController?)null;
        // Also true while there is no view yet, so at least one frame is played before anything is
        // read from it.
        while (view?.lightningL.trLightning.Active != true)
        {
            battle.Frame();
            view = battle.ViewOf<ZeusViewController>(stormstress);
        }
        // Seen from the shooter at 9, who fires along x, the target at 11 stands to the left and
        // the one at 7 to the right. Bolts that swapped them would cross.
        Assert.InRange(view.lightningL.trHit!.Position.Z, 10.9f, 11.1f);
        Assert.InRange(view.lightningR.trHit!.Position.Z, 6.9f, 7.1f);
    }

    [Fact]
    public void A_beam_grows_hot_on_one_target_and_frost_cuts_it()
    {
        var sunpetal = battle.Put(Sunpetal, ActorSide.b, 9, 9);
        battle.Put(Windwell, ActorSide.r, 13, 9);
        battle.RunTo(50);
        var beam = battle.ViewOf<PrismaticTwrViewController>(sunpetal).Object.GetBelow<PrismaticRay>()!;
        Assert.Equal("On", beam.RayController.ChangeStateAnimator.StateName());
        // The beam stays on the same target for 40 ticks more, which takes it from On to Hot.
        battle.RunTo(90);
        Assert.Equal("Hot", beam.RayController.ChangeStateAnimator.StateName());
        battle.Freeze(sunpetal);
        battle.RunTo(100);
        Assert.Equal("Off", beam.RayController.ChangeStateAnimator.StateName());
    }

    [Theory]
    [InlineData(CrowsNest)]
    [InlineData(Sunpetal)]
    public void A_gun_looks_at_whom_it_fires_at_whatever_its_clips_do(int code)
    {
        var gun = battle.Put(code, ActorSide.b, 9, 9);
        battle.Put(Windwell, ActorSide.r, 12.5f, 12.5f);
        battle.RunTo(80);
        // What a player sees is drawn after the clips.
        Frames(1, 1 / 60.0);
        // The target stands 3.5 metres off in both directions, hence the diagonal. The product of
        // two unit vectors is the cosine of their angle, and 0.98 allows about 11 degrees.
        Assert.InRange(Vector3.Dot(battle.ViewOf<ArenaTowerViewController>(gun).HorizontalRotation.Forward, Vector3.Normalize(new(1, 0, 1))), 0.98f, 1);
    }

    [Theory]
    [InlineData(Netfisher)]
    [InlineData(StormMast)]
    public void No_shot_begins_above_whoever_fires_it(int code)
    {
        var shooter = battle.Put(code, ActorSide.b, 9, 9);
        battle.RunTo(40);
        var view = battle.ViewOf<ArenaBodyViewController>(shooter);
        Assert.InRange(view.GetShotPosition().Y, 0, view.BodyTop);
    }

    [Fact]
    public void Frost_puts_out_the_ball_of_a_Storm_Mast_until_it_gathers_the_next_bolt()
    {
        var (mast, _) = (battle.Put(StormMast, ActorSide.b, 10, 9), battle.Put(Porter, ActorSide.r, 14, 9));
        battle.RunTo(21);
        var ball = battle.ViewOf<ArcViewController>(mast).Core;
        Assert.True(IsLitWithin(60));
        battle.Freeze(mast);
        // Three ticks for the ice to take hold.
        battle.RunTo(battle.World.CurrentTick + 3);
        // The tuple is worked out from left to right, so Freezed is read before the 60 ticks of
        // waiting pass. The ball must stay dark through all of them and light up within the next
        // 60.
        Assert.Equal((true, false), (mast.Freezed(), IsLitWithin(60)));
        Assert.True(IsLitWithin(60));

        // Plays on only until the ball emits, so a true answer can come early and a false one
        // takes the whole time.
        bool IsLitWithin(int ticks)
        {
            for (var end = battle.World.CurrentTick + ticks; battle.World.CurrentTick < end && !ball.Emitting;)
                battle.Frame();
            return ball.Emitting;
        }
    }

    /// <summary>
    /// Uses the card directly and not as a command, so a restored backup takes it back for good.
    /// </summary>
    void Play(int card) => battle.Processor.BlueCardManager.UseCardNoDeckCheck(card, 1, new(15000, 9000), battle.World, battle.World.CurrentTick);
}

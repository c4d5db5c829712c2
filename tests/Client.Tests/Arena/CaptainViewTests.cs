/*
 * Plays a Captain in a real battle and compares what his view shows with what the rules make him
 * do. The constructor loads the content and runs a lone battle to tick 5; Arrive then puts him on
 * the field in a chosen outfit. He has to be woken with Activate before he fights, turns or walks,
 * so the battle tests call it and then let ticks pass. The last test needs no battle and steps a
 * single joint by hand with chosen times.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;
using static Vorrak.ArenaRotationPart;

namespace Vantorel.Tests;

/// <summary>A Captain of three parts, as a battle shows him.</summary>
public sealed class CaptainViewTests : EngineTest
{
    const int Porter = 50001;

    readonly ShownBattle battle;

    public CaptainViewTests()
    {
        Services.StartWithContent();
        battle = ShownBattle.Alone();
        battle.RunTo(5);
    }

    [Theory]
    [InlineData(155001, 155002, 155003)]
    [InlineData(155004, 155006, 155008)]
    [InlineData(155005, 155007, 155009)]
    public void Whatever_he_wears_he_fights_does_his_Trick_and_leaves_nothing_behind(int body, int weapon, int lamp)
    {
        // This count is the measure for the first life: whatever it adds to the scene must be gone
        // again when Live returns. The second life must then get the very same object, which shows
        // that views are used again.
        var before = ShownBattle.Things();
        var first = Live();
        Assert.Equal(before, ShownBattle.Things());
        Assert.Same(first, Live());

        SceneObject Live()
        {
            var captain = Arrive(body, weapon, lamp);
            var porter = battle.Put(Porter, ActorSide.r, 13.2f, 9);
            var view = battle.ViewOf<ArenaHeroViewControllerBase>(captain);
            Assert.Equal((view.LeftHandLink, view.RightHandLink), (view.LeftHand!.Object.Parent, view.RightHand!.Object.Parent));
            captain.Activate();
            battle.RunTo(battle.World.CurrentTick + 90);
            // He shoots from the hand that does it.
            Assert.Equal(view.LeftHand.ShotPoint.Position, view.GetShotPositionForLinkedActor(captain.AttackingActor()!));
            // Clears the waiting time first, so that the ability can be used now and not at some
            // later tick.
            captain.AbilityActor()!.ActorData.HeroAbilityReadyIn = 0;
            captain.AbilityActor()!.SetUseAbility();
            battle.RunTo(battle.World.CurrentTick + 60);
            Assert.True(porter.ActorData.HP < porter.Properties.Hitpoints);
            porter.ReceiveDamage(100_000, captain);
            // The first one may only break his dome.
            captain.ReceiveDamage(100_000, porter);
            captain.ReceiveDamage(100_000, porter);
            // Two hundred ticks let the fall and its effects run out; counted earlier, they would
            // look like things left behind.
            battle.RunTo(battle.World.CurrentTick + 200);
            return view.Object;
        }
    }

    [Fact]
    public void He_looks_at_whom_he_can_reach_then_at_the_card_in_the_players_hand_then_at_the_other_Captain()
    {
        // The renderer and this test share one GhostManager, so a preview made here is one that
        // the Captain's view can find.
        var ghosts = battle.Renderer.Ghosts = new();
        var captain = Arrive(155001, 155002, 155003);
        var view = battle.ViewOf<ArenaHeroViewControllerBase>(captain);
        captain.Activate();
        battle.RunTo(battle.World.CurrentTick + 90);
        Assert.InRange(Aside(), -5, 5);

        var card = SharedBattleTables.Cards.GetCardItem(150009, 1)!;
        ghosts.SetCardManager(battle.Processor.GetCardManagerBySide(ActorSide.b));
        // He stands at (12, 9) and the card is held at (12, 15.5), straight to his side, so his
        // body should turn by about 90 degrees.
        ghosts.Preview(card.CardCode, 1, new(12000, 15500), battle.World, battle.World.CurrentTick, ActorSide.b,
            energyReserved: false, card.EnergyCost, 0, JoystickPreview: false);
        battle.RunTo(battle.World.CurrentTick + 40);
        Assert.InRange(MathF.Abs(Aside()), 80, 100);

        // From (12, 9) to (14, 6) is 2 ahead and 3 aside, about 56 degrees. The card is still held
        // there, so the new angle shows that a reachable enemy goes before it.
        battle.Put(Porter, ActorSide.r, 14, 6);
        battle.RunTo(battle.World.CurrentTick + 60);
        Assert.InRange(MathF.Abs(Aside()), 30, 70);

        // In ice he looks after nobody who walks past.
        battle.Freeze(captain);
        battle.RunTo(battle.World.CurrentTick + 5);
        // The angle is read only after five ticks, when the ice has taken hold. It must be exactly
        // the same twenty ticks later, and the flag proves that he really was frozen.
        var (aside, isFrozen) = (Aside(), captain.Freezed());
        battle.RunTo(battle.World.CurrentTick + 20);
        Assert.Equal((aside, true), (Aside(), isFrozen));

        // How far his body turns from the way in which he stands.
        float Aside() => Turn.ToEuler(view.TorsoTransform.LocalRotation).Y is > 180 and var far ? far - 360 : Turn.ToEuler(view.TorsoTransform.LocalRotation).Y;
    }

    [Fact]
    public void He_walks_to_his_Pennant_and_stands_there()
    {
        var captain = Arrive(155001, 155002, 155003);
        var body = battle.ViewOf<ArenaHeroViewControllerBase>(captain).AnimatorController!.ChangeStateAnimator;
        captain.Activate();
        battle.RunTo(battle.World.CurrentTick + 90);
        // The Pennant stands 2.5 metres from him: after 30 ticks he is still on his way, after 90
        // he has arrived.
        battle.World.CreateActor(HeroicCardsHelper.AttractorCode, 1, ActorSide.b, new(12000, 11500), battle.World.Deploy);
        battle.RunTo(battle.World.CurrentTick + 30);
        Assert.Equal("Walk", body.StateName());
        battle.RunTo(battle.World.CurrentTick + 60);
        Assert.Equal("Stand", body.StateName());
    }

    [Fact]
    public void A_pinwheel_spins_up_when_he_is_woken()
    {
        var captain = Arrive(155001, 155002, 155003);
        var hand = (ArenaCriusHeroArm)battle.ViewOf<ArenaHeroViewControllerBase>(captain).LeftHand!;
        // Turned runs a frame of its own to measure, so calling it also moves the battle on.
        Assert.Equal(0, Turned());
        captain.Activate();
        battle.RunTo(battle.World.CurrentTick + 60);
        Assert.True(Turned() > 5);

        // In a frame, in degrees
        float Turned()
        {
            var before = hand.PetalTransform.LocalRotation;
            battle.Frame();
            // The dot product is the cosine of half the angle, hence 360 / PI and not 180 / PI: a
            // turn of 5 degrees gives cos 2.5 = 0.99905 and comes back as 5. Rounding can push the
            // product just over 1, where Acos would yield NaN, so it is clamped.
            return MathF.Acos(Math.Clamp(Quaternion.Dot(before, hand.PetalTransform.LocalRotation), -1, 1)) * 360 / MathF.PI;
        }
    }

    [Fact]
    public void A_joint_turns_as_far_as_it_can_holds_its_pose_and_swings_back()
    {
        var joint = new SceneObject("joint", new SceneObject("body"));
        var part = new ArenaRotationPart(joint, Vector3.UnitZ, SINGLE_AXIS_ROTATION.Y, limit: 130, aimingTime: 1, waitTime: 1, returnTime: 1);
        // Before StartRotation a target is ignored, and the joint must not move at all.
        part.UpdateRotation(1, Vector3.UnitX);
        Assert.Equal(Quaternion.Identity, joint.LocalRotation);

        part.StartRotation();
        // Straight behind, a little to the right
        part.UpdateRotation(1, new(0.1f, 5, -3));
        // The target lies about 178 degrees to the right, but the limit stops the joint at 130.
        // Its height of 5 plays no part, because the joint turns about Y only.
        Assert.Equal((ROTATE_PART_STATE_ENUM.AIMING, 130), (part.State, MathF.Round(joint.LocalEuler.Y)));
        // To the left it goes through the front.
        part.UpdateRotation(0.5f, new(-0.1f, 5, -3));
        Assert.Equal(ROTATE_PART_STATE_ENUM.TO_AIM, part.State);
        Assert.InRange(MathF.Abs(MathF.IEEERemainder(joint.LocalEuler.Y, 360)), 0, 1);
        // From 130 to -130 through the front are 260 degrees in one aiming second. The first half
        // ended at 0, this one ends at -130, which reads as 230.
        part.UpdateRotation(0.5f, new(-0.1f, 5, -3));
        Assert.Equal(230, MathF.Round(joint.LocalEuler.Y));

        part.StopRotation();
        // The pose is held for a waiting time of 1: after 0.9 nothing has moved, the next 0.2
        // passes the end of it, and one more second covers the whole way back.
        part.UpdateRotation(0.9f, default);
        Assert.Equal(230, MathF.Round(joint.LocalEuler.Y));
        part.UpdateRotation(0.2f, default);
        part.UpdateRotation(1, default);
        Assert.Equal((ROTATE_PART_STATE_ENUM.IDLE, Quaternion.Identity), (part.State, joint.LocalRotation));
    }

    /// <summary>
    /// Sets him on the field for side b and runs three ticks more, so that his view exists when a
    /// test asks for it. Positions of the rules are in thousandths: 12000 is 12 metres.
    /// </summary>
    Actor Arrive(int body, int weapon, int lamp)
    {
        var captain = battle.World.CreateActor(AI.MAIN_TOWER_CODE, 9, ActorSide.b, new(12000, 9000), battle.World.Deploy, new()
        {
            HeroData = new()
            {
                TorsoCode = body,
                TorsoLevel = 1,
                LeftArmCode = weapon,
                LeftArmLevel = 1,
                RightArmCode = lamp,
                RightArmLevel = 1,
            },
        });
        battle.RunTo(battle.World.CurrentTick + 3);
        return captain;
    }
}

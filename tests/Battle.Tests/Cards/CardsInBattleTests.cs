/*
 * Plays the shipped cards on a simulated field and checks the effect each one is meant to have.
 * Dummy sets up passive targets with known HP, and Play brings a card's actors at a common
 * strength, past the checks of hand and deck. The tests then advance the field until something
 * happens, or for a fixed number of ticks, and compare HP, position or properties. Alive finds the
 * living actors of one code, which is how spawned and copied ones are counted.
 */
namespace Vorrak.Tests;

/// <summary>The shipped cards on the real field: each does what its line says.</summary>
public class CardsInBattleTests
{
    const ActorSide Blue = ActorSide.b, Red = ActorSide.r;
    const int Step = 9;
    const int Porter = 50001, PaperMoon = 50012, Watchlight = 51002;

    /// <summary>
    /// Codes from 155000 up, such as the Captain's parts, are left out here.
    /// </summary>
    static readonly int[] cardCodes = [.. BattleContent.Config.Value<JsonMap>("vorrak_cards")!.Keys.Select(int.Parse).Where(c => c is > 150000 and < 155000)];

    readonly Battlefield field = new([], context: _ => BattleContent.NewContext());

    /// <summary>One that stands where it is put and lets itself be hit.</summary>
    Actor Dummy(int code, ActorSide side, int x, int y)
    {
        var dummy = field.World.CreateActor(code, Step, side, new(x, y), field.World.Moving, new() { ZeroActivation = true });
        (dummy.Properties.AttacksGround, dummy.Properties.AttacksAir, dummy.Properties.Mass) = (false, false, 0);
        dummy.SetHP(10000);
        return dummy;
    }

    /// <summary>Plays a card at the level that stands on the ninth step and answers whom it brought.</summary>
    Actor Play(int card, ActorSide side, int x, int y)
    {
        // Takes the first actor added by the card, so the card must create at least one at once,
        // or the index is out of range.
        var before = field.World.Actors.Count;
        // Level and rarity offset add up to the step: a rare card has offset 2 and is played at
        // level 7, a legendary one has offset 8 and is played at level 1.
        var level = Step - field.Context.GetCardItem(card, 1)!.MirrorRelativeLevel;
        field.GetCardManagerBySide(side).UseCardNoDeckCheck(card, level, new(x, y), field.World, field.World.CurrentTick);
        return field.World.Actors[before];
    }

    List<Actor> Alive(int code) => field.World.Actors.FindAll(a => a.Properties.ActorCode == code && !a.ActorData.Dead);

    /// <summary>
    /// The cards taken out work by spawning, helping friends, giving energy or copying, and have
    /// tests of their own. Encore has its test in CardDeployManagerTests.
    /// </summary>
    public static TheoryData<int> CardsThatHit => [.. cardCodes.Except([151002, 151006, 151008, 151010, 152003, 152007, 152014])];

    [Theory, MemberData(nameof(CardsThatHit))]
    public void Every_card_that_hits_reaches_somebody(int card)
    {
        // The targets differ in kind and place, and harm to one of them is enough, since some
        // cards can hit only some kinds.
        Actor[] dummies = [Dummy(Porter, Red, 14000, 4000), Dummy(PaperMoon, Red, 14000, 5500), Dummy(Watchlight, Red, 16500, 4000)];
        // Cards from 152000 on are placed right on the first target. 152011 and the cards below
        // 152000 start 3500 away and have to reach it themselves.
        Play(card, Blue, card is >= 152000 and not 152011 ? 14000 : 10500, 4000);
        field.RunUntil(() => dummies.Any(d => d.ActorData.HP < 10000), atMost: 400);
    }

    /// <summary>That is what it is for.</summary>
    [Fact]
    public void A_Mortar_Buoy_reaches_a_Watchlight_from_its_own_half()
    {
        var light = Dummy(Watchlight, Red, 25500, 14500);
        Dummy(Watchlight, Red, 25500, 3500);
        var buoy = Play(151003, Blue, 15900, 14500);
        // The buoy must stand in its own half for the test to mean anything: from x 15900 it has
        // 9600 to cover to the light at 25500.
        Assert.True(buoy.Position.x < MapData.MIDDLE_HORIZONTAL);
        field.RunUntil(() => light.ActorData.HP < 10000, atMost: 300);
    }

    [Theory]
    [InlineData(150010, 50023, 2)] // Keelguard: two Dinghies
    [InlineData(150030, 50030, 1)] // Oldwick: the Last Flame
    [InlineData(150031, 53001, 1)] // Samovar: Strong Tea
    [InlineData(150036, 53012, 1)] // Grandfather: Midnight
    public void Some_leave_something_behind(int card, int legacy, int count)
    {
        var dummy = Dummy(Porter, Red, 20000, 4000);
        var actor = Play(card, Blue, 10500, 4000);
        field.Run(30);
        // Damage equal to the remaining HP kills it with one blow, and two ticks later the legacy
        // must be on the field.
        actor.ReceiveDamage(actor.ActorData.HP, dummy);
        field.Run(2);
        Assert.Equal(count, Alive(legacy).Count);
        // What is left behind stands on the same step as its bearer, though its own level may
        // differ with its rarity.
        Assert.All(Alive(legacy), a => Assert.Equal(Step, a.Properties.ActorLevel + a.Properties.MirrorRelativeLevel));
    }

    [Theory]
    [InlineData(151002)] // Whirl Loft
    [InlineData(151006)] // Slipway
    [InlineData(151010)] // Moth House
    [InlineData(152012)] // Mothlight
    [InlineData(150021)] // Tea Trolley
    [InlineData(150008)] // Granny Moth
    public void Some_bring_others_again_and_again(int card)
    {
        var host = Play(card, Blue, 10500, 4000);
        var seen = new HashSet<int>();
        field.RunUntil(() =>
        {
            // Indexes are gathered over time because early arrivals may die before later ones
            // come. With a SpawnNumber of 2 it takes five different ones, so the host must have
            // spawned at least three times.
            seen.UnionWith(Alive(host.Properties.SpawnActorCode).Select(a => a.ActorIndex));
            return seen.Count > 2 * host.Properties.SpawnNumber;
        });
    }

    [Fact]
    public void A_Courier_hits_harder_after_a_run()
    {
        var dummy = Dummy(Porter, Red, 14000, 4000);
        var courier = Play(150017, Blue, 8000, 4000);
        // Runs until HP falls below the given value and answers the size of that loss, so the
        // value must be the HP at the time of the call.
        int HitAfter(int hitpoints)
        {
            field.RunUntil(() => dummy.ActorData.HP < hitpoints);
            return hitpoints - dummy.ActorData.HP;
        }
        var run = HitAfter(10000);
        // The first hit, after a run of 6000, does DamageSpecial. The second follows from where he
        // stands and does plain Damage.
        Assert.Equal((courier.Properties.DamageSpecial, courier.Properties.Damage), (run, HitAfter(10000 - run)));
    }

    [Fact]
    public void A_Pogoist_needs_no_bridge()
    {
        Dummy(Porter, Red, 19500, 9000);
        var pogoist = Play(150022, Blue, 13500, 9000);
        var walker = Play(150009, Blue, 13500, 9000);
        // Waiting for the jump first makes sure that he crossed by leaping and did not merely
        // arrive on the far side.
        field.RunUntil(() => pogoist.IsJumping);
        field.RunUntil(() => pogoist.Position.x > 17000);
        Assert.InRange(pogoist.Position.y, 8000, 10000);
        // At the same moment the walker, who set out from the same spot for the same target, is
        // more than 1000 off the straight line.
        Assert.NotInRange(walker.Position.y, 8000, 10000);
    }

    [Fact]
    public void Strong_Tea_quickens_friends_while_it_lasts()
    {
        var friend = Play(150009, Blue, 10500, 4000);
        field.Run(25);
        Play(152003, Blue, 10500, 4000);
        // Read before the next tick, so these are still the values without the tea.
        var (speed, cooldown) = (friend.Properties.Speed, friend.Properties.AttackCooldown);
        field.Run(10);
        Assert.True(friend.Properties.Speed > speed && friend.Properties.AttackCooldown < cooldown);
        field.Run(200);
        // The exact old values must return, so the bonus may not leave a rounding error behind
        // when it ends.
        Assert.Equal((speed, cooldown), (friend.Properties.Speed, friend.Properties.AttackCooldown));
    }

    [Fact]
    public void A_Windwell_gives_back_more_than_it_cost()
    {
        var energy = field.GetCardManagerBySide(Blue).EnergyMgr;
        field.Run(1); // which brings the first point of every evening
        // With int.MaxValue ticks for a point the store does not grow by itself, and a cap of 100
        // keeps the well's gift from being cut off.
        energy.Init(0, 100, int.MaxValue, -1, -1);
        var well = Play(151008, Blue, 10500, 4000);
        field.RunUntil(() => well.ActorData.Dead, atMost: 1500);
        Assert.True(energy.Energy > field.Context.GetCardItem(151008, 1)!.EnergyCost);
    }

    [Fact]
    public void Understudies_are_as_strong_as_their_card_and_fall_at_a_touch()
    {
        var star = Play(150004, Blue, 10500, 4000);
        field.Run(25);
        Play(152014, Blue, 10500, 4000);
        field.Run(5);
        // The original has the same code and is still alive, so it is excluded by reference.
        // Single also fails if more than one copy came.
        var copy = Assert.Single(Alive(50004), a => a != star);
        Assert.Equal((1, star.Properties.Damage), (copy.ActorData.HP, copy.Properties.Damage));
    }

    [Fact]
    public void A_Ships_Cat_runs_in_unseen_and_surfaces_where_it_was_called()
    {
        field.AddTower(AI.MAIN_TOWER_CODE, Blue, 3000, 9000);
        var dummy = Dummy(Porter, Red, 22000, 9000);
        var cat = Play(150034, Blue, 21000, 14500);
        field.Run(40);
        // The dummy may not choose the cat even for a purpose without damage, which is what the
        // false flag asks.
        Assert.False(dummy.IsValidTarget(cat, damaging: false));
        field.RunUntil(() => !cat.ActorData.SpawnPathfind);
        // Compares squares, so this allows 400 units from the called point in any direction.
        Assert.InRange(cat.Position.GetDistanceSquared(new(21000, 14500)), 0, 400 * 400);
    }

    [Fact]
    public void Sunpetals_beam_heats_up_on_one_target()
    {
        var dummy = Dummy(Porter, Red, 14000, 4000);
        var beam = Play(151004, Blue, 10500, 4000).Properties;
        var hits = new List<int>();
        // The HP is read again after each hit with no tick in between, so each entry is the loss
        // of one tick.
        for (var hp = dummy.ActorData.HP; hits.Count < 14; hp = dummy.ActorData.HP)
        {
            field.RunUntil(() => dummy.ActorData.HP < hp);
            hits.Add(hp - dummy.ActorData.HP);
        }
        // Distinct keeps the order of first appearance, so this checks the three stages of the
        // beam and also that they come in rising order of time.
        Assert.Equal([beam.Damage, beam.VariableDamage2, beam.VariableDamage3], hits.Distinct());
    }

    [Fact]
    public void Tall_Order_picks_the_three_toughest()
    {
        var crowd = Enumerable.Range(0, 5).Select(i => Dummy(Porter, Red, 20000 + 500 * i, 9000)).ToList();
        // HP from 10000 to 10004 gives a clear ranking, and the last three must be hit. Each is
        // later compared with its own start, not with 10000.
        for (var i = 0; i < crowd.Count; i++)
            crowd[i].SetHP(10000 + i);
        Play(152008, Blue, 21000, 9000);
        field.Run(60);
        Assert.Equal([false, false, true, true, true], crowd.Select((a, i) => a.ActorData.HP < 10000 + i));
    }

    [Fact]
    public void Who_strikes_all_around_strikes_as_far_as_the_blow_reaches()
    {
        foreach (var code in BattleContent.Config.Value<JsonMap>("vorrak_actors")!.Keys.Select(int.Parse))
            if (field.Context.GetActorConfig(code, Step) is { SelfAsAoeCenter: true } actor)
                Assert.True(actor.AreaDamageRadius >= actor.AttackRange + actor.CollisionRadius, actor.Name);
    }
}

/*
 * Tests the hero of side b: how he wakes, walks to his attractor and uses the trick in his right
 * arm. xUnit builds a new instance for each case, so the constructor gives each one a fresh field
 * and a red watchlight with 10000 HP. Captain puts him on the field and Command plays hero cards
 * through the card manager. UseTrick joins the two: it wakes him, lets time pass, plays the
 * ability card and waits until its effect shows.
 */
namespace Vorrak.Tests;

/// <summary>The Captain walks in place of the Beacon where a side has his three parts.</summary>
public class CaptainTests
{
    const int Vane = 155001, Pinwheel = 155002, LanternDome = 155003, SkyLetter = 155008, SupperBell = 155009, Letter = 52308;

    readonly Battlefield field = new([], context: _ => BattleContent.NewContext());
    readonly Actor watchlight;

    public CaptainTests()
    {
        watchlight = field.AddTower(AI.SECONDARY_TOWER_CODE, ActorSide.r, 9500, 9000);
        // With no bullet the tower does no harm, which the exact HP checks on the Captain rely on
        // over hundreds of ticks.
        watchlight.Properties.BulletCode = 0;
        watchlight.SetHP(10000);
    }

    Actor Captain(int trick) => field.World.CreateActor(AI.MAIN_TOWER_CODE, 9, ActorSide.b, new(5000, 9000), field.World.Deploy, new()
    {
        HeroData = new() { TorsoCode = Vane, TorsoLevel = 9, LeftArmCode = Pinwheel, LeftArmLevel = 9, RightArmCode = trick, RightArmLevel = 9 },
    });

    /// <summary>
    /// Refills the store to 10 before each command, so a refusal never comes from energy spent by
    /// an earlier one.
    /// </summary>
    bool Command(int code, int x = 0, int y = 0)
    {
        var cards = field.GetCardManagerBySide(ActorSide.b);
        cards.Init(10, 10, 56, -1, -1);
        return cards.UseCard(code, 1, new(x, y), field.World, field.World.CurrentTick);
    }

    [Fact]
    public void He_wakes_for_eight_walks_to_his_Pennant_and_fights_with_his_left()
    {
        var captain = Captain(LanternDome);
        // Until he is woken he neither walks nor hits, even with the tower in place for 100 ticks.
        field.Run(100);
        Assert.Equal((5000, 10000), (captain.Position.x, watchlight.ActorData.HP));
        Assert.True(Command(HeroicCardsHelper.ActivateHeroCode));
        field.Run(100);
        Assert.True(Command(HeroicCardsHelper.AttractorCode, 5000, 12000));
        field.RunUntil(() => captain.Position == new Int2(5000, 12000), atMost: 200);
        Assert.True(watchlight.ActorData.HP < 10000);
        field.RunUntil(() => !field.World.HasAttractor((int)ActorSide.b), atMost: 50);
    }

    [Fact]
    public void Who_wakes_him_twice_pays_once()
    {
        Captain(LanternDome);
        Assert.True(Command(HeroicCardsHelper.ActivateHeroCode));
        Assert.False(Command(HeroicCardsHelper.ActivateHeroCode));
        // Command had refilled the store just before the second call, so a full 10 shows that the
        // refusal took nothing.
        Assert.Equal(10, field.GetCardManagerBySide(ActorSide.b).EnergyMgr.Energy);
    }

    [Theory]
    [InlineData(31500, 500, 28500, 500)]
    [InlineData(16000, 9000, 17500, 8500)] // out of the Gap
    public void His_Pennant_stands_only_where_he_may_go(int x, int y, int standsX, int standsY)
    {
        Captain(LanternDome).Activate();
        Assert.True(Command(HeroicCardsHelper.AttractorCode, x, y));
        Assert.Equal(new Int2(standsX, standsY), field.World.Attractors[0].Position);
    }

    /// <summary>His own body counts as a building, and so does that of another Captain beside him.</summary>
    [Theory]
    [InlineData(34, 3500, 11500)]
    [InlineData(35, 5500, 9500)]
    public void Told_to_stay_he_stays_unless_the_battle_is_older_than_that(int rules, int standsX, int standsY)
    {
        // The same order to 5500, 9500 stands as given under rules 35, but is moved to 3500, 11500
        // under rules 34. The version must be set before the command, which reads it when it
        // places the attractor.
        field.Context.RuleVersion = rules;
        Captain(LanternDome).Activate();
        field.AddTower(AI.MAIN_TOWER_CODE, ActorSide.r, 6000, 10000);
        Assert.True(Command(HeroicCardsHelper.AttractorCode, 5500, 9500));
        Assert.Equal(new Int2(standsX, standsY), field.World.Attractors[0].Position);
    }

    [Fact]
    public void The_dome_takes_what_comes_and_leaves_him_as_he_was()
    {
        var captain = Captain(LanternDome);
        captain.Activate();
        captain.ReceiveDamage(3000, watchlight);
        var hurt = captain.ActorData.HP;
        // While the dome is up, HP counts the dome's points and not his own, so his own value is
        // kept in hurt for the last check.
        var whole = captain.Properties.ShieldHitpoints;
        UseTrick(captain, () => captain.ActorData.HasShield);
        Assert.Equal(whole, captain.ActorData.HP);
        captain.ReceiveDamage(100, watchlight);
        // The dome stands at whole - 100 here, and a second use fills it up again instead of
        // adding to it.
        UseTrick(captain, () => captain.ActorData.HP == whole);
        // The blow is far larger than the dome, yet the excess is not passed on: his HP returns to
        // what it was before.
        captain.ReceiveDamage(10000, watchlight);
        Assert.Equal((false, hurt), (captain.ActorData.HasShield, captain.ActorData.HP));
    }

    [Fact]
    public void His_letter_is_as_strong_as_his_hand()
    {
        var captain = Captain(SkyLetter);
        // Standing still and with an empty left hand he leaves the letter as the only source of
        // damage, so the loss can be compared exactly.
        captain.Properties.Speed = 0;
        captain.AttackingActor()!.Properties.BulletCode = 0;
        UseTrick(captain, () => watchlight.ActorData.HP < 10000);
        // A Rare's ninth level stands on step 11.
        Assert.Equal(10000 - field.Context.GetActorConfig(Letter, 11)!.Damage, watchlight.ActorData.HP);
    }

    [Fact]
    public void His_bell_hushes() => UseTrick(Captain(SupperBell), watchlight.Freezed);

    void UseTrick(Actor captain, Func<bool> itShows)
    {
        captain.Activate();
        field.Run(600);
        Assert.True(Command(HeroicCardsHelper.AbilityCode));
        field.RunUntil(itShows, atMost: 60);
    }
}

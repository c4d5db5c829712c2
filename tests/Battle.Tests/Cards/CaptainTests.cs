namespace Vorrak.Tests;

/// <summary>The Captain walks in place of the Beacon where a side has his three parts.</summary>
public class CaptainTests
{
    const int Vane = 155001, Pinwheel = 155002, LanternDome = 155003, SkyLetter = 155008, SupperBell = 155009;

    readonly Battlefield field = new([], context: _ => BattleContent.NewContext());
    readonly Actor watchlight;

    public CaptainTests()
    {
        watchlight = field.AddTower(AI.SECONDARY_TOWER_CODE, ActorSide.r, 9500, 9000);
        watchlight.Properties.BulletCode = 0;
        watchlight.SetHP(10000);
    }

    Actor Captain(int trick) => field.World.CreateActor(AI.MAIN_TOWER_CODE, 9, ActorSide.b, new(5000, 9000), field.World.Deploy,
        heroData: new() { TorsoCode = Vane, TorsoLevel = 9, LeftArmCode = Pinwheel, LeftArmLevel = 9, RightArmCode = trick, RightArmLevel = 9 });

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
        field.Run(100);
        Assert.Equal((5000, 10000), (captain.Position.x, watchlight.ActorData.HP));
        Assert.True(Command(HeroicCardsHelper.ActivateHeroCode));
        field.Run(100);
        Assert.True(Command(HeroicCardsHelper.AttractorCode, 5000, 12000));
        field.RunUntil(() => captain.Position == new Int2(5000, 12000), atMost: 200);
        Assert.True(watchlight.ActorData.HP < 10000);
        field.RunUntil(() => !field.World.HasAttractor((int)ActorSide.b), atMost: 50);
    }

    [Theory]
    [InlineData(LanternDome)]
    [InlineData(SkyLetter)]
    [InlineData(SupperBell)]
    public void His_Trick_comes_when_it_is_ready(int trick)
    {
        var captain = Captain(trick);
        captain.Activate();
        field.Run(600);
        var (health, enemyHealth) = (captain.ActorData.HP, watchlight.ActorData.HP);
        Assert.True(Command(HeroicCardsHelper.AbilityCode));
        field.RunUntil(() => trick switch
        {
            LanternDome => captain.ActorData.HP > health + 400,
            SkyLetter => watchlight.ActorData.HP < enemyHealth - 300,
            _ => watchlight.Freezed(),
        }, atMost: 60);
    }
}

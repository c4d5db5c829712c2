/*
 * Checks how a bot holds back, how often it plays and that its cards are paid for. All tests share
 * a battle after its first tick, with the bot on the red side. Beside a screen the bot is driven
 * by Update and the clock in time, and plays through IBotScreen; without one it is driven by
 * DeployManual and the battle's ticks.
 */
namespace Vorrak.Tests;

public class BotTests
{
    readonly Screen screen = new();
    readonly BattleProcessor battle;
    /// <summary>
    /// The battle reads this through a lambda, so a test moves the clock by changing the field.
    /// </summary>
    float time = 1;

    sealed class Screen : IBotScreen
    {
        public readonly List<(int Code, ActorSide Side)> Played = [];
        public readonly List<EmoticonData> Shown = [];
        public bool TutorialBattleStarted => false;
        public void EmoticonReceivedHandler(EmoticonData data) => Shown.Add(data);

        /// <summary>
        /// Plays are only noted and reported as accepted. Nothing reaches the battle, so they cost
        /// no energy here.
        /// </summary>
        public bool UseCard(int x, int y, int code, int level, ActorSide side)
        {
            Played.Add((code, side));
            return true;
        }
    }

    public BotTests()
    {
        battle = new(BattleContent.NewContext(), surroundings: new() { Time = () => time, Chance = new MersenneTwister(3) });
        static PlayerBattleData Player(string name)
        {
            var player = new PlayerBattleData { name = name, player_lvl = 9, ai_version = BattleContext.NewestRules };
            player.SetDeck(BotCardsDecks.ToCardData(BotCardsDecks.GetForLevel(3, 0)));
            return player;
        }
        battle.StartBattle(new() { battle_options = new() { red = Player("Tock"), blue = Player("Ada") } });
        battle.ExecuteTick(1);
    }

    /// <summary>
    /// Adds the difference, which may be negative, so that the energy ends at the given points
    /// whatever it was.
    /// </summary>
    static void Fill(EnergyManager energy, int points) => energy.AddEnergy(points - energy.Energy);

    /// <summary>
    /// In arenas 0 and 2 the restraints fall away as fame rises: three up to 149, two at 150, one
    /// at 200, none at 250. Arenas 3 and -1 have none even at fame 0.
    /// </summary>
    [Theory]
    [InlineData(0, 149, BotActivityFeatures.fullEnergyDeploy | BotActivityFeatures.onlyLosingDeploy | BotActivityFeatures.onlyNotWinningDeploy)]
    [InlineData(2, -1, BotActivityFeatures.fullEnergyDeploy | BotActivityFeatures.onlyLosingDeploy | BotActivityFeatures.onlyNotWinningDeploy)]
    [InlineData(2, 150, BotActivityFeatures.fullEnergyDeploy | BotActivityFeatures.onlyNotWinningDeploy)]
    [InlineData(2, 200, BotActivityFeatures.onlyNotWinningDeploy)]
    [InlineData(2, 250, BotActivityFeatures.none)]
    [InlineData(2, 301, BotActivityFeatures.none)]
    [InlineData(3, 0, BotActivityFeatures.none)]
    [InlineData(-1, 0, BotActivityFeatures.none)]
    public void Bots_go_easy_on_beginners(int arena, int fame, BotActivityFeatures expected) =>
        Assert.Equal(expected, new Bot(battle, ActorSide.r, opponentArena: arena, opponentFame: fame).BotActivity);

    [Fact]
    public void Who_holds_back_plays_when_behind_or_when_told_to()
    {
        var bot = new Bot(battle, ActorSide.r);
        Assert.True(bot.CanDeploy());
        // At an even score this flag already holds the bot back; the star registered below changes
        // that.
        bot.AddBotActivityFlag(BotActivityFeatures.onlyNotWinningDeploy);
        Assert.False(bot.CanDeploy());
        battle.AIInst.RegisterStar(ActorSide.r, main: false);
        Assert.True(bot.CanDeploy());

        bot.AddBotActivityFlag(BotActivityFeatures.never);
        // Gives two permissions that outweigh never. Each call of CanDeploy uses one up, so it
        // isn't a mere question and the order of the calls matters.
        bot.SetCanDeploy(2);
        Assert.Equal([true, true, false], new[] { bot.CanDeploy(), bot.CanDeploy(), bot.CanDeploy() });
        bot.RemoveBotActivityFlag(BotActivityFeatures.never);
        // Removing a flag that is already gone must not bring it back.
        bot.RemoveBotActivityFlag(BotActivityFeatures.never);
        Assert.True(bot.BotIsActive());
    }

    [Fact]
    public void Beside_a_screen_a_bot_plays_once_a_second_and_never_the_same_card_twice()
    {
        var bot = new Bot(battle, ActorSide.r, screen);
        Fill(battle.RedCardManager.EnergyMgr, 10);
        // 600 frames of a sixtieth of a second make ten seconds, hence at most ten plays.
        for (var frame = 0; frame < 10 * 60; frame++, time += 1 / 60f)
            bot.Update();
        Assert.InRange(screen.Played.Count, 8, 10);
        Assert.All(screen.Played, play => Assert.Equal(ActorSide.r, play.Side));
        Assert.All(screen.Played.Zip(screen.Played.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal(("Tock", (int)Emotions.GoodLuck), (screen.Shown[0].From, screen.Shown[0].Emoji));
    }

    [Fact]
    public void Without_a_screen_a_bot_plays_only_what_is_paid_for()
    {
        var bot = new Bot(battle, ActorSide.r);
        var cards = battle.RedCardManager;
        int tick = 0, before;
        do
        {
            tick += 20;
            Assert.True(tick < 1000, "It never plays.");
            while (battle.AIInst.CurrentTick < tick)
                battle.ExecuteTick(tick);
            // Noted after the battle has caught up and before the bot decides, so it is the energy
            // at the moment of the play.
            before = cards.EnergyMgr.Energy;
        }
        while (!bot.DeployManual(cards, tick));

        // Nineteen ticks are one short of the 20 between two plays. The two ticks after it carry
        // the play out, and the energy must have dropped by then.
        Assert.False(bot.DeployManual(cards, tick + 19));
        battle.ExecuteTick(tick + 1);
        battle.ExecuteTick(tick + 2);
        Assert.True(cards.EnergyMgr.Energy < before);
    }
}

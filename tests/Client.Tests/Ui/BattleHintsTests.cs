/*
 * Plays a battle in which no card is played and gathers the hints that appear as its clock runs
 * down. Watch advances the battle second by second, hands its view to an EmptyTool that reports
 * the time, and notes each text newly seen in the message form. The two tests share this run and
 * differ only in the game mode settings they change before it starts, so one expects the whole
 * countdown and the other only what is not held back.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What the player reads while the clock of a battle runs down.</summary>
public sealed class BattleHintsTests : FormTest
{
    /// <summary>
    /// A little above 60, so that the first hint, at 60 seconds left, falls inside the run.
    /// </summary>
    const int Seconds = 65;

    [Fact]
    public void The_clock_says_everything_once()
    {
        var said = Watch(_ => { });
        Assert.Equal(["60", "30", "10", "9", "8", "7", "6", "5", "4", "3", "2", "1"], said.Where(text => int.TryParse(text, out _)).Take(12));
        Assert.Single(said, GlobalConstants.DialogStrings.SuddenDeath);
    }

    [Fact]
    public void A_game_mode_can_keep_hints_back()
    {
        var said = Watch(mode => mode.DontShowFinalCountdownHint = mode.DontShowSuddenDeathHint = true);
        Assert.Equal(["60", "30"], said.Where(text => int.TryParse(text, out _)).Take(12).Distinct());
        Assert.DoesNotContain(GlobalConstants.DialogStrings.SuddenDeath, said);
    }

    /// <summary>A battle in which nobody plays a card, until a little after its usual length. Returns each text that came.</summary>
    static List<string> Watch(Action<GameModeSettings> set)
    {
        var config = RulesContext.Client.Config;
        var player = new PlayerBattleData { player_lvl = 9, ai_version = BattleContext.NewestRules, seed = 5 };
        player.SetDeck(BotCardsDecks.ToCardData(BotCardsDecks.GetForLevel(7, 0)));
        var battle = new BattleProcessor(new BattleContext(new BattleTables(config)), surroundings: new() { Time = () => 0 });
        battle.StartBattle(new() { battle_options = new() { red = player, blue = player } });
        battle.AIInst.SetBattleLength(Seconds * battle.AIInst.TicksPerSecond);
        set(battle.GameSettings);

        var view = new SceneObject("View").Add<VorrakMapView>();
        // It is asked, but shows nothing.
        view.Enabled = false;
        view.BattleProcessorInst = battle;
        var tool = new EmptyTool();
        var (said, before) = (new List<string>(), new List<string>());
        // Three seconds past the end, because the sudden death text is expected in the same list
        // as the countdown.
        for (var second = 0; second < Seconds + 3; second++)
        {
            for (var tick = 0; tick < battle.AIInst.TicksPerSecond; tick++)
            {
                battle.ExecuteTick(int.MaxValue);
                battle.BattleManager.OfflineBattleOk(-1);
            }
            // The clock reports a second more often than once.
            tool.UpdateTimerMessages(view);
            tool.UpdateTimerMessages(view);
            Frames(1);
            // A text that stays on screen through several samples counts once, when it first
            // appears. One that had gone by the sample before counts again, which is how a
            // repeated hint would show up in the list.
            said.AddRange(Texts().Except(before));
            before = [.. Texts()];
            Frames(9);
        }
        return said;

        static IEnumerable<string> Texts() => Scene.First<UIFormMessages>()?.Object.Childrens().Where(one => one.Get<UIMessage>() != null)
            .Select(message => message.GetBelow<WzText>()!.UnformattedText) ?? [];
    }
}

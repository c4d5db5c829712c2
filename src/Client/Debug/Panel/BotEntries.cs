/*
 * Offers saved bot battles, winners and decks as buttons, and starts replays or offline battles
 * from them. Files makes a row for each JSON file of a folder and reads the file only on a press;
 * its text goes to PlayBattle, which builds a replay, or to PlayWinner, which enters a battle with
 * the saved deck and judgement. Both folders lie under that of BotSchool, which the last switch
 * opens and closes.
 */
using System.Globalization;
using Vantorel.Engine;
using static Vantorel.UIDebugPanelItem;

namespace Vantorel;

/// <summary>Bots: what they have learnt, what they play, and battles in which they are on their own.</summary>
static class BotEntries
{
    const int LongestBattle = 4800; // in ticks
    const string JudgementFile = "ai_config.csv";

    public static IEnumerable<UIDebugPanelItem> Rows() =>
    [
        Folder("[BOTS BATTLES]", () => Files(BotTeacher.BattlesIn(BotSchool.Folder), PlayBattle)),
        Folder("[BOTS WINNERS]", () => Files(BotTeacher.WinnersIn(BotSchool.Folder), PlayWinner).Reverse()),
        Folder("[PLAY DECK]", Decks),
        Switch("Force generic ai", () => DebugTool.AlwaysUseGenericAi, on => DebugTool.AlwaysUseGenericAi = on),
        Button("Reload ai from external", ReloadJudgement),
        .. Enum.GetValues<BotTest>().Where(static test => test != BotTest.None).Select(static test => Button(NameOf(test), () =>
            App.get.Enter(new() { IsOffline = true, BotTest = test }), closes: true)),
        Switch("Teach Bots", () => BotSchool.IsOpen, static on =>
        {
            if (on)
                BotSchool.Open();
            else
                BotSchool.Close();
        }),
    ];

    /// <summary>
    /// None doesn't arrive here, because Rows filters it out.
    /// </summary>
    static string NameOf(BotTest test) => test switch
    {
        BotTest.TwoSameBotsBattle => "Two Bots",
        BotTest.EpicBots => "Epic Bots",
        _ => "Ai Bots",
    };

    /// <summary>
    /// A missing folder gives an empty level instead of an exception.
    /// </summary>
    static IEnumerable<UIDebugPanelItem> Files(string folder, Action<string> play) => !Directory.Exists(folder) ? []
        : Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal)
            .Select(file => Button(Path.GetFileNameWithoutExtension(file), () => play(File.ReadAllText(file)), closes: true));

    /// <summary>
    /// The keys are text, so they are padded for sorting: 2 becomes 002 and comes before 010.
    /// Titles count decks from 1, so the second deck of level 10 is 10_2.
    /// </summary>
    static IEnumerable<UIDebugPanelItem> Decks() =>
        from level in BotCardsDecks.Get()
        orderby level.Key.PadLeft(3, '0')
        from deck in level.Value.Index()
        select Button($"{level.Key}_{deck.Index + 1}", () => App.get.Enter(new() { IsOffline = true, BotDeck = deck.Item.deck }), closes: true);

    static void PlayBattle(string text)
    {
        var report = Json.ParseMap(text);
        // Missing stars count as 0, and the time is that of the press, not of the battle.
        ReplayHelper.get.PlayReplay(new SyncData.Replay
        {
            action_log = Json.To<List<BattleActionStruct>>(report["action_log"]),
            battle_options = Json.To<BattleOptions>(report["battle_options"]),
            created_at = DateTimeUtils.GetCurrentUNIXTimestamp(),
            total_battle_length = LongestBattle,
            blue_stars = report.Get("blue_stars", 0),
            red_stars = report.Get("red_stars", 0),
        });
    }

    static void PlayWinner(string text)
    {
        var winner = Json.Parse<BotTeacher.WinnerSave>(text)!;
        // The keys of AiData must be whole numbers written as text; another key throws before the
        // battle is entered.
        App.get.Enter(new()
        {
            IsOffline = true,
            BotDeck = winner.Deck,
            BotJudgement = winner.AiData.ToDictionary(static card => int.Parse(card.Key, CultureInfo.InvariantCulture), static card => card.Value),
        });
    }

    static void ReloadJudgement()
    {
        // If reading or parsing throws, the assignment isn't reached and the earlier tables stay.
        DebugTool.ReloadedAi = CardAiTables.Parse(File.ReadAllText(Path.Combine(Device.DataFolder, JudgementFile)));
        App.get.ShowMessage("Ai has been reloaded");
    }
}

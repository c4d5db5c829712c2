using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace Vorrak;

/// <summary>
/// Trains how bots judge the cards of one deck: ten tables fight each other, the weaker they are the more they change,
/// and each generation's winner is written to a file. It blocks until it is through.
/// </summary>
/// <param name="folder">Gets the winners, and the battles of the last time.</param>
/// <param name="checkKey">What a server asks of those who send it the results of battles; it stands in the battles' files.</param>
/// <param name="deckParam">The deck to train on, as its level and index with a comma between; empty for the first one.</param>
public sealed class BotTeacher(BattleTables tables, string folder, string checkKey, string deckParam = "", Random? chance = null)
{
    const int NumberOfParamsToMutate = 3;
    const int PlayersPerGen = 10;
    const int MaxGenerations = 100;
    const string DefaultDeck = "1,0";
    const int ShownMutations = 30;

    static readonly CardAiMutator fine = new(-0.001f, 0.0001f), medium = new(-0.001f, 0.001f), coarse = new(-0.005f, 0.005f);

    readonly Random chance = chance ?? Random.Shared;
    readonly string battlesFolder = BattlesIn(folder), winnersFolder = WinnersIn(folder);
    int battles;

    /// <summary>Told after each generation, which has that number.</summary>
    public event Action<int>? GenerationTaught;

    public static string BattlesIn(string folder) => Path.Combine(folder, "battles");

    public static string WinnersIn(string folder) => Path.Combine(folder, "winners");

    /// <summary>One of the tables that fight for the best judgement.</summary>
    public sealed class AiDataTest
    {
        public Dictionary<int, CardAiData> AiData = [];
        public int Id;

        /// <summary>Won less lost: in this generation, and in all.</summary>
        public int Victories, TotalVictories;
        public List<string> MutationsList = [];
    }

    public sealed class TestBattleResult
    {
        public BattleResult Result;
        public int RedStars, BlueStars;
        public JsonMap BattleActionParameters = [];
    }

    public sealed record AiDataTestResult(AiDataTest RedAi, AiDataTest BlueAi, TestBattleResult TestBattleResult);

    /// <summary>What a winner's file holds.</summary>
    public sealed class WinnerSave
    {
        public Dictionary<string, CardAiData> AiData = [];
        public List<BotCardsDecks.BotCard> Deck = [];
    }

    /// <param name="cancellation">Ends it after the present generation.</param>
    public void Teach(CancellationToken cancellation = default)
    {
        if (deckParam != "")
            wzLog.Info(this, $"Teaching bot using command line param: {deckParam}");
        var place = (deckParam == "" ? DefaultDeck : deckParam).Split(',');
        var deck = BotCardsDecks.GetForLevel(int.Parse(place[0], CultureInfo.InvariantCulture), int.Parse(place[1], CultureInfo.InvariantCulture));
        List<AiDataTest> players = [.. Enumerable.Range(0, PlayersPerGen).Select(id => new AiDataTest { Id = id, AiData = CardAiTables.CopyOfGeneral() })];
        DeleteBattlesOfLastTime();
        Directory.CreateDirectory(battlesFolder);
        Directory.CreateDirectory(winnersFolder);

        var start = Stopwatch.GetTimestamp();
        var report = new GenerationReport();
        for (var generation = 1; generation <= MaxGenerations && !cancellation.IsCancellationRequested; generation++)
        {
            wzLog.Info(this, $"Starting to teach generation {generation}");
            var generationStart = Stopwatch.GetTimestamp();
            foreach (var (red, blue, result) in TeachGeneration(deck, players))
            {
                Count(red, blue, result.Result);
                SaveBattleToFile($"{red.Id}_v_{blue.Id}-{result.RedStars}:{result.BlueStars}", Json.Write(result.BattleActionParameters));
            }
            wzLog.Info(this, $"Done generation {generation} in {Stopwatch.GetElapsedTime(generationStart).TotalMilliseconds:0}");
            var winner = players.MaxBy(p => p.Victories)!;
            wzLog.Info(this, $"Winning ai for generation {generation}: {Json.Write(winner)}");
            SaveWinningAi(winner.AiData, deck, generation);
            wzLog.Info(this, report.Write(generation, players));
            GenerationTaught?.Invoke(generation);
        }
        wzLog.Info(this, $"Done all in {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0}");
        var best = players.MaxBy(p => p.Victories)!;
        wzLog.Info(this, $"Winning ai: {Json.Write(best)}");
        SaveWinningAi(best.AiData, deck, MaxGenerations);
    }

    // What can't be deleted does no harm: the new files stand beside it.
    void DeleteBattlesOfLastTime()
    {
        try
        {
            if (Directory.Exists(battlesFolder))
                Directory.Delete(battlesFolder, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Warn(this, e.Message);
        }
    }

    void Count(AiDataTest red, AiDataTest blue, BattleResult result)
    {
        var redGain = result switch { BattleResult.red_victory => 1, BattleResult.blue_victory => -1, _ => 0 };
        (red.Victories, red.TotalVictories) = (red.Victories + redGain, red.TotalVictories + redGain);
        (blue.Victories, blue.TotalVictories) = (blue.Victories - redGain, blue.TotalVictories - redGain);
        wzLog.Info(this, $"{red.Id} vs {blue.Id} - winner is {result}");
    }

    /// <summary>Changes the tables by how well they did last time, and lets each fight all others.</summary>
    public List<AiDataTestResult> TeachGeneration(List<BotCardsDecks.BotCard> deck, List<AiDataTest> players)
    {
        List<AiDataTest> ranked = [.. players.OrderByDescending(p => p.Victories)];
        for (var rank = 0; rank < ranked.Count; rank++)
        {
            var player = ranked[rank];
            player.Victories = 0;
            var (mark, mutator) = rank switch
            {
                0 => ("▇", (CardAiMutator?)null), // the best stays as it is
                <= 4 => ("▅", fine),
                <= 8 => ("▃", coarse),
                _ => ("▁", medium),
            };
            player.MutationsList.Add(mark);
            if (mutator is { } mutate)
                foreach (var card in deck)
                    mutate.Change(player.AiData[card.card], NumberOfParamsToMutate, chance);
        }
        return TechPlayers(deck, ranked);
    }

    /// <summary>Every pair fights twice, each once as red. Battles share nothing, so many cores take part; the others are left to the game.</summary>
    List<AiDataTestResult> TechPlayers(List<BotCardsDecks.BotCard> deck, List<AiDataTest> players)
    {
        wzLog.Info(this, "Starting to teach players");
        var pairs = new List<(AiDataTest Red, AiDataTest Blue)>();
        for (var i = 0; i < players.Count; i++)
            for (var j = i + 1; j < players.Count; j++)
                pairs.AddRange([(players[i], players[j]), (players[j], players[i])]);
        wzLog.Info(this, $"Will make {pairs.Count} battles");
        return [.. pairs.AsParallel().AsOrdered().WithDegreeOfParallelism(Math.Max(1, Environment.ProcessorCount / 2))
            .Select(p => new AiDataTestResult(p.Red, p.Blue, MakeBattle(deck, p.Red.AiData, p.Blue.AiData)))];
    }

    public TestBattleResult MakeBattle(List<BotCardsDecks.BotCard> deck, Dictionary<int, CardAiData> redAi, Dictionary<int, CardAiData> blueAi)
    {
        var battle = new BattleProcessor(new BattleContext(tables) { TeachBots = true, TournamentMode = true });
        battle.StartBattle(CreateBattleOptions(deck));
        battle.BattleManager.BattleUpdatedHandler(new() { actions = [], ts = int.MaxValue });
        Bot CreateBot(ActorSide side, Dictionary<int, CardAiData> table)
        {
            var cardAi = new CardAi(battle.Context);
            cardAi.SetCardAi(table);
            return new(battle, side, cardAi: cardAi);
        }
        return new()
        {
            Result = battle.ExecuteBotsBattle(CreateBot(ActorSide.b, blueAi), CreateBot(ActorSide.r, redAi)),
            BlueStars = battle.AIInst.GetStarsBySide(ActorSide.b),
            RedStars = battle.AIInst.GetStarsBySide(ActorSide.r),
            BattleActionParameters = new([new("key", checkKey), .. battle.GetBattleParameters()]),
        };
    }

    static onBattleChangedStruct CreateBattleOptions(List<BotCardsDecks.BotCard> deck)
    {
        var side = new PlayerBattleData { player_lvl = 1, arena = 1, name = "bot", win_fame = 30, ai_version = PlayerBattleData.NewestRules };
        side.SetDeck(BotCardsDecks.ToCardData(deck));
        side.SetHero(BotCardsDecks.GetHeroForLevel(side.arena));
        return new() { status = EBattleStatus.BATTLE_STARTED, battle_options = new() { red = side, blue = side } };
    }

    // Not every system lets a file's name hold a colon.
    void SaveBattleToFile(string filename, string battleData) =>
        File.WriteAllText(Path.Combine(battlesFolder, $"{battles++}_{(OperatingSystem.IsWindows() ? filename.Replace(':', '-') : filename)}.json"), battleData);

    void SaveWinningAi(Dictionary<int, CardAiData> ai, List<BotCardsDecks.BotCard> deck, int generation)
    {
        var time = DateTime.UtcNow.ToString(OperatingSystem.IsWindows() ? "yyyy-MM-ddTHH-mm-ss" : "s", CultureInfo.InvariantCulture);
        var save = new WinnerSave { Deck = deck, AiData = ai.ToDictionary(row => row.Key.ToString(CultureInfo.InvariantCulture), row => row.Value) };
        File.WriteAllText(Path.Combine(winnersFolder, $"{time}-{generation}.json"), Json.Write(save));
    }

    /// <summary>The table that shows how a generation went, with how often its winner has won in a row.</summary>
    sealed class GenerationReport
    {
        const string Row = "{0,2}{1,6}{2,6}{3,6}{4,6}{5,6}\n";

        int? lastWinner;
        int spree;

        public string Write(int generation, List<AiDataTest> players)
        {
            var winner = players.MaxBy(p => p.Victories) is { Victories: > 0 } best ? best.Id : (int?)null;
            if (winner != null)
                (spree, lastWinner) = (winner == lastWinner ? spree + 1 : 1, winner);
            var text = new StringBuilder($"Generation {generation}\n").AppendFormat(Row, "W", "spree", "id", "vict", "t_v", "mutations");
            foreach (var player in players)
            {
                var marks = string.Join(',', player.MutationsList);
                var isWinner = player.Id == winner;
                text.AppendFormat(Row, isWinner ? "#" : " ", isWinner ? spree : 0, player.Id, player.Victories, player.TotalVictories,
                    marks[Math.Max(0, marks.Length - ShownMutations)..]);
            }
            return "REPORT>> " + text.Replace("\n", "\nREPORT>> ");
        }
    }
}

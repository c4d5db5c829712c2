using System.Diagnostics;
using System.Globalization;

namespace Vantorel;

public sealed class DuelVerb : Verb
{
    const int DefaultLevel = 9;
    const double TicksPerSecond = 20;
    const int MostJobs = 512; // more at once the system does not take
    const int FewestForRivals = 100; // who wins against whom says nothing before

    public override string Name => "duel";
    public override string Summary => "lets bots fight each other without a window";
    public override IReadOnlyList<VerbOption> Options =>
    [
        new("seed", "N", "number of the first battle (1); the same number is always the same battle"),
        new("count", "N", "how many battles (1)"),
        new("level", "N", $"level of all cards and lights ({DefaultLevel})"),
        new("jobs", "N", "battles at the same time (one for each core)"),
        new("cards", null, "decks of any cards at tournament levels, then the wins by card"),
        new("online", null, "a new player fights the server's bot as over a network, reports, and starts again"),
        new("disturb", null, "fights each battle again over a bad line and compares every confirmed tick"),
    ];

    public override int Run(VerbArguments arguments)
    {
        int seed = arguments.Whole("seed", 1), count = arguments.Whole("count", 1, least: 1);
        var jobs = arguments.Whole("jobs", Environment.ProcessorCount, least: 1);
        bool byCard = arguments.Has("cards"), disturb = arguments.Has("disturb");
        if (arguments.Has("online"))
            return OnlineDuels.Run(count);
        var duels = new Duels(ContentParts.Read().ToConfig(), byCard ? DefaultLevel : arguments.Whole("level", DefaultLevel, least: 1), anyCards: byCard);
        var battles = ParallelEnumerable.Range(seed, count).AsOrdered()
            .WithDegreeOfParallelism(Math.Min(jobs, MostJobs))
            .WithMergeOptions(ParallelMergeOptions.NotBuffered);

        var begin = Stopwatch.GetTimestamp();
        var results = new List<DuelResult>();
        foreach (var (result, difference) in battles.Select(number => Fight(duels, number, disturb)))
        {
            Console.WriteLine(Line(result));
            if (difference is { } found)
            {
                Console.WriteLine($"tick {found.Tick} differs over a bad line:\n  {found.Undisturbed}\n  {found.Disturbed}");
                return 1;
            }
            results.Add(result);
        }
        Console.WriteLine(Summarise(results, Stopwatch.GetElapsedTime(begin)));
        if (byCard)
            WriteCards(results, duels.Tables.Cards);
        else if (count >= FewestForRivals)
            WriteRivals(results, duels.Tables.Config);
        return 0;
    }

    static (DuelResult, Difference?) Fight(Duels duels, int number, bool disturb)
    {
        var result = duels.Fight(number, hashTicks: disturb);
        return (result with { Hashes = [] }, disturb ? duels.Disturb(result) : null);
    }

    static string Line(DuelResult r) => string.Create(CultureInfo.InvariantCulture,
        $"{r.Seed} {r.Result} {r.BlueStars}:{r.RedStars} {r.Ticks} {r.Hash:x16} {r.Duration.TotalMilliseconds:0}");

    static string Summarise(List<DuelResult> results, TimeSpan time)
    {
        int Count(BattleResult result) => results.Count(r => r.Result == result);
        var seconds = results.Sum(r => r.Ticks / TicksPerSecond);
        return string.Create(CultureInfo.InvariantCulture,
            $"{results.Count} battles: blue {Count(BattleResult.blue_victory)}, red {Count(BattleResult.red_victory)}, draw {Count(BattleResult.draw)}; "
            + $"{seconds / results.Count:0} s each; {seconds / time.TotalSeconds:0} x real time, "
            + $"{seconds / results.Sum(r => r.Duration.TotalSeconds):0} x on one core");
    }

    // Nobody counts against themselves.
    static void WriteRivals(List<DuelResult> results, Config config)
    {
        Console.WriteLine($"{"rival",-18}{"wins",7}{"battles",9}   (wins of those decided)");
        foreach (var (arena, decks) in BotCardsDecks.Get())
        {
            int[] deck = [.. decks[0].deck.Select(card => card.card)];
            int won = 0, lost = 0, drawn = 0;
            foreach (var duel in results)
            {
                var (isBlue, isRed) = (IsOf(duel.Start.battle_options.blue), IsOf(duel.Start.battle_options.red));
                if (isBlue == isRed)
                    continue;
                if (duel.Result == BattleResult.draw)
                    drawn++;
                else if (duel.Result == BattleResult.blue_victory == isBlue)
                    won++;
                else
                    lost++;
            }
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{config.Value<string>("vorrak_arenas", arena, "Rival"),-18}{100.0 * won / Math.Max(1, won + lost),6:0.0}%{won + lost + drawn,9}"));

            bool IsOf(PlayerBattleData side) => side.GetDeck().Select(card => card.Code).SequenceEqual(deck);
        }
    }

    static void WriteCards(List<DuelResult> results, CardTable cards)
    {
        var tally = new CardTally();
        results.ForEach(tally.Add);
        Console.WriteLine($"{"card",-18}{"wins",7}{"battles",9}{"plays",7}   (where one side has it; wins of those decided, plays a battle)");
        foreach (var row in tally.Rows)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{cards.GetCardItem(row.Card, 1)!.Name,-18}{100 * row.WinShare,6:0.0}%{row.Battles,9}{row.Plays / (double)row.Battles,7:0.0}"));
    }
}

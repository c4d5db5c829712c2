/*
 * Fights battles between bots, one for each number from the seed on, and prints a line for each
 * and a summary after the last. The fights run in parallel on one shared Duels, while a single
 * loop receives them in the order of their numbers, prints and collects them. With "disturb" each
 * battle is also compared with a disturbed run of itself, and the first difference ends the verb
 * with 1. The collected results feed the summary and, if asked for, a table by rival or by card.
 * With "online" OnlineDuels takes over and none of this happens.
 */
using System.Diagnostics;
using System.Globalization;

namespace Vantorel;

public sealed class DuelVerb : Verb
{
    const int DefaultLevel = 9;
    /// <summary>
    /// Turns ticks into seconds of battle time: 3600 ticks are 180 s.
    /// </summary>
    const double TicksPerSecond = 20;
    const int MostJobs = 512; // more at once the system does not take

    public override string Name => "duel";
    public override string Summary => "lets bots fight each other without a window";
    public override IReadOnlyList<VerbOption> Options =>
    [
        new("seed", "N", "number of the first battle (1); the same number is always the same battle"),
        new("count", "N", "how many battles (1)"),
        new("level", "N", $"level of all cards and lights ({DefaultLevel})"),
        new("jobs", "N", "battles at the same time (one for each core)"),
        new("cards", null, "decks of any cards at tournament levels, then the wins by card"),
        new("rivals", null, "players' decks against each rival of each arena on its own step, then the wins by rival"),
        new("online", null, "a new player fights the server's bot as over a network, reports, and starts again"),
        new("disturb", null, "fights each battle again over a bad line and compares every confirmed tick"),
    ];

    public override int Run(VerbArguments arguments)
    {
        // At least one battle is fought, so the summary has something to divide by.
        int seed = arguments.Whole("seed", 1), count = arguments.Whole("count", 1, least: 1);
        var jobs = arguments.Whole("jobs", Environment.ProcessorCount, least: 1);
        bool byCard = arguments.Has("cards"), byRival = arguments.Has("rivals"), disturb = arguments.Has("disturb");
        // Only the count matters here; seed, level, jobs and the other switches have no effect on
        // these duels.
        if (arguments.Has("online"))
            return OnlineDuels.Run(count);
        var config = ContentParts.Read().ToConfig();
        // "rivals" goes before "cards" when both are given, as it does for the tables at the end.
        // The level is read only when neither is given.
        var duels = byRival ? new Duels(config) : new(config, byCard ? DefaultLevel : arguments.Whole("level", DefaultLevel, least: 1), anyCards: byCard);
        // Ordered and unbuffered together: each result is passed on as soon as it and those before
        // it are done, so equal seeds print equal orders whatever the number of jobs.
        var battles = ParallelEnumerable.Range(seed, count).AsOrdered()
            .WithDegreeOfParallelism(Math.Min(jobs, MostJobs))
            .WithMergeOptions(ParallelMergeOptions.NotBuffered);

        // The query is lazy and fights nothing before the loop asks for it, so this time covers
        // all battles, their comparisons and the printing.
        var begin = Stopwatch.GetTimestamp();
        var results = new List<DuelResult>();
        foreach (var (result, difference) in battles.Select(number => Fight(duels, number, disturb)))
        {
            Console.WriteLine(Line(result));
            if (difference is { } found)
            {
                // As results come in order, this is the lowest number that differs. Leaving the
                // loop ends the query, and no summary or table follows.
                Console.WriteLine($"tick {found.Tick} differs over a bad line:\n  {found.Undisturbed}\n  {found.Disturbed}");
                return 1;
            }
            results.Add(result);
        }
        Console.WriteLine(Summarise(results, Stopwatch.GetElapsedTime(begin)));
        if (byRival)
            WriteRivals(results, config, duels.Tables.Cards);
        else if (byCard)
            WriteCards(results, duels.Tables.Cards);
        return 0;
    }

    /// <summary>
    /// Runs on the workers, several at a time. The hashes of the ticks are recorded only for the
    /// comparison, which gets the full result; the copy that is kept drops them, so that long
    /// series don't pile them up.
    /// </summary>
    static (DuelResult, Difference?) Fight(Duels duels, int number, bool disturb)
    {
        var result = duels.Fight(number, hashTicks: disturb);
        return (result with { Hashes = [] }, disturb ? duels.Disturb(result) : null);
    }

    static string Line(DuelResult r) => string.Create(CultureInfo.InvariantCulture,
        $"{r.Seed} {r.Result} {r.BlueStars}:{r.RedStars} {r.Ticks} {r.Hash:x16} {r.Duration.TotalMilliseconds:0}");

    /// <summary>
    /// The last two figures differ in what they divide by. For 100 battles of 3600 ticks, 18000 s
    /// are played: in 10 s on the clock that is 1800 x, and if the battles' own durations add up to
    /// 80 s, 225 x on one core.
    /// </summary>
    static string Summarise(List<DuelResult> results, TimeSpan time)
    {
        int Count(BattleResult result) => results.Count(r => r.Result == result);
        var seconds = results.Sum(r => r.Ticks / TicksPerSecond);
        return string.Create(CultureInfo.InvariantCulture,
            $"{results.Count} battles: blue {Count(BattleResult.blue_victory)}, red {Count(BattleResult.red_victory)}, draw {Count(BattleResult.draw)}; "
            + $"{seconds / results.Count:0} s each; {seconds / time.TotalSeconds:0} x real time, "
            + $"{seconds / results.Sum(r => r.Duration.TotalSeconds):0} x on one core");
    }

    /// <summary>
    /// Sorts the results by deck: a battle counts for a deck if the bot's side has its arena and
    /// the same cards in the same order. The widths of the header match the rows, where 6 digits,
    /// the percent sign and 6 spaces make up the 13 of "player wins".
    /// </summary>
    static void WriteRivals(List<DuelResult> results, Config config, CardTable cards)
    {
        Console.WriteLine($"{"arena",-15}{"rival",-20}{"deck",-6}{"player wins",-13}{"draws",-7}{"battles",-9}opens with   (wins of those decided)");
        foreach (var deck in BotCardsDecks.GetAllDecks())
        {
            var theirs = BotCardsDecks.ToCardData(deck.deck);
            int won = 0, lost = 0, drawn = 0;
            var openings = new List<int>();
            foreach (var duel in results)
            {
                var options = duel.Start.battle_options;
                var side = options.blue.bot ? ActorSide.b : ActorSide.r;
                if (options.Of(side).arena != deck.level || !options.Of(side).GetDeck().SequenceEqual(theirs))
                    continue;
                // Draws have to go first, as the next test takes whatever is not a blue victory
                // for a red one. It is true when the bot's side won: with the bot on red and a
                // blue victory, true == false gives false, and the player has won.
                if (duel.Result == BattleResult.draw)
                    drawn++;
                else if (duel.Result == BattleResult.blue_victory == (side == ActorSide.b))
                    lost++;
                else
                    won++;
                openings.Add(FirstCard(duel, side));
            }
            // The two most frequent first cards; of equally frequent ones, the one seen first.
            var usual = openings.GroupBy(card => card).OrderByDescending(card => card.Count()).Take(2).Select(card => cards.GetCardItem(card.Key, 1)?.Name);
            // Wins are a share of decided battles, draws of all: 6 won, 3 lost and 1 drawn give
            // 66.7% and 10%. A deck without battles shows 0, as the divisor is at least 1.
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{ArenaOf(deck.level, "Name"),-15}{ArenaOf(deck.rival, "Rival"),-20}{deck.index,-6}{100.0 * won / Math.Max(1, won + lost),6:0.0}%      "
                + $"{100.0 * drawn / Math.Max(1, openings.Count),3:0}%   {openings.Count,-9}{string.Join(", ", usual)}"));
        }

        string? ArenaOf(int arena, string what) => config.Value<string>("vorrak_arenas", $"{arena}", what);
    }

    /// <summary>
    /// The first card that this side deploys, leaving out the special codes for heroes; 0 if there
    /// is none.
    /// </summary>
    static int FirstCard(DuelResult duel, ActorSide side)
    {
        foreach (var command in duel.Commands)
            if (DeployCommand.TryRead(command, out var action, out _) && action.Side == side && !HeroicCardsHelper.IsSpecialCodeForHeroes(action.CardCode))
                return action.CardCode;
        return 0;
    }

    /// <summary>
    /// The level 1 in the lookup serves only to get at the name. Plays are divided as a fraction:
    /// 300 in 200 battles show as 1.5.
    /// </summary>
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

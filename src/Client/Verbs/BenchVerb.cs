/*
 * Measures start-up, frames, battles, server and memory, and prints each figure as a line with its
 * name and value. A table groups the figures into runs and pairs each name with the function that
 * takes it. The verb checks the words it was given against those names and keeps the measures
 * asked for. If they belong to more than one run, it repeats itself once for each run, with that
 * run's names as arguments. A process with a single run left takes its measures itself, one after
 * the other.
 */
using System.Globalization;

namespace Vantorel;

public sealed class BenchVerb : Verb
{
    /// <summary>
    /// Everything that is measured, in the order in which it is printed. What stands together comes out of one run. Each run has a program of its own:
    /// what others have compiled, opened or left would count.
    /// </summary>
    static readonly Measure[][] Runs =
    [
        [
            new("first_frame_ms", StartMeasure.FirstFrame),
            new("lobby_ready_ms", StartMeasure.LobbyReady),
            new("first_lobby_ready_ms", StartMeasure.FirstLobbyReady),
            new("battle_ready_ms", StartMeasure.BattleReady),
        ],
        [new("published_lobby_ready_ms", StartMeasure.PublishedLobbyReady)],
        [
            new("frame_battle_ms", BattleMeasure.Time),
            new("frame_battle_quality_step", BattleMeasure.Quality),
            new("battle_draw_calls", BattleMeasure.DrawCalls),
            new("battle_allocated_bytes_per_frame", BattleMeasure.Allocations),
        ],
        [new("frame_battle_1600x900_ms", BattleMeasure.WideTime)],
        [new("battle_cpu_ms", BattleMeasure.OwnCode)],
        [new("configuration_load_ms", ContentMeasures.LoadConfiguration)],
        [new("texts_ms", ContentMeasures.LocalizeTexts)],
        [new("command_us", CommandMeasure.Take)],
        [new("battle_x_realtime", BattleMeasures.Speed)],
        [new("rollback_160_ms", BattleMeasures.Rollback)],
        [new("battle_bytes_per_tick", BattleMeasures.Bytes)],
        [new("server_commands_per_second", ServerMeasures.Commands)],
        [new("sync_roundtrip_ms", ServerMeasures.Roundtrip)],
        [new("server_ping_under_flood_ms", ServerLoad.PingUnderFlood)],
        [
            new("server_heavy_answer_ms", ServerLoad.HeavyAnswer),
            new("server_heavy_memory_mb", ServerLoad.HeavyMemory),
        ],
        [new("server_players_held", ServerLoad.PlayersHeld)],
        [new("server_crowded_answer_ms", ServerLoad.CrowdedAnswer)],
        [new("frame_ui_1000_quads_ms", InterfaceMeasure.Take)],
        [new("list_scroll_frame_ms", ListMeasure.Time)],
        [new("list_scroll_bytes_per_frame", ListMeasure.Bytes)],
        [new("pose_60_actors_ms", PoseMeasure.Take)],
        [new("copy_10_units_ms", CopyMeasure.Take)],
        [
            new("frame_lobby_ms", LobbyMeasure.Time),
            new("lobby_allocated_bytes_per_frame", LobbyMeasure.Allocations),
        ],
        [new("frame_hangar_ms", HangarMeasure.Time)],
        [
            new("whole_battle_allocated_mb", WholeBattleMeasure.Megabytes),
            new("whole_battle_collections", WholeBattleMeasure.AllCollections),
            new("whole_battle_collections_above_0", WholeBattleMeasure.OlderCollections),
            new("whole_battle_longest_pause_ms", WholeBattleMeasure.LongestPause),
            new("whole_battle_longest_frame_ms", WholeBattleMeasure.LongestBattleFrame),
            new("approach_longest_frame_ms", WholeBattleMeasure.LongestApproachFrame),
            new("result_longest_frame_ms", WholeBattleMeasure.LongestResultFrame),
        ],
        [new("screen_open_longest_frame_ms", OpeningMeasure.LongestFrame)],
        [new("memory_bridge_mb", BridgeMeasure.MemoryAfterAMinute)],
        [
            new("peak_memory_mb", EveningsMeasure.PeakMemory),
            new("memory_after_evening_2_mb", EveningsMeasure.SettledMemory),
            new("memory_after_evening_10_mb", EveningsMeasure.LastMemory),
        ],
    ];

    /// <summary>
    /// Also the first word handed on when the program repeats itself for a run, which leads it back
    /// to this verb.
    /// </summary>
    public override string Name => "bench";
    public override string Summary => "measures what matters, one \"name: value\" line each; with names, only those";

    public override int Run(VerbArguments arguments)
    {
        var names = Runs.SelectMany(static run => run).Select(static measure => measure.Name).ToList();
        // Without this check a misspelt name would just be filtered out below, and on its own it
        // would leave no run at all, so that wanted[0] would fail.
        if (arguments.Words.FirstOrDefault(word => !names.Contains(word)) is { } unknown)
            throw new VerbException($"Nothing called \"{unknown}\" is measured, only {string.Join(", ", names)}.");
        // Goes through the table and not through the words: the output keeps the table's order,
        // and a name given twice is measured once. Runs of which nothing is wanted drop out, so
        // the count tells how many processes are needed.
        var wanted = Runs.Select(run => Array.FindAll(run, measure => arguments.Words.Count == 0 || arguments.Words.Contains(measure.Name)))
            .Where(static run => run.Length > 0).ToList();
        // Measures play as a new player, and leave no trace in what the real one has.
        using var folder = new PassingFolder();
        // Max goes on to the other runs when one returns something other than 0, and gives back
        // the greatest result. The names handed on come from one run, so the repeated program
        // counts 1 here and takes the path below.
        if (wanted.Count > 1)
            return wanted.Max(run => OwnProcess.Repeat(folder, [Name, .. run.Select(static measure => measure.Name)]));
        // Has to come before the first measure is taken: they are functions without parameters and
        // are not told the folder.
        Engine.Device.DataFolder = folder.Path;
        // Measures of a run can share one result, as those of BattleMeasure do, and then the first
        // one bears the work. At most three decimals are printed, with a point in any culture:
        // 12.34567 becomes 12.346, and 3 stays 3.
        foreach (var measure in wanted[0])
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{measure.Name}: {measure.Take():0.###}"));
        return 0;
    }

    /// <param name="Name">What the line begins with; its end tells the unit.</param>
    readonly record struct Measure(string Name, Func<double> Take);
}

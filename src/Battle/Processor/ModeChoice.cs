namespace Vorrak;

/// <summary>What decides, beside a battle's options, which script function sets it up.</summary>
public sealed record ModeChoice
{
    const string OwnRules = "battle_setup";
    const string BenchmarkFunction = "benchmark";

    /// <summary>The lesson to play; 0 for none.</summary>
    public int LessonCode { get; init; }
    public string LessonFunction { get; init; } = "";

    /// <summary>The configuration's scripts have been extended for a test.</summary>
    public bool HasExtraScripts { get; init; }

    /// <summary>The mode that a tester has chosen for battles without a server.</summary>
    public string OfflineMode { get; init; } = "";

    public bool BenchmarkEnabled { get; init; }

    /// <param name="extra">The extra mode of the battle's options.</param>
    /// <param name="isLocal">Neither a server nor a record provides the battle.</param>
    public string FunctionFor(string otherwise, string? extra, bool isLocal) =>
        BenchmarkEnabled ? BenchmarkFunction
        : !string.IsNullOrEmpty(extra) ? extra
        : !isLocal ? otherwise
        : LessonCode != 0 ? LessonFunction
        : HasExtraScripts ? OwnRules
        : otherwise;
}

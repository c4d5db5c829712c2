namespace Vantorel;

/// <param name="DataFolder">Holds the server's store, and the secrets that it shares with its clients.</param>
public sealed record ServerSettings(string DataFolder)
{
    /// <summary>What testers do touches no player's account: everything of theirs lies in a folder of its own.</summary>
    public static string TesterFolder(string dataFolder) => Path.Combine(dataFolder, "tester");

    /// <summary>How long a player waits for another one before the bot steps in. Who is alone on the server doesn't wait.</summary>
    public TimeSpan OpponentWait { get; init; } = TimeSpan.FromSeconds(5);

    /// <summary>The speed of battles; tests have no time.</summary>
    public double TicksPerSecond { get; init; } = 20;

    /// <summary>Testers play here: their own commands run, and nobody else's evening is at stake.</summary>
    public bool ForTesters { get; init; }

    /// <summary>Where new accounts begin: a name in the configuration's "starting_worlds".</summary>
    public string StartingWorld { get; init; } = "new";

    /// <summary>The seconds by which battles run, in place of real ones: a test on a busy machine lets them wait for its players.</summary>
    public Func<double>? BattleClock { get; init; }

    /// <summary>How many of the newest battles the store keeps. Older ones stay only until their players have been rewarded.</summary>
    public int KeptBattles { get; init; } = 1000;

    /// <summary>Milliseconds since 1970.</summary>
    public Func<long> Clock { get; init; } = () => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
}

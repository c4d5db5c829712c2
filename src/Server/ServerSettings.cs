using System.Security.Cryptography;

namespace Vantorel;

/// <param name="DataFolder">Holds the server's store, and the secrets that it shares with its clients.</param>
public sealed record ServerSettings(string DataFolder)
{
    /// <summary>What testers do touches no player's account: everything of theirs lies in a folder of its own.</summary>
    public static string TesterFolder(string dataFolder) => Path.Combine(dataFolder, "tester");

    /// <summary>A server for testers, beside the one that keeps its data in that folder.</summary>
    /// <param name="world">Where new accounts begin; nothing for the usual place.</param>
    /// <param name="shift">Moves the clock forward, for good.</param>
    public static ServerSettings OfTesters(string dataFolder, string? world, TimeSpan shift)
    {
        // A name that does not exist is told now, not to the first player who comes, and before the clock has moved.
        if (world != null)
            Vantorel.StartingWorld.Make(ContentParts.Read().ToConfig(), seed: 1, world);
        var folder = TesterFolder(dataFolder);
        var settings = new ServerSettings(folder) { ForTesters = true, Clock = ShiftedClock.Of(folder, shift) };
        return world == null ? settings : settings with { StartingWorld = world };
    }

    /// <summary>How long a player waits for another one before the rival of their arena steps in.</summary>
    public TimeSpan OpponentWait { get; init; } = TimeSpan.FromSeconds(3);

    /// <summary>How long after the first player's coming the harbour folk begin their daily round. Until then whoever comes is on the Bridge.</summary>
    public TimeSpan FolkWait { get; init; } = TimeSpan.FromSeconds(8);

    /// <summary>The folk mind no door, send and ask for nothing, and challenge nobody: a test of people alone may take long on a busy machine.</summary>
    public bool FolkStayAway { get; init; }

    /// <summary>The speed of battles; tests have no time.</summary>
    public double TicksPerSecond { get; init; } = 20;

    /// <summary>Testers play here: their own commands run, and nobody else's evening is at stake.</summary>
    public bool ForTesters { get; init; }

    /// <summary>Who knows it may check battles here. Testers of a server that runs by itself set it on both sides.</summary>
    public string CheckKey { get; init; } =
        Environment.GetEnvironmentVariable("VANTOREL_CHECK_KEY") is { Length: > 0 } key ? key : Convert.ToHexString(RandomNumberGenerator.GetBytes(4));

    /// <summary>The test store sells, for nothing. On a server for several players that would spoil the game, so it is closed there.</summary>
    public bool TestStoreIsOpen { get; init; } = true;

    /// <summary>Where new accounts begin: a name in the configuration's "starting_worlds".</summary>
    public string StartingWorld { get; init; } = "stranger";

    /// <summary>
    /// Whoever plays here plays alone. Nobody waits for them, so a battle stands still while its player is away, and goes on from there even after the
    /// server has ended or was killed.
    /// </summary>
    public bool BattlesWait { get; init; }

    /// <summary>The seconds by which battles run, in place of real ones: a test on a busy machine lets them wait for its players.</summary>
    public Func<double>? BattleClock { get; init; }

    /// <summary>Milliseconds from a player's command to its tick, in place of the content's: several machines need more than one.</summary>
    public int? LagCompensation { get; init; }

    /// <summary>How many of each player's newest battles the store keeps. Older ones stay only until their players have been rewarded.</summary>
    public int KeptBattles { get; init; } = 25;

    public ServerLimits Limits { get; init; } = new();

    /// <summary>Milliseconds since 1970.</summary>
    public Func<long> Clock { get; init; } = () => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
}

/// <summary>
/// What the server takes from strangers and players. The game in the same program counts as no address; <see cref="Doorkeeper"/> knows what does over IPv6.
/// </summary>
public sealed record ServerLimits
{
    /// <summary>What the server itself may have open: a third of it when nobody is there.</summary>
    const int OwnFiles = 300;

    public int Sessions { get; init; } = 1000;

    /// <summary>Links of any kind. Each is an open file, and where the system allows no more of those, nothing works.</summary>
    public int Links { get; init; } = Math.Max(100, MostFiles() - OwnFiles);

    /// <summary>Links from one address whose handshake isn't through; the oldest gives way.</summary>
    public int KnocksOfAddress { get; init; } = 512;

    /// <summary>Those that are through with it and haven't logged in; the oldest gives way.</summary>
    public int StrangersOfAddress { get; init; } = 16;

    /// <summary>So many players from one address stay when all places are taken. Beyond that they give way to others who log in.</summary>
    public int HouseholdOfAddress { get; init; } = 16;

    /// <summary>New accounts from one address within an hour.</summary>
    public int NewAccountsOfAddress { get; init; } = 20;

    // Only Linux tells, and the others allow enough.
    static int MostFiles()
    {
        const string Limits = "/proc/self/limits", Files = "Max open files";
        var line = File.Exists(Limits) ? File.ReadLines(Limits).FirstOrDefault(static line => line.StartsWith(Files, StringComparison.Ordinal)) : null;
        return int.TryParse(line?[Files.Length..].TrimStart().Split(' ')[0], out var most) ? most : int.MaxValue;
    }
}

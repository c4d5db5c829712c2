using Vantorel.Engine;

namespace Vantorel;

/// <summary>What whoever started the game has asked for.</summary>
public sealed class LaunchOptions : ClassSingleton<LaunchOptions>
{
    bool beginsAnew;

    /// <summary>The one door for testers. Nothing else makes the game a rehearsal.</summary>
    public bool IsTester => Server.ForTesters;

    /// <summary>How the server inside the program runs. Measures and tests change it before it starts.</summary>
    public ServerSettings Server { get; set; } = new(Device.DataFolder);

    /// <summary>A server that runs by itself, in the place of the built-in one.</summary>
    public string? ServerUrl { get; private set; }

    /// <summary>The starting world that a tester has named.</summary>
    public string? World { get; private set; }

    /// <summary>The deck with which a tester lets bots learn, as its arena and index with a comma between; empty for the usual one.</summary>
    public string TaughtDeck { get; set; } = "";

    // What a tester has switched on, by a link or in the debug panel

    /// <summary>The practice store is asked for real, in place of taking its yes for granted.</summary>
    public bool RealPaymentsOnStage { get; set; }

    /// <summary>Nothing is left out for being too slow.</summary>
    public bool Benchmark { get; set; }

    public bool UnitsBenchmark { get; set; }

    /// <summary>The language of pictures. Whoever plays reads the language that they have chosen.</summary>
    public string PicturesIn { get; set; } = "en";

    /// <summary>The shadows of pictures; null for those that this machine would show.</summary>
    public SHADOW_QUALITY_ENUM? ShadowsInPictures { get; set; }

    /// <summary>Plays on another server, which has to have given its secrets to this player.</summary>
    /// <param name="address">As "host:port".</param>
    public void PlayOn(string address)
    {
        if (!Uri.TryCreate("sf://" + address, UriKind.Absolute, out var url) || url is not { Port: > 0, PathAndQuery: "/" or "" })
            throw new InvalidDataException($"--server takes an address such as 192.168.0.5:7770, not \"{address}\".");
        if (LinkCertificate.TrustedIn(Device.DataFolder) == null)
            throw new FileNotFoundException($"To play on {address}, copy the file secrets.json from that server's data folder into {Device.DataFolder}.");
        ServerUrl = $"sf://{url.Authority}";
    }

    /// <summary>Before anything of the player's is read: a tester has a data folder of their own.</summary>
    /// <param name="world">Begins a new account from that starting world; null goes on with the last one.</param>
    /// <param name="shift">Moves the server's clock forward, for good.</param>
    public void Test(string? world, TimeSpan shift)
    {
        Server = ServerSettings.OfTesters(Device.DataFolder, world, shift);
        Device.DataFolder = Server.DataFolder;
        (World, beginsAnew) = (world, world != null);
    }

    /// <summary>Who a tester is in the practice networks; null for everybody else.</summary>
    public string? Practises { get; private set; }

    /// <summary>Pretends another edition, whose networks are there for practice. Each person has a data folder of their own.</summary>
    /// <param name="edition">As "android" or "android:Lena".</param>
    public void Practise(string edition)
    {
        var (platform, person) = edition.Split(':') is [var name, var who] ? (name, who) : (edition, "Tester");
        if (!Enum.TryParse<Platforms>(platform, out var known) || known == Platforms.unknown || char.IsDigit(platform[0]))
            throw new InvalidDataException($"--platform takes one of {string.Join(", ", Enum.GetNames<Platforms>().Skip(1))}, not \"{platform}\".");
        if (person is not { Length: > 0 and <= 40 } || !person.All(char.IsLetterOrDigit))
            throw new InvalidDataException($"A person in the practice networks has a name of letters and digits, not \"{person}\".");
        // Its store is there for practice, too.
        (PlatformHelper.debugPlatform, Practises, RealPaymentsOnStage) = (known, person, true);
        Device.DataFolder = Path.Combine(Device.DataFolder, "practice", $"{platform}-{person}");
    }

    /// <summary>Whether somebody new plays. True once: a game that starts over within this run goes on with them.</summary>
    public bool TakeNewPlayer() => beginsAnew && !(beginsAnew = false);
}

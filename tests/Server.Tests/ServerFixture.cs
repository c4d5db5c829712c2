using Vorrak;

namespace Vantorel.Tests;

/// <summary>A server in a folder of its own, with battles at many times their speed.</summary>
public sealed class ServerFixture : IDisposable
{
    public static readonly BattleTables Tables = new(ContentParts.Read().ToConfig());

    /// <param name="battleClock">The seconds by which battles run.</param>
    public ServerFixture(Func<double>? battleClock = null)
    {
        Settings = new(Folder) { OpponentWait = TimeSpan.Zero, TicksPerSecond = 1000, Clock = Now, BattleClock = battleClock, StartingWorld = "new" };
        Server = new(Settings);
    }

    /// <summary>They count from the next start on.</summary>
    public ServerSettings Settings { get; set; }

    public LocalServer Server { get; private set; }

    /// <summary>How far the clocks of server and players are off.</summary>
    public TimeSpan Later { get; private set; }

    /// <summary>Leads to tomorrow's noon, from where no test meets a midnight.</summary>
    public static TimeSpan UntilNoon => DateTimeOffset.UtcNow.Date.AddDays(1.5) - DateTimeOffset.UtcNow.DateTime;

    public long Now() => DateTimeOffset.UtcNow.Add(Later).ToUnixTimeMilliseconds();

    public string Folder { get; } = Directory.CreateTempSubdirectory("vantorel").FullName;

    /// <param name="connect">How, if not inside the program.</param>
    public HeadlessPlayer Enter(string identifier = "somebody", Func<ILink>? connect = null) =>
        new(connect ?? Connect, Cipher, Tables, identifier);

    public LinkMessage Login(string identifier) => LinkMessage.Login(identifier, Cipher, new() { ["ai_version"] = PlayerBattleData.NewestRules });

    /// <summary>The way over the network, once the server listens.</summary>
    public TcpRoute Route => new(LinkCertificate.TrustedIn(Folder));

    /// <summary>The bytes as which a request travels.</summary>
    public byte[]? Pack(string request) => Cipher.Encrypt(GZipHelper.Compress(System.Text.Encoding.UTF8.GetBytes(request))) ?? [];

    public ProtocolCipher Cipher => field ??= new Secrets(Folder).ProtocolCipher();

    public ILink Connect() => Server.Connect("", 0, default).Result;

    public void Restart(TimeSpan later = default)
    {
        Later = later;
        Server.Dispose();
        Server = new(Settings);
    }

    /// <summary>The harbour folk leave everybody alone, however long the test takes.</summary>
    public void OnlyPeople()
    {
        Settings = Settings with { FolkStayAway = true };
        Restart();
    }

    /// <summary>Changes what the store holds while no server runs.</summary>
    internal void Edit(Action<Store> edit)
    {
        Server.Dispose();
        using (var store = new Store(Folder))
            edit(store);
        Server = new(Settings);
    }

    public void Dispose()
    {
        Server.Dispose();
        Assert.Empty(DifferencesOfStores());
        Directory.Delete(Folder, recursive: true);
    }

    /// <summary>Whatever a test has had done, both files of the store must have the same afterwards: either may have to go on alone.</summary>
    List<string> DifferencesOfStores()
    {
        using var store = Sqlite.Look(Path.Combine(Folder, "server.db"));
        store.Ask($"ATTACH '{Path.Combine(Folder, "server.good.db")}' AS good");
        using var tables = store.CreateCommand();
        tables.CommandText = "SELECT name FROM sqlite_master WHERE type = 'table'";
        using var table = tables.ExecuteReader();
        List<string> different = [];
        while (table.Read())
            if (store.Ask($"""
                SELECT 1 FROM (SELECT * FROM main.{table.GetString(0)} EXCEPT SELECT * FROM good.{table.GetString(0)})
                UNION ALL SELECT 1 FROM (SELECT * FROM good.{table.GetString(0)} EXCEPT SELECT * FROM main.{table.GetString(0)}) LIMIT 1
                """) != null)
                different.Add(table.GetString(0));
        return different;
    }
}

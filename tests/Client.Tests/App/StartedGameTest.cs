using System.Diagnostics;
using System.Net;
using Microsoft.Data.Sqlite;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A test in the whole game, as it starts for a player who is new.</summary>
public abstract class StartedGameTest : EngineTest
{
    /// <summary>About as long as a frame really takes.</summary>
    const double RealFrame = 1 / 500.0;

    /// <summary>The connection asks every second whether the server is there.</summary>
    const int LatePong = 1500; // milliseconds

    /// <summary>When the server's clock begins. Other days have bonuses, sales and offers.</summary>
    protected static readonly DateTimeOffset MondayMorning = new(2026, 12, 28, 8, 0, 0, TimeSpan.Zero);

    static readonly long begin = Stopwatch.GetTimestamp();

    readonly List<PassingFolder> folders = [];
    string folder;
    bool hasStarted;

    protected StartedGameTest() => folder = NewFolder();

    /// <summary>How the server runs. A new player begins after Marigold's evening, unless a test is about that.</summary>
    protected virtual ServerSettings Settle(ServerSettings usual) =>
        usual with { StartingWorld = "new", Clock = static () => ServerNow.ToUnixTimeMilliseconds() };

    protected static DateTimeOffset ServerNow => MondayMorning + Stopwatch.GetElapsedTime(begin);

    protected static RulesContext Rules => RulesContext.Client;

    /// <summary>The screen of a crate, wherever it has been opened.</summary>
    protected static ArenaPackInfoTool? Crate => App.get.VorrakBuilderMapView?.ActiveTool?.FindToolInHierarchy<ArenaPackInfoTool>();

    public override void Dispose()
    {
        // Some only look at what the game is made of.
        if (hasStarted)
            Network.End();
        TallyFiles.get.Finish();
        base.Dispose();
        // A thread may still be writing.
        folders.ForEach(static one => one.Dispose());
        GC.SuppressFinalize(this);
    }

    /// <summary>Starts it, or starts it again for the same player.</summary>
    protected void StartGame(string? serverUrl = null)
    {
        MainLoop.Reset();
        Singletons.Reset();
        Vorrak.VorrakBuilderMapView.CleanUpOnRestart();
        Device.DataFolder = folder;
        // Another test may have left another size.
        Window.Resize(640, 960);
        LaunchOptions.get.Server = Settle(LaunchOptions.get.Server);
        Services.Start();
        hasStarted = true;
        App.customServerUrlFromURLSCHEME = serverUrl;
        App.get.Begin();
        AwaitFirstScreen();
    }

    /// <summary>Starts it again, after the server has given the player what he could only have later.</summary>
    protected void ComeBackWith(params (string Path, string Value)[] gifts)
    {
        Prefs.Save();
        Network.End();
        using (var file = new SqliteConnection($"Data Source={Path.Combine(folder, "server.db")};Pooling=False"))
        {
            file.Open();
            using var change = file.CreateCommand();
            change.CommandText = $"update accounts set world = json_set(world, {string.Join(", ", gifts.Select(static one => $"'{one.Path}', {one.Value}"))})";
            change.ExecuteNonQuery();
        }
        StartGame();
    }

    /// <summary>Ends it without a goodbye to anybody. When it starts again, it finds what lies on the disk at this moment.</summary>
    protected void CutPower()
    {
        // The main loop does so twice a second.
        Prefs.Save();
        var left = NewFolder();
        Copy(folder, left);
        if (ServerAddress.get.IsElsewhere)
            Network.Connection.ForceDisconnectOnQuit();
        else
            Network.End();
        TallyFiles.get.Finish();
        folder = left;
    }

    /// <summary>
    /// Runs frames until it is so. While a server that lives in real time has something to answer, none is longer than it takes: on a busy machine the
    /// game would soon think that it is gone.
    /// </summary>
    protected static new void Await(Func<bool> isThere, double seconds = 0.1) =>
        Await(isThere, () => IsAheadOfServer ? Math.Min(seconds, RealFrame) : seconds);

    /// <summary>Lets seconds of the game pass, no faster than the server keeps up.</summary>
    protected static void Idle(double seconds)
    {
        var end = Clock.RealNow + seconds;
        Await(() => Clock.RealNow >= end);
    }

    static bool IsAheadOfServer => Network.Connection.SfStateMachingInOkState
        && (Network.Requests.HasWaitingRoutes || Network.Connection.Pinger.TimeSinceLastPongMilliseconds > LatePong);

    protected virtual void AwaitFirstScreen() => AwaitLobby();

    /// <summary>Starts it on a server that runs by itself.</summary>
    /// <param name="settings">Gets the server's folder.</param>
    /// <param name="way">Leads to the server from another address.</param>
    protected LocalServer StartGameOn(Func<string, ServerSettings> settings, Func<IPEndPoint, IPEndPoint>? way = null)
    {
        var elsewhere = NewFolder();
        var server = new LocalServer(settings(elsewhere));
        var address = server.Listen(new(IPAddress.Loopback, 0));
        File.Copy(Path.Combine(elsewhere, "secrets.json"), Path.Combine(folder, "secrets.json"));
        StartGame($"sf://{way?.Invoke(address) ?? address}");
        return server;
    }

    /// <summary>Without a name nobody gets into a battle.</summary>
    protected static void ChooseName()
    {
        const string Name = "Odile";
        var isChosen = false;
        Network.Requests.requestRoute("/choose_name", Json.Write(new JsonMap { ["name"] = Name }), (error, _) => isChosen = error == null);
        Await(() => isChosen, 0.05);
        Rules.User.userName = Name;
    }

    /// <summary>The server answers after all that it has said before.</summary>
    protected static void HearOut()
    {
        var isAnswered = false;
        Network.Requests.requestRoute("/choose_name", "{}", (_, _) => isAnswered = true);
        Await(() => isAnswered, 0.01);
    }

    /// <summary>The server seeks a rival by its own clock: a much faster game would give up first. This one may still find the line slow, and ask.</summary>
    protected static void AwaitBattle() => Await(static () =>
    {
        if (Scene.First<UIFormMessageBox>() is { } question && question.IsIdleState())
            Click(question.ButtonYes.Object);
        return App.get.VorrakMapView != null;
    }, 0.005);

    string NewFolder()
    {
        folders.Add(new());
        return folders[^1].Path;
    }

    /// <summary>All of one moment, though the program goes on writing.</summary>
    static void Copy(string from, string to)
    {
        for (var (before, now) = ("", State()); before != now; (before, now) = (now, State()))
        {
            Directory.Delete(to, recursive: true);
            foreach (var file in Files())
            {
                var copy = Path.Combine(to, Path.GetRelativePath(from, file.FullName));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                // Drafts take the place of their files.
                if (file.Exists)
                    file.CopyTo(copy);
            }
        }

        string State() => string.Join('\n', Files().Select(static file => $"{file.FullName} {file.LastWriteTimeUtc.Ticks}"));

        IEnumerable<FileInfo> Files() => new DirectoryInfo(from).EnumerateFiles("*", SearchOption.AllDirectories).Where(static file => file.Extension != ".lock");
    }

    protected static void AwaitLobby()
    {
        Await(() => App.get.VorrakBuilderMapView is { Initialized: true } && Scene.First<UIFormCentralMonitors>()?.IsIdleState() == true, 0.05);
        Frames(30);
    }
}

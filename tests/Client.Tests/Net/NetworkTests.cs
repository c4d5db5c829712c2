/*
 * Takes the program through its real start-up: static state is reset, services and network begin,
 * the world is requested, then configs and locale are loaded. Start does all this and can be
 * called again within a test to play a second run on the same data folder. One test uses the
 * program's own server, the other a LocalServer reached over loopback. State lives in statics such
 * as Network and RulesContext.Client.
 */
using System.Collections;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>The program's own connection and its own server, used as the start-up uses them.</summary>
public sealed class NetworkTests : EngineTest
{
    // The server lives in real time, so frames must not run ahead of it.
    const double Frame = 0.001;

    readonly string folder = Directory.CreateTempSubdirectory("vantorel-net").FullName;

    static RulesContext Rules => RulesContext.Client;

    public override void Dispose()
    {
        // The network has to end before the folder goes, since the program's own server keeps its
        // database there.
        Network.End();
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_program_gets_everything_from_its_own_server_and_finds_it_again_after_its_end()
    {
        var answer = Start();
        Assert.True(Rules.Config.CheckConfig(answer) && Rules.Config.CheckLocale(answer));
        Assert.False(Network.Requests.DoNotFlushActions);
        Assert.Equal(Network.Requests.serverTime, Rules.ServerTime());
        Assert.True(new VorrakCopyDeckAction(Rules, 1, 4).ExecuteAction(showMessage: false));
        Rules.Processor.ProcessRequests(true);
        Assert.True(new VorrakActivateDeckAction(Rules, 4).ExecuteAction(showMessage: false));
        Rules.Processor.ProcessRequests(true);
        Network.End();
        // A write-ahead log left behind would mean that the database was not closed properly.
        Assert.Empty(Directory.GetFiles(folder, "*-wal"));

        // The last batch has reached the server: nothing depends on the copy of the commands.
        Array.ForEach(Directory.GetFiles(folder, "actions_*"), File.Delete);
        Start();
        // Deck 4 can come only from the server's data now, and the second start has not counted
        // another day.
        Assert.Equal((4, 1), (Rules.Model.Get("user", "stats", "active_deck_id"), Rules.Model.Get("user", "stats", "days_in_row")));
    }

    [Fact]
    public void With_its_secrets_the_program_plays_on_another_server()
    {
        var elsewhere = Path.Combine(folder, "elsewhere");
        using var server = new LocalServer(new(elsewhere));
        // Port 0 lets the system pick a free port; Listen returns the address with the real one.
        var address = server.Listen(new(System.Net.IPAddress.Loopback, 0));
        // Copied before Start, so that the client comes up with the other server's key.
        File.Copy(Path.Combine(elsewhere, "secrets.json"), Path.Combine(folder, "secrets.json"));

        Start($"sf://{address}");
        Assert.True(Rules.Config.ConfigLoaded && Rules.Model.OurWorldLoaded);
        // No database in the program's own folder shows that its own server was not used.
        Assert.False(File.Exists(Path.Combine(folder, "server.db")));
        // Ends the client while the other server still lives; that one is disposed when the method
        // returns.
        Network.End();
    }

    SyncData Start(string? serverUrl = null)
    {
        // Clears what an earlier Start left in statics, so that the second call begins like a new
        // process.
        MainLoop.Reset();
        Singletons.Reset();
        Device.DataFolder = folder;
        // Days count from Marigold's evening on.
        LaunchOptions.get.Server = LaunchOptions.get.Server with { StartingWorld = "new" };
        Services.Start();
        App.Create();
        App.customServerUrlFromURLSCHEME = serverUrl;
        Network.Begin();
        Run(Network.Connection.WaitForValidSate());

        SyncData? answer = null;
        // Set before the request goes out, so that the answer is caught here; returning null
        // leaves no further job to the queue.
        Network.Requests.ServerResponse = (response, _) =>
        {
            answer = response;
            return null;
        };
        var request = Network.Requests.LoadSavedActions() ?? new();
        request.need_world = 1;
        Network.Requests.SendAction(request, ActionType.server);
        Await(() => answer != null, Frame);

        var (loader, configs) = (new ConfigLoader(Rules.Config, Network.Files, Rules.Statistics), answer!.system!.configs!);
        Run(loader.LoadMainConfig(configs));
        Run(loader.LoadCurrentLocale("English", configs.locales));
        Rules.Model.world = Rules.Model.our_world = answer.world;
        return answer;
    }

    /// <summary>
    /// Each check moves the steps on by one, and they are through when MoveNext returns false. What
    /// they yield is ignored.
    /// </summary>
    static void Run(IEnumerator steps) => Await(() => !steps.MoveNext(), Frame);
}

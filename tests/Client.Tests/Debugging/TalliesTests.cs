/*
 * Checks which tally files a started game writes, and that neither the account's identifier nor
 * the device's secret gets into them. Both tests end the network and finish the tallies before
 * they read, so the files are complete.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>What the started game counts, and where that goes.</summary>
public sealed class TalliesTests : StartedGameTest
{
    /// <summary>
    /// The quotes around login belong to the text sought, so a longer word that contains it doesn't
    /// match.
    /// </summary>
    const string Installed = "install_device", LoggedIn = "\"login\"";

    [Fact]
    public void The_server_in_the_program_keeps_what_is_counted_and_nothing_opens_the_account()
    {
        StartGame();
        // Taken from the running game, to be searched for in the files afterwards.
        var secret = Rules.User.uniqueIdentifier!;
        StatUtils.get.obbDownloaderDone(3);
        Frames(5);
        Network.End();
        TallyFiles.get.Finish();
        var (stats, events, downloads) = (Read(TallyFiles.Stats), Read(TallyFiles.Events), Read(TallyFiles.Downloads));
        Assert.Contains(Installed, stats);
        Assert.Contains(LoggedIn, stats);
        Assert.Contains("activate_started", stats);
        Assert.Contains("\"account\":", stats);
        Assert.Contains("app_open", events);
        Assert.Contains("\"obb_version\":3", downloads);
        Assert.DoesNotContain(secret, stats + events + downloads);
        Assert.DoesNotContain(Device.Secret, stats + events + downloads);
    }

    [Fact]
    public void A_server_elsewhere_hears_nothing_of_it()
    {
        using var server = StartGameOn(folder => Settle(new(folder)));
        Network.End();
        server.Dispose();
        TallyFiles.get.Finish();
        Assert.Contains(Installed, Read(TallyFiles.Stats));
        // The tallies stay in the client's own data folder, and none may appear under "elsewhere".
        Assert.False(File.Exists(Path.Combine(Device.DataFolder, "elsewhere", TallyFiles.Stats)));
    }

    static string Read(string file) => File.ReadAllText(Path.Combine(Device.DataFolder, file));
}

using Vantorel.Engine;

namespace Vantorel;

/// <summary>What whoever started the game has asked for.</summary>
public sealed class LaunchOptions : ClassSingleton<LaunchOptions>
{
    bool beginsAnew;

    /// <summary>The one door for testers. Nothing else makes the game a rehearsal.</summary>
    public bool IsTester => Server.ForTesters;

    /// <summary>How the server inside the program runs.</summary>
    public ServerSettings Server { get; private set; } = new(Device.DataFolder);

    /// <summary>The starting world that a tester has named.</summary>
    public string? World { get; private set; }

    /// <summary>Before anything of the player's is read: a tester has a data folder of their own.</summary>
    /// <param name="world">Begins a new account from that starting world; null goes on with the last one.</param>
    /// <param name="shift">Moves the server's clock forward, for good.</param>
    public void Test(string? world, TimeSpan shift)
    {
        var folder = Device.DataFolder = ServerSettings.TesterFolder(Device.DataFolder);
        Server = new(folder) { ForTesters = true, Clock = ShiftedClock.Of(folder, shift) };
        if (world != null)
            Server = Server with { StartingWorld = world };
        (World, beginsAnew) = (world, world != null);
    }

    /// <summary>Whether somebody new plays. True once: a game that starts over within this run goes on with them.</summary>
    public bool TakeNewPlayer() => beginsAnew && !(beginsAnew = false);
}

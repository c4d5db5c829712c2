namespace Vantorel;

/// <summary>A server for tools, in a folder that goes with it.</summary>
sealed class PassingServer : IDisposable
{
    readonly PassingFolder folder = new();
    readonly BattleTables tables = new(ContentParts.Read().ToConfig());
    readonly ServerSettings settings;
    LocalServer server;

    public PassingServer(double ticksPerSecond) =>
        server = new(settings = new(folder.Path) { OpponentWait = TimeSpan.Zero, TicksPerSecond = ticksPerSecond, StartingWorld = "new" });

    /// <summary>Ends the server and starts another, which knows only what is on the disk.</summary>
    public void Restart()
    {
        server.Dispose();
        server = new(settings);
    }

    public HeadlessPlayer Enter(string identifier) =>
        new(() => server.Connect("", 0, default).GetAwaiter().GetResult(), new Secrets(folder.Path).ProtocolCipher(), tables, identifier);

    public void Dispose()
    {
        server.Dispose();
        folder.Dispose();
    }
}

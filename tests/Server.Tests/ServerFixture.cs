using Vorrak;

namespace Vantorel.Tests;

/// <summary>A server in a folder of its own, with battles at many times their speed.</summary>
public sealed class ServerFixture : IDisposable
{
    public static readonly BattleTables Tables = new(ContentParts.Read().ToConfig());

    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;

    public ServerFixture() => Server = Start();

    public LocalServer Server { get; private set; }

    public HeadlessPlayer Enter(string identifier = "somebody") => Enter(Server, identifier);

    public HeadlessPlayer Enter(ILinkRoute route, string identifier, int port = 0) =>
        new(route.Connect("127.0.0.1", port, default).GetAwaiter().GetResult(), new Secrets(folder).ProtocolCipher(), Tables, identifier);

    public void Restart()
    {
        Server.Dispose();
        Server = Start();
    }

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    LocalServer Start() => new(new(folder) { OpponentWait = TimeSpan.Zero, TicksPerSecond = 1000 });
}

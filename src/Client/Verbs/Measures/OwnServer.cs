using System.Diagnostics;
using System.Net;

namespace Vantorel;

/// <summary>A server in a program of its own, reached over the network like any other.</summary>
sealed class OwnServer : IDisposable
{
    const string Ready = "listening on ";

    readonly PassingFolder folder = new();
    readonly BattleTables tables = new(ContentParts.Read().ToConfig());
    readonly IPEndPoint address;
    readonly Process program;

    /// <param name="most">How many players it must let in.</param>
    /// <param name="isCrowded">Whether it has thousands of players and squads already.</param>
    public OwnServer(int most, bool isCrowded = false)
    {
        if (isCrowded)
            CrowdedHarbour.Make(folder.Path, ContentParts.Read());
        var file = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Vantorel.Server.exe" : "Vantorel.Server");
        string[] options = ["--listen", "127.0.0.1:0", "--data", folder.Path, "--sessions", $"{most}", "--new-accounts", $"{most}"];
        program = folder.Start(new ProcessStartInfo(file, options) { RedirectStandardOutput = true });
        var line = program.StandardOutput.ReadLine();
        while (line?.StartsWith(Ready, StringComparison.Ordinal) == false)
            line = program.StandardOutput.ReadLine();
        address = IPEndPoint.Parse(line?[Ready.Length..] ?? throw new InvalidOperationException("The server did not start."));
        _ = program.StandardOutput.ReadToEndAsync();
        Cipher = new Secrets(folder.Path).ProtocolCipher();
    }

    public ProtocolCipher Cipher { get; }

    /// <summary>The most that it ever had, in megabytes.</summary>
    public double PeakMemory
    {
        get
        {
            program.Refresh();
            return program.PeakWorkingSet64 / (double)(1 << 20);
        }
    }

    public HeadlessPlayer Enter(string identifier)
    {
        var route = new TcpRoute(LinkCertificate.TrustedIn(folder.Path));
        return new(() => route.Connect("127.0.0.1", address.Port, default).GetAwaiter().GetResult(), Cipher, tables, identifier);
    }

    public void Dispose() => folder.Dispose();
}

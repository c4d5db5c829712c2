using System.Net;

var (address, folder) = (new IPEndPoint(IPAddress.Loopback, 7770), "");
for (var i = 0; i < args.Length; i++)
{
    var value = i + 1 < args.Length ? args[i + 1] : "";
    if (args[i] == "--listen" && IPEndPoint.TryParse(value, out var given))
        (address, i) = (given, i + 1);
    else if (args[i] == "--data" && value != "")
        (folder, i) = (value, i + 1);
    else
        return Explain();
}

wzLog.addConsoleLoggers();
// The game keeps its data there too, so both know the same secrets.
if (folder == "")
    folder = Path.Combine(Environment.GetFolderPath(OperatingSystem.IsWindows() ? Environment.SpecialFolder.ApplicationData : Environment.SpecialFolder.LocalApplicationData), "Vantorel", "Vantorel");
using var server = new LocalServer(new(folder));
Console.WriteLine($"listening on {server.Listen(address)}");
using var end = new ManualResetEventSlim();
Console.CancelKeyPress += (_, press) =>
{
    press.Cancel = true;
    end.Set();
};
end.Wait();
return 0;

static int Explain()
{
    Console.Error.WriteLine("--listen ADDRESS:PORT   where clients can connect (127.0.0.1:7770)\n--data FOLDER           where players and secrets are kept");
    return 2;
}

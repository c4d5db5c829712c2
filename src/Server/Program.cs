/*
 * Runs the server as a process of its own, from reading the arguments to the exit code. The
 * options become limits and settings, with which the server is built and starts to listen. The
 * main thread then sleeps on one event, which a signal or a failed opening sets. The exit code is
 * 0 after an orderly end, 1 when the server could not start or open, and 2 when only the options
 * were explained.
 */
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

// Milliseconds in which a command reaches both players in time.
const int LagBetweenMachines = 1200;

var (address, folder) = (new IPEndPoint(IPAddress.Loopback, 7770), "");
var limits = new ServerLimits();
var (log, tester, world, shift) = (false, false, (string?)null, TimeSpan.Zero);
// An option that takes a value moves i past it as well. A value that fails its check matches no
// branch and ends in Explain: "--sessions 0" is refused, while "--new-accounts 0" passes.
for (var i = 0; i < args.Length; i++)
{
    var value = i + 1 < args.Length ? args[i + 1] : "";
    if (args[i] == "--listen" && IPEndPoint.TryParse(value, out var given))
        // Only a port 0 that is written there means any.
        (address, i) = (given.Port != 0 || value.EndsWith(":0") ? given : new(given.Address, address.Port), i + 1);
    else if (args[i] == "--data" && value != "")
        (folder, i) = (value, i + 1);
    else if (args[i] == "--sessions" && int.TryParse(value, out var sessions) && sessions > 0)
        (limits, i) = (limits with { Sessions = sessions }, i + 1);
    else if (args[i] == "--new-accounts" && int.TryParse(value, out var accounts) && accounts >= 0)
        (limits, i) = (limits with { NewAccountsOfAddress = accounts }, i + 1);
    else if (args[i] == "--world" && value != "")
        (world, i) = (value, i + 1);
    else if (args[i] == "--shift" && ShiftedClock.TryParse(value, out var time))
        (shift, i) = (time, i + 1);
    else if (args[i] == "--tester")
        tester = true;
    else if (args[i] == "--log")
        log = true;
    else
        return Explain(args[i] == "--help" ? "" : $"This makes no sense: {args[i]} {value}".TrimEnd());
}

// Checked only after the loop, so that --tester may also stand behind the options that need it.
if (!tester && (world != null || shift != default))
    return Explain("--world and --shift are for testers.");

// It runs for weeks, and draws no frames.
(wzLog.Provider.ShowDate, wzLog.Provider.ShowTime, wzLog.Provider.ShowFrames) = (true, false, false);
if (log)
    wzLog.addConsoleLoggers();
else
    wzLog.addConsoleLoggers(wzLogLevels.WARN);
// The game keeps its data there too, so both know the same secrets.
if (folder == "")
{
    var data = OperatingSystem.IsWindows() ? Environment.SpecialFolder.ApplicationData : Environment.SpecialFolder.LocalApplicationData;
    // Only reached without --data. A variable that is set but empty counts as not set.
    folder = Environment.GetEnvironmentVariable("VANTOREL_HOME") is { Length: > 0 } home ? home
        : Path.Combine(Environment.GetFolderPath(data), "Vantorel", "Vantorel");
}
// Declared before the registrations, since disposal runs backwards: the handlers are unregistered
// before the event they set is disposed.
using var end = new ManualResetEventSlim();
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndInOrder);
using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndInOrder);
using var leftAlone = PosixSignalRegistration.Create(PosixSignal.SIGHUP, EndInOrder); // its terminal is gone
try
{
    var settings = tester ? ServerSettings.OfTesters(folder, world, shift) : new(folder);
    using var server = new LocalServer(settings with { LagCompensation = LagBetweenMachines, Limits = limits, TestStoreIsOpen = tester });
    var open = server.Listen(address);
    // Others need it also when nobody can read this.
    Guard.Run(() => Console.WriteLine($"listening on {open}"));
    // Nobody could play on one that can't open. Its log says why.
    _ = server.Opening.ContinueWith(_ => end.Set(), TaskContinuationOptions.OnlyOnFaulted);
    // An opening that succeeds sets nothing, so this waits on until a signal comes.
    end.Wait();
    // The result is worked out before the server is disposed on the way out.
    return server.Opening.IsFaulted ? 1 : 0;
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException or SocketException or InvalidDataException or CryptographicException
    or SqliteException)
{
    Guard.Run(() => Console.Error.WriteLine($"The server cannot start on {address} with its data in {folder}: {e.Message}"));
    return 1;
}

void EndInOrder(PosixSignalContext signal)
{
    // Without this the runtime would go on to end the process by itself, and the main thread might
    // not get to dispose the server.
    signal.Cancel = true;
    end.Set();
}

static int Explain(string fault)
{
    if (fault != "")
        Console.Error.WriteLine(fault);
    // Goes to standard error, also for --help, which gives 2 like a mistake does.
    Console.Error.WriteLine("""
        --listen ADDRESS:PORT   where clients can connect (127.0.0.1:7770)
        --data FOLDER           where players and secrets are kept
        --sessions N            how many can be connected at once (1000)
        --new-accounts N        how many new players may come from one address within an hour (20)
        --log                   shows the whole log, not only what goes wrong
        --tester                serves testers: with accounts of their own, whose commands for testers run
        --world NAME            testers: new accounts begin from that starting world
        --shift 26h             testers: moves the clock forward, for good
        """);
    return 2;
}

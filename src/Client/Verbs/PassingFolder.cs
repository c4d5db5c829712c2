using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vantorel;

/// <summary>
/// A folder for as long as a tool works. It goes with the tool, and before it the programs that were started in it: also when somebody outside
/// ends the tool.
/// </summary>
sealed class PassingFolder : IDisposable
{
    // A program that was just ended, or the thread that is interrupted here, may have been writing.
    const int Tries = 20, Pause = 10;

    static readonly object Beginning = new();

    readonly List<Process> programs = [];
    readonly PosixSignalRegistration[] signals;

    public PassingFolder()
    {
        lock (Beginning)
            Path = Directory.CreateTempSubdirectory("vantorel").FullName;
        signals = Array.ConvertAll([PosixSignal.SIGTERM, PosixSignal.SIGINT], signal => PosixSignalRegistration.Create(signal, LeaveForGood));
    }

    public string Path { get; }

    public Process Start(ProcessStartInfo how)
    {
        lock (Beginning)
        {
            var program = Process.Start(how)!;
            programs.Add(program);
            return program;
        }
    }

    public void Dispose()
    {
        lock (Beginning)
            Leave();
        foreach (var signal in signals)
            signal.Dispose();
    }

    // The lock is not given back: nothing new may begin while the system ends this program.
    void LeaveForGood(PosixSignalContext signal)
    {
        Monitor.Enter(Beginning);
        Leave();
    }

    void Leave()
    {
        foreach (var program in programs)
        {
            program.Kill();
            program.WaitForExit();
        }
        for (var left = Tries; Directory.Exists(Path); left--)
            try
            {
                Directory.Delete(Path, recursive: true);
            }
            catch (IOException) when (left > 0)
            {
                Thread.Sleep(Pause);
            }
    }
}

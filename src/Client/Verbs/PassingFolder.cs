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

    static readonly List<PassingFolder> Present = [];

    static readonly PosixSignalRegistration[] Signals =
        [PosixSignalRegistration.Create(PosixSignal.SIGTERM, LeaveAll), PosixSignalRegistration.Create(PosixSignal.SIGINT, LeaveAll)];

    readonly List<Process> programs = [];

    public PassingFolder()
    {
        // The system forgets a handler that nobody holds.
        GC.KeepAlive(Signals);
        lock (Present)
        {
            Path = Directory.CreateTempSubdirectory("vantorel").FullName;
            Present.Add(this);
        }
    }

    public string Path { get; }

    public Process Start(ProcessStartInfo how)
    {
        lock (Present)
        {
            var program = Process.Start(how)!;
            programs.Add(program);
            return program;
        }
    }

    public void Dispose()
    {
        lock (Present)
            if (Present.Remove(this))
                Leave();
    }

    // The lock is not given back: nothing new may begin while the system ends this program.
    static void LeaveAll(PosixSignalContext signal)
    {
        Monitor.Enter(Present);
        Present.ForEach(static one => one.Leave());
    }

    void Leave()
    {
        foreach (var program in programs)
        {
            // Whoever publishes has helpers of his own.
            program.Kill(entireProcessTree: true);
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

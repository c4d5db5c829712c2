using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Measures how large the program is while the player only looks at the Bridge.</summary>
static class BridgeMeasure
{
    public const string Option = "measure-bridge";

    // Seconds, in which everything has been prepared that comes later
    const float Look = 60;

    const string Memory = "memory";

    /// <summary>In megabytes.</summary>
    public static double MemoryAfterAMinute() => OwnProcess.Run(Option)[0](Memory);

    /// <summary>Inside the program that is measured: looks, and tells.</summary>
    public static IEnumerator<Wait?> Tell()
    {
        yield return Wait.For(StartMeasure.ReachLobby());
        yield return Wait.Real(Look);
        using var program = Process.GetCurrentProcess();
        OwnProcess.Tell(Memory, program.WorkingSet64 / 1e6);
    }
}

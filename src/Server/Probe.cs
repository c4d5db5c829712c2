/*
 * Adds up the processor time of named actions in Seen through Do, until Tell writes the costliest
 * to standard error and empties it for the next report.
 */
using System.Runtime.InteropServices;
namespace Vantorel;
static class Probe
{
    [DllImport("libc")] static extern int clock_gettime(int id, out Ts t);
    struct Ts { public long s, n; }
    /// <summary>
    /// In milliseconds: 2 in s and 500,000 in n give 2000.5.
    /// </summary>
    public static double Cpu() { clock_gettime(3, out var t); return t.s * 1000.0 + t.n / 1e6; }
    public static readonly Dictionary<string, (int N, double Sum, double Max)> Seen = [];
    public static string Now = "";
    public static void Do(string name, Action a)
    {
        var s = Cpu(); Now = name;
        // The name is read back from Now once the action has ended, so the action can rename its
        // own entry while it runs. One that throws is counted too.
        try { a(); } finally { var t = Cpu() - s; var k = Now; var (n, sum, max) = Seen.GetValueOrDefault(k); Seen[k] = (n + 1, sum + t, Math.Max(max, t)); }
    }
    static long last = Environment.TickCount64;
    public static void Tell()
    {
        if (Environment.TickCount64 - last < 2000) return;
        last = Environment.TickCount64;
        Console.Error.WriteLine($"PROBE gc pause {GC.GetTotalPauseDuration().TotalMilliseconds:0} gen2 {GC.CollectionCount(2)} gen0 {GC.CollectionCount(0)} threads {ThreadPool.ThreadCount} pending {ThreadPool.PendingWorkItemCount} cpu {System.Diagnostics.Process.GetCurrentProcess().TotalProcessorTime.TotalMilliseconds:0}; " + string.Join(" | ", Seen.Where(x => x.Value.Max > 3).OrderByDescending(x => x.Value.Max).Take(8).Select(x => $"{x.Key}: n{x.Value.N} sum {x.Value.Sum:0} max {x.Value.Max:0.0}")));
        Seen.Clear();
    }
}

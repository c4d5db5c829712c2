using System.Diagnostics;

namespace Vantorel.Tests;

/// <summary>Real time that stands still while a player is not keeping up, so that on a busy machine no battle is over before they have played.</summary>
sealed class PatientClock
{
    /// <summary>Seconds that it runs on after a player has last heard of a tick.</summary>
    const double Lead = 0.1;

    readonly Stopwatch watch = Stopwatch.StartNew();
    readonly Dictionary<HeadlessPlayer, double> heard = [];
    double now, last;

    public void WaitFor(HeadlessPlayer player)
    {
        Hear();
        player.Received += message =>
        {
            if (message.Name == LinkCommands.OK)
                Hear();
        };

        void Hear()
        {
            lock (heard)
                heard[player] = now;
        }
    }

    public double Now()
    {
        lock (heard)
        {
            var real = watch.Elapsed.TotalSeconds;
            (now, last) = (Math.Min(now + real - last, heard.Values.DefaultIfEmpty(now).Min() + Lead), real);
            return now;
        }
    }
}

using System.Diagnostics;

namespace Vantorel.Tests;

/// <summary>
/// Lets time pass at once for the battles of a server that runs. A server counts no time in which its thread had none, so on a busy machine a leap could be
/// lost: it waits until the server has just looked at its clock.
/// </summary>
sealed class Leaps
{
    /// <summary>In real seconds. After two the server takes itself to have been away.</summary>
    const double JustNow = 1;

    double asked, made;
    long looked;

    /// <summary>All that were made, whenever the server looks at its clock.</summary>
    public double Seconds
    {
        get
        {
            if (Stopwatch.GetElapsedTime(looked).TotalSeconds < JustNow)
                made = asked;
            looked = Stopwatch.GetTimestamp();
            return made;
        }
    }

    public void Add(double seconds) => asked += seconds;
}

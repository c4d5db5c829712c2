using Vantorel.Engine;

namespace Vorrak;

/// <summary>How much of a battle has just passed in frames that nobody saw: whoever comes back catches up with it in a moment.</summary>
sealed class MissedTicks
{
    /// <summary>For so long, in seconds, the player has hardly had time to look.</summary>
    const double Moment = 1;

    int missed, begun;
    double till;

    public void BeginFrame(int tick) => begun = tick;

    /// <param name="isSeen">Whether the world was drawn.</param>
    public void EndFrame(int tick, bool isSeen)
    {
        if (!isSeen)
            (missed, till, begun) = (CountAt(tick), Clock.RealNow + Moment, tick);
        else if (Clock.RealNow > till)
            missed = 0;
    }

    /// <summary>With those of this very frame.</summary>
    public int CountAt(int tick) => missed + Math.Max(0, tick - begun);
}

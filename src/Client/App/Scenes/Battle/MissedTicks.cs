using Vantorel.Engine;

namespace Vorrak;

/// <summary>How much of a battle has just passed in frames that nobody saw: whoever comes back catches up with it in a moment.</summary>
sealed class MissedTicks
{
    /// <summary>For so long, in seconds, the player has hardly had time to look.</summary>
    const double Moment = 1;

    /// <summary>Whoever has missed so much of the end, in milliseconds, is told that it came without him.</summary>
    const int Much = 5000;

    int missed, begun;
    double till;

    public void BeginFrame(AI battle) => begun = battle.CurrentTick;

    /// <param name="isSeen">Whether the world was drawn.</param>
    public void EndFrame(AI battle, bool isSeen)
    {
        if (!isSeen)
            (missed, till, begun) = (CountAt(battle.CurrentTick), Clock.RealNow + Moment, battle.CurrentTick);
        else if (Clock.RealNow > till)
            missed = 0;
    }

    /// <summary>Also within a frame.</summary>
    public bool AreMany(AI battle) => CountAt(battle.CurrentTick) * battle.TICK_LENGTH > Much;

    int CountAt(int tick) => missed + Math.Max(0, tick - begun);
}

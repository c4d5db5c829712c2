using System.Numerics;

namespace Vorrak;

/// <summary>
/// The way of an actor between two ticks. It begins where the last one ended, so that frames of any length cover equal ways in equal times.
/// </summary>
struct TickPath
{
    /// <summary>After more ticks at once nobody can tell any more where the last one began.</summary>
    const int MostTicksAtOnce = 5;

    Vector3 from, to;
    int tick;

    public void Begin(Vector3 place, int atTick) => (from, to, tick) = (place, place, atTick);

    /// <param name="shown">Where the actor stands on the screen, for when the battle has stepped back in time.</param>
    public void NextTick(Vector3 destination, int atTick, Vector3 shown)
    {
        var passed = atTick - tick;
        from = passed is > 0 and <= MostTicksAtOnce ? destination + (to - destination) / passed : shown;
        (to, tick) = (destination, atTick);
    }

    public readonly Vector3 At(float progress) => Vector3.Lerp(from, to, Math.Clamp(progress, 0, 1));
}

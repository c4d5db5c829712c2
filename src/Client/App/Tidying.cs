using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Gives back what preparations and closed screens have left behind. The picture stands still for that as long as a few frames take, so it is done while
/// the player only looks at the Bridge, and his Captain hardly moves.
/// </summary>
static class Tidying
{
    // Seconds
    const float Look = 2, Rest = 6, Keeping = 10;

    /// <summary>
    /// Bytes of new objects that make it worth while, and what is enough once hardly any come between two looks: it would lie there for long.
    /// </summary>
    const long Much = 40_000_000, Some = 8_000_000, HardlyAny = 500_000;

    /// <summary>How far his joints may go in a second, in metres: less than a pixel in a few frames.</summary>
    const float Still = 0.02f;

    public static IEnumerator<Wait?> Steps()
    {
        for (var before = 0L; ; before = GC.GetTotalAllocatedBytes())
        {
            for (long last = before, now = before; now - before < (now - last < HardlyAny ? Some : Much); now = GC.GetTotalAllocatedBytes())
            {
                last = now;
                yield return Wait.Real(Look);
            }
            yield return Wait.For(StillMoment());
            Garbage.CollectObjects();
            // The runtime keeps what it has needed to translate code for some seconds, in case that more comes.
            yield return Wait.Real(Keeping);
            yield return Wait.For(StillMoment());
            Garbage.ReturnRoom();
        }
    }

    /// <summary>Waits until nobody would notice a longer frame.</summary>
    internal static IEnumerator<Wait?> StillMoment()
    {
        var joints = Array.Empty<Vector3>();
        while (true)
        {
            if (!App.get.IsOnBridge || Clock.RealNow - Input.LastUse < Rest || Scene.First<CaptainFigure>() is not { } captain)
            {
                joints = [];
                yield return Wait.Real(Look);
                continue;
            }
            var now = captain.Joints.ToArray();
            if (now.Length == joints.Length && now.Zip(joints, Vector3.Distance).Max() < Still * Clock.UnscaledDelta)
                yield break;
            joints = now;
            yield return null;
        }
    }
}

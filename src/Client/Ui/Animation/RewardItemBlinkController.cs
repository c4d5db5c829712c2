using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets the glints of a reward flash one after the other, in another order each time.</summary>
public sealed class RewardItemBlinkController : Component
{
    public ClipPlayer[] Blinks = [];
    public float StartAnimationInterval = 0.5f;

    readonly List<ClipPlayer> waiting = [];
    double next;

    protected override void OnFrame()
    {
        if (waiting.Count == 0)
        {
            waiting.AddRange(Blinks);
            return;
        }
        if (Clock.RealNow < next)
            return;
        // The last of them comes last, so that no glint flashes twice in a row.
        var index = Chance.Range(0, waiting.Count - 1);
        waiting[index].Play();
        waiting.RemoveAt(index);
        next = Clock.RealNow + StartAnimationInterval;
    }
}

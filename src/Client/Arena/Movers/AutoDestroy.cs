/*
 * Counts its second from the first frame on which it runs, which start remembers, not from its
 * creation.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Destroys its object after a second.</summary>
public sealed class AutoDestroy : Component
{
    const float TimeToLive = 1;

    double? start;

    protected override void OnFrame()
    {
        start ??= Clock.Now;
        if (Clock.Now - start > TimeToLive)
            Object.Destroy();
    }
}

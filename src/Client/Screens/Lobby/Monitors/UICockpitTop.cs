using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Stands where the table of the league hangs, and tells when the player sees it.</summary>
public sealed class UICockpitTop : Component
{
    /// <summary>As far from the middle of the view as no point within it is.</summary>
    const float Outside = 999;

    bool visibleWas;
    float nextCheckAt;

    /// <summary>In seconds, between two changes.</summary>
    public float timeOut = 0.5f;

    /// <summary>The player's eyes.</summary>
    public Camera cam = null!;

    public static News TopBecomeVisible { get; } = new();
    public static News TopBecomeInvisible { get; } = new();
    public static News TopBecomeFocus { get; } = new();

    /// <summary>Leads to the squad as its monitor does.</summary>
    [Given] public static void Focus() => TopBecomeFocus.Tell();

    protected override void OnFrame()
    {
        if (!TopBecomeVisible.IsHeard || !TopBecomeInvisible.IsHeard || !cam.Works)
            return;
        var isVisible = FromMiddle(cam.ToViewport(Object.Position)) < 1;
        if (isVisible == visibleWas || Clock.RealNow < nextCheckAt)
            return;
        nextCheckAt = (float)Clock.RealNow + timeOut;
        visibleWas = isVisible;
        (isVisible ? TopBecomeVisible : TopBecomeInvisible).Tell();
    }

    static float FromMiddle(Vector3 at) =>
        at is { Z: > 0, X: >= 0 and <= 1, Y: >= 0 and <= 1 } ? Vector2.Distance(new(at.X, at.Y), new(0.5f)) : Outside;
}

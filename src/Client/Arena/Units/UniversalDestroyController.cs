using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Carries a falling building through a sequence that was made for any of them: it sinks, shakes or flies by its own height.</summary>
public sealed class UniversalDestroyController : Component
{
    const float Margin = 1.1f;

    SceneObject? carried;
    float height, shownLift;

    /// <summary>The building hangs here.</summary>
    public SceneObject? LinkTransform;

    /// <summary>What goes up and down.</summary>
    public SceneObject? LiftTransform;

    /// <summary>How long it all takes, in seconds.</summary>
    public float DestroyTime;

    /// <summary>How high it is lifted, in heights of the building. The sequence's clip drives it.</summary>
    public float LiftValue = -1;

    public void Link(SceneObject building)
    {
        UnLink();
        if (LinkTransform == null || LiftTransform == null)
            return;
        LiftTransform.LocalPosition = Vector3.Zero;
        building.SetParent(LinkTransform, keepWorld: true);
        (carried, height, shownLift) = (building, GetHeight(building) * Margin, 0);
    }

    /// <summary>From the object's place to the top of all that is drawn there.</summary>
    public static float GetHeight(SceneObject root)
    {
        var renderers = new List<Renderer>();
        root.GetAllBelow(renderers);
        var top = root.Position.Y;
        foreach (var renderer in renderers)
            top = Math.Max(top, renderer.Bounds.Max.Y);
        return top - root.Position.Y;
    }

    public void UnLink()
    {
        if (carried.Alive())
            carried.SetParent(null, keepWorld: true);
        carried = null;
    }

    protected override void OnLateFrame()
    {
        if (carried == null || LiftValue == shownLift)
            return;
        LiftTransform!.LocalPosition = new Vector3(0, height * LiftValue, 0);
        shownLift = LiftValue;
    }

    protected override void OnDisabled() => UnLink();
}

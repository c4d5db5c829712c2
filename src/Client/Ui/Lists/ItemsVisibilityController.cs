using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the expensive parts of a row rest while a page has scrolled it out of sight.</summary>
public sealed class ItemsVisibilityController : Component, IVisibilityControlable
{
    /// <summary>Those before the first that can't be switched.</summary>
    public List<Component> Dependences = [];

    readonly List<ISwitchable> switched = [];
    bool wasVisible = true;

    public void CheckVisibilityByRect(Box view)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        Object.Get<UIRect>()!.Corners(corners);
        var (low, high) = (corners[0], corners[2]);
        CheckDependencesVisibility(low.X < view.Max.X && high.X > view.Min.X && low.Y < view.Max.Y && high.Y > view.Min.Y);
    }

    public void CheckDependencesVisibility(bool visible)
    {
        if (visible == wasVisible)
            return;
        foreach (var one in switched)
            one.Switch(visible);
        wasVisible = visible;
    }

    public void FillISwitchableDependences()
    {
        switched.Clear();
        switched.AddRange(Dependences.TakeWhile(one => one is ISwitchable).Cast<ISwitchable>());
    }

    protected override void OnCreated() => FillISwitchableDependences();
}

/// <summary>Wants to know whether it can be seen on a page that scrolls.</summary>
public interface IVisibilityControlable
{
    /// <param name="view">What can be seen, in the world.</param>
    void CheckVisibilityByRect(Box view);
}

/// <summary>Does nothing while it is off.</summary>
public interface ISwitchable
{
    void Switch(bool on);
}

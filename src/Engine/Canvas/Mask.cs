namespace Vantorel.Engine;

/// <summary>Cuts off whatever lies below its object and outside its rectangle, for the eye and for the pointer.</summary>
public sealed class Mask : Component
{
    internal override void OnAttached()
    {
        if (Object.Rect == null)
            Object.Add<UIRect>();
    }
}

using System.Numerics;

namespace Vantorel;

/// <summary>The colours that multiply a widget's pictures in each state.</summary>
public sealed class StateTints
{
    public Vector4 Normal = new(0.92f, 0.92f, 0.92f, 1);
    public Vector4 Highlighted = Vector4.One;
    public Vector4 Pressed = new(0.78f, 0.78f, 0.78f, 1);
    public Vector4 Disabled = Vector4.One;
    public float FadeDuration;
}

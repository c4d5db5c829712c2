using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Turns a model slowly, so that it is seen from all sides, also while the game stands still.</summary>
public sealed class RotateObjectForUI : Component
{
    const float FirstAngle = -45;

    /// <summary>In degrees a second.</summary>
    public float speed = 20;

    public void RotateY(float in_angle) =>
        Object.LocalRotation = Quaternion.Normalize(Object.LocalRotation * Turn.FromEuler(0, in_angle, 0));

    protected override void OnCreated() => RotateY(FirstAngle);

    protected override void OnFrame() => RotateY(Clock.UnscaledDelta * speed);
}

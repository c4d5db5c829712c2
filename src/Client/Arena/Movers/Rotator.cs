using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Turns its object evenly about one of its axes.</summary>
public sealed class Rotator : Component
{
    public enum AXIS_ROTATION { X, Y, Z }

    Quaternion start;
    float degrees;

    /// <summary>Each second. Below 0 it turns the other way.</summary>
    public float RatationSpeedDegrees = 42;
    public AXIS_ROTATION Axis = AXIS_ROTATION.Y;

    public static Vector3 GetRotationAxisVec3(AXIS_ROTATION axis) => axis switch
    {
        AXIS_ROTATION.X => Vector3.UnitX,
        AXIS_ROTATION.Y => Vector3.UnitY,
        AXIS_ROTATION.Z => Vector3.UnitZ,
        _ => Vector3.Zero,
    };

    protected override void OnFirstFrame() => start = Object.LocalRotation;

    protected override void OnFrame()
    {
        degrees = (degrees + RatationSpeedDegrees * Clock.Delta) % 360;
        // About x and z it turns the other way round: wheels roll forward.
        var axis = GetRotationAxisVec3(Axis) * (Axis == AXIS_ROTATION.Y ? 1 : -1);
        Object.LocalRotation = start * Turn.About(axis, degrees);
    }
}

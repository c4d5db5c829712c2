using System.Numerics;
using System.Text.Json.Serialization;

namespace Vantorel;

/// <summary>One stop of a camera's path: where it is, how it is turned, how far along the path, and where it looks.</summary>
public sealed class Waypoint
{
    public const float MAX_COORD = 100f;
    public const float Tolerance = 0.0001f;

    const int Length = 9;

    /// <summary>Position x, y, z; rotation x, y, z, w; percent; angle.</summary>
    [JsonPropertyName("t")] public float[] targets = new float[Length];

    public Waypoint() { }

    public Waypoint(Vector3 position, float percent, Quaternion rotation, float angle) =>
        targets = [position.X, position.Y, position.Z, rotation.X, rotation.Y, rotation.Z, rotation.W, percent, angle];

    public Vector3 Position => new(targets[0], targets[1], targets[2]);
    public Quaternion Rotation => new(targets[3], targets[4], targets[5], targets[6]);
    public float Percent => targets[7];
    public float Angle => targets[8];

    /// <summary>The server marks an unused stop by a coordinate beyond the world; there is no lower bound.</summary>
    public bool IsValid => targets[0] <= MAX_COORD && targets[1] <= MAX_COORD && targets[2] <= MAX_COORD;

    public bool Equals(Waypoint? other) => other != null
        && Position == other.Position
        && Rotation == other.Rotation
        && MathF.Abs(Percent - other.Percent) < Tolerance
        && MathF.Abs(Angle - other.Angle) < Tolerance;

    public override string ToString() => $"Position {Position}, Rotation={Rotation}, Percent=({Percent}), LookAngleTo=({Angle})";
}

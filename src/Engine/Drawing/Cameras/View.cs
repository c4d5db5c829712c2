using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What a camera sees, in numbers that hold for one picture.</summary>
public readonly struct View
{
    /// <param name="toView">Into the camera's space: right, up, depth.</param>
    /// <param name="lean">How far a thing leans away from the camera for each metre of its height.</param>
    internal View(Vector3 eye, Quaternion turn, in Matrix4x4 projection, float lean)
    {
        Eye = eye;
        Right = Vector3.Transform(Vector3.UnitX, turn);
        Up = Vector3.Transform(Vector3.UnitY, turn);
        Forward = Vector3.Transform(Vector3.UnitZ, turn);
        Projection = projection;
        ToView = new Matrix4x4(
            Right.X, Up.X, Forward.X, 0,
            Right.Y, Up.Y, Forward.Y, 0,
            Right.Z, Up.Z, Forward.Z, 0,
            -Vector3.Dot(Right, eye), -Vector3.Dot(Up, eye), -Vector3.Dot(Forward, eye), 1);
        ToClip = ToView * projection;

        // Parallel projections alone lean; a flight between the two kinds fades it in.
        var ahead = new Vector3(Forward.X, 0, Forward.Z);
        ahead = ahead.LengthSquared() > 1e-6f ? Vector3.Normalize(ahead) * (lean * Math.Clamp(projection.M44, 0, 1)) : Vector3.Zero;
        LeaningToClip = new Matrix4x4(1, 0, 0, 0, ahead.X, 1, ahead.Z, 0, 0, 0, 1, 0, 0, 0, 0, 1) * ToClip;
        LeaningUp = Up - ahead * Up.Y;
        LeaningForward = Vector3.Normalize(Forward - ahead * Forward.Y);
    }

    public Vector3 Eye { get; }
    public Vector3 Right { get; }
    public Vector3 Up { get; }
    public Vector3 Forward { get; }

    /// <summary>From the world to the picture, which reaches from -1 to 1.</summary>
    public Matrix4x4 ToClip { get; }

    /// <summary>The same for whatever leans: actors and effects. What lies on the ground comes out equal.</summary>
    public Matrix4x4 LeaningToClip { get; }

    /// <summary>Up in the picture for something that leans. With <see cref="Right"/> it spans a picture that faces the camera.</summary>
    public Vector3 LeaningUp { get; }

    /// <summary>Away from the camera for something that leans.</summary>
    public Vector3 LeaningForward { get; }

    internal Matrix4x4 ToView { get; }
    internal Matrix4x4 Projection { get; }

    /// <summary>How far away along the line of sight; negative behind the camera.</summary>
    public float DepthOf(Vector3 point) => Vector3.Dot(point - Eye, Forward);

    internal bool Sees(Box box, bool leaning)
    {
        if (box.IsEmpty)
            return false;
        var toClip = leaning ? LeaningToClip : ToClip;
        var outside = 0b11111;
        for (var corner = 0; corner < 8; corner++)
        {
            var at = Vector4.Transform(box.Corner(corner), toClip);
            outside &= (at.X < -at.W ? 1 : 0) | (at.X > at.W ? 2 : 0) | (at.Y < -at.W ? 4 : 0) | (at.Y > at.W ? 8 : 0) | (at.Z < -at.W ? 16 : 0);
        }
        return outside == 0;
    }
}

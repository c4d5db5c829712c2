/*
 * Keeps an object's local position, rotation and scale, and works out its world matrix and world
 * rotation only when they are read. A changed local value marks this pose and those below it as
 * stale; the next read of a stale one runs Update, which climbs through the poses above as far as
 * they are stale too. The world setters turn their value into a local one through the pose above
 * and so end in the same marking.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Where an object is: what was set for it, and what follows from everything above it.</summary>
sealed class Pose(SceneObject owner)
{
    Vector3 position;
    Quaternion rotation = Quaternion.Identity;
    Vector3 scale = Vector3.One;

    // Where something is stale, everything below it is stale too.
    bool stale = true;
    Matrix4x4 matrix;
    Quaternion worldRotation;

    public Vector3 LocalPosition
    {
        get => position;
        set
        {
            if (position == value)
                return;
            position = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => rotation;
        set
        {
            if (rotation == value)
                return;
            rotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => scale;
        set
        {
            if (scale == value)
                return;
            scale = value;
            MarkMoved();
        }
    }

    public Matrix4x4 Matrix
    {
        get
        {
            Update();
            return matrix;
        }
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Above?.ToLocal(value) ?? value;
    }

    public Quaternion Rotation
    {
        get
        {
            Update();
            return worldRotation;
        }
        set => LocalRotation = Above == null ? value : Quaternion.Normalize(Quaternion.Conjugate(Above.Rotation) * value);
    }

    public Vector3 WorldScale => Above == null ? scale : Above.WorldScale * scale;

    Pose? Above => owner.Parent?.Pose;

    /// <summary>Sets everything for an object that nobody has looked at yet.</summary>
    public void Place(Vector3 at, Quaternion turn, Vector3 size) => (position, rotation, scale) = (at, turn, size);

    // Step by step and not by an inverted matrix, which does not exist where a scale is 0.
    public Vector3 ToLocal(Vector3 point)
    {
        // The poses above undo their part first, from the root down; then shift, turn and scale
        // are undone here. With position 1, scale 2 and no turn, x = 5 becomes 2; an axis with
        // scale 0 gives 0.
        if (Above != null)
            point = Above.ToLocal(point);
        return Divide(Vector3.Transform(point - position, Quaternion.Conjugate(rotation)), scale, Vector3.Zero);
    }

    public void MarkMoved()
    {
        // Below a stale pose all are stale already, so the walk can stop here. Update keeps this
        // true by refreshing everything above along with itself.
        if (stale)
            return;
        stale = true;
        foreach (var child in owner.ChildList)
            child.Pose.MarkMoved();
    }

    public (Vector3 Position, Quaternion Rotation, Vector3 Scale) Remember() => (Position, Rotation, WorldScale);

    public void Restore((Vector3 Position, Quaternion Rotation, Vector3 Scale) world)
    {
        // The new parent has to be in place by now. World scale 6 below a scale of 2 gives 3; an
        // axis where the scale above is 0 keeps its local value.
        LocalScale = Above == null ? world.Scale : Divide(world.Scale, Above.WorldScale, scale);
        Rotation = world.Rotation;
        Position = world.Position;
    }

    void Update()
    {
        if (!stale)
            return;
        stale = false;
        matrix = Matrix4x4.CreateFromQuaternion(rotation);
        matrix.M11 *= scale.X;
        matrix.M12 *= scale.X;
        matrix.M13 *= scale.X;
        matrix.M21 *= scale.Y;
        matrix.M22 *= scale.Y;
        matrix.M23 *= scale.Y;
        matrix.M31 *= scale.Z;
        matrix.M32 *= scale.Z;
        matrix.M33 *= scale.Z;
        matrix.Translation = position;
        worldRotation = rotation;
        if (Above is not { } above)
            return;
        matrix *= above.Matrix;
        // The field can be read directly only because above.Matrix has just brought it up to date.
        worldRotation = above.worldRotation * rotation;
    }

    static Vector3 Divide(Vector3 value, Vector3 by, Vector3 otherwise) => new(
        by.X == 0 ? otherwise.X : value.X / by.X,
        by.Y == 0 ? otherwise.Y : value.Y / by.Y,
        by.Z == 0 ? otherwise.Z : value.Z / by.Z);
}

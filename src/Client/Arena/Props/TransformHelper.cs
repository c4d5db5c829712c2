using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Puts objects under others, turns them towards a camera, and measures them.</summary>
public static class TransformHelper
{
    /// <summary>The child stands exactly where its new parent does.</summary>
    public static void LinkAndResetTransform(SceneObject parent, SceneObject child)
    {
        child.SetParent(parent, keepWorld: false);
        ResetTransform(child);
    }

    public static void ResetTransform(SceneObject transform) =>
        (transform.LocalPosition, transform.LocalRotation, transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);

    /// <summary>Its front looks at the camera, and it stays upright.</summary>
    public static void RotateVerticalBillboard(SceneObject transform, SceneObject camera) =>
        transform.Rotation = Turn.Look((camera.Position - transform.Position) with { Y = 0 });

    /// <summary>Turns it about its parent's z until its x points at the camera: a flat ray shows its broad side.</summary>
    public static void RotateLaserGroupBillboard(SceneObject transform, SceneObject camera) =>
        transform.LocalRotation = AboutZTowards(transform.Parent?.ToLocal(camera.Position) ?? camera.Position);

    /// <summary>The same about its own z, from a rotation that it has at rest.</summary>
    [Given]
    public static void RotateLaserGroupBillboardWithLocalRotation(SceneObject transform, SceneObject camera, Quaternion atRest)
    {
        transform.LocalRotation = atRest;
        transform.LocalRotation = atRest * AboutZTowards(transform.ToLocal(camera.Position));
    }

    /// <summary>Its y points at the camera.</summary>
    public static void RotateBillboard(SceneObject transform, SceneObject camera)
    {
        var way = Vector3.Normalize(transform.Parent?.ToLocal(camera.Position) ?? camera.Position);
        // The shortest turn is the one about the axis between both, by twice the angle to their middle.
        var turn = new Quaternion(Vector3.Cross(Vector3.UnitY, way), 1 + way.Y);
        transform.LocalRotation = turn.LengthSquared() > 1e-10f ? Quaternion.Normalize(turn) : Turn.FromEuler(180, 0, 0);
    }

    /// <summary>False when the ball lies wholly behind one of the planes.</summary>
    [Given]
    public static bool IsIntersectFrustumPlanesAndSphere(ReadOnlySpan<Plane> planes, Vector3 center, float radius)
    {
        foreach (var plane in planes)
            if (Plane.DotCoordinate(plane, center) < -radius)
                return false;
        return true;
    }

    /// <summary>How far what is drawn there reaches from the object's place.</summary>
    [Given]
    public static float GetBoundingSphereWithCenterOnRootTransformRadiusFromSubObjectAABB(SceneObject root)
    {
        var renderers = new List<Renderer>();
        root.GetAllBelow(renderers, inactiveToo: true);
        var radius = 0f;
        foreach (var renderer in renderers)
            if (renderer.Bounds is { IsEmpty: false } box)
                radius = Math.Max(radius, Math.Max(Vector3.Distance(root.Position, box.Min), Vector3.Distance(root.Position, box.Max)));
        return radius;
    }

    static Quaternion AboutZTowards(Vector3 way) => Turn.About(Vector3.UnitZ, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
}

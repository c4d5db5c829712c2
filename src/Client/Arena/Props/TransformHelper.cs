using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Puts objects under others.</summary>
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
}

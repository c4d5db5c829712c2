using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>For effects that follow parts of a body: it tells them where each part is, and how it is turned as seen from the whole.</summary>
[Given]
public abstract class BasicEffectGetterBase : Component
{
    bool isInitialized, hasBegun;

    protected InstanceTransformHelperStruct[] Helpers { get; private set; } = [];

    /// <param name="root">The whole, above all of the parts.</param>
    public void SetTransformInstance(SceneObject root, params SceneObject[] instances)
    {
        Helpers = Array.ConvertAll(instances, part => new InstanceTransformHelperStruct(part, [.. Between(root, part)]));
        isInitialized = true;
        InitImpl();
    }

    protected Vector3 GetLocalPos(SceneObject part) => Object.ToLocal(part.Position);

    /// <param name="angle">In degrees.</param>
    protected static void GetRotateAxis(in InstanceTransformHelperStruct part, out float angle, out Vector3 axis)
    {
        var turn = Quaternion.Identity;
        foreach (var above in part.TransformHierarchy)
            turn *= above.LocalRotation;
        turn *= part.InstancePlaceTransform.LocalRotation;
        angle = float.RadiansToDegrees(2 * MathF.Acos(Math.Clamp(turn.W, -1, 1)));
        axis = new Vector3(turn.X, turn.Y, turn.Z) is var way && way.LengthSquared() > 0 ? Vector3.Normalize(way) : Vector3.UnitX;
    }

    /// <summary>The parts are known.</summary>
    protected virtual void InitImpl() { }

    /// <summary>Each frame from then on.</summary>
    protected virtual void UpdateImpl() { }

    /// <summary>Once, after the first of these frames.</summary>
    protected virtual void StopUpdateImpl() { }

    protected override void OnFrame()
    {
        if (!isInitialized)
            return;
        UpdateImpl();
        if (!hasBegun)
            StopUpdateImpl();
        hasBegun = true;
    }

    static IEnumerable<SceneObject> Between(SceneObject root, SceneObject part) =>
        part.Parent is { } above && above != root ? Between(root, above).Append(above) : [];

    /// <summary>One part, and what it hangs on below the whole, the uppermost first.</summary>
    protected readonly record struct InstanceTransformHelperStruct(SceneObject InstancePlaceTransform, SceneObject[] TransformHierarchy);
}

using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The shape of a flight. One object serves one flight; it begins with <see cref="SetStartDesc"/> and an update at 0.</summary>
public abstract class ArenaMovementAlgorithmBase
{
    protected Vector3 Start { get; private set; }
    protected Vector3 Target { get; private set; }

    public virtual void SetStartDesc(ArenaMovementAlgorithmDescBase desc) => (Start, Target) = (desc.StartPosition, desc.TargetPosition);

    /// <param name="progress">0 at the start and 1 at the target. It can lie outside when the target moves.</param>
    public abstract void UpdateMove(float progress);

    public void UpdateMove(Vector3 targetPosition, float progress)
    {
        Target = targetPosition;
        UpdateMove(progress);
    }

    public abstract Vector3 GetPosition();
    public abstract Quaternion GetRotation();

    /// <summary>On the straight line between the two.</summary>
    protected Vector3 OnLine(float progress) => Vector3.Lerp(Start, Target, Math.Clamp(progress, 0, 1));
}

/// <summary>Where a flight begins and ends.</summary>
public class ArenaMovementAlgorithmDescBase
{
    public Vector3 StartPosition, TargetPosition;
}

/// <summary>How high an arc rises over the line, if the flight is at least as long as the reference distance; shorter ones are flatter.</summary>
public sealed class ArenaMovementAlgorithmDescParabolic : ArenaMovementAlgorithmDescBase
{
    public float HeightAmplitude, ReferenceDistance;
}

/// <summary>Straight, and never turned.</summary>
public sealed class ArenaMovementAlgorithmLinear : ArenaMovementAlgorithmBase
{
    Vector3 position;

    public override void UpdateMove(float progress) => position = OnLine(progress);
    public override Vector3 GetPosition() => position;
    public override Quaternion GetRotation() => Quaternion.Identity;
}

/// <summary>Straight, with its head towards the target.</summary>
public sealed class ArenaMovementAlgorithmLinearWithMoveOrientation : ArenaMovementAlgorithmBase
{
    Vector3 position;
    Quaternion rotation = Quaternion.Identity;

    public override void UpdateMove(float progress)
    {
        position = OnLine(progress);
        if (Target != Start)
            rotation = Turn.Look(Target - Start);
    }

    public override Vector3 GetPosition() => position;
    public override Quaternion GetRotation() => rotation;
}

/// <summary>In an arc, with its head along the way.</summary>
public sealed class ArenaMovementAlgorithmParabolicWithMoveOrientation : ArenaMovementAlgorithmBase
{
    /// <summary>Before it has moved, it looks at a point that far along the way.</summary>
    const float FirstLook = 0.1f;

    float height;
    Vector3 position;
    Quaternion rotation = Quaternion.Identity;

    public override void SetStartDesc(ArenaMovementAlgorithmDescBase desc)
    {
        base.SetStartDesc(desc);
        if (desc is not ArenaMovementAlgorithmDescParabolic arc)
            return;
        var part = arc.ReferenceDistance > 0 ? Math.Min(1, Vector3.Distance(Start, Target) / arc.ReferenceDistance) : 0;
        height = part * part * arc.HeightAmplitude;
        position = Start;
    }

    public override void UpdateMove(float progress)
    {
        var next = OnLine(progress == 0 ? FirstLook : progress);
        next.Y += MathF.Sin(MathF.PI * progress) * height;
        if (next != position)
            rotation = Turn.Look(next - position);
        if (progress != 0)
            position = next;
    }

    public override Vector3 GetPosition() => position;
    public override Quaternion GetRotation() => rotation;
}

/*
 * Runs a joint through a small cycle: StartRotation leads through TO_AIM to AIMING, StopRotation
 * through WAIT and RETURN to IDLE. UpdateRotation drives it and has to be called each frame; it
 * works out the wanted turn, moves progress from 0 to 1 and writes the rotation. TurnTo keeps the
 * turn within the limit and can send an aiming joint back to TO_AIM. Parent and resting pose are
 * taken in the constructor, so the transform must hang in its place by then.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// A joint that turns towards a point. Without one it keeps its pose for a while and swings back to rest. One that turns about a single axis
/// within a limit never swings through the back of its range.
/// </summary>
public sealed class ArenaRotationPart
{
    public enum SINGLE_AXIS_ROTATION { NONE = 0, X = 1, Y = 2, Z = 3 }

    public enum ROTATE_PART_STATE_ENUM { IDLE = 0, TO_AIM = 1, AIMING = 2, WAIT = 3, RETURN = 4 }

    enum SINGLE_AXIS_LIMIT_STATE_ENUM { CCW_REACHED = 0, IN_RANGE = 1, CW_REACHED = 2 }

    readonly SceneObject transform;
    readonly SceneObject? parent;
    readonly Vector3 modelDirection;
    readonly SINGLE_AXIS_ROTATION axis;
    /// <summary>
    /// Null means no limit.
    /// </summary>
    readonly float? limit;
    readonly float aimingTime, waitTime, returnTime;
    readonly Quaternion atRest;
    Quaternion held = Quaternion.Identity;
    /// <summary>
    /// Progress is a share of the current state, from 0 to 1, and speed is how much of it passes in
    /// a second.
    /// </summary>
    float progress, speed = 1;
    SINGLE_AXIS_LIMIT_STATE_ENUM side = SINGLE_AXIS_LIMIT_STATE_ENUM.IN_RANGE;

    /// <param name="modelDirection">Where it points at rest, in the space around it.</param>
    /// <param name="limit">How far it can turn, in degrees.</param>
    /// <param name="aimingTime">The times are in seconds.</param>
    public ArenaRotationPart(SceneObject transform, Vector3 modelDirection, SINGLE_AXIS_ROTATION axis, float? limit,
        float aimingTime, float waitTime, float returnTime)
    {
        (this.transform, parent, this.modelDirection, this.axis, this.limit) = (transform, transform.Parent, modelDirection, axis, limit);
        (this.aimingTime, this.waitTime, this.returnTime) = (aimingTime, waitTime, returnTime);
        atRest = transform.LocalRotation;
        Reset();
    }

    public ROTATE_PART_STATE_ENUM State { get; private set; }

    /// <summary>As it was applied last.</summary>
    public Quaternion LocalRotation
    {
        // The value set here last, not the one in the transform. What others do to the transform
        // afterwards doesn't enter the next step.
        get;
        set => transform.LocalRotation = field = value;
    }

    public void Reset()
    {
        // The time doesn't matter here, as progress stands still in IDLE.
        Enter(ROTATE_PART_STATE_ENUM.IDLE, 1);
        LocalRotation = atRest;
    }

    public void StartRotation() => Enter(ROTATE_PART_STATE_ENUM.TO_AIM, aimingTime);

    public void StopRotation()
    {
        // Taken before the state changes, so that the joint waits in the pose it had reached, even
        // halfway through a turn.
        held = LocalRotation;
        Enter(ROTATE_PART_STATE_ENUM.WAIT, waitTime);
    }

    /// <summary>Each frame.</summary>
    public void UpdateRotation(float in_dt, Vector3 in_aimWorldPosition)
    {
        // Must come first: TurnTo may set the state back to TO_AIM with progress 0, and the lines
        // below have to see that.
        var target = State is ROTATE_PART_STATE_ENUM.TO_AIM or ROTATE_PART_STATE_ENUM.AIMING ? TurnTo(in_aimWorldPosition) : Quaternion.Identity;
        if (State is ROTATE_PART_STATE_ENUM.TO_AIM or ROTATE_PART_STATE_ENUM.WAIT or ROTATE_PART_STATE_ENUM.RETURN)
            progress += speed * in_dt;
        LocalRotation = State switch
        {
            ROTATE_PART_STATE_ENUM.IDLE => atRest,
            ROTATE_PART_STATE_ENUM.TO_AIM => ToAim(target),
            ROTATE_PART_STATE_ENUM.AIMING => target,
            ROTATE_PART_STATE_ENUM.WAIT => Wait(),
            ROTATE_PART_STATE_ENUM.RETURN => Return(),
            _ => throw new ArgumentOutOfRangeException(nameof(in_dt), State, null),
        };
    }

    Quaternion ToAim(Quaternion target)
    {
        if (progress >= 1)
        {
            State = ROTATE_PART_STATE_ENUM.AIMING;
            return target;
        }
        // Each step starts from the pose of the last one, so the shares build on each other: at
        // progress 0.1, 0.2 and 0.3 a resting target is about 10, 28 and 50 percent reached.
        if (axis == SINGLE_AXIS_ROTATION.NONE || limit == null)
            return Quaternion.Slerp(LocalRotation, target, progress);
        // Mixing plain angles leads through 0. From 130 to -130 that is 260 degrees by way of the
        // front, where Slerp would take the 100 degrees through the back.
        return Turn.About(AxisVector, float.Lerp(AngleOf(LocalRotation), AngleOf(target), Math.Clamp(progress, 0, 1)));
    }

    Quaternion Wait()
    {
        if (progress >= 1)
            (State, progress, speed) = (ROTATE_PART_STATE_ENUM.RETURN, 0, Speed(returnTime));
        return held;
    }

    Quaternion Return()
    {
        if (progress < 1)
            return Quaternion.Slerp(LocalRotation, atRest, progress);
        State = ROTATE_PART_STATE_ENUM.IDLE;
        return atRest;
    }

    Quaternion TurnTo(Vector3 aim)
    {
        var way = parent?.ToLocal(aim) ?? aim;
        // Dropping the part along the axis leaves a turn about this axis alone. X is 1 in the enum
        // and 0 in the vector, hence the -1.
        if (axis != SINGLE_AXIS_ROTATION.NONE)
            way[(int)axis - 1] = 0;
        // A point on the axis or at the origin gives no direction, so the pose stays.
        if (way.LengthSquared() < 1e-8f)
            return LocalRotation;
        var target = Between(modelDirection, Vector3.Normalize(way));
        if (limit is not { } most)
            return target;
        // From 0 to 180 without a sign: W of 0.5 gives 120 degrees.
        var angle = float.RadiansToDegrees(2 * MathF.Acos(Math.Clamp(MathF.Abs(target.W), 0, 1)));
        var beyond = angle > most;
        if (axis != SINGLE_AXIS_ROTATION.NONE)
        {
            // Aim going from 170 to -170 with a limit of 130 changes from CW_REACHED to
            // CCW_REACHED and starts a new turn. Coming back into range starts none.
            var now = !beyond ? SINGLE_AXIS_LIMIT_STATE_ENUM.IN_RANGE
                : AngleOf(target) > 0 ? SINGLE_AXIS_LIMIT_STATE_ENUM.CW_REACHED
                : SINGLE_AXIS_LIMIT_STATE_ENUM.CCW_REACHED;
            // Past one end of its range and on to the other it swings back through the front.
            if (beyond && now != side)
                (State, progress, speed) = (ROTATE_PART_STATE_ENUM.TO_AIM, 0, Speed(aimingTime));
            side = now;
        }
        // Cuts the turn down to the limit: 150 degrees with a limit of 130 keeps 130/150 of it.
        return beyond ? Quaternion.Slerp(Quaternion.Identity, target, most / angle) : target;
    }

    Vector3 AxisVector => axis switch
    {
        SINGLE_AXIS_ROTATION.X => Vector3.UnitX,
        SINGLE_AXIS_ROTATION.Y => Vector3.UnitY,
        _ => Vector3.UnitZ,
    };

    /// <summary>From -180 to 180, about the one axis.</summary>
    float AngleOf(Quaternion turn)
    {
        // Needs a real axis, as NONE would give the index -1. An angle of 350 becomes -10.
        var angle = Turn.ToEuler(turn)[(int)axis - 1];
        return angle > 180 ? angle - 360 : angle;
    }

    void Enter(ROTATE_PART_STATE_ENUM state, float seconds) =>
        (State, progress, speed, side) = (state, 0, Speed(seconds), SINGLE_AXIS_LIMIT_STATE_ENUM.IN_RANGE);

    /// <summary>
    /// Half a second gives 2 per second. The lower bound keeps a time of 0 from dividing by zero.
    /// </summary>
    static float Speed(float seconds) => 1 / Math.Max(seconds, 1e-3f);

    /// <summary>The shortest turn from one direction to another; about y for opposite ones.</summary>
    static Quaternion Between(Vector3 from, Vector3 to)
    {
        // Both directions must have length 1. The sum then points to half the angle, which is what
        // a quaternion holds; for opposite directions it vanishes and can't be normalized.
        var turn = new Quaternion(Vector3.Cross(from, to), 1 + Vector3.Dot(from, to));
        return turn.LengthSquared() > 1e-8f ? Quaternion.Normalize(turn) : Turn.FromEuler(0, 180, 0);
    }
}

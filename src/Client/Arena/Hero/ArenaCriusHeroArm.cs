/*
 * Turns the petals with one routine at a time: either a curve gives the speed, or the last speed
 * runs down to zero. Clips start both through the _fromAnimator methods, and each start stops the
 * routine before it. Speed and angle outlive the routines, so the next one goes on from where the
 * petals stand.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The Pinwheel. Its clips let it spin up, and it runs down by itself.</summary>
public sealed class ArenaCriusHeroArm : ArenaHeroArmBase
{
    Vector3 axis;
    Routine? spinning;
    float animationSpeed = 1, speed, degrees;
    bool canSpin;

    public SceneObject PetalTransform = null!;

    /// <summary>Degrees a second while a curve says 1.</summary>
    public float PetalRotationMul = 720;

    public Curve DeployRotationCurve = new(), ActivationRotationCurve = new(), ReloadRotationCurve = new();

    /// <summary>In seconds.</summary>
    public float DeathSlowdownPetalRotationTimelenght = 2;
    public Rotator.AXIS_ROTATION RotationAxis = Rotator.AXIS_ROTATION.Y;

    public override void SetAnimationSpeed(float in_speed) => animationSpeed = in_speed;

    public override void SetSpecialState(int in_index, bool in_instantly)
    {
        base.SetSpecialState(in_index, in_instantly);
        // Once stopped, Spin refuses further starts until another state is set.
        canSpin = in_index != HeroStandartAnimationSet.STOP_SPECIAL_ANIMATION_INDEX;
        if (!canSpin)
            StartDeathSlowdown_fromAnimator();
    }

    public void StartDeployAnimation_fromAnimator() => Spin(DeployRotationCurve);
    public void StartActivationAnimation_fromAnimator() => Spin(ActivationRotationCurve);
    public void StartReloadAnimation_fromAnimator() => Spin(ReloadRotationCurve);

    public void StartDeathSlowdown_fromAnimator()
    {
        ClearPetalAnimationRoutine();
        // Petals at rest have nothing to run down.
        if (speed > 0)
            spinning = Routines.Start(SlowDown());
    }

    public void ClearPetalAnimationRoutine()
    {
        spinning?.Stop();
        spinning = null;
    }

    protected override void InitImpl() => (axis, canSpin) = (Rotator.GetRotationAxisVec3(RotationAxis), true);

    protected override void OnDisabled() => ClearPetalAnimationRoutine();

    void Spin(Curve curve)
    {
        if (!canSpin)
            return;
        ClearPetalAnimationRoutine();
        spinning = Routines.Start(Follow(curve));
    }

    IEnumerator<Wait?> Follow(Curve curve)
    {
        // The animation speed scales both the way along the curve and the turn: at 2 the curve
        // ends in half the time, after about the same angle.
        for (var time = 0f; time < curve.End; time += Clock.Delta * animationSpeed)
        {
            speed = curve.At(time);
            TurnBy(Clock.Delta * animationSpeed);
            yield return null;
        }
    }

    IEnumerator<Wait?> SlowDown()
    {
        var first = speed;
        for (var left = DeathSlowdownPetalRotationTimelenght; left > 0; left -= Clock.Delta * animationSpeed)
        {
            // Falls evenly: from 1 over 2 seconds, 0.5 seconds before the end it is 0.25. A length
            // of zero never gets here, so nothing is divided by it.
            speed = left * first / DeathSlowdownPetalRotationTimelenght;
            TurnBy(Clock.Delta * animationSpeed);
            yield return null;
        }
        speed = 0;
    }

    void TurnBy(float seconds)
    {
        // With 720, half speed and 0.02 seconds this adds 7.2 degrees. The remainder keeps the
        // angle small, and so precise.
        degrees = (degrees + PetalRotationMul * seconds * speed) % 360;
        PetalTransform.LocalRotation = Turn.About(axis, degrees);
    }
}

using System.Numerics;

namespace Vantorel;

/// <summary>How hard the finger presses: a harder press makes repeated clicks come faster. Where nobody feels the pressure, the plain delays hold.</summary>
public sealed class iOSForceTouchSingleton : ClassSingleton<iOSForceTouchSingleton>
{
    public const float FORCE_TOUCH_THRESHOLD = 0.25f;

    const float FORCE_TOUCH_UI_SPEEDUP_COEFF = 0.2f;
    const float FORCE_TOUCH_MAX_SPEEDUP_COEFF = 0.3f;
    const float FORCE_TOUCH_MIN_SPEEDUP_COEFF = -0.1f;
    const float FORCE_TOUCH_MAX_PRE_DELAY = 0.15f;
    const float FORCE_TOUCH_MIN_PRE_DELAY = 0.01f;
    const float FORCE_TOUCH_MAX_IDLE_DELAY = 0.5f;
    const float FORCE_TOUCH_MIN_IDLE_DELAY = 0.1f;

    float maximumPossibleForce = 1;
    bool reported;

    /// <summary>Raised once for each press that is hard enough, with its place and its force.</summary>
    public News<(Vector3 Place, float Force)> ForceTouch { get; } = new();

    /// <summary>Whether this machine feels pressure. No mouse does.</summary>
    public bool IsForceTouchAvailable { get; set; }

    public float AbsoluteForce { get; private set; }
    public float NormalizedForce => AbsoluteForce / maximumPossibleForce;
    public bool IsForceTouchActive => NormalizedForce >= FORCE_TOUCH_THRESHOLD;
    public bool ForceTouchAvailableAndActive => IsForceTouchAvailable && IsForceTouchActive;

    public void SetForce(float force) => AbsoluteForce = force;

    public void SetMaximumForce(float maximum_force) => maximumPossibleForce = maximum_force;

    public void BroadcastForceTouchIfNeeded(Vector3 point)
    {
        if (reported || !ForceTouchAvailableAndActive)
            return;
        reported = true;
        ForceTouch.Tell((point, NormalizedForce));
    }

    /// <summary>The next press can be told again.</summary>
    [Given] public void ResetLastForceTouch() => reported = false;

    // Delays in seconds, between that of a light touch and that of the hardest press.

    public float GetUITouchSpeedUpDelay() => Delay(FORCE_TOUCH_UI_SPEEDUP_COEFF, 0, 0);
    public float GetTouchSpeedUpDelay() => Delay(FORCE_TOUCH_MAX_SPEEDUP_COEFF, FORCE_TOUCH_MIN_SPEEDUP_COEFF, 0);
    public float GetTouchPreIdleDelay() => Delay(FORCE_TOUCH_MAX_PRE_DELAY, FORCE_TOUCH_MIN_PRE_DELAY, FORCE_TOUCH_MAX_PRE_DELAY);
    public float GetTouchIdleDelay() => Delay(FORCE_TOUCH_MAX_IDLE_DELAY, FORCE_TOUCH_MIN_IDLE_DELAY, FORCE_TOUCH_MAX_IDLE_DELAY);

    float Delay(float light, float hard, float unfelt) => IsForceTouchAvailable ? (1 - NormalizedForce) * light + NormalizedForce * hard : unfelt;
}

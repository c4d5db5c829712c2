using Vantorel.Engine;

namespace Vantorel;

/// <summary>Small knocks that a phone gives the finger. On a desktop a gamepad gives them to the hand that holds it.</summary>
public sealed class AndroidHapticFeedbackManager
{
    // In the words of a phone's system
    public const int KEYBOARD_TAP = 3, CLOCK_TICK = 4, CONTEXT_CLICK = 6;

    /// <summary>Hears every knock that was asked for, whether there is anything to give it or not.</summary>
    public static News<int> Performed { get; } = new();

    public void Notification() => Perform(CONTEXT_CLICK, 0.3f, 0.07f);

    public void Impact() => Perform(KEYBOARD_TAP, 0.2f, 0.05f);

    public void Selection() => Perform(CLOCK_TICK, 0.12f, 0.03f);

    static void Perform(int feedback, float strength, float seconds)
    {
        Performed.Tell(feedback);
        Vibration.Shake(strength, seconds);
        if (!Input.PadInUse)
            wzLog.InfoOnce(nameof(AndroidHapticFeedbackManager), "Nothing can be felt here without a gamepad.");
    }
}

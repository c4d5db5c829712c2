using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shakes what the player holds: a gamepad. No desktop itself can be shaken, which this says once.</summary>
public static class Vibration
{
    public enum VibrationType { Small, Medium, Big }

    /// <summary>The player wants to feel nothing at all.</summary>
    public static bool IsOff { get; set; }

    public static void Vibrate(VibrationType type)
    {
        if (!Input.PadInUse)
            wzLog.InfoOnce(nameof(Vibration), "Nothing but gamepads can shake here.");
        VibrateGamepad(type);
    }

    public static void VibrateGamepad(VibrationType type)
    {
        var (strength, seconds) = type switch
        {
            VibrationType.Small => (0.25f, 0.08f),
            VibrationType.Medium => (0.45f, 0.14f),
            _ => (0.8f, 0.3f),
        };
        Shake(strength, seconds);
    }

    internal static void Shake(float strength, float seconds)
    {
        if (Input.PadInUse && !IsOff)
            Gamepads.Shake(strength, seconds);
    }
}

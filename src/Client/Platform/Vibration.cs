namespace Vantorel;

/// <summary>Shakes the device. No desktop can be shaken, so that this only says so once.</summary>
public static class Vibration
{
    public enum VibrationType { Small, Medium, Big }

    public static void Vibrate(VibrationType type) => VibrateGamepad(type);

    public static void VibrateGamepad(VibrationType type) => wzLog.InfoOnce(nameof(Vibration), "Nothing can shake here.");
}

using Vantorel.Engine;

namespace Vantorel;

/// <summary>How much of the game can be felt.</summary>
public enum TapticLevel { None, Minimal, Full }

public enum NotificationFeedback { Success, Warning, Error }

public enum ImpactFeedback { Light, Medium, Heavy }

/// <summary>Lets the finger feel what happens to a card, where the device can knock.</summary>
public static class TapticManager
{
    /// <summary>Where the player's choice is kept.</summary>
    public const string LevelKey = "taptic_level_key";

    static AndroidHapticFeedbackManager? androidManager;

    public static TapticLevel Level { get; private set; } = TapticLevel.Full;

    public static void SetTapticLevel(TapticLevel _level) => (Level, Vibration.IsOff) = (_level, _level == TapticLevel.None);

    /// <summary>What the player has chosen. Whoever has not chosen feels only a little, except on the phones that do it best.</summary>
    public static TapticLevel ChosenLevel =>
        (TapticLevel)PlayerPrefsManager.GetInt(LevelKey, (int)(PlatformHelper.currentPlatform() == Platforms.iphone ? TapticLevel.Full : TapticLevel.Minimal));

    public static void ApplyPlayerSettings() => SetTapticLevel(ChosenLevel);

    /// <summary>Whether there is anything to be felt, so that a player may choose a level.</summary>
    public static bool IsSupport() => Gamepads.CanShake;

    // A chosen card and one that goes out are told at every level, only less. Whoever wants to feel nothing doesn't: see Vibration.

    public static void OnCardDrag()
    {
        if (Level == TapticLevel.Full)
            Selection();
    }

    /// <summary>A card was chosen.</summary>
    public static void OnCardActived()
    {
        if (Level == TapticLevel.Full)
            Impact(ImpactFeedback.Light);
        else
            Selection();
    }

    public static void OnCardDeployed()
    {
        if (Level == TapticLevel.Full)
            Notification(NotificationFeedback.Success);
        else
            Selection();
    }

    public static void Selection() => Device.Selection();

    /// <param name="feedback">No device of ours tells one from another.</param>
    public static void Impact(ImpactFeedback feedback) => Device.Impact();

    /// <param name="feedback">No device of ours tells one from another.</param>
    public static void Notification(NotificationFeedback feedback) => Device.Notification();

    static AndroidHapticFeedbackManager Device => androidManager ??= new();
}

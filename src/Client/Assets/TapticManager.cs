namespace Vantorel;

/// <summary>Lets the finger feel what happens to a card, where the device can knock.</summary>
public static class TapticManager
{
    static readonly AndroidHapticFeedbackManager Device = new();

    public static void OnCardDrag() => Device.Selection();

    /// <summary>A card was chosen.</summary>
    public static void OnCardActived() => Device.Impact();

    public static void OnCardDeployed() => Device.Notification();
}

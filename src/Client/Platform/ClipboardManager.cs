using Vantorel.Engine;

namespace Vantorel;

public static class ClipboardManager
{
    /// <summary>Raised with the clipboard's text when it was asked for or set.</summary>
    public static News<string> NewClipboard { get; } = new();

    public static void GetClipboard() => Tell(Device.Clipboard);

    public static void SetClipboard(string message)
    {
        Device.Clipboard = message;
        Tell(message);
    }

    static void Tell(string text)
    {
        // The text itself may be a password on its way to somewhere else.
        wzLog.Info(nameof(ClipboardManager), $"New clipboard: {text.Length} characters");
        NewClipboard.Tell(text);
    }
}

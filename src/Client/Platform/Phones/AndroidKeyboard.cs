namespace Vantorel;

/// <summary>The keyboard on the screen of a phone. A desktop has a real one, so this one never shows and counts as cancelled.</summary>
public static class AndroidKeyboard
{
    public static bool IsDone => false;
    public static bool IsCanceled => true;
    public static bool IsTextSet => false;
    public static bool IsVisible => false;

    public static string Text { get => ""; set => Say(); }

    public static bool Active { get => IsVisible; set => Say(); }

    public static void Open(string text) => Say();

    public static void Close() { }

    /// <summary>The name of the input method; empty when it is unknown.</summary>
    public static string GetCurrentIME() => "";

    static void Say() => wzLog.InfoOnce(nameof(AndroidKeyboard), "There is no keyboard to show on the screen.");
}

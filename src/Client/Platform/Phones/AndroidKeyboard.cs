namespace Vantorel;

/// <summary>The keyboard on the screen of a phone. A desktop has a real one.</summary>
public static class AndroidKeyboard
{
    /// <summary>The name of the input method; empty when it is unknown.</summary>
    public static string GetCurrentIME() => "";
}

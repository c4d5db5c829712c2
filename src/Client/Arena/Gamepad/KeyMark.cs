using Vantorel.Engine;

namespace Vantorel;

/// <summary>The keyboard's share in the marker: arrows and Tab call it, and whatever else the player takes into his hands sends it away.</summary>
sealed class KeyMark
{
    static readonly Key[] arrows = [Key.Up, Key.Down, Key.Left, Key.Right];
    static readonly Key[] enter = [Key.Enter, Key.KeypadEnter, Key.Space];
    static readonly Key[] commands = [Key.LeftAlt, Key.RightAlt, Key.LeftControl, Key.RightControl, Key.LeftCommand, Key.RightCommand];

    public bool Leads { get; private set; }

    /// <summary>Whether the player presses what is marked, or else what the screen is for. In a text the keys write.</summary>
    public static bool IsEnterPressed => !InputProxy.AnyInputIsActive && Array.Exists(enter, Input.Pressed) && !Array.Exists(commands, Input.Held);

    public static bool IsEnterReleased => Array.Exists(enter, Input.Released);

    /// <summary>True in the frame in which the marker is called.</summary>
    public bool Follow()
    {
        // Nobody aims at an arena with keys.
        if (Input.PadInUse || ArenaMarker.IsThere || IsMouseUsed())
            return Leads = false;
        return !Leads && (Leads = ReadTab() != null || !InputProxy.AnyInputIsActive && Array.Exists(arrows, Input.Pressed));
    }

    /// <summary>On to the next control (1), or back to the last one (-1). It leads out of a text, too.</summary>
    public static int? ReadTab() => !Input.Pressed(Key.Tab) || Array.Exists(commands, Input.Held) ? null
        : Input.Held(Key.LeftShift) || Input.Held(Key.RightShift) ? -1 : 1;

    static bool IsMouseUsed()
    {
        foreach (var e in Input.Events)
            if (e.Kind is InputKind.MouseMove or InputKind.MouseDown or InputKind.Wheel or InputKind.TouchBegan)
                return true;
        return false;
    }
}

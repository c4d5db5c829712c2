using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The keyboard's share in the marker: arrows and Tab call it, and whatever else the player takes into his hands sends it away. Over an arena Enter and
/// the Captain's number call it, too, but neither Tab nor the number of a card: whoever picks that while he plays with the mouse aims with the mouse.
/// </summary>
sealed class KeyMark
{
    /// <summary>How far a gamepad's stick would lean when an arrow goes down, and how soon it would lean all the way: a tap aims by about a cell.</summary>
    const float FirstLean = 0.6f, LeansFurther = 0.8f;

    static readonly Key[] cards = [Key.Digit1, Key.Digit2, Key.Digit3, Key.Digit4, Key.Keypad1, Key.Keypad2, Key.Keypad3, Key.Keypad4];
    static readonly Key[] captain = [Key.Digit5, Key.Keypad5];
    static readonly Key[] enter = [Key.Enter, Key.KeypadEnter, Key.Space];
    static readonly Key[] commands = [Key.LeftAlt, Key.RightAlt, Key.LeftControl, Key.RightControl, Key.LeftCommand, Key.RightCommand];

    double restedAt;

    public bool Leads { get; private set; }

    /// <summary>The place in the hand of the card whose number is pressed, if any.</summary>
    public static int? Card => !InputProxy.AnyInputIsActive && Array.FindIndex(cards, Input.Pressed) is >= 0 and var place ? place % (cards.Length / 2) : null;

    public static bool IsCaptainPressed => !InputProxy.AnyInputIsActive && Array.Exists(captain, Input.Pressed);

    /// <summary>Whether the player presses what is marked, or else what the screen is for. In a text the keys write.</summary>
    public static bool IsEnterPressed => !InputProxy.AnyInputIsActive && Array.Exists(enter, Input.Pressed) && !Array.Exists(commands, Input.Held);

    public static bool NeedsNoAim => Navigation.NeedsNoAim?.Invoke() == true;

    public static bool IsEnterReleased => Array.Exists(enter, Input.Released);

    // The Captain's button is chosen and pressed by keys alone, so it doesn't matter that the mouse moves.
    static bool IsCaptainMeant => ArenaMarker.IsThere && !IsMouseHeld && (IsCaptainPressed || IsEnterPressed && NeedsNoAim);

    // A card under the mouse stays there until it is dropped, however long the mouse rests.
    static bool IsMouseHeld => Input.Held(MouseButton.Left) || Input.Touches.Count > 0;

    /// <summary>True in the frame in which the marker is called.</summary>
    public bool Follow()
    {
        if (Input.PadInUse || !IsCaptainMeant && IsMouseUsed())
            return Leads = false;
        return !Leads && (Leads = !InputProxy.AnyInputIsActive && HeldDirection.IsKeyPressed
            || (ArenaMarker.IsThere ? IsCaptainPressed || IsEnterPressed : ReadTab() != null));
    }

    /// <summary>Where the arrows push the marker, as a stick would.</summary>
    public Vector2 ReadLean()
    {
        var way = InputProxy.AnyInputIsActive ? default : HeldDirection.OfKeys;
        if (way != default)
            return Vector2.Normalize(way) * Math.Min(1, FirstLean + (float)(Clock.RealNow - restedAt) * LeansFurther);
        restedAt = Clock.RealNow;
        return default;
    }

    /// <summary>On to the next control (1), or back to the last one (-1). It leads out of a text, too.</summary>
    public static int? ReadTab() => !Input.Pressed(Key.Tab) || Array.Exists(commands, Input.Held) ? null
        : Input.Held(Key.LeftShift) || Input.Held(Key.RightShift) ? -1 : 1;

    static bool IsMouseUsed()
    {
        if (IsMouseHeld)
            return true;
        foreach (var e in Input.Events)
            if (e.Kind is InputKind.MouseMove or InputKind.MouseDown or InputKind.Wheel or InputKind.TouchBegan)
                return true;
        return false;
    }
}

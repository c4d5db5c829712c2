using System.Numerics;

namespace Vantorel.Engine;

/// <summary>One thing that the player did. Points are device pixels from the bottom left.</summary>
public readonly record struct InputEvent
{
    public InputKind Kind { get; private init; }

    /// <summary>Where the mouse or the finger is; how far a stick leans, up and right positive and never further than 1.</summary>
    public Vector2 Position { get; private init; }

    public MouseButton Button { get; private init; }
    public Key Key { get; private init; }

    /// <summary>The key is being held down and types again by itself.</summary>
    public bool Repeated { get; private init; }

    public int Finger { get; private init; }

    /// <summary>In steps of the wheel; up and right are positive.</summary>
    public Vector2 Wheel { get; private init; }

    /// <summary>What was typed, as the player's keyboard spells it.</summary>
    public string Text { get; private init; }

    public PadButton PadButton { get; private init; }
    public PadStick Stick { get; private init; }

    /// <summary>How many gamepads there are now.</summary>
    public int PadCount { get; private init; }

    public static InputEvent Move(Vector2 to) => new() { Kind = InputKind.MouseMove, Position = to };
    public static InputEvent Press(Vector2 at, MouseButton button = MouseButton.Left) => new() { Kind = InputKind.MouseDown, Position = at, Button = button };
    public static InputEvent Release(Vector2 at, MouseButton button = MouseButton.Left) => new() { Kind = InputKind.MouseUp, Position = at, Button = button };
    public static InputEvent Scroll(Vector2 at, Vector2 wheel) => new() { Kind = InputKind.Wheel, Position = at, Wheel = wheel };
    public static InputEvent Press(Key key, bool repeated = false) => new() { Kind = InputKind.KeyDown, Key = key, Repeated = repeated };
    public static InputEvent Release(Key key) => new() { Kind = InputKind.KeyUp, Key = key };
    public static InputEvent Type(string text) => new() { Kind = InputKind.Text, Text = text };
    public static InputEvent Pads(int count) => new() { Kind = InputKind.PadsChanged, PadCount = count };
    public static InputEvent Press(PadButton button) => new() { Kind = InputKind.PadDown, PadButton = button };
    public static InputEvent Release(PadButton button) => new() { Kind = InputKind.PadUp, PadButton = button };
    public static InputEvent Lean(PadStick stick, Vector2 to) => new() { Kind = InputKind.StickMoved, Stick = stick, Position = to };
    public static InputEvent TouchBegan(int finger, Vector2 at) => new() { Kind = InputKind.TouchBegan, Finger = finger, Position = at };
    public static InputEvent TouchMoved(int finger, Vector2 to) => new() { Kind = InputKind.TouchMoved, Finger = finger, Position = to };
    public static InputEvent TouchEnded(int finger, Vector2 at) => new() { Kind = InputKind.TouchEnded, Finger = finger, Position = at };
    public static InputEvent TouchCanceled(int finger, Vector2 at) => new() { Kind = InputKind.TouchCanceled, Finger = finger, Position = at };
}

public enum InputKind
{
    None,
    MouseMove, MouseDown, MouseUp, Wheel,
    KeyDown, KeyUp, Text,
    TouchBegan, TouchMoved, TouchEnded, TouchCanceled,
    PadsChanged, PadDown, PadUp, StickMoved,
}

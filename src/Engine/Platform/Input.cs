using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// What the player does with mouse, keys, fingers and gamepads. The window and whoever feeds events share one queue.
/// </summary>
public static class Input
{
    static readonly Queue<InputEvent> Waiting = [];
    static readonly List<InputEvent> Now = [];
    static readonly List<Touch> Fingers = [];
    static readonly Switches<Key> Keys = new();
    static readonly Switches<MouseButton> Buttons = new();
    static readonly Switches<PadButton> PadButtons = new();
    static readonly Vector2[] Sticks = new Vector2[2];

    /// <summary>What happened since the last frame, in its order.</summary>
    public static IReadOnlyList<InputEvent> Events => Now;

    /// <summary>The fingers on the screen, and those that left it in this frame. The mouse is never among them.</summary>
    public static IReadOnlyList<Touch> Touches => Fingers;

    /// <summary>In device pixels from the bottom left.</summary>
    public static Vector2 Mouse { get; private set; }

    /// <summary>Where the mouse or a finger has pressed last, whichever came later.</summary>
    public static Vector2 LastPress { get; private set; }

    /// <summary>How far the wheel was turned in this frame, in its steps.</summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>When the player has last done anything here, by <see cref="Clock.RealNow"/>.</summary>
    public static double LastUse { get; private set; }

    /// <summary>How many gamepads are plugged in.</summary>
    public static int PadCount { get; private set; }

    /// <summary>There is a gamepad, and neither mouse nor finger has been used since the last touch of it.</summary>
    public static bool PadInUse { get; private set; }

    /// <summary>How far it leans: up and right positive, 1 at most.</summary>
    public static Vector2 Stick(PadStick stick) => Sticks[(int)stick];

    public static bool Held(PadButton button) => PadButtons.Held(button);
    public static bool Pressed(PadButton button) => PadButtons.Pressed(button);
    public static bool Released(PadButton button) => PadButtons.Released(button);
    public static bool Held(Key key) => Keys.Held(key);
    public static bool Held(MouseButton button) => Buttons.Held(button);

    /// <summary>Went down in this frame.</summary>
    public static bool Pressed(Key key) => Keys.Pressed(key);

    public static bool Pressed(MouseButton button) => Buttons.Pressed(button);

    /// <summary>Went up in this frame.</summary>
    public static bool Released(Key key) => Keys.Released(key);

    public static bool Released(MouseButton button) => Buttons.Released(button);

    /// <summary>Whoever comes later in the frame doesn't see that the key went down: somebody has made use of it.</summary>
    public static void Use(Key key) => Keys.Use(key);

    /// <summary>Lets something happen as if the player had done it.</summary>
    public static void Feed(InputEvent e) => Waiting.Enqueue(e);

    // A press and its release must both be seen: where both have come, the second waits for the next frame, and all that follows with it.
    internal static void Step()
    {
        Now.Clear();
        Wheel = default;
        Keys.BeginFrame();
        Buttons.BeginFrame();
        PadButtons.BeginFrame();
        AgeTouches();
        while (Waiting.TryPeek(out var next) && !ChangedAlready(next))
        {
            Waiting.Dequeue();
            Apply(next);
            Now.Add(next);
        }
        // Sticks tremble where they rest, and say so all the time.
        if (Now.Exists(static e => e.Kind != InputKind.StickMoved) || Fingers.Count > 0 || Sticks.AsSpan().ContainsAnyExcept(default(Vector2)))
            LastUse = Clock.RealNow;
    }

    internal static void Reset()
    {
        Waiting.Clear();
        Now.Clear();
        Fingers.Clear();
        Keys.Reset();
        Buttons.Reset();
        LosePads();
        (Mouse, LastPress, Wheel, PadCount, LastUse) = (default, default, default, 0, 0);
    }

    static bool ChangedAlready(InputEvent e) => e.Kind switch
    {
        InputKind.KeyDown => !e.Repeated && Keys.Changed(e.Key),
        InputKind.KeyUp => Keys.Changed(e.Key),
        InputKind.MouseDown or InputKind.MouseUp => Buttons.Changed(e.Button),
        InputKind.PadDown or InputKind.PadUp => PadButtons.Changed(e.PadButton),
        InputKind.TouchBegan => IndexOf(e.Finger) >= 0,
        InputKind.TouchEnded or InputKind.TouchCanceled => IndexOf(e.Finger) is >= 0 and var i && Fingers[i].Phase == TouchPhase.Began,
        _ => false,
    };

    static void Apply(InputEvent e)
    {
        PadInUse = e.Kind switch
        {
            InputKind.MouseMove or InputKind.MouseDown or InputKind.Wheel or InputKind.TouchBegan => false,
            InputKind.PadDown => true,
            InputKind.StickMoved => PadInUse || e.Position != default,
            _ => PadInUse,
        };
        if (e.Kind is InputKind.MouseDown or InputKind.TouchBegan)
            LastPress = e.Position;
        switch (e.Kind)
        {
            case InputKind.MouseMove:
                Mouse = e.Position;
                break;
            case InputKind.MouseDown:
                Mouse = e.Position;
                Buttons.Press(e.Button);
                break;
            case InputKind.MouseUp:
                Mouse = e.Position;
                Buttons.Release(e.Button);
                break;
            case InputKind.Wheel:
                Mouse = e.Position;
                Wheel += e.Wheel;
                break;
            case InputKind.KeyDown:
                Keys.Press(e.Key);
                break;
            case InputKind.KeyUp:
                Keys.Release(e.Key);
                break;
            case InputKind.TouchBegan:
                Fingers.Add(new Touch(e.Finger, e.Position, TouchPhase.Began));
                break;
            case InputKind.TouchMoved:
                SetTouch(e, TouchPhase.Moved);
                break;
            case InputKind.TouchEnded:
                SetTouch(e, TouchPhase.Ended);
                break;
            case InputKind.TouchCanceled:
                SetTouch(e, TouchPhase.Canceled);
                break;
            case InputKind.PadsChanged:
                PadCount = e.PadCount;
                if (PadCount == 0)
                    LosePads();
                break;
            case InputKind.PadDown:
                PadButtons.Press(e.PadButton);
                break;
            case InputKind.PadUp:
                PadButtons.Release(e.PadButton);
                break;
            case InputKind.StickMoved:
                Sticks[(int)e.Stick] = e.Position;
                break;
        }
    }

    static void LosePads()
    {
        PadButtons.Reset();
        Array.Clear(Sticks);
        PadInUse = false;
    }

    static void AgeTouches()
    {
        Fingers.RemoveAll(touch => touch.Phase >= TouchPhase.Ended);
        for (var i = 0; i < Fingers.Count; i++)
            Fingers[i] = Fingers[i] with { Phase = TouchPhase.Stationary };
    }

    static void SetTouch(InputEvent e, TouchPhase phase)
    {
        var i = IndexOf(e.Finger);
        if (i < 0)
            return;
        var begins = phase == TouchPhase.Moved && Fingers[i].Phase == TouchPhase.Began;
        Fingers[i] = new Touch(e.Finger, e.Position, begins ? TouchPhase.Began : phase);
    }

    static int IndexOf(int finger) => Fingers.FindIndex(touch => touch.Id == finger);
}

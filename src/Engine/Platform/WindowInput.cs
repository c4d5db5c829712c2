/*
 * Translates one SDL event at a time into an InputEvent, or null for whatever it drops or doesn't
 * know, in which case Window.TakeEvents asks Gamepads next. Positions come out in device pixels
 * counted from the bottom left, by way of the two Pixel methods. Two things are remembered between
 * events: which finger holds which number, and when a mouse button last came up. So events must
 * arrive in their order, and each one only once.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>Turns what the system reports into the engine's own input events.</summary>
static unsafe class WindowInput
{
    // Under some window managers the system tells twice of a click that is over at once, as a tap on a touchpad is. No hand presses again so soon.
    const ulong EchoNanoseconds = 30_000_000;

    // The system's numbers of fingers are long and arbitrary; ours are the lowest free ones.
    static readonly List<SDL_FingerID?> Fingers = [];
    /// <summary>
    /// Nanoseconds, on the clock of the events' timestamps; the release of an echo doesn't move it.
    /// </summary>
    static ulong releasedAt;
    /// <summary>
    /// Lasts from a press to its release, so that both halves of an echo are dropped together.
    /// </summary>
    static bool echoes;

    public static InputEvent? Translate(in SDL_Event e, SDL_Window* window)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                return InputEvent.Move(Pixel(window, e.motion.x, e.motion.y));
            // Has to stand before the button cases: its guard also records the times, and must see
            // each press and release.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when IsEcho(e.button):
                return null;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when Button(e.button.Button) is { } button:
                return InputEvent.Press(Pixel(window, e.button.x, e.button.y), button);
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when Button(e.button.Button) is { } button:
                return InputEvent.Release(Pixel(window, e.button.x, e.button.y), button);
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                return InputEvent.Scroll(Pixel(window, e.wheel.mouse_x, e.wheel.mouse_y), new Vector2(e.wheel.x, e.wheel.y));
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                // The bare cast needs Key to have the same numbers as the system's keycodes.
                return InputEvent.Press((Key)e.key.key, e.key.repeat);
            case SDL_EventType.SDL_EVENT_KEY_UP:
                return InputEvent.Release((Key)e.key.key);
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                return InputEvent.Type(e.text.GetText() ?? "");
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                return InputEvent.TouchBegan(Take(e.tfinger.fingerID), Pixel(e.tfinger));
            // A finger that came down before the window opened has no number.
            case SDL_EventType.SDL_EVENT_FINGER_MOTION when Fingers.Contains(e.tfinger.fingerID):
                return InputEvent.TouchMoved(Fingers.IndexOf(e.tfinger.fingerID), Pixel(e.tfinger));
            case SDL_EventType.SDL_EVENT_FINGER_UP when Fingers.Contains(e.tfinger.fingerID):
                return InputEvent.TouchEnded(Free(e.tfinger.fingerID), Pixel(e.tfinger));
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED when Fingers.Contains(e.tfinger.fingerID):
                return InputEvent.TouchCanceled(Free(e.tfinger.fingerID), Pixel(e.tfinger));
            default:
                return null;
        }
    }

    /// <summary>
    /// With a release at 100 ms, a press at 110 ms is an echo and its release is swallowed too; a
    /// press at 135 ms counts again, since it is still measured from 100.
    /// </summary>
    static bool IsEcho(in SDL_MouseButtonEvent button)
    {
        if (button.down)
            echoes = button.timestamp - releasedAt < EchoNanoseconds;
        else if (!echoes)
            releasedAt = button.timestamp;
        return echoes;
    }

    /// <summary>
    /// The system counts window units down from the top. With a density of 2 and a height of 1280
    /// pixels, y = 100 becomes 1280 - 200 = 1080.
    /// </summary>
    static Vector2 Pixel(SDL_Window* window, float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window);
        return new Vector2(x * density, Window.Height - y * density);
    }

    /// <summary>
    /// Fingers come as fractions of the window, from the top left: (0.25, 0.25) in 640 by 960 is
    /// (160, 720).
    /// </summary>
    static Vector2 Pixel(in SDL_TouchFingerEvent finger) => new(finger.x * Window.Width, (1 - finger.y) * Window.Height);

    /// <summary>
    /// Null for other buttons makes the cases above fail, so that their events end in the default.
    /// </summary>
    static MouseButton? Button(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => MouseButton.Left,
        SDLButton.SDL_BUTTON_RIGHT => MouseButton.Right,
        SDLButton.SDL_BUTTON_MIDDLE => MouseButton.Middle,
        _ => null,
    };

    static int Take(SDL_FingerID finger)
    {
        // Null marks a free number. If 0 and 1 are down and 0 lifts, the next finger is 0 again;
        // the list grows only when none is free.
        var free = Fingers.IndexOf(null);
        if (free < 0)
        {
            free = Fingers.Count;
            Fingers.Add(null);
        }
        Fingers[free] = finger;
        return free;
    }

    /// <summary>
    /// The finger must be in the list, which the callers check first; an index of -1 would throw.
    /// </summary>
    static int Free(SDL_FingerID finger)
    {
        var index = Fingers.IndexOf(finger);
        // Emptied rather than removed, so that the fingers still down keep their numbers.
        Fingers[index] = null;
        return index;
    }
}

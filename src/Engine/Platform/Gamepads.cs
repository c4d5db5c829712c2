using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>The gamepads that are plugged in. All of them do the same, as several keyboards would.</summary>
public static unsafe class Gamepads
{
    const float Whole = short.MaxValue;

    // Sticks seldom rest exactly in their middle.
    const float Rest = 0.18f;

    static readonly Dictionary<SDL_JoystickID, nint> Open = [];
    static readonly Vector2[] sticks = new Vector2[2];
    static bool isStarted;

    /// <summary>One of them can be shaken.</summary>
    public static bool CanShake => Open.Values.Any(static pad =>
        SDL_GetBooleanProperty(SDL_GetGamepadProperties((SDL_Gamepad*)pad), SDL_PROP_GAMEPAD_CAP_RUMBLE_BOOLEAN, false));

    /// <summary>Shakes those that can.</summary>
    /// <param name="strength">From 0 to 1.</param>
    public static void Shake(float strength, float seconds)
    {
        var force = (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);
        foreach (var pad in Open.Values)
            SDL_RumbleGamepad((SDL_Gamepad*)pad, force, force, (uint)(seconds * 1000));
    }

    /// <summary>Looks for them from now on. That takes the system a moment, so it is better done behind a loading screen.</summary>
    public static void Start()
    {
        if (isStarted || !Window.IsSeen)
            return;
        isStarted = true;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD))
            Device.Write(LogKind.Warning, "Gamepads cannot be used: " + SDL_GetError());
    }

    internal static void Stop()
    {
        foreach (var pad in Open.Values)
            SDL_CloseGamepad((SDL_Gamepad*)pad);
        Open.Clear();
        if (isStarted)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        isStarted = false;
    }

    internal static InputEvent? Translate(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                var pad = SDL_OpenGamepad(e.gdevice.which);
                if (pad != null)
                    Open[e.gdevice.which] = (nint)pad;
                return InputEvent.Pads(Open.Count);
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                if (Open.Remove(e.gdevice.which, out var gone))
                    SDL_CloseGamepad((SDL_Gamepad*)gone);
                return InputEvent.Pads(Open.Count);
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN when e.gbutton.button <= (byte)PadButton.Right:
                return InputEvent.Press((PadButton)e.gbutton.button);
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP when e.gbutton.button <= (byte)PadButton.Right:
                return InputEvent.Release((PadButton)e.gbutton.button);
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when e.gaxis.axis <= (byte)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY:
                var (stick, isVertical) = (e.gaxis.axis / 2, e.gaxis.axis % 2 == 1);
                // They count downwards.
                sticks[stick][isVertical ? 1 : 0] = Math.Clamp(e.gaxis.value / Whole, -1, 1) * (isVertical ? -1 : 1);
                return InputEvent.Lean((PadStick)stick, Lean(sticks[stick]));
            default:
                return null;
        }
    }

    // It begins at nothing where the rest ends, and never leans further than to 1.
    static Vector2 Lean(Vector2 raw)
    {
        var length = raw.Length();
        return length <= Rest ? Vector2.Zero : raw / length * Math.Min(1, (length - Rest) / (1 - Rest));
    }
}

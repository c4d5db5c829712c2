using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Vantorel.Engine;
using static SDL.SDL3;

namespace Vantorel.Tests;

/// <summary>A gamepad that the system believes in: what it does comes the whole way through the window.</summary>
sealed unsafe class VirtualPad : IDisposable
{
    readonly SDL_JoystickID id;
    readonly SDL_Joystick* stick;

    Vector2 last;
    int stuck;

    /// <summary>How often the game has shaken it.</summary>
    public static int Shakes { get; private set; }

    public VirtualPad()
    {
        // The window of a test never has the focus.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"u8);
        Assert.True(SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD), SDL_GetError());
        var look = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT,
            nbuttons = (ushort)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_COUNT,
            Rumble = &Shake,
        };
        id = SDL_AttachVirtualJoystick(&look);
        Assert.True(id != 0, SDL_GetError());
        stick = SDL_OpenJoystick(id);
    }

    public void Hold(PadButton button, bool down) => SDL_SetJoystickVirtualButton(stick, (int)button, down);

    public void Lean(PadStick which, Vector2 to)
    {
        SDL_SetJoystickVirtualAxis(stick, (int)which * 2, (short)(to.X * short.MaxValue));
        SDL_SetJoystickVirtualAxis(stick, (int)which * 2 + 1, (short)(-to.Y * short.MaxValue));
    }

    /// <summary>Leads the marker of a battle to a point of the screen. Who is stopped at the rim of the field lets go, and pushes on.</summary>
    public void Guide(Vector2 to)
    {
        const int Persistence = 40; // frames
        var marker = Navigation.get.Marker.MiddleOnScreen();
        stuck = marker == last ? stuck + 1 : 0;
        last = marker;
        var way = to - marker;
        Lean(PadStick.Left, stuck % Persistence == Persistence - 1 ? default : Vector2.Normalize(way) * Math.Min(1, 0.3f + way.Length() / 100));
    }

    public void Dispose()
    {
        SDL_CloseJoystick(stick);
        SDL_DetachVirtualJoystick(id);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Shake(nint data, ushort low, ushort high)
    {
        Shakes += low > 0 ? 1 : 0;
        return true;
    }
}

using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>
/// Ends the program when the desktop that shows its window has crashed or ended. X11 does so by itself. Under Wayland the next frame would wait for ever, no
/// signal would end it, and the player's folder would stay taken.
/// </summary>
static partial class DesktopWatch
{
    static readonly TimeSpan Interval = TimeSpan.FromSeconds(2);
    static readonly Lock Gate = new();

    static Timer? timer;
    static nint desktop;

    /// <summary>Once there is a window.</summary>
    public static void Start()
    {
        desktop = SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0);
        if (desktop != 0)
            timer = new Timer(_ => Look(), null, Interval, Interval);
    }

    /// <summary>Before the system forgets the desktop.</summary>
    public static void Stop()
    {
        lock (Gate)
            desktop = 0;
        timer?.Dispose();
    }

    static void Look()
    {
        lock (Gate)
            if (desktop == 0 || ErrorOf(desktop) == 0)
                return;
        wzLog.Fatal(nameof(DesktopWatch), "The desktop has gone, and the game with it.");
        // Whatever the player has done is on the disk already.
        Environment.Exit(1);
    }

    [LibraryImport("libwayland-client.so.0", EntryPoint = "wl_display_get_error")]
    private static partial int ErrorOf(nint desktop);
}

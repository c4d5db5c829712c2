using System.Drawing;
using System.Numerics;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>The program's one window. Without one, it is a size that can be laid out for.</summary>
public static unsafe partial class Window
{
    const float UsualDpi = 96;
    const int TitleBar = 40;

    /// <summary>Any smaller, and nothing could be read.</summary>
    const int SmallestWidth = 360, SmallestHeight = 640;

    const int IconSize = 128;

    static SDL_Window* window;
    static SDL_GLContextState* context;
    static bool verticalSync;
    static bool remembers;

    /// <summary>The size of the picture in device pixels.</summary>
    public static int Width { get; private set; } = 640;

    public static int Height { get; private set; } = 960;

    /// <summary>The part that no notch or rounded corner covers: left, bottom, width and height in device pixels.</summary>
    public static Vector4 SafeArea { get; private set; } = new(0, 0, Width, Height);

    internal static bool IsOpen => window != null;

    internal static bool IsSeen => window != null && !SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_HIDDEN);

    public static float Dpi { get; private set; } = UsualDpi;

    public static bool FullScreen
    {
        get => window != null && (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            if (window != null)
                SDL_SetWindowFullscreen(window, value);
        }
    }

    /// <summary>Frames a second; -1 follows the display. There are never more than 60, since the game counts frames.</summary>
    public static int FrameCap { get; set; } = -1;

    /// <summary>The seconds from one picture of the display to the next; 0 where its driver doesn't know.</summary>
    internal static double DisplaysPace
    {
        get
        {
            // Some say 1 a second when they mean the usual.
            const float Fewest = 20;
            var mode = window == null ? null : SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            return mode != null && mode->refresh_rate >= Fewest ? 1 / mode->refresh_rate : 0;
        }
    }

    /// <summary>Asked each time somebody wants to end the program; false keeps it open.</summary>
    public static Func<bool>? MayQuit { get; set; }

    /// <summary>The window was minimised (true) or came back (false). Losing the focus is neither.</summary>
    public static event Action<bool>? Paused;

    /// <summary>Says so, as the system does.</summary>
    public static void Pause(bool paused) => Paused?.Invoke(paused);

    /// <summary>
    /// Opens the window with a drawing context where the player has left it. The first time it has this size, larger on a display with fine pixels and
    /// smaller on one that has no room for it. Without a display it throws a <see cref="NoDisplayException"/>.
    /// </summary>
    public static void Open(string title, int width, int height)
    {
        // So that notifications and the system's mixer don't call it "dotnet".
        SDL_SetAppMetadataProperty(SDL_PROP_APP_METADATA_NAME_STRING, title);
        StartVideo();
        var display = SDL_GetPrimaryDisplay();
        var scale = Math.Max(1, SDL_GetDisplayContentScale(display));
        var (bar, top, smallestHeight) = ((int)(TitleBar * scale), (int)SDL_WINDOWPOS_UNDEFINED, SmallestHeight);
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(display, &room))
        {
            scale = Math.Min(scale, Math.Min((float)room.w / width, (float)(room.h - bar) / height));
            // Below the edge of the display nothing could be read at all.
            smallestHeight = Math.Min(smallestHeight, room.h - bar);
            // Undefined is the middle, without the bar. Other systems bring that back onto the display.
            if (OperatingSystem.IsWindows())
                top = room.y + bar + (room.h - bar - (int)(height * scale)) / 2;
        }
        Open(title, WindowMemory.Find(TitleBar) ?? Anywhere((int)(width * scale), (int)(height * scale), top), SDL_WindowFlags.SDL_WINDOW_RESIZABLE);
        remembers = true;
        SDL_SetWindowMinimumSize(window, SmallestWidth, smallestHeight);
    }

    /// <summary>Opens a drawing context that needs no display, for pictures and tests.</summary>
    public static void OpenHidden(int width, int height)
    {
        if (window == null)
        {
            // Elsewhere a hidden window draws, too, and there is nothing else that could.
            if (OperatingSystem.IsLinux())
                SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
            StartVideo();
            Open("", Anywhere(width, height), SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        }
        Resize(width, height);
        Measure();
    }

    /// <summary>Set while a text field is active: only then the system composes texts and shows its keyboard.</summary>
    public static bool TakesText
    {
        get => window != null && SDL_TextInputActive(window);
        set
        {
            if (window != null)
                _ = value ? SDL_StartTextInput(window) : SDL_StopTextInput(window);
        }
    }

    /// <summary>Where the player writes: left, bottom, width and height in device pixels. The system puts its lists of characters beside it.</summary>
    public static Vector4 TextArea
    {
        set
        {
            if (window == null)
                return;
            var density = SDL_GetWindowPixelDensity(window);
            var area = new SDL_Rect
            {
                x = (int)(value.X / density),
                y = (int)((Height - value.Y - value.W) / density),
                w = (int)(value.Z / density),
                h = (int)(value.W / density)
            };
            SDL_SetTextInputArea(window, &area, 0);
        }
    }

    /// <summary>What stands for the program in title bars and lists of windows.</summary>
    public static Sprite Icon
    {
        set
        {
            if (window != null)
                SystemPicture.Make(value, IconSize, IconSize, surface => SDL_SetWindowIcon(window, (SDL_Surface*)surface));
        }
    }

    public static void Minimise()
    {
        if (window != null)
            SDL_MinimizeWindow(window);
    }

    /// <summary>Brings the window back from wherever it is, in front of the others.</summary>
    public static void Raise()
    {
        if (window == null)
            return;
        if (SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
            SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
    }

    /// <summary>Lets the window's place among the others blink until the player looks.</summary>
    public static void AskForAttention()
    {
        if (window != null)
            SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    /// <summary>Changes the size of the picture; it is seen from the next frame on.</summary>
    public static void Resize(int width, int height)
    {
        if (window == null)
        {
            SetSize(width, height);
            return;
        }
        var density = SDL_GetWindowPixelDensity(window);
        var (wide, high) = ((int)MathF.Round(width / density), (int)MathF.Round(height / density));
        // Only the player's hand is held back from making it too small.
        if (SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_RESIZABLE))
            SDL_SetWindowMinimumSize(window, Math.Min(SmallestWidth, wide), Math.Min(SmallestHeight, high));
        SDL_SetWindowSize(window, wide, high);
    }

    /// <summary>The finished picture of this frame: premultiplied, four bytes a pixel, from the top row down.</summary>
    public static byte[] ReadPixels() => WindowPicture.Current.ReadPixels();

    /// <summary>Tells the player in a box of the system, and waits until it is closed. The console learns it too.</summary>
    public static void ShowFatalError(string title, string message)
    {
        Device.Say(Console.Error, $"{title}: {message}");
        // The others break the lines by themselves; here one that is longer than the display would be cut at both ends.
        if (OperatingSystem.IsLinux())
            message = LongLine().Replace(message, "$1\n").TrimEnd();
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, window);
    }

    public static void Close()
    {
        if (window == null)
            return;
        Gpu.Stop();
        Gamepads.Stop();
        MouseCursor.Release();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        DesktopWatch.Stop();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        window = null;
        context = null;
        remembers = false;
    }

    internal static void TakeEvents()
    {
        if (window == null)
            return;
        SDL_Event e;
        while (SDL_PollEvent(&e))
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                    MainLoop.Quit();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                    Pause(true);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                    Pause(false);
                    break;
                case SDL_EventType.SDL_EVENT_NOTIFICATION_ACTION_INVOKED:
                    Notifications.Hear(e.notification);
                    break;
                default:
                    if ((WindowInput.Translate(e, window) ?? Gamepads.Translate(e)) is { } input)
                        Input.Feed(input);
                    break;
            }
        Measure();
        if (remembers)
            WindowMemory.Step(window);
    }

    internal static void Present()
    {
        if (window == null)
            return;
        var wanted = FrameCap < 0;
        if (wanted != verticalSync)
            SDL_GL_SetSwapInterval((verticalSync = wanted) ? 1 : 0);
        SDL_GL_SwapWindow(window);
    }

    static void StartVideo()
    {
        NativeMemory.ReturnLargeBlocks();
        NativeMemory.KeepSmallBlocks();
        // Every picture is painted once, into the atlas. Skia would keep it unpacked as well.
        SkiaSharp.SKGraphics.SetResourceCacheTotalByteLimit(1 << 20);
        // The mouse is no finger, and a finger no mouse. A pen is a mouse alone: as both it would press everything twice.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        // The click that brings somebody back from another window counts.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException(SDL_GetError() ?? "");
    }

    static WindowPlace Anywhere(int width, int height, int top = (int)SDL_WINDOWPOS_UNDEFINED) =>
        new(new((int)SDL_WINDOWPOS_UNDEFINED, top, width, height));

    static void Open(string title, WindowPlace place, SDL_WindowFlags flags)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        flags |= SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        flags |= place.Maximised ? SDL_WindowFlags.SDL_WINDOW_MAXIMIZED : 0;
        flags |= place.FullScreen ? SDL_WindowFlags.SDL_WINDOW_FULLSCREEN : 0;
        var about = SDL_CreateProperties();
        SDL_SetStringProperty(about, SDL_PROP_WINDOW_CREATE_TITLE_STRING, title);
        SDL_SetNumberProperty(about, SDL_PROP_WINDOW_CREATE_X_NUMBER, place.Area.X);
        SDL_SetNumberProperty(about, SDL_PROP_WINDOW_CREATE_Y_NUMBER, place.Area.Y);
        SDL_SetNumberProperty(about, SDL_PROP_WINDOW_CREATE_WIDTH_NUMBER, place.Area.Width);
        SDL_SetNumberProperty(about, SDL_PROP_WINDOW_CREATE_HEIGHT_NUMBER, place.Area.Height);
        SDL_SetNumberProperty(about, SDL_PROP_WINDOW_CREATE_FLAGS_NUMBER, (long)flags);
        window = SDL_CreateWindowWithProperties(about);
        SDL_DestroyProperties(about);
        context = window == null ? null : SDL_GL_CreateContext(window);
        if (context == null)
        {
            var reason = SDL_GetError() ?? "";
            if (window != null)
                SDL_DestroyWindow(window);
            window = null;
            throw new NoDisplayException(OperatingSystem.IsLinux()
                ? $"{reason}; without a graphics driver it takes Mesa: apt-get install libegl1 libgl1-mesa-dri" : reason);
        }
        verticalSync = false;
        DesktopWatch.Start();
        Gpu.Start(function => SDL_GL_GetProcAddress(function));
        Measure();
    }

    static void Measure()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(window, &width, &height) && (width, height) != (Width, Height))
            SetSize(width, height);
        if (SDL_GetWindowDisplayScale(window) is > 0 and var scale)
            Dpi = UsualDpi * scale;
        SDL_Rect safe;
        if (!SDL_GetWindowSafeArea(window, &safe))
            return;
        var density = SDL_GetWindowPixelDensity(window);
        SafeArea = new Vector4(safe.x * density, Height - (safe.y + safe.h) * density, safe.w * density, safe.h * density);
    }

    [GeneratedRegex("(.{1,80})(?:[ \n]|$)")]
    private static partial Regex LongLine();

    static void SetSize(int width, int height)
    {
        (Width, Height) = (width, height);
        SafeArea = new Vector4(0, 0, width, height);
    }
}

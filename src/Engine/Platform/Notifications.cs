using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>Short messages that the system shows beside all windows.</summary>
public static unsafe partial class Notifications
{
    /// <summary>The player has clicked one; its number. The window is in front again.</summary>
    public static event Action<uint>? Clicked;

    /// <summary>Where the system shows none, the window asks for attention in its place.</summary>
    /// <returns>Its number; 0 when the system shows none.</returns>
    public static uint Show(string title, string text, bool hasSound)
    {
        var properties = SDL_CreateProperties();
        SDL_SetStringProperty(properties, "SDL.notification.title"u8, title);
        SDL_SetStringProperty(properties, "SDL.notification.message"u8, text);
        if (!hasSound)
            SDL_SetStringProperty(properties, "SDL.notification.sound"u8, "silent"u8);
        var number = SDL_ShowNotificationWithProperties((uint)properties);
        SDL_DestroyProperties(properties);
        if (number != 0)
            return number;
        Device.Write(LogKind.Log, $"The system shows no notifications ({SDL_GetError()}), so the window asks for attention");
        Window.AskForAttention();
        return 0;
    }

    public static void Remove(uint number) => SDL_RemoveNotification(number);

    internal static void Hear(SDL_NotificationEvent e)
    {
        Window.Raise();
        Clicked?.Invoke(e.which);
    }

    // The library has them, its binding does not.
    [LibraryImport("SDL3")]
    private static partial uint SDL_ShowNotificationWithProperties(uint properties);

    [LibraryImport("SDL3")]
    [return: MarshalAs(UnmanagedType.U1)]
    private static partial bool SDL_RemoveNotification(uint notification);
}

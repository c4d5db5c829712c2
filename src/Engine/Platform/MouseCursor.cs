/*
 * Turns sprites into system cursors through SDL and keeps them in Made, so that showing a sprite
 * again only looks its cursor up. Release destroys them and empties Made; a later Show builds
 * anew.
 */
using SDL;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>How the mouse looks over the window.</summary>
public static unsafe class MouseCursor
{
    const float UsualDpi = 96;

    static readonly Dictionary<Sprite, nint> Made = [];
    static bool hidden;

    /// <summary>Whether it is seen at all.</summary>
    public static bool Hidden
    {
        get => hidden;
        set
        {
            if (hidden == value)
                return;
            hidden = value;
            if (Window.IsOpen)
                _ = value ? SDL_HideCursor() : SDL_ShowCursor();
        }
    }

    /// <summary>It points with its upper left corner. Null for the system's own.</summary>
    public static void Show(Sprite? sprite)
    {
        if (!Window.IsOpen)
            return;
        if (sprite == null)
        {
            SDL_SetCursor(SDL_GetDefaultCursor());
            return;
        }
        if (!Made.ContainsKey(sprite))
        {
            // At 144 dpi the factor is 1.5, so a size of 32 becomes 48; the casts below cut off
            // fractions.
            var size = sprite.Size * (Window.Dpi / UsualDpi);
            SystemPicture.Make(sprite, (int)size.X, (int)size.Y, surface => Made[sprite] = (nint)SDL_CreateColorCursor((SDL_Surface*)surface, 0, 0));
        }
        // Where SDL could make no cursor, Made holds 0: the previous cursor stays, and that sprite
        // isn't tried again before Release.
        if (Made.TryGetValue(sprite, out var cursor) && cursor != 0)
            SDL_SetCursor((SDL_Cursor*)cursor);
    }

    internal static void Release()
    {
        foreach (var cursor in Made.Values)
            SDL_DestroyCursor((SDL_Cursor*)cursor);
        Made.Clear();
        hidden = false;
    }
}

using System.Drawing;
using SDL;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>Lets the window open where the player has left it.</summary>
static unsafe class WindowMemory
{
    /// <summary>In milliseconds. A window that is being maximised is large before the system says why.</summary>
    const int Settling = 500;

    static Rectangle? free;
    static (Rectangle Area, SDL_WindowFlags Flags) last;
    static long changedAt;
    static bool isKept;

    /// <summary>Null at the first start.</summary>
    /// <param name="bar">How high the bar above the window is.</param>
    public static WindowPlace? Find(int bar)
    {
        var place = WindowPlace.Kept is { } kept && FindRooms() is [_, ..] rooms ? kept.On(rooms, bar) : default(WindowPlace?);
        free = place?.Area;
        return place;
    }

    /// <summary>After each frame. What it finds goes to the preferences, which are written soon after each change.</summary>
    public static void Step(SDL_Window* window)
    {
        const SDL_WindowFlags Gone = SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        const SDL_WindowFlags Bound = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        var flags = SDL_GetWindowFlags(window) & (Gone | Bound);
        int x, y, width, height;
        if ((flags & Gone) != 0 || !SDL_GetWindowPosition(window, &x, &y) || !SDL_GetWindowSize(window, &width, &height))
            return;
        var now = (new Rectangle(x, y, width, height), flags);
        if (now != last)
            (last, changedAt, isKept) = (now, Environment.TickCount64, false);
        if (isKept || Environment.TickCount64 - changedAt < Settling)
            return;
        isKept = true;
        if ((flags & Bound) == 0)
            free = last.Area;
        new WindowPlace(free ?? last.Area, flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED), flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN)).Keep();
    }

    // What the displays have for windows, the main one first
    static List<Rectangle> FindRooms()
    {
        var main = SDL_GetPrimaryDisplay();
        using var displays = SDL_GetDisplays();
        List<Rectangle> rooms = [];
        for (var i = 0; i < displays?.Count; i++)
        {
            SDL_Rect room;
            if (SDL_GetDisplayUsableBounds(displays[i], &room))
                rooms.Insert(displays[i] == main ? 0 : rooms.Count, new(room.x, room.y, room.w, room.h));
        }
        return rooms;
    }
}

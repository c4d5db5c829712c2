using SDL;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>The program's one window.</summary>
public static unsafe class Window
{
    static SDL_Window* window;
    static SDL_GLContextState* context;

    public static int Width { get; private set; }
    public static int Height { get; private set; }

    /// <summary>Opens the window with a drawing context. Without a display it throws a <see cref="NoDisplayException"/>.</summary>
    public static void Open(string title, int width, int height)
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException(SDL_GetError() ?? "");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        window = SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE);
        context = window == null ? null : SDL_GL_CreateContext(window);
        if (context == null)
            throw new NoDisplayException(SDL_GetError() ?? "");
        (Width, Height) = (width, height);
    }

    /// <summary>Takes the events that have come in; false once the player has asked to close the window.</summary>
    public static bool TakeEvents()
    {
        SDL_Event e;
        var open = true;
        while (SDL_PollEvent(&e))
            open &= e.Type is not (SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED);
        return open;
    }

    public static void Present() => SDL_GL_SwapWindow(window);

    public static void Close()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}

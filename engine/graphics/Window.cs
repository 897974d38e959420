using SDL;
using static SDL.SDL3;

namespace Toybox;

/// <summary>The program's window.</summary>
public static unsafe class Window
{
    static SDL_Window* window;
    static SDL_GLContextState* context;
    static Colour background;
    static Silk.NET.OpenGL.GL? gl;

    public static bool IsOpen => window is not null;

    internal static void Open(EngineOptions options)
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") ?? "");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartException($"No display was found ({SDL_GetError()}). Start with -headless to run without a window.");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GL_CONTEXT_PROFILE_CORE);
        window = SDL_CreateWindow(options.Title, options.Width, options.Height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE);
        if (window is null) throw new StartException($"The window could not be opened: {SDL_GetError()}");
        context = SDL_GL_CreateContext(window);
        if (context is null) throw new StartException($"The window cannot draw: {SDL_GetError()}");
        SDL_GL_SetSwapInterval(1);
        gl = Silk.NET.OpenGL.GL.GetApi(static name => SDL_GL_GetProcAddress(name));
        background = options.Background;
        Application.CanDraw = true;
    }

    internal static void Update()
    {
        if (window is null) return;
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT: Engine.Quit(); break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: Application.Focused = true; break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: Application.Focused = false; break;
            }
        }
    }

    internal static void Show()
    {
        if (window is null) return;
        gl!.ClearColor(background.R, background.G, background.B, 1);
        gl.Clear(Silk.NET.OpenGL.ClearBufferMask.ColorBufferBit);
        SDL_GL_SwapWindow(window);
    }

    internal static void Reset()
    {
        if (window is null) return;
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
        window = null;
        context = null;
        gl = null;
        background = default;
    }
}

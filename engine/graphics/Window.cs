using SDL;
using static SDL.SDL3;

namespace Toybox;

/// <summary>A size and refresh rate that the display can show.</summary>
public readonly record struct DisplayMode(int Width, int Height, float RefreshRate);

/// <summary>The program's window, or the picture that stands for it when there is no display.</summary>
public static unsafe partial class Window
{
    internal delegate void EventListener(in SDL_Event notice);

    static SDL_Window* window;
    static SDL_GLContextState* context;
    static SDL_Cursor* cursor;
    static bool verticalSync = true, staysAwake = true, offscreen, cursorHidden, cursorConfined, cursorCaptured;

    /// <summary>Hears every event of the one event pump, in order.</summary>
    internal static event EventListener? Events;

    public static bool IsOpen => window is not null;

    /// <summary>Draws pictures that nobody watches being made: they should be complete rather than quick.</summary>
    internal static bool IsOffscreen => offscreen;

    /// <summary>Nobody sees the window: nothing is drawn, the game runs on.</summary>
    public static bool Minimised { get; private set; }

    /// <summary>Skips drawing; for pictures that only show the end of a longer run.</summary>
    public static bool Paused { get; set; }

    /// <summary>Frames wait for the display.</summary>
    public static bool VerticalSync
    {
        get => verticalSync;
        set
        {
            verticalSync = value;
            if (window is not null) SDL_GL_SetSwapInterval(value && !offscreen ? 1 : 0);
        }
    }

    /// <summary>The display does not go dark while nobody touches a thing.</summary>
    public static bool StaysAwake
    {
        get => staysAwake;
        set
        {
            staysAwake = value;
            if (window is null) return;
            if (value) SDL_DisableScreenSaver();
            else SDL_EnableScreenSaver();
        }
    }

    /// <summary>Gives the window and its place in the system's bar a picture.</summary>
    public static void SetIcon(Picture picture)
    {
        if (window is null) return;
        var surface = Surface(picture.Width, picture.Height, Texture.Flip(picture.Pixels, picture.Width));
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>Gives the mouse pointer a picture, with the point that points counted from its upper left; null for the system's own.</summary>
    public static void SetCursor(Texture? picture, int hotX = 0, int hotY = 0)
    {
        if (window is null) return;
        var old = cursor;
        cursor = null;
        if (picture != null)
        {
            var surface = Surface(picture.Width, picture.Height, picture.Upright());
            cursor = SDL_CreateColorCursor(surface, hotX, hotY);
            SDL_DestroySurface(surface);
        }
        SDL_SetCursor(cursor is null ? SDL_GetDefaultCursor() : cursor);
        if (old is not null) SDL_DestroyCursor(old);
    }

    /// <summary>Hides the mouse pointer over the window.</summary>
    public static bool CursorHidden
    {
        get => cursorHidden;
        set
        {
            cursorHidden = value;
            if (window is null) return;
            if (value) SDL_HideCursor();
            else SDL_ShowCursor();
        }
    }

    /// <summary>Keeps the mouse pointer inside the window.</summary>
    public static bool CursorConfined
    {
        get => cursorConfined;
        set
        {
            cursorConfined = value;
            if (window is not null) SDL_SetWindowMouseGrab(window, value);
        }
    }

    /// <summary>Takes the mouse pointer away while the window has the focus: only the mouse's motion counts, and no edge stops it.</summary>
    public static bool CursorCaptured
    {
        get => cursorCaptured;
        set
        {
            cursorCaptured = value;
            if (window is not null) SDL_SetWindowRelativeMouseMode(window, value);
        }
    }

    /// <summary>What the window showed last, or null when nothing draws here.</summary>
    public static Picture? Read() => Painter.Read();

    /// <summary>The handle that text entry and the like belong to.</summary>
    internal static SDL_Window* Handle => window;

    internal static void Open(EngineOptions options)
    {
        offscreen = options.Offscreen;
        if (offscreen) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartException($"No display was found ({SDL_GetError()}). Start with -headless to run without a window.");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        window = SDL_CreateWindow(options.Title, options.Width, options.Height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        context = window is null ? null : SDL_GL_CreateContext(window);
        if (context is null)
            throw new StartException($"The window cannot draw ({SDL_GetError()}). The game needs OpenGL 3.3: install the newest driver of the graphics card.");
        VerticalSync = verticalSync;
        Gpu.Open(Silk.NET.OpenGL.GL.GetApi(static name => SDL_GL_GetProcAddress(name)));
        Painter.Background = options.Background;
        Application.CanDraw = true;
        if (offscreen)
        {
            Resize(options.Width, options.Height);
            return;
        }
        Measure();
        if (Application.Mobile && StandInDevice.Facts.ScreenWidth <= 0 && HasTouchscreen) Set(Desktop.Width, Desktop.Height, true);
        // The system may have taken the size for something else than pixels, or may have no room for it.
        if (width != options.Width || height != options.Height || width > Desktop.Width || height > Desktop.Height) Set(options.Width, options.Height, false);
    }

    internal static void Update()
    {
        if (window is null) return;
        SDL_Event notice;
        while (SDL_PollEvent(&notice))
        {
            switch (notice.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT: Engine.Quit(); break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: Application.Focused = true; break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: Application.Focused = false; break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED: Minimised = true; break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED: Minimised = false; break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: Measure(); break;
                case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED: StandInDevice.PlaceInsets(true); break;
                case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN or SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN: Measure(); break;
                case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED: FoundModes.Clear(); break;
            }
            Events?.Invoke(in notice);
        }
    }

    internal static void Show()
    {
        if (window is null) return;
        if (!Minimised && !Paused)
        {
            Painter.Draw();
            SDL_GL_SwapWindow(window);
        }
        DebugDraw.Age();
    }

    static SDL_Surface* Surface(int wide, int high, byte[] upright)
    {
        fixed (byte* pixels = upright)
        {
            var borrowed = SDL_CreateSurfaceFrom(wide, high, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels, wide * 4);
            var surface = SDL_DuplicateSurface(borrowed);
            SDL_DestroySurface(borrowed);
            return surface;
        }
    }

    internal static void Reset()
    {
        Gpu.Reset();
        if (cursor is not null) SDL_DestroyCursor(cursor);
        if (context is not null) SDL_GL_DestroyContext(context);
        if (window is not null)
        {
            SDL_DestroyWindow(window);
            SDL_Quit();
        }
        window = null;
        context = null;
        cursor = null;
        verticalSync = staysAwake = true;
        offscreen = cursorHidden = cursorConfined = cursorCaptured = Minimised = Paused = false;
        ResetSize();
        Events = null;
    }
}

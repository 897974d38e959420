using SDL;
using static SDL.SDL3;

namespace Toybox;

/// <summary>A display mode: a size and a refresh rate.</summary>
public readonly record struct DisplayMode(int Width, int Height, float RefreshRate);

/// <summary>The program's window, or a picture in memory when there is no display.</summary>
public static unsafe partial class Window
{
    internal delegate void EventListener(in SDL_Event notice);

    static SDL_Window* window;
    static SDL_GLContextState* context;
    static SDL_Cursor* cursor;
    static bool verticalSync = true, staysAwake = true, offscreen, cursorHidden, cursorConfined, cursorCaptured;

    /// <summary>Raised for every event of the window system, in order.</summary>
    internal static event EventListener? Events;

    public static bool IsOpen => window is not null;

    /// <summary>Whether pictures are drawn without a display, for files and tests: they should be complete rather than quick.</summary>
    internal static bool IsOffscreen => offscreen;

    /// <summary>Whether the window is minimised. Then nothing is drawn; the game runs on.</summary>
    public static bool Minimised { get; private set; }

    /// <summary>Whether drawing is skipped, for pictures that only show the end of a longer run.</summary>
    public static bool Paused { get; set; }

    /// <summary>Whether frames wait for the display's refresh.</summary>
    public static bool VerticalSync
    {
        get => verticalSync;
        set
        {
            verticalSync = value;
            if (window is not null) SDL_GL_SetSwapInterval(value && !offscreen ? 1 : 0);
        }
    }

    /// <summary>Whether the display stays on while there is no input.</summary>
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

    /// <summary>Sets the icon of the window and its button on the task bar.</summary>
    public static void SetIcon(Picture picture)
    {
        if (window is null) return;
        var surface = Surface(picture.Width, picture.Height, Texture.Flip(picture.Pixels, picture.Width));
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>Sets the picture of the mouse pointer, with its hot spot counted from the upper left; null for the system's own.</summary>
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

    /// <summary>Whether the mouse pointer is hidden over the window.</summary>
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

    /// <summary>Whether the mouse pointer is kept inside the window.</summary>
    public static bool CursorConfined
    {
        get => cursorConfined;
        set
        {
            cursorConfined = value;
            if (window is not null) SDL_SetWindowMouseGrab(window, value);
        }
    }

    /// <summary>
    /// Whether the mouse is captured: while the window has the focus there is no pointer, only motion, which no edge stops.
    /// </summary>
    public static bool CursorCaptured
    {
        get => cursorCaptured;
        set
        {
            cursorCaptured = value;
            if (window is not null) SDL_SetWindowRelativeMouseMode(window, value);
        }
    }

    /// <summary>The last picture on the window; null when nothing can draw.</summary>
    public static Picture? Read() => Painter.Read();

    /// <summary>The native window, for text entry and the like.</summary>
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
        // The system may have read the size in units other than pixels, or may have no room for it.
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

using SDL;
using static SDL.SDL3;

namespace Toybox;

// The size and mode of the window, and where the picture lies in it.
public static unsafe partial class Window
{
    [KeptOnReset("never changes")]
    static readonly (int Width, int Height)[] CommonSizes =
        [(1024, 768), (1280, 720), (1280, 800), (1366, 768), (1440, 900), (1600, 900), (1920, 1080), (1920, 1200), (2560, 1440), (3840, 2160)];

    static readonly List<DisplayMode> FoundModes = [];

    static (int Width, int Height, bool Fullscreen) requested;
    static DisplayMode? pretendedDisplay;
    static int width = 1280, height = 720, outerWidth, outerHeight;

    /// <summary>Raised when the size of the picture has changed.</summary>
    public static event Action? Resized;

    /// <summary>The size of the picture in pixels, also without a window. In full screen it is scaled to the display.</summary>
    public static int Width => width;
    public static int Height => height;

    /// <summary>Whether the window covers the whole display without a border.</summary>
    public static bool Fullscreen { get; private set; }

    /// <summary>Whether the player's settings decide the size. Tools and tests keep the one that they were given.</summary>
    public static bool FollowsSettings { get; private set; }

    /// <summary>The present mode of the window's display; the window's own size when there is no display.</summary>
    public static DisplayMode Desktop
    {
        get
        {
            var mode = OnDisplay ? SDL_GetDesktopDisplayMode(SDL_GetDisplayForWindow(window)) : null;
            return mode is not null ? Read(mode) : pretendedDisplay ?? new DisplayMode(width, height, 60);
        }
    }

    /// <summary>The display's modes and the common sizes that fit on it, each once, the smallest first.</summary>
    public static IReadOnlyList<DisplayMode> Modes
    {
        get
        {
            if (FoundModes.Count > 0) return FoundModes;
            var desktop = Desktop;
            List<DisplayMode> found = [desktop, .. CommonSizes.Select(size => desktop with { Width = size.Width, Height = size.Height })];
            using var modes = OnDisplay ? SDL_GetFullscreenDisplayModes(SDL_GetDisplayForWindow(window)) : null;
            for (var i = 0; modes is not null && i < modes.Count; i++)
            {
                var mode = modes[i];
                found.Add(Read(&mode));
            }
            FoundModes.AddRange(found.Distinct().Where(mode => mode.Width <= desktop.Width && mode.Height <= desktop.Height)
                .OrderBy(static mode => (mode.Width, mode.Height)));
            return FoundModes;
        }
    }

    /// <summary>
    /// The pixels of the window that the picture covers: all, except for the bars of a full screen with another aspect ratio.
    /// </summary>
    internal static Rect Frame
    {
        get
        {
            var picture = new Vector2(width, height);
            var outer = Outer;
            if (!OnDisplay || !Fullscreen) return new Rect(Vector2.Zero, picture);
            var size = Vector2.Round(picture * Math.Min(outer.X / picture.X, outer.Y / picture.Y));
            return new Rect(Vector2.Truncate((outer - size) / 2), size);
        }
    }

    static Vector2 Outer => OnDisplay ? new Vector2(outerWidth, outerHeight) : new Vector2(width, height);

    /// <summary>The part of the picture that no notch or round corner covers; null when that is all of it.</summary>
    internal static Rect? SafeArea
    {
        get
        {
            SDL_Rect part;
            if (!OnDisplay || !SDL_GetWindowSafeArea(window, &part)) return null;
            var (upperLeft, lowerRight) = (InPicture(part.x, part.y), InPicture(part.x + part.w, part.y + part.h));
            var (low, high) = (Vector2.Max(Vector2.Round(upperLeft with { Y = lowerRight.Y }), Vector2.Zero),
                Vector2.Min(Vector2.Round(lowerRight with { Y = upperLeft.Y }), new Vector2(width, height)));
            return low == Vector2.Zero && high == new Vector2(width, height) ? null : new Rect(low, high - low);
        }
    }

    /// <summary>Whether the system has a touchscreen.</summary>
    static bool HasTouchscreen
    {
        get
        {
            using var found = SDL_GetTouchDevices();
            for (var i = 0; found is not null && i < found.Count; i++)
                if (SDL_GetTouchDeviceType(found[i]) == SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT) return true;
            return false;
        }
    }

    static bool OnDisplay => window is not null && !offscreen;

    /// <summary>Changes the size and mode of the window. Sizes are clamped between 320 x 180 and the room on the display.</summary>
    /// <remarks>Asking for the same again does nothing, so that a window that the player has resized stays so.</remarks>
    public static void Set(int wantedWidth, int wantedHeight, bool fullscreen)
    {
        if (requested == (wantedWidth, wantedHeight, fullscreen)) return;
        requested = (wantedWidth, wantedHeight, fullscreen);
        var (fitWidth, fitHeight) = Fitted(wantedWidth, wantedHeight);
        if (!OnDisplay)
        {
            Fullscreen = fullscreen;
            Resize(fitWidth, fitHeight);
            return;
        }
        SDL_SetWindowFullscreen(window, fullscreen);
        SDL_SyncWindow(window);
        Measure();
        if (!Fullscreen) SetWindowed(fitWidth, fitHeight);
        if ((fitWidth, fitHeight, fullscreen) != (width, height, Fullscreen))
            Log.Warning($"The system gave {Describe(width, height, Fullscreen)} in place of {Describe(fitWidth, fitHeight, fullscreen)}.");

        static string Describe(int wide, int high, bool full) => $"{(full ? "a full screen" : "a window")} of {wide} x {high}";
    }

    /// <summary>Converts a point of the window, from 0 to 1 across it and down from its top, to pixels of the picture.</summary>
    internal static Vector2 InPicture(Vector2 share) => FromPixels(share * Outer);

    /// <summary>
    /// Converts a point in the window's own units, which are larger than pixels on some displays, to pixels of the picture.
    /// </summary>
    internal static Vector2 InPicture(float x, float y) => FromPixels(new Vector2(x, y) * SDL_GetWindowPixelDensity(window));

    internal static void Begin(EngineOptions options)
    {
        (FollowsSettings, pretendedDisplay) = (options.FollowsSettings, options.Display);
        if (Application.Mobile) Resize(options.Width, options.Height);
    }

    static Vector2 FromPixels(Vector2 fromTop) =>
        (fromTop with { Y = Outer.Y - fromTop.Y } - Frame.Min) * (new Vector2(width, height) / Frame.Size);

    static (int Width, int Height) Fitted(int wide, int high)
    {
        var most = OnDisplay ? Desktop : pretendedDisplay ?? new DisplayMode(16384, 16384, 60);
        return (Math.Clamp(wide, Math.Min(320, most.Width), most.Width), Math.Clamp(high, Math.Min(180, most.Height), most.Height));
    }

    static void SetWindowed(int wide, int high)
    {
        SDL_SetWindowFullscreen(window, false);
        SDL_SyncWindow(window);
        var density = Math.Max(SDL_GetWindowPixelDensity(window), 0.1f);
        wide = (int)MathF.Round(wide / density);
        high = (int)MathF.Round(high / density);
        var (x, y) = ((int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &room))
        {
            // The title bar stays in view, or the window would look like a full screen that cannot be moved.
            int top, left, bottom, right;
            SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
            var (mostWide, mostHigh) = (room.w - left - right, room.h - top - bottom);
            (wide, high) = (Math.Min(wide, mostWide), Math.Min(high, mostHigh));
            (x, y) = (room.x + left + (mostWide - wide) / 2, room.y + top + (mostHigh - high) / 2);
        }
        SDL_SetWindowSize(window, wide, high);
        SDL_SetWindowPosition(window, x, y);
        SDL_SyncWindow(window);
        Measure();
    }

    static void Measure()
    {
        int wide, high;
        if (offscreen || !SDL_GetWindowSizeInPixels(window, &wide, &high) || wide <= 0 || high <= 0) return;
        (outerWidth, outerHeight) = (wide, high);
        // Without a window manager the flag only says what was asked for.
        Fullscreen = SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) && wide >= Desktop.Width * 0.99f;
        if (Fullscreen && requested.Fullscreen) (wide, high) = Fitted(requested.Width, requested.Height);
        Resize(wide, high);
    }

    static void Resize(int toWidth, int toHeight)
    {
        if (toWidth == width && toHeight == height) return;
        (width, height) = (toWidth, toHeight);
        StandInDevice.PlaceInsets();
        SafeCall.Raise(Resized);
    }

    static DisplayMode Read(SDL_DisplayMode* mode) =>
        new((int)MathF.Round(mode->w * mode->pixel_density), (int)MathF.Round(mode->h * mode->pixel_density), mode->refresh_rate);

    static void ResetSize()
    {
        width = 1280;
        height = 720;
        outerWidth = 0;
        outerHeight = 0;
        requested = default;
        pretendedDisplay = null;
        Fullscreen = false;
        FollowsSettings = false;
        Resized = null;
        FoundModes.Clear();
    }
}

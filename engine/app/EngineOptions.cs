namespace Toybox;

/// <summary>The settings with which the engine starts.</summary>
public sealed record EngineOptions
{
    /// <summary>The name in the window's title and of the user's folder.</summary>
    public string Title { get; init; } = "Toybox";

    /// <summary>The process arguments. The engine takes -headless, -dev, -mobile and -userfolder PATH; the game reads the rest.</summary>
    public string[] Arguments { get; init; } = [];

    /// <summary>Opens no window, whatever the arguments say.</summary>
    public bool Headless { get; init; }

    /// <summary>Draws as in a window, but without any display.</summary>
    public bool Offscreen { get; init; }

    /// <summary>
    /// The seconds that <see cref="Engine.Run"/> counts for each frame, which then run as fast as they can. Null for real time.
    /// </summary>
    public double? FrameLength { get; init; }

    /// <summary>The width of the window, unless a size was saved.</summary>
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>Whether the player's settings may change the window's size and mode.</summary>
    public bool FollowsSettings { get; init; }

    /// <summary>The display mode to report where there is no display.</summary>
    public DisplayMode? Display { get; init; }

    /// <summary>The colour of the empty window.</summary>
    public Colour Background { get; init; } = new(0.98f, 0.72f, 0.45f);

    /// <summary>
    /// Hooks that run first, and again in <see cref="Engine.Reset"/>: they reset the game's static state and set the log filter.
    /// </summary>
    public Action[] StaticResets { get; init; } = [];

    /// <summary>Hooks that run before the first scene, in this order.</summary>
    public Action[] BeforeFirstScene { get; init; } = [];

    /// <summary>Hooks that run after the first scene has been reported as loaded, in this order.</summary>
    public Action[] AfterFirstScene { get; init; } = [];

    /// <summary>The key of the first scene; null for the first registered one, if there is any.</summary>
    public string? FirstScene { get; init; }
}

namespace Toybox;

/// <summary>What the engine must know to start.</summary>
public sealed record EngineOptions
{
    /// <summary>The name in the window's title and of the user's folder.</summary>
    public string Title { get; init; } = "Toybox";

    /// <summary>The process arguments. The engine takes -headless, -dev, -mobile and -userfolder PATH; the game reads the rest.</summary>
    public string[] Arguments { get; init; } = [];

    /// <summary>No window, whatever the arguments say.</summary>
    public bool Headless { get; init; }

    /// <summary>Draws as in a window, but without any display.</summary>
    public bool Offscreen { get; init; }

    /// <summary>With it <see cref="Engine.Run"/> counts so many seconds for each frame, and runs them as fast as it can.</summary>
    public double? FrameLength { get; init; }

    /// <summary>The size of the window; a saved one takes its place.</summary>
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>The player's settings may change size and kind of the window.</summary>
    public bool FollowsSettings { get; init; }

    /// <summary>What stands for the display where there is none.</summary>
    public DisplayMode? Display { get; init; }

    /// <summary>The colour of the empty window.</summary>
    public Colour Background { get; init; } = new(0.98f, 0.72f, 0.45f);

    /// <summary>First hooks: every class puts its static state back, the log filter is set. <see cref="Engine.Reset"/> runs them too.</summary>
    public Action[] StaticResets { get; init; } = [];

    /// <summary>Hooks that run before the first scene, in this order.</summary>
    public Action[] BeforeFirstScene { get; init; } = [];

    /// <summary>Hooks that run after the first scene has been reported as loaded, in this order.</summary>
    public Action[] AfterFirstScene { get; init; } = [];

    /// <summary>The key of the first scene; null for the first registered one, if there is any.</summary>
    public string? FirstScene { get; init; }
}

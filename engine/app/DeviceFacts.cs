namespace Toybox;

/// <summary>What the program is told about the phone or headset that it shall behave as on.</summary>
/// <remarks>A member that is left out is as on this machine, or as on a phone at rest.</remarks>
public sealed record DeviceFacts
{
    /// <summary>The size of the screen in pixels; 0 leaves it to the start.</summary>
    public int ScreenWidth { get; init; }
    public int ScreenHeight { get; init; }

    /// <summary>What a notch or round corners cover; null for what the system says.</summary>
    public ScreenInsets? Insets { get; init; }

    /// <summary>The name and the maker of the graphics chip.</summary>
    public string? Chip { get; init; }
    public string? ChipMaker { get; init; }

    /// <summary>In megabytes; 0 when the system does not tell.</summary>
    public int? Memory { get; init; }

    /// <summary>The number of the system's programming interface.</summary>
    public int SystemLevel { get; init; } = 33;

    /// <summary>From 0, cool, to 6, about to switch off. Any other number is a sensor that fails.</summary>
    public int ThermalStatus { get; init; }

    /// <summary>How much of the heat that it can bear the device will have reached in ten seconds: 1 is where it slows itself down.</summary>
    public float Headroom { get; init; } = 0.3f;

    /// <summary>In degrees Celsius; not a number when the battery does not tell.</summary>
    public float BatteryTemperature { get; init; } = 28;

    public bool Vulkan { get; init; }

    /// <summary>What a headset's runtime finds; null for the usual set where a headset is asked for.</summary>
    public HeadsetDevice[]? Headsets { get; init; }
}

/// <summary>Widths in pixels at the four sides of the screen.</summary>
public readonly record struct ScreenInsets(int Left, int Right, int Top, int Bottom);

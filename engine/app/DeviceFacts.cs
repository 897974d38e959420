namespace Toybox;

/// <summary>The properties of a simulated phone or headset.</summary>
/// <remarks>A member that is left out has the value of this machine, or that of a phone at rest.</remarks>
public sealed record DeviceFacts
{
    /// <summary>The width of the screen in pixels; 0 for the size with which the program starts.</summary>
    public int ScreenWidth { get; init; }
    public int ScreenHeight { get; init; }

    /// <summary>The margins that a notch or round corners cover; null for those that the system reports.</summary>
    public ScreenInsets? Insets { get; init; }

    /// <summary>The name of the graphics chip; null for this machine's.</summary>
    public string? Chip { get; init; }
    public string? ChipMaker { get; init; }

    /// <summary>The memory in megabytes; 0 when unknown.</summary>
    public int? Memory { get; init; }

    /// <summary>The API level of the phone's system.</summary>
    public int SystemLevel { get; init; } = 33;

    /// <summary>The thermal status from 0 (cool) to 6 (about to shut down). Any other number simulates a failing sensor.</summary>
    public int ThermalStatus { get; init; }

    /// <summary>The thermal headroom forecast for ten seconds ahead: at 1 the device throttles itself.</summary>
    public float Headroom { get; init; } = 0.3f;

    /// <summary>The battery's temperature in degrees Celsius; NaN when unknown.</summary>
    public float BatteryTemperature { get; init; } = 28;

    public bool Vulkan { get; init; }

    /// <summary>The devices that a headset's runtime reports; null for the usual set when the program runs for a headset.</summary>
    public HeadsetDevice[]? Headsets { get; init; }
}

/// <summary>Widths in pixels at the four sides of the screen.</summary>
public readonly record struct ScreenInsets(int Left, int Right, int Top, int Bottom);

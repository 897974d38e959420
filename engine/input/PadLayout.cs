namespace Toybox;

/// <summary>Tells which of the numbered axes of a phone's pad are its triggers.</summary>
/// <param name="DisplayName">The name for players; null for the name that the pad reports.</param>
public sealed record PadLayout(string Name, string? DisplayName, int LeftTrigger, int RightTrigger)
{
    static readonly List<(PadLayout Layout, Predicate<DeviceDescription> Matches)> registered = [];

    [KeptOnReset("never changes")]
    static readonly PadLayout usual = new("AndroidGamepadWithDpadButtons", null, LeftTrigger: 23, RightTrigger: 22);

    /// <summary>Registers a layout for the pads that match a condition. The first one that matches applies.</summary>
    public static void Register(PadLayout layout, Predicate<DeviceDescription> matches) => registered.Add((layout, matches));

    internal static PadLayout Of(DeviceDescription description) => registered.Find(entry => entry.Matches(description)).Layout ?? usual;

    internal static void Reset() => registered.Clear();
}

namespace Toybox;

/// <summary>What the system knows about a device. Serial number and port are empty when it does not tell them.</summary>
public sealed record DeviceDescription
{
    /// <summary>Who brought the device: "SDL", or empty for a device made by code.</summary>
    public string Interface { get; init; } = "";
    public string Product { get; init; } = "";
    public string Maker { get; init; } = "";
    public string Class { get; init; } = "";
    public string Capabilities { get; init; } = "";
    public string Serial { get; init; } = "";
    public string Port { get; init; } = "";

    /// <summary>Whether both are of one model.</summary>
    internal bool SameModel(DeviceDescription other) => (this with { Serial = "", Port = "" }) == (other with { Serial = "", Port = "" });
}

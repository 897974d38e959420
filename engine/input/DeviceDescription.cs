namespace Toybox;

/// <summary>The system's description of a device. Serial number and port are empty when unknown.</summary>
public sealed record DeviceDescription
{
    /// <summary>The source of the device: "SDL", or empty for a device made in code.</summary>
    public string Interface { get; init; } = "";
    public string Product { get; init; } = "";
    public string Maker { get; init; } = "";
    public string Class { get; init; } = "";
    public string Capabilities { get; init; } = "";
    public string Serial { get; init; } = "";
    public string Port { get; init; } = "";

    /// <summary>Whether both descriptions are of the same model.</summary>
    internal bool SameModel(DeviceDescription other) => (this with { Serial = "", Port = "" }) == (other with { Serial = "", Port = "" });
}

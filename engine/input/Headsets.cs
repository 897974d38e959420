namespace Toybox;

/// <summary>A device of a headset's runtime: the headset itself, or a tracker that watches it.</summary>
public sealed record HeadsetDevice(string Name, string Manufacturer, bool HeadMounted);

/// <summary>What a driver for headsets must tell.</summary>
public interface IHeadsetRuntime
{
    IReadOnlyList<HeadsetDevice> Devices { get; }

    /// <summary>Where the head is, seen from the centre of the tracked space.</summary>
    (Vector3 Position, Quaternion Rotation) Head { get; }

    /// <summary>Makes the head's present pose the centre.</summary>
    void Recentre();
}

/// <summary>Head-mounted displays. Without a runtime there is no device, and the head rests at the centre.</summary>
public static class Headsets
{
    public static IHeadsetRuntime? Runtime { get; set; }

    public static IReadOnlyList<HeadsetDevice> Devices => Runtime?.Devices ?? [];

    public static void Recentre() => Runtime?.Recentre();

    /// <summary>Gives an eye the head's pose, below the rig that is its parent.</summary>
    public static void Track(Transform eye)
    {
        if (Runtime is not null) (eye.LocalPosition, eye.LocalRotation) = Runtime.Head;
    }

    internal static void Reset() => Runtime = null;
}

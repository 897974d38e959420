namespace Toybox;

/// <summary>A device of a headset's runtime: the headset itself, or a tracker that watches it.</summary>
public sealed record HeadsetDevice(string Name, string Manufacturer, bool HeadMounted);

/// <summary>What a driver for headsets must tell.</summary>
public interface IHeadsetRuntime
{
    IReadOnlyList<HeadsetDevice> Devices { get; }

    /// <summary>Where the head is, seen from the centre of the tracked space.</summary>
    (Vector3 Position, Quaternion Rotation) Head { get; }

    /// <summary>The vertical angle of view of an eye, in degrees.</summary>
    float FieldOfView => 60;

    /// <summary>Makes the head's present pose the centre.</summary>
    void Recentre();

    /// <summary>Asks the wearer to look somewhere, seen from the centre. Only a stand-in can obey.</summary>
    void LookAlong(Quaternion gaze) { }

    /// <summary>Runs once a frame, after the input devices.</summary>
    void Update() { }
}

/// <summary>Head-mounted displays. Without a runtime there is no device, and the head rests at the centre.</summary>
public static class Headsets
{
    /// <summary>A device has come or gone.</summary>
    public static event Action? DevicesChanged;

    public static IHeadsetRuntime? Runtime { get; set; }

    public static IReadOnlyList<HeadsetDevice> Devices => Runtime?.Devices ?? [];

    /// <summary>The vertical angle of view of an eye, in degrees.</summary>
    public static float FieldOfView => Runtime?.FieldOfView ?? 60;

    public static void Recentre() => Runtime?.Recentre();
    public static void LookAlong(Quaternion gaze) => Runtime?.LookAlong(gaze);

    /// <summary>Gives an eye the head's pose, below the rig that is its parent.</summary>
    public static void Track(Transform eye)
    {
        if (Runtime is not null) (eye.LocalPosition, eye.LocalRotation) = Runtime.Head;
    }

    /// <summary>For the runtime: its list of devices is another one now.</summary>
    public static void TellDevicesChanged() => Guard.Raise(DevicesChanged);

    internal static void Reset()
    {
        Runtime = null;
        DevicesChanged = null;
    }
}

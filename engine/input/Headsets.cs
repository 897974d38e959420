namespace Toybox;

/// <summary>A device of a headset's runtime: the headset itself, or a tracker that observes it.</summary>
public sealed record HeadsetDevice(string Name, string Manufacturer, bool HeadMounted);

/// <summary>The driver of a headset.</summary>
public interface IHeadsetRuntime
{
    IReadOnlyList<HeadsetDevice> Devices { get; }

    /// <summary>The pose of the head, relative to the centre of the tracked space.</summary>
    (Vector3 Position, Quaternion Rotation) Head { get; }

    /// <summary>The vertical field of view of an eye, in degrees.</summary>
    float FieldOfView => 60;

    /// <summary>Makes the head's present pose the centre.</summary>
    void Recentre();

    /// <summary>Turns the head to a direction, relative to the centre. Only a simulated headset can do that.</summary>
    void LookAlong(Quaternion gaze) { }

    /// <summary>Runs once a frame, after the input devices.</summary>
    void Update() { }
}

/// <summary>Head-mounted displays. Without a runtime there is no device, and the head rests at the centre.</summary>
public static class Headsets
{
    /// <summary>Raised when a device has been added or removed.</summary>
    public static event Action? DevicesChanged;

    public static IHeadsetRuntime? Runtime { get; set; }

    public static IReadOnlyList<HeadsetDevice> Devices => Runtime?.Devices ?? [];

    /// <summary>The vertical field of view of an eye, in degrees.</summary>
    public static float FieldOfView => Runtime?.FieldOfView ?? 60;

    public static void Recentre() => Runtime?.Recentre();
    public static void LookAlong(Quaternion gaze) => Runtime?.LookAlong(gaze);

    /// <summary>Gives a camera the head's pose, below the rig that is its parent.</summary>
    public static void Track(Transform eye)
    {
        if (Runtime is not null) (eye.LocalPosition, eye.LocalRotation) = Runtime.Head;
    }

    /// <summary>To be called by the runtime when its list of devices has changed.</summary>
    public static void TellDevicesChanged() => SafeCall.Raise(DevicesChanged);

    internal static void Reset()
    {
        Runtime = null;
        DevicesChanged = null;
    }
}

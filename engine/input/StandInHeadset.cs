namespace Toybox;

/// <summary>A simulated headset: the window shows one eye, and the mouse turns the head.</summary>
public sealed class StandInHeadset : IHeadsetRuntime
{
    /// <summary>The furthest that the head tilts up and down, in degrees.</summary>
    const float Steepest = 80;

    const float DegreesPerPixel = 0.08f;

    static readonly HeadsetDevice[] usual = [new("Stand-in headset", "Toybox", true), new("Stand-in tracker", "Toybox", false)];

    float pitch, yaw, forward;

    public StandInHeadset()
    {
        StandInDevice.Changed += Headsets.TellDevicesChanged;
        Window.CursorCaptured = true;
    }

    public IReadOnlyList<HeadsetDevice> Devices => StandInDevice.Facts.Headsets ?? usual;

    public (Vector3 Position, Quaternion Rotation) Head => (Vector3.Zero, Maths.FromEuler(pitch, yaw - forward, 0));

    // The window is much smaller than an eye's view, so it shows the middle of it.
    public float FieldOfView => 40;

    public void Recentre() => forward = yaw;

    public void LookAlong(Quaternion gaze)
    {
        var angles = Maths.ToEuler(gaze);
        (pitch, yaw) = (Math.Clamp(MathF.IEEERemainder(angles.X, 360), -Steepest, Steepest), angles.Y + forward);
    }

    public void Update()
    {
        if (InputDevices.Mouse is not { } mouse) return;
        yaw += mouse.Motion.X * DegreesPerPixel;
        pitch = Math.Clamp(pitch - mouse.Motion.Y * DegreesPerPixel, -Steepest, Steepest);
    }
}

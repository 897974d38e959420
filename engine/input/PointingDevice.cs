namespace Toybox;

/// <summary>The base of devices that point at the picture.</summary>
public abstract class PointingDevice : InputDevice
{
    protected PointingDevice(string name, string layout) : base(name, layout) { }
}

namespace Toybox;

/// <summary>A device that points at the picture.</summary>
public abstract class PointingDevice : InputDevice
{
    protected PointingDevice(string name, string layout) : base(name, layout) { }
}

namespace Toybox;

/// <summary>A device that points at the picture.</summary>
public abstract class Pointer : InputDevice
{
    protected Pointer(string name, string layout) : base(name, layout) { }
}

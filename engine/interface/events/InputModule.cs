namespace Toybox;

/// <summary>
/// The base of components that turn devices into interface events. An event system runs one of the modules on its object at a time.
/// </summary>
public abstract class InputModule : Component
{
    /// <summary>The event system on the same object, or the current one.</summary>
    public EventSystem? System => Get<EventSystem>() is { } own ? own : EventSystem.Current;

    /// <summary>Whether the module works on this system.</summary>
    public virtual bool Supported => true;

    /// <summary>Called when the event system starts to use the module.</summary>
    public virtual void Activate() { }

    /// <summary>Called when the event system stops using the module.</summary>
    public virtual void Deactivate() { }

    /// <summary>Runs once a frame, even while another module is in use.</summary>
    public virtual void Update() { }

    /// <summary>Sends the events of this frame, before the components' frame callbacks.</summary>
    public abstract void Process();
}

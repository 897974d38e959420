namespace Toybox;

/// <summary>Turns devices into events. It sits on the object of an event system, which lets one module work at a time.</summary>
public abstract class InputModule : Component
{
    /// <summary>The event system on the same object, or the current one.</summary>
    public EventSystem? System => Get<EventSystem>() is { } own ? own : EventSystem.Current;

    /// <summary>Whether the module can work here.</summary>
    public virtual bool Supported => true;

    /// <summary>The module's turn begins.</summary>
    public virtual void Activate() { }

    /// <summary>The module's turn ends.</summary>
    public virtual void Deactivate() { }

    /// <summary>Runs once a frame, also when another module works.</summary>
    public virtual void Update() { }

    /// <summary>Sends the events of this frame, before the components' frame callbacks.</summary>
    public abstract void Process();
}

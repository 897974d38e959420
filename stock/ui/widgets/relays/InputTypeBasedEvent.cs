using KZ.Input;

namespace KZ.UI.Widgets;

/// <summary>Raises one event when the last input came from a gamepad, and another when it came from anything else.</summary>
public sealed class InputTypeBasedEvent : Component
{
    public readonly Bindable IfController = new(), IfOther = new();

    public void Trigger()
    {
        if (EngineInputSystemManager.Instance.GetLastDetectedInputDevice() is { } device) (device is Gamepad ? IfController : IfOther).Raise();
    }
}

using KZ.Networking.Router;

namespace KZ.Networking.Utils;

/// <summary>Binds one key of a router to a list of calls, on the server and on clients. On a host it fires twice.</summary>
public sealed class RoutedEventListener : Component
{
    public EventRouter? _eventRouter;
    public int _triggerKey;
    public readonly Bindable OnTrigger = new();

    public void Trigger() => OnTrigger.Raise();

    protected override void OnCreated()
    {
        if (_eventRouter == null) return;
        _eventRouter.AddServerTrigger(_triggerKey, Trigger);
        _eventRouter.AddClientTrigger(_triggerKey, Trigger);
    }

    protected override void OnDestroyed()
    {
        if (_eventRouter == null) return;
        _eventRouter.RemoveServerTrigger(_triggerKey, Trigger);
        _eventRouter.RemoveClientTrigger(_triggerKey, Trigger);
    }
}

namespace KZ.Game.Objective;

/// <summary>Forwards the trigger events of this object to objective parts elsewhere.</summary>
public sealed class ObjectiveTriggerPass : Component
{
    public ObjectivePartTrigger? _passOn;
    public ObjectivePartInArea? _exitOn;

    protected override void OnEnabled() => Enabled = _passOn != null;
    protected override void OnTriggerEntered(Collider other) => _passOn.Live()?.Enter(other);
    protected override void OnTriggerExited(Collider other) => _exitOn.Live()?.Exit(other);
}

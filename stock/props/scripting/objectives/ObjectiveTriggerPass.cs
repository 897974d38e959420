namespace KZ.Game.Objective;

/// <summary>Lets the trigger on this object stand in for that of a part elsewhere.</summary>
public sealed class ObjectiveTriggerPass : Component
{
    public ObjectivePartTrigger? _passOn;
    public ObjectivePartInArea? _exitOn;

    protected override void OnEnabled() => Enabled = _passOn != null;
    protected override void OnTriggerEntered(Collider other) => _passOn.Live()?.Enter(other);
    protected override void OnTriggerExited(Collider other) => _exitOn.Live()?.Exit(other);
}

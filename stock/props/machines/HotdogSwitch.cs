/// <summary>A trigger that takes a <see cref="HotdogMotor"/> back to its weakest kick.</summary>
public sealed class HotdogSwitch : Component
{
    public HotdogMotor targetScript = null!;

    protected override void OnTriggerEntered(Collider other) => targetScript.currentForce = 0;
}

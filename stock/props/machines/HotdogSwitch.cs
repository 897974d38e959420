/// <summary>Trigger that resets a <see cref="HotdogMotor"/> to its weakest push.</summary>
public sealed class HotdogSwitch : Component
{
    public HotdogMotor targetScript = null!;

    protected override void OnTriggerEntered(Collider other) => targetScript.currentForce = 0;
}

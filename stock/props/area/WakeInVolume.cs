/// <summary>Trigger that turns every kinematic body that enters into a dynamic one.</summary>
public sealed class WakeInVolume : Component
{
    protected override void OnTriggerEntered(Collider other)
    {
        if (other.Body.Live() is { Kinematic: true } body) body.Kinematic = false;
    }
}

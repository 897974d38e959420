/// <summary>A trigger that lets go of every kinematic body that enters it.</summary>
public sealed class WakeInVolume : Component
{
    protected override void OnTriggerEntered(Collider other)
    {
        if (other.Body.Live() is { Kinematic: true } body) body.Kinematic = false;
    }
}

/// <summary>Reference to a crane's body, without behaviour.</summary>
public sealed class CraneStabilityHack : Component
{
    public Body? crane;

    protected override void OnTriggerEntered(Collider other) { }
}

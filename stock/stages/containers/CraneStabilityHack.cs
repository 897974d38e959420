/// <summary>Names a crane's body. It has no behaviour.</summary>
public sealed class CraneStabilityHack : Component
{
    public Body? crane;

    protected override void OnTriggerEntered(Collider other) { }
}

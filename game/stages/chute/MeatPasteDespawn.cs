/// <summary>Trigger that returns a <see cref="MeatPaste"/> to its pool when one of its pieces enters.</summary>
public sealed class MeatPasteDespawn : Component
{
    protected override void OnTriggerEntered(Collider other) => other.Transform.Parent.Live()?.Get<MeatPaste>().Live()?.RepoolNow();
}

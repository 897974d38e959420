/// <summary>
/// The trigger above a hill. It alone counts who enters: the hill's body receives the same callbacks, and would count everybody twice.
/// </summary>
public sealed class TheHillTrigger : Component
{
    TheHill hill = null!;

    protected override void OnAttached() => hill = GetInParents<TheHill>(inactive: true)!;
    protected override void OnTriggerEntered(Collider other) => hill.Count(other, 1);
    protected override void OnTriggerExited(Collider other) => hill.Count(other, -1);
}

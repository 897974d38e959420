/// <summary>The space above a hill. Its body hears of the trigger too, so only this relay counts who enters.</summary>
public sealed class TheHillTrigger : Component
{
    TheHill hill = null!;

    protected override void OnAttached() => hill = GetInParents<TheHill>(inactive: true)!;
    protected override void OnTriggerEntered(Collider other) => hill.Count(other, 1);
    protected override void OnTriggerExited(Collider other) => hill.Count(other, -1);
}

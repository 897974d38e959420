namespace KZ.Content;

/// <summary>Lets a heavy thing knock out whoever it lands on. Ordinary damage counts at most 40 kg, which would only be a bump.</summary>
sealed class Crushing : Component
{
    // The speed after a fall of about 1.2 m. A thrown or tipped die stays an ordinary blow.
    const float LeastFallSpeed = 7;

    Body body = null!;
    InteractableObject record = null!;

    protected override void OnAttached() => (body, record) = (Get<Body>()!, Get<InteractableObject>()!);

    protected override void OnStep() =>
        record.damageModifier = body.Velocity.Y < -LeastFallSpeed ? InteractableObject.Damage.Knockout : InteractableObject.Damage.Object;
}

/// <summary>Trigger that pulls whatever enters towards itself, once, and harder from farther away.</summary>
public sealed class TrainVortex : Component
{
    const float NewtonsAMetre = 400;

    Transform thisTransform = null!;

    protected override void OnAttached() => thisTransform = Transform;

    protected override void OnTriggerEntered(Collider other) =>
        other.Body.Live()?.Push((thisTransform.Position - other.Transform.Position) * NewtonsAMetre);
}

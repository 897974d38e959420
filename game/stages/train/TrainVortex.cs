/// <summary>On a trigger: gives whatever enters one tug towards itself, the harder the farther off that is.</summary>
public sealed class TrainVortex : Component
{
    const float NewtonsAMetre = 400;

    Transform thisTransform = null!;

    protected override void OnAttached() => thisTransform = Transform;

    protected override void OnTriggerEntered(Collider other) =>
        other.Body.Live()?.Push((thisTransform.Position - other.Transform.Position) * NewtonsAMetre);
}

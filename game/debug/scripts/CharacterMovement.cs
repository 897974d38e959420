/// <summary>Pushes its body along the body's own axes, with any keyboard or gamepad.</summary>
[Needs(typeof(Body))]
public sealed class CharacterMovement : Component
{
    public float movementForce, horizontal, vertical;

    Body body = null!;

    protected override void OnCreated() => body = Get<Body>()!;
    protected override void OnFrame() => (horizontal, vertical) = (InputDevices.Horizontal, InputDevices.Vertical);

    protected override void OnStep()
    {
        var way = new Vector3(Math.Sign(horizontal), 0, Math.Sign(vertical));
        if (way != Vector3.Zero) body.Push(Vector3.Transform(way, body.Rotation) * movementForce);
    }
}

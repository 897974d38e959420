/// <summary>A truck that wanders from its first physics step on, with wheels that hop.</summary>
public sealed class Truck1 : WheeledTruck
{
    protected override void OnStarted()
    {
        startPos = Transform.Position;
        base.OnStarted();
    }

    protected override void OnStep()
    {
        Wander();
        HandleFakeBump();
    }

    protected override void Bump(Body wheel, float strength) => wheel.Push(Vector3.UnitY * strength, PushKind.Velocity);
}

/// <summary>A section of the shaft's scenery, which scrolls past the cars in a loop. Each machine moves its own.</summary>
public sealed class Elevators_Chunk : Component
{
    /// <summary>Apparent movement of the cars: with <see cref="Up"/> the scenery moves down.</summary>
    public enum State { Stop, ForcedStop, Up, Down, Fall }

    public const float TopSpeed = 20;

    /// <summary>Speed at which a stopping section moves on until its height is a multiple of the storey height.</summary>
    const float Creep = 0.2f, Storey = 3;

    const float HardChange = 4;

    /// <summary>Top and bottom of the loop.</summary>
    public float startHeight, endHeight;

    /// <summary>Speed, and a factor for it. The section moves at twice their product, in metres a second.</summary>
    public float speed, speedMod = 1;

    public State state, lastDirection;
    Vector3 heightModifier;

    Transform thisTransform => Transform;

    protected override void OnStarted() => heightModifier = Vector3.UnitY * (startHeight - endHeight);

    protected override void OnFrame()
    {
        var place = thisTransform.Position;
        if (state is State.Up or State.Down) lastDirection = state;
        speed = NextSpeed(place.Y);
        var way = (state == State.Stop ? lastDirection : state) switch
        {
            State.Up => -1,
            State.Down => 1,
            _ => state == State.ForcedStop ? -1 : state == State.Fall ? 1 : 0,
        };
        place.Y += way * 2 * Clock.Delta * speed * speedMod;
        if (place.Y > startHeight) place -= heightModifier;
        else if (place.Y < endHeight) place += heightModifier;
        if (place != thisTransform.Position) thisTransform.Position = place;
    }

    float NextSpeed(float height) => state switch
    {
        State.Stop when MathF.Round(height * 10) / 10 % Storey == 0 && speed <= Creep => 0,
        State.Stop => Math.Clamp(speed - Clock.Delta, Creep, TopSpeed),
        State.ForcedStop => Math.Clamp(speed - HardChange * Clock.Delta, 0, TopSpeed),
        State.Fall => Math.Clamp(speed + HardChange * Clock.Delta, 0, TopSpeed),
        _ => Math.Clamp(speed + Clock.Delta, 0, TopSpeed),
    };
}

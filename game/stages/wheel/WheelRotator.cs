using Wire;

/// <summary>Rotates a big wheel on the server: slowly at first, then in a new random mode every few seconds.</summary>
public sealed class WheelRotator : Component
{
    const float InitialSpeed = 10, BrakingRate = 80, MostBraked = 100;

    /// <summary>Speed in degrees a second about the body's own z axis.</summary>
    public float speed;

    /// <summary>Current mode as a number from 0 to 100; 0 is the slow beginning.</summary>
    public float wheelState;

    /// <summary>Seconds until the next random mode.</summary>
    public float wheelTimer;

    public float secondsUntilStartEsclationMin = 60, secondsUntilStartEsclationMax = 120;
    public float MaxSpeed = 95;

    Body? thisRigidbody;

    /// <summary>Raised when a new mode has been chosen.</summary>
    public event Action? _OnEsclation;

    /// <summary>Advances the speed by one frame, according to the mode.</summary>
    public void MoveWheel()
    {
        wheelTimer -= Clock.Delta;
        speed = Math.Clamp(wheelState switch
        {
            <= 0 => Approach(InitialSpeed, 5),
            <= 25 => Approach(20, 5),
            <= 50 => Approach(-20, 5),
            <= 65 => Approach(60, 20),
            <= 80 => Approach(-60, 20),
            <= 85 => Approach(MaxSpeed, 20),
            <= 90 => Approach(-MaxSpeed, 20),
            _ => Math.Clamp(Maths.MoveTowards(speed, 0, BrakingRate * Clock.Delta), -MostBraked, MostBraked),
        }, -MaxSpeed, MaxSpeed);
        if (wheelTimer > 0) return;

        wheelState = Dice.Shared.Range(0f, 100f);
        wheelTimer = Dice.Shared.Range(5, wheelState switch { <= 50 => 20, > 80 and <= 90 => 10, _ => 15 });
        SafeCall.Raise(_OnEsclation);
    }

    protected override void OnStarted()
    {
        if (NetworkServer.active) thisRigidbody = Get<Body>();
        speed = InitialSpeed;
        wheelState = 0;
        wheelTimer = Dice.Shared.Range(secondsUntilStartEsclationMin, secondsUntilStartEsclationMax);
    }

    protected override void OnStep()
    {
        if (thisRigidbody != null && NetworkServer.active)
            thisRigidbody.TurnTo(Quaternion.Normalize(thisRigidbody.Rotation * Maths.FromEuler(0, 0, speed * Clock.Step)));
    }

    protected override void OnFrame()
    {
        if (NetworkServer.active) MoveWheel();
    }

    float Approach(float goal, float rate)
    {
        var next = speed < goal ? speed + rate * Clock.Delta : speed;
        return next > goal ? next - rate * Clock.Delta : next;
    }
}

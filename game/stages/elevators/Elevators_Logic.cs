using Wire;

/// <summary>
/// Directs the lifts on the host: normal trips and stops, then a malfunction in which they race and stop with a jolt, and finally snapping
/// cables.
/// </summary>
public sealed class Elevators_Logic : Component
{
    /// <summary>Phases of the stage. <see cref="Break"/> and <see cref="Fall"/> are final; the last two have no effect.</summary>
    public enum State { Stop, Idle, Move, Malfunction, Break, Fall, Hanging, Detatch }

    const float UsualGravity = -20, JoltGravity = 10, GravityRamp = 10;

    /// <summary>Height about which the cars shake during the malfunction, and its deviation.</summary>
    const float RaceHeight = 32, RaceShake = 3;

    /// <summary>Chance in a second that a car sinks a little after the jolt.</summary>
    const float JerkChance = 0.6f;

    /// <summary>Sections of the shaft. The first one's speed stands for all.</summary>
    public Elevators_Chunk[] chunks = [];

    public Elevators_Car[] cars = [];

    /// <summary>Range of the seconds after which the next trip is the malfunction.</summary>
    public float minMalfunctionTime, maxMalfunctionTime;

    public float chunksSpeed, malfunctionTimer;
    public bool chunksStopped, carsStopped;

    public State state
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value != State.Fall) return;
            // Both would start the trips again, although a car is gone.
            CancelLater(Stop);
            CancelLater(Restart);
        }
    }

    public void Restart()
    {
        if (malfunctionTimer <= 0)
        {
            TriggerMalfunction();
            return;
        }

        SetChunks(Dice.Shared.RangeIncluded(0, 1) == 1 ? Elevators_Chunk.State.Down : Elevators_Chunk.State.Up);
        SetCars(Elevators_Car.State.Move);
        state = State.Move;
        Later(Stop, Dice.Shared.Range(2f, 20f));
    }

    public void Stop()
    {
        state = State.Stop;
        SetCars(Elevators_Car.State.Stop);
    }

    public void TriggerMalfunction()
    {
        state = State.Malfunction;
        SetSpeedMod(1);
        SetChunks(Elevators_Chunk.State.Up);
        SetCars(Elevators_Car.State.Move);
        foreach (var car in cars) car.malfunctioning = true;
    }

    /// <summary>Lets the cables snap by themselves from now on.</summary>
    public void Fall()
    {
        foreach (var car in cars) car.Fall();
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        SetSpeedMod(0);
        malfunctionTimer = Dice.Shared.Range(minMalfunctionTime, maxMalfunctionTime);
        Restart();
    }

    protected override void OnFrame()
    {
        if (NetworkServer.active) Direct();
        malfunctionTimer = Math.Clamp(malfunctionTimer - Clock.Delta, 0, maxMalfunctionTime);
    }

    protected override void OnDestroyed() => Physics.Gravity = Vector3.UnitY * UsualGravity;

    static void RampGravity()
    {
        if (Physics.Gravity.Y > UsualGravity)
            Physics.Gravity = Vector3.UnitY * Math.Clamp(Physics.Gravity.Y - GravityRamp * Clock.Delta, UsualGravity, 100);
    }

    void Direct()
    {
        chunksSpeed = MathF.Round(chunks[0].speed, 2);
        switch (state)
        {
            case State.Stop:
                AwaitRest();
                break;
            case State.Move:
                SetSpeedMod(0);
                break;
            case State.Malfunction:
                if (chunksSpeed >= Elevators_Chunk.TopSpeed) Jolt();
                foreach (var car in cars) car.targetFloor = RaceHeight + Dice.Shared.Range(-RaceShake, RaceShake);
                break;
            case State.Break:
                RampGravity();
                foreach (var car in cars)
                    if (Dice.Shared.Chance(JerkChance * Clock.Delta)) car.targetFloor -= Dice.Shared.Unit();
                break;
            case State.Fall:
                RampGravity();
                break;
        }
    }

    void AwaitRest()
    {
        SetChunks(Elevators_Chunk.State.Stop);
        SetCars(Elevators_Car.State.Stop);
        (chunksStopped, carsStopped) = (chunksSpeed == 0, !Array.Exists(cars, static car => car.moving));
        if (!chunksStopped || !carsStopped) return;
        Later(Restart, Dice.Shared.Range(1f, 2f));
        state = State.Idle;
    }

    void Jolt()
    {
        SetChunks(Elevators_Chunk.State.ForcedStop);
        foreach (var car in cars)
            if (car.state != Elevators_Car.State.Freefall) car.state = Elevators_Car.State.ForcedStop;
        Physics.Gravity = Vector3.UnitY * JoltGravity;
        state = State.Break;
        Later(Fall, Dice.Shared.Range(15f, 20f));
    }

    void SetChunks(Elevators_Chunk.State wanted)
    {
        foreach (var chunk in chunks) chunk.state = wanted;
    }

    void SetSpeedMod(float mod)
    {
        foreach (var chunk in chunks) chunk.speedMod = mod;
    }

    void SetCars(Elevators_Car.State wanted)
    {
        foreach (var car in cars) car.state = wanted;
    }
}

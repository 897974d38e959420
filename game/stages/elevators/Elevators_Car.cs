using KZ.Misc;
using Skein.StateSync;
using Wire;

/// <summary>
/// A lift car on two cables. The host moves it from floor to floor by the cables' upper ends. Without both cables it falls.
/// </summary>
public sealed partial class Elevators_Car : NetworkBehaviour
{
    public enum State { Stop, ForcedStop, Move, Freefall }

    /// <summary>Distance in metres within which the car has reached its floor.</summary>
    const float ArrivalDistance = 0.1f;

    const float RestingDrag = 50, TravellingDrag = 1, BrakingSpeed = 0.3f;

    /// <summary>Chance of a snap in a second, for each side.</summary>
    const float SnapChance = 0.12f;

    /// <summary>Point whose height counts as that of the car.</summary>
    public Transform floorCheck = null!;

    public Elevators_Logic logic = null!;
    public Body car = null!;

    /// <summary>Links of the cables on each side. The last one snaps only through hits.</summary>
    public Elevators_Cable[] leftCables = [], rightCables = [];

    /// <summary>Kinematic bodies at the cables' upper ends.</summary>
    public Body? leftCableRoot, rightCableRoot;

    /// <summary>Upward speed, rounded to hundredths.</summary>
    public float speed;

    public State state;

    /// <summary>Heights of the floors. The last one is never chosen, unless it is the only one.</summary>
    public float[] floors = [];

    /// <summary>Whether the car is travelling, whether a change of floor is pending, and whether the cables snap by themselves.</summary>
    public bool moving, floorChangeLock, fall;

    Joint? cachedCarJoint;
    bool _leftCableHasSnapped, _rightCableHasSnapped, _roundBlock;
    Action? changeFloor, resetLock;

    /// <summary>Whether the cable on this side has snapped. Cannot be undone.</summary>
    public bool leftCableHasSnapped
    {
        get => _leftCableHasSnapped;
        set
        {
            if (!value || _leftCableHasSnapped) return;
            _leftCableHasSnapped = true;
            OnLeftCableSnap();
        }
    }

    /// <summary>Whether the cable on this side has snapped. Cannot be undone.</summary>
    public bool rightCableHasSnapped
    {
        get => _rightCableHasSnapped;
        set
        {
            if (!value || _rightCableHasSnapped) return;
            _rightCableHasSnapped = true;
            OnRightCableSnap();
        }
    }

    /// <summary>Chooses a random floor of another height, if there is one.</summary>
    public void ChangeTargetFloor()
    {
        CancelLater(changeFloor ??= ChangeTargetFloor);
        var left = targetFloor;
        var others = 0;
        foreach (var floor in floors.AsSpan(0, floors.Length == 1 ? 1 : Math.Max(floors.Length - 1, 0)))
            if (floor != left && Dice.Shared.Range(0, ++others) == 0) targetFloor = floor;
        Later(resetLock ??= ResetFloorChangeLock, 2);
    }

    public void ResetFloorChangeLock() => floorChangeLock = false;
    public void BreakCableLeft() => BreakOneOf(leftCables);
    public void BreakCableRight() => BreakOneOf(rightCables);
    public void Fall() => fall = true;
    public void OnLeftCableSnap() => leftCableRoot.Live()?.Transform.SetParent(null);
    public void OnRightCableSnap() => rightCableRoot.Live()?.Transform.SetParent(null);

    /// <summary>Moves the cables' upper ends towards the floor. On arrival it holds the car, and schedules the next trip.</summary>
    public void FloorsCheck()
    {
        var rootSpeed = logic.state switch { Elevators_Logic.State.Malfunction => 1.5f, Elevators_Logic.State.Break => 2, _ => 1 };
        var way = targetFloor - floorCheck.Position.Y;
        if (MathF.Abs(way) > ArrivalDistance)
        {
            var rise = Vector3.UnitY * MathF.CopySign(rootSpeed * Clock.Step, way);
            if (leftCableRoot != null) leftCableRoot.MoveTo(leftCableRoot.Position + rise);
            if (rightCableRoot != null) rightCableRoot.MoveTo(rightCableRoot.Position + rise);
            moving = true;
            car.Drag = TravellingDrag;
            return;
        }

        car.Drag = RestingDrag;
        if (totalSpeed == 0)
        {
            moving = false;
        }
        else if (!floorChangeLock && logic.state is not (Elevators_Logic.State.Malfunction or Elevators_Logic.State.Break))
        {
            floorChangeLock = true;
            Later(changeFloor ??= ChangeTargetFloor, Dice.Shared.Range(2f, 4f));
        }
    }

    protected override void OnCreated()
    {
        _roundBlock = true;
        if (NetworkServer.active) RoundStart.Await(GameStarted);
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        cachedCarJoint = car.Get<Joint>();
        ShowSparks(false);
        ChangeTargetFloor();
    }

    protected override void OnStep()
    {
        if (!NetworkServer.active)
        {
            BreaksCheck();
            DoorsAndLightsCheck();
            return;
        }

        if (_roundBlock) return;
        speed = MathF.Round(car.Velocity.Y, 2);
        totalSpeed = MathF.Abs(speed) + logic.chunksSpeed * logic.chunks[0].speedMod;
        if (leftCableHasSnapped && rightCableHasSnapped)
        {
            Drop();
            return;
        }

        SetPower(true);
        WheelsCheck();
        DoorsAndLightsCheck();
        BreaksCheck();
        SparksCheck();
        FloorsCheck();
    }

    protected override void OnFrame()
    {
        if (!NetworkServer.active)
        {
            carLight.Live()?.Enabled = hasPower;
            SparksCheck();
            return;
        }

        if (_roundBlock) return;
        if (fall && !leftCableHasSnapped && Dice.Shared.Chance(SnapChance * Clock.Delta)) BreakCableLeft();
        if (fall && !rightCableHasSnapped && Dice.Shared.Chance(SnapChance * Clock.Delta)) BreakCableRight();
        if (!leftCableHasSnapped && !rightCableHasSnapped) SparksCheck();
        if (state is State.Stop or State.Move) breaksActive = totalSpeed <= BrakingSpeed;
        else if (state == State.ForcedStop) (breaksActive, car.Kinematic) = (true, false);
    }

    protected override void OnDestroyed() => RoundStart.Forget(GameStarted);

    static void BreakOneOf(Elevators_Cable[] cables)
    {
        if (cables.Length > 0) cables[CableSnap.AnyButLast(Dice.Shared, cables.Length)].Health = 0;
    }

    void GameStarted()
    {
        _roundBlock = false;
        RoundStart.Forget(GameStarted);
    }

    void SetPower(bool on)
    {
        hasPower = on;
        carLight.Live()?.Enabled = on;
    }

    void Drop()
    {
        if (state != State.Freefall)
        {
            car.Drag = TravellingDrag;
            cachedCarJoint.Live()?.Destroy();
            SetPower(false);
            // No later step updates the sparks of a falling car.
            ShowSparks(false);
        }

        breaksActive = false;
        state = State.Freefall;
        logic.state = Elevators_Logic.State.Fall;
    }
}

using KZ.Misc;
using Skein.StateSync;
using Wire;

/// <summary>A lift car on two cables. The host carries it from floor to floor by their roots; without both it falls.</summary>
public sealed partial class Elevators_Car : NetworkBehaviour
{
    public enum State { Stop, ForcedStop, Move, Freefall }

    /// <summary>So near to its floor it has arrived.</summary>
    const float Level = 0.1f;

    const float RestingDrag = 50, TravellingDrag = 1, BrakingSpeed = 0.3f;

    /// <summary>In a second, for each side.</summary>
    const float SnapChance = 0.12f;

    /// <summary>The point whose height is that of the car.</summary>
    public Transform floorCheck = null!;

    public Elevators_Logic logic = null!;
    public Body car = null!;

    /// <summary>The last link of a side snaps only under blows.</summary>
    public Elevators_Cable[] leftCables = [], rightCables = [];

    /// <summary>Kinematic; the cables' upper ends.</summary>
    public Body? leftCableRoot, rightCableRoot;

    /// <summary>Upwards, to a hundredth.</summary>
    public float speed;

    public State state;

    /// <summary>Heights; the last is never drawn.</summary>
    public float[] floors = [];

    /// <summary>It is on its way; a change of floor is pending; its cables snap by themselves.</summary>
    public bool moving, floorChangeLock, fall;

    Joint? cachedCarJoint;
    bool _leftCableHasSnapped, _rightCableHasSnapped, _roundBlock;
    Action? changeFloor, resetLock;

    /// <summary>Once set, it stays.</summary>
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

    /// <summary>Once set, it stays.</summary>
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

    /// <summary>Draws a floor of another height. Where there is none, it stays.</summary>
    public void ChangeTargetFloor()
    {
        CancelLater(changeFloor ??= ChangeTargetFloor);
        var (left, others) = (targetFloor, 0);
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

    /// <summary>Moves the roots towards the floor; once there, it holds the car and plans the next trip.</summary>
    public void FloorsCheck()
    {
        var rootSpeed = logic.state switch { Elevators_Logic.State.Malfunction => 1.5f, Elevators_Logic.State.Break => 2, _ => 1 };
        var way = targetFloor - floorCheck.Position.Y;
        if (MathF.Abs(way) > Level)
        {
            var rise = Vector3.UnitY * MathF.CopySign(rootSpeed * Clock.Step, way);
            if (leftCableRoot != null) leftCableRoot.MoveTo(leftCableRoot.Position + rise);
            if (rightCableRoot != null) rightCableRoot.MoveTo(rightCableRoot.Position + rise);
            (moving, car.Drag) = (true, TravellingDrag);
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
            // Nothing looks after the sparks of a falling car.
            ShowSparks(false);
        }

        breaksActive = false;
        state = State.Freefall;
        logic.state = Elevators_Logic.State.Fall;
    }
}

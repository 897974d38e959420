/// <summary>A kinematic platform that travels between floor markers, and falls when both its cables have gone.</summary>
[Needs(typeof(Body))]
public sealed class Lift : Component
{
    const float FallSpeed = 10, FallDepth = 15;

    /// <summary>From the bottom to the top.</summary>
    public Transform[] floors = [];
    public int targetFloor;

    /// <summary>Metres a second.</summary>
    public float speed;

    /// <summary>Which of its two cables have gone.</summary>
    public readonly bool[] broken = new bool[2];

    /// <summary>It picks a floor by itself every 10 to 20 seconds; never the last one.</summary>
    public bool randomFloor = true;

    Body thisRigidbody = null!;
    Vector3? fallTarget;

    public void ChangeFloor(int floor) => targetFloor = floor;

    public void UpOneFloor()
    {
        if (targetFloor != floors.Length - 1) targetFloor++;
    }

    public void DownOneFloor()
    {
        if (targetFloor != 0) targetFloor--;
    }

    public void RandomFloor()
    {
        if (!randomFloor) return;

        targetFloor = Dice.Shared.Range(0, Math.Max(floors.Length - 1, 0));
        PickLater();
    }

    protected override void OnStarted()
    {
        thisRigidbody = Get<Body>()!;
        foreach (var floor in floors) floor.Live()?.Get<Renderer>().Live()?.Enabled = false;
        PickLater();
    }

    protected override void OnStep()
    {
        var step = speed * Clock.Step;
        if (broken[0] && broken[1])
        {
            speed = FallSpeed;
            Travel(fallTarget ??= thisRigidbody.Position - Vector3.UnitY * FallDepth, step);
        }
        else if (targetFloor >= 0 && targetFloor < floors.Length && floors[targetFloor] != null) Travel(floors[targetFloor].Position, step);
    }

    void Travel(Vector3 to, float step) => thisRigidbody.MoveTo(Maths.MoveTowards(thisRigidbody.Position, to, step));

    void PickLater() => Later(RandomFloor, Dice.Shared.Range(10f, 20f));
}

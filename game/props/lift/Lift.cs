/// <summary>A kinematic platform that travels between floor markers, and falls when both its cables have broken.</summary>
[Needs(typeof(Body))]
public sealed class Lift : Component
{
    const float FallSpeed = 10, FallDepth = 15;

    /// <summary>Floor markers, from the bottom to the top.</summary>
    public Transform[] floors = [];
    public int targetFloor;

    /// <summary>Speed in metres a second.</summary>
    public float speed;

    /// <summary>Whether each of the two cables has broken.</summary>
    public readonly bool[] broken = new bool[2];

    /// <summary>Picks a random floor every 10 to 20 seconds, but never the last one.</summary>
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

/// <summary>A stretch of roadside scenery that scrolls from one marker to another, and then starts again with another mesh.</summary>
[Needs(typeof(Body))]
public sealed class Road : Decoration
{
    const float ArrivalDistance = 1;

    public Transform start = null!, end = null!;

    /// <summary>Speed in metres a second.</summary>
    public float speed;

    public MeshRenderer? BackgroundObject;

    /// <summary>Meshes to choose from. The last one is never the first to be shown, unless it is the only one.</summary>
    public Mesh[] roadModels = [];

    Body _CachedRigidbody = null!;

    protected override void OnStarted()
    {
        ShowOneOf(Math.Max(roadModels.Length - 1, 1));
        _CachedRigidbody = Get<Body>()!;
    }

    protected override void OnStep()
    {
        if (Vector3.Distance(Transform.Position, end.Position) >= ArrivalDistance)
        {
            _CachedRigidbody.MoveTo(Maths.MoveTowards(Transform.Position, end.Position, speed * Clock.Step));
            return;
        }
        ShowOneOf(roadModels.Length);
        _CachedRigidbody.Position = start.Position;
    }

    void ShowOneOf(int first)
    {
        if (roadModels.Length > 0 && BackgroundObject != null) BackgroundObject.Mesh = roadModels[Dice.Range(0, first)];
    }
}

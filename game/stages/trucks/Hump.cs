using Skein.Pooling;

/// <summary>A pooled bump in the road that travels along +x until it is far behind.</summary>
[Needs(typeof(Body))]
public sealed class Hump : PooledLocalItem
{
    const float End = 300;

    /// <summary>Speed in metres a second.</summary>
    public float Speed;

    Body _Rigidbody = null!;

    protected override void OnStarted() => _Rigidbody = Get<Body>()!;

    protected override void OnStep()
    {
        if (!Active) return;
        if (Transform.Position.X >= End) Repool();
        else _Rigidbody.MoveTo(Maths.MoveTowards(Transform.Position, new Vector3(End, 0, 0), Speed * Clock.Step));
    }
}

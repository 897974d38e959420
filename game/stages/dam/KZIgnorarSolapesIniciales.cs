using Voriz;

namespace KZ.Stages.Dam;

/// <summary>Ignores collisions between bodies that overlap from the start: for a second, or until their last joint breaks.</summary>
/// <remarks>Handles the body of its own object, and adds a component of this type to each body below.</remarks>
public sealed class KZIgnorarSolapesIniciales : Component
{
    const float Margin = 0.02f, LeastDepth = 0.001f, WhenLoose = 1, AfterBreak = 0.4f;

    /// <summary>Set on components that another one has added. They leave the search to that one.</summary>
    public bool esPieza;

    readonly List<(Collider Own, Collider Other)> _ignorados = [];

    // Runs when all colliders of the scene are in the physics world, but before the first physics step.
    protected override void OnStarted()
    {
        if (esPieza) return;
        foreach (var body in GetAllInChildren<Body>(inactive: true))
        {
            if (body.GameObject == GameObject) IgnoreOverlaps(body);
            else if (body.Get<KZIgnorarSolapesIniciales>() == null)
                body.GameObject.Add<KZIgnorarSolapesIniciales>(static piece => piece.esPieza = true).IgnoreOverlaps(body);
        }
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        if (_ignorados.Count > 0 && ActiveAndEnabled) Run(Restore(AfterBreak));
    }

    void IgnoreOverlaps(Body body)
    {
        var near = new Collider[64];
        foreach (var own in body.GetAllInChildren<Collider>().Where(collider => !collider.Trigger && collider.Body == body))
        {
            var count = Physics.OverlapBox(own.Bounds.Centre, own.Bounds.Extents + new Vector3(Margin), Quaternion.Identity, near, ~0);
            foreach (var other in near.Take(count).Where(other => other.Body != body && other.GetInParents<Actor>() == null))
            {
                if (!Physics.Overlap(own, other, out _, out var depth) || depth <= LeastDepth) continue;
                Physics.Ignore(own, other);
                _ignorados.Add((own, other));
            }
        }
        if (_ignorados.Count > 0 && Get<Joint>() == null) Run(Restore(WhenLoose));
    }

    IEnumerator<Wait> Restore(float wait)
    {
        yield return wait;
        if (wait < WhenLoose && Get<Joint>() != null) yield break;
        foreach (var (own, other) in _ignorados)
            if (own != null && other != null && !IsStillHeld(other)) Physics.Ignore(own, other, ignore: false);
        _ignorados.Clear();
    }

    /// <summary>
    /// A joint is a component of only one of its two bodies. That body has stored the pair too, and restores it when the joint breaks.
    /// </summary>
    static bool IsStillHeld(Collider other) =>
        other.Body.Live() is { } body && body.Get<Joint>() != null && body.Get<KZIgnorarSolapesIniciales>() is { _ignorados.Count: > 0 };
}

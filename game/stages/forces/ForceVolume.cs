/// <summary>
/// Pushes away all bodies within four metres for a short while, then destroys its object. A body is pushed once for each collider.
/// </summary>
/// <remarks>Create it on the server only: on a client it neither acts nor ends.</remarks>
public sealed class ForceVolume : Component
{
    const float Radius = 4, NewtonsPerMetre = 100;

    public float maxLifetime = 3;

    /// <summary>When set, bodies are drawn in, despite the name.</summary>
    public bool outwards;

    Collider[] near = new Collider[64];
    float currentLifetime;

    protected override void OnStep()
    {
        if (!Wire.NetworkServer.active) return;
        int count;
        while ((count = Physics.OverlapSphere(Transform.Position, Radius, near)) >= near.Length) near = new Collider[near.Length * 4];
        foreach (var other in near.AsSpan(0, count))
            other.Body.Live()?.Push((Transform.Position - other.Transform.Position) * (outwards ? NewtonsPerMetre : -NewtonsPerMetre));
        currentLifetime += Clock.Step;
        if (currentLifetime >= maxLifetime) GameObject.Destroy();
    }
}

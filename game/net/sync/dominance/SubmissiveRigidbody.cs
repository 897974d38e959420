namespace Skein.StateSync.Dominance;

/// <summary>A body that is kinematic on clients while a dominant body beside it is synced.</summary>
public sealed class SubmissiveRigidbody : Component
{
    readonly List<Demand> _Demands = [];
    readonly List<IDominant> _Dominants = [];

    public bool _SyncingAsClient { get; private set; }

    /// <summary>The result of the last <see cref="SupplicateDemands"/>.</summary>
    public IReadOnlyList<Demand> Demands => _Demands;

    public void SetSyncing(bool syncing, bool isServer)
    {
        if (!isServer) ConfigureRigidbody(_SyncingAsClient = syncing);
    }

    public void ConfigureRigidbody(bool isKinematic)
    {
        if (Get<Body>() is { } body) body.Kinematic = isKinematic;
    }

    /// <summary>Collects the demands of all dominant bodies beside it.</summary>
    public void SupplicateDemands()
    {
        _Demands.Clear();
        foreach (var dominant in _Dominants)
            if (Exists(dominant) && dominant.Supplicate(this) is { Weight: > 0 } demand) _Demands.Add(demand);
    }

    /// <summary>Does nothing: demands don't move the body.</summary>
    public void Acquiesce() { }

    protected override void OnStarted() => Run(FindDominants());

    IEnumerator<Wait> FindDominants()
    {
        yield return Wait.NextFrame;
        _Dominants.AddRange((Transform.Parent.Live() ?? Transform).GetAllInChildren<IDominant>());
    }
}

using KZ.Online;
using Wire;

namespace Skein.StateSync.Syncs;

/// <summary>Plays back the pose of a physics body. On clients the body is kinematic: it pushes others but is not pushed.</summary>
public class RigidbodySync : TransformSync
{
    [KeptOnReset("empty between two calls")] static readonly List<Body> bodies = [];

    Body? _rigidbody;
    bool testedForRB, _ignoreKinematicChanges;

    /// <summary>Keeps the body kinematic on clients even while it is not synced.</summary>
    public bool _forceKinematicOnClient;

    /// <summary>Whether the host moves the body now.</summary>
    public bool Syncing { get; protected set; }

    /// <summary>
    /// The pose against the body on which this one hung when the scene was built. A late spawn message moves it, but doesn't turn it.
    /// </summary>
    internal KZSeguirJuntaCliente.Hold? BuiltHold { get; private set; }

    /// <summary>The body on the same object, or null.</summary>
    protected Body? RigidbodyTest
    {
        get
        {
            if (_rigidbody != null || testedForRB) return _rigidbody;
            _rigidbody = Get<Body>();
            testedForRB = _rigidbody == null;
            return _rigidbody;
        }
    }

    public override Vector3 CurrentPosition => RigidbodyTest.Live() is { } body ? ToParent(body.Position) : base.CurrentPosition;
    public override Quaternion CurrentRotation => RigidbodyTest.Live() is { } body ? ToParent(body.Rotation) : base.CurrentRotation;

    public override void Init()
    {
        base.Init();
        if (!_forceKinematicOnClient || NetworkServer.active || !NetworkClient.active) return;
        _ignoreKinematicChanges = true;
        foreach (var body in GameObject.GetAllInParents<Body>(inactive: true)) MakeKinematic(body);
    }

    public override void SetSyncing(bool syncing, bool isServer)
    {
        if (isServer) return;
        Syncing = syncing;
        // Only the host simulates bodies of the stage. A bruiser's parts are simulated on clients too, while they are not synced.
        var ofStage = GameObject.GetInParents<Voriz.Actor>(inactive: true) == null;
        ConfigureRigidbody(syncing || ofStage);
        if (ofStage) KZSeguirJuntaCliente.Registrar(this);
    }

    public override void SetPosition(Vector3 position, bool teleport)
    {
        if (!Syncing) return;
        if (teleport || RigidbodyTest.Live() is not { } body) base.SetPosition(position, teleport);
        else body.MoveTo(ToWorld(position));
    }

    public override void SetRotation(Quaternion rotation, bool teleport)
    {
        if (!Syncing) return;
        if (teleport || RigidbodyTest.Live() is not { } body) base.SetRotation(rotation, teleport);
        else body.TurnTo(ToWorld(rotation));
    }

    public Vector3 GetScale() => Transform.LocalScale;

    protected override void OnLoaded() => BuiltHold = KZSeguirJuntaCliente.HoldOf(this);

    /// <summary>Makes the body and all below it kinematic or dynamic, and frees their axes.</summary>
    protected void ConfigureRigidbody(bool isKinematic)
    {
        GameObject.GetAllInChildren(bodies, inactive: true);
        foreach (var body in bodies)
        {
            if (!_ignoreKinematicChanges) body.Kinematic = isKinematic;
            body.Frozen = FrozenAxes.None;
        }
        bodies.Clear();
    }

    protected static void MakeKinematic(Body body)
    {
        body.Kinematic = true;
        body.Frozen = FrozenAxes.None;
    }
}

using Skein.Pooling;
using static KZ.Stages.Train.TrackPool;

namespace KZ.Stages.Train;

/// <summary>One pooled piece of the line. It slides back under the train, and returns to its pool at the end.</summary>
public sealed class TrackMover : PooledLocalItem
{
    const int MaskBits = 32;
    const byte MostProps = 4;

    public float movementSpeed;
    public Vector3 endPoint;

    /// <summary>From its origin to that of the next piece.</summary>
    public Vector3 trackSectionOffset;

    /// <summary>The kinds that may follow it.</summary>
    public Direction[] _spawnOptions = [];

    /// <summary>Decorations, of which a few are shown each time. A headless host must have as many entries as everybody else.</summary>
    public GameObject?[] _props = [];

    public byte _maxProps = 10;

    /// <summary>Its waypoints, in the order of travel.</summary>
    public TrackNode?[] _connections = [];

    public Body CachedRigidbody { get; private set; } = null!;

    /// <summary>What host and clients call it while it is in play.</summary>
    public byte SyncTag { get; set; }

    public bool GameStarted { get; set; }
    public TrackNode? FirstConnection => _connections.Length > 0 ? _connections[0] : null;
    public TrackNode? LastConnection => _connections.Length > 0 ? _connections[^1] : null;

    /// <summary>The kind that it was laid as.</summary>
    public Direction Kind { get; internal set; }

    /// <summary>The mask of the decorations that it shows.</summary>
    public int ShownProps { get; private set; }

    public override void OnSpawn()
    {
        base.OnSpawn();
        RandomizeProps();
    }

    /// <summary>Lets its last waypoint lead on to the first of another piece.</summary>
    public void ConnectTracks(TrackMover next)
    {
        if (LastConnection != null && next._connections.Length > 0) LastConnection.NextPoint = next.FirstConnection;
    }

    public Direction GetNextSpawnDirection() => _spawnOptions.Length > 0 ? Dice.Shared.Pick(_spawnOptions) : Direction.Straight;

    /// <summary>Draws a kind, and takes its neighbour in place of the one to avoid.</summary>
    public Direction GetNextSpawnDirection(Direction avoid)
    {
        var first = Dice.Shared.Range(0, _spawnOptions.Length);
        for (var i = 0; i < Math.Min(_spawnOptions.Length, 2); i++)
            if (_spawnOptions[(first + i) % _spawnOptions.Length] is var option && option != avoid) return option;
        return Direction.Straight;
    }

    /// <summary>Shows a few decorations drawn by chance, and gives their mask.</summary>
    public int RandomizeProps()
    {
        var mask = 0;
        for (var i = 0; i < _maxProps; i++) mask |= 1 << (Dice.Shared.Range(0, _props.Length) % MaskBits);
        SetProps(mask);
        return mask;
    }

    /// <summary>Shows the decorations whose bits are set, and hides the others of the first 32.</summary>
    public void SetProps(int mask)
    {
        ShownProps = mask;
        for (var i = 0; i < Math.Min(_props.Length, MaskBits); i++) _props[i].Live()?.SetActive((mask & (1 << i)) != 0);
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        (CachedRigidbody, _maxProps) = (Get<Body>()!, Math.Min(_maxProps, MostProps));
    }

    protected override void OnStep()
    {
        if (!Active || !GameStarted) return;
        var place = CachedRigidbody.Position;
        // Not both: a move that is still due would sweep it back from where it is parked.
        if (place.Z < endPoint.Z) Repool();
        else CachedRigidbody.MoveTo(place - Vector3.UnitZ * (movementSpeed * Clock.Step));
    }
}

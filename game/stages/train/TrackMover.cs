using Skein.Pooling;
using static KZ.Stages.Train.TrackPool;

namespace KZ.Stages.Train;

/// <summary>A pooled piece of the railway line. It slides back under the train, and returns to its pool at the end.</summary>
public sealed class TrackMover : PooledLocalItem
{
    const int MaskBits = 32;
    const byte MostProps = 4;

    public float movementSpeed;
    public Vector3 endPoint;

    /// <summary>Offset from this piece's origin to that of the next piece.</summary>
    public Vector3 trackSectionOffset;

    /// <summary>Kinds of piece that may follow this one.</summary>
    public Direction[] _spawnOptions = [];

    /// <summary>
    /// Decorations, a few of which are shown each time the piece is laid. A headless host needs the same number of entries.
    /// </summary>
    public GameObject?[] _props = [];

    public byte _maxProps = 10;

    /// <summary>Waypoints in the order of travel.</summary>
    public TrackNode?[] _connections = [];

    public Body CachedRigidbody { get; private set; } = null!;

    /// <summary>Network tag that identifies the piece on all machines while it is in use.</summary>
    public byte SyncTag { get; set; }

    public bool GameStarted { get; set; }
    public TrackNode? FirstConnection => _connections.Length > 0 ? _connections[0] : null;
    public TrackNode? LastConnection => _connections.Length > 0 ? _connections[^1] : null;

    /// <summary>Kind of piece as which it was laid.</summary>
    public Direction Kind { get; internal set; }

    /// <summary>Bit mask of the visible decorations.</summary>
    public int ShownProps { get; private set; }

    public override void OnSpawn()
    {
        base.OnSpawn();
        RandomizeProps();
    }

    /// <summary>Connects the last waypoint of this piece to the first one of another.</summary>
    public void ConnectTracks(TrackMover next)
    {
        if (LastConnection != null && next._connections.Length > 0) LastConnection.NextPoint = next.FirstConnection;
    }

    public Direction GetNextSpawnDirection() => _spawnOptions.Length > 0 ? Dice.Shared.Pick(_spawnOptions) : Direction.Straight;

    /// <summary>Draws a random kind for the next piece. The kind to avoid is replaced by its neighbour in the list.</summary>
    public Direction GetNextSpawnDirection(Direction avoid)
    {
        var first = Dice.Shared.Range(0, _spawnOptions.Length);
        for (var i = 0; i < Math.Min(_spawnOptions.Length, 2); i++)
            if (_spawnOptions[(first + i) % _spawnOptions.Length] is var option && option != avoid) return option;
        return Direction.Straight;
    }

    /// <summary>Shows a few random decorations, and returns their bit mask.</summary>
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
        CachedRigidbody = Get<Body>()!;
        _maxProps = Math.Min(_maxProps, MostProps);
    }

    protected override void OnStep()
    {
        if (!Active || !GameStarted) return;
        var place = CachedRigidbody.Position;
        // Either the one or the other: a pending move would sweep the piece back from where the pool parks it.
        if (place.Z < endPoint.Z) Repool();
        else CachedRigidbody.MoveTo(place - Vector3.UnitZ * (movementSpeed * Clock.Step));
    }
}

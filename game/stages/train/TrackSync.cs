using Skein.StateSync.States;
using Skein.StateSync.Syncs;

namespace KZ.Stages.Train;

/// <summary>Moves the railway line on a client: places one piece where the host has it, and chains the others to it.</summary>
public sealed class TrackSync : TransformSync
{
    public TrackPool _trackPool = null!;

    readonly TrackSyncState refTrackState = new();
    readonly TransformState between = new();
    TrackMover? _lastTarget;
    Body? _rigidbody;

    public override void AddState(BaseState state)
    {
        if (state is not TrackSyncState track || !StateMeaningfullyDifferent(track) && track.SyncTarget == State(0).SyncTarget) return;
        ShuffleBuffer();
        _StateBuffer[0].Set(track);
        StateCount = Math.Min(StateCount + 1, BUFFER_SIZE);
    }

    public override BaseState GetRefState()
    {
        refTrackState.Set(0, 0, Vector3.Zero, Quaternion.Identity, Vector3.One);
        return refTrackState;
    }

    public override void Init() => _StateBuffer = [.. Enumerable.Range(0, BUFFER_SIZE).Select(static _ => new TrackSyncState())];

    public override void SetPosition(Vector3 position, bool teleport) => _rigidbody.Live()?.Position = position;

    public override void SetRotation(Quaternion rotation, bool teleport) => _rigidbody.Live()?.Rotation = rotation;

    /// <summary>On the server: the piece in the middle of the line, whose pose is sent. Null before there is a line.</summary>
    internal TrackMover? PickTarget()
    {
        var pieces = _trackPool.activeTrack;
        if (pieces.Count / 2 < pieces.Count - 1) _lastTarget = pieces[pieces.Count / 2];
        return _lastTarget;
    }

    protected override void UpdatePosition()
    {
        if (StateCount == 0) return;
        if (State(0).Timestamp <= _SyncClockTime)
        {
            SelectTarget(State(0));
            SetTransform(State(0));
        }
        else if (StateCount == 1)
        {
            SetTransform(State(0));
        }
        else
        {
            var older = 1;
            while (older < StateCount - 1 && State(older).Timestamp >= _SyncClockTime) older++;
            SelectTarget(State(older));
            SetTransform(GetState(older, older - 1));
        }
        // Needed between two states too: the target is shown late, and a gap would open towards neighbours with their own timing.
        LayChain();
    }

    /// <summary>Interpolates the pose of the older state's piece. The newer state may belong to another piece.</summary>
    protected override TransformState GetState(int preIndex, int postIndex)
    {
        TrackSyncState a = State(preIndex), b = State(postIndex);
        if (_trackPool.GetTrack(b.SyncTarget).Live() is not { } newer) return a;
        if (_trackPool.GetTrack(a.SyncTarget).Live() is not { } older) return b;

        var blend = InterpStates(a, b);
        var share = Vector3.DistanceSquared(a.Position, b.Position) >= SNAP_THRESHOLD * SNAP_THRESHOLD ? 1
            : b.Timestamp > a.Timestamp ? (float)Math.Clamp((_SyncClockTime - a.Timestamp) / (b.Timestamp - a.Timestamp), 0, 1)
            : 0;
        var converted = b.Position + older.CachedRigidbody.Position - newer.CachedRigidbody.Position;
        between.Set(blend.Timestamp, Vector3.Lerp(a.Position, converted, share), blend.Rotation, blend.Scale);
        return between;
    }

    TrackSyncState State(int index) => (TrackSyncState)_StateBuffer[index];

    void SelectTarget(TrackSyncState state)
    {
        _lastTarget = _trackPool.GetTrack(state.SyncTarget);
        _rigidbody = _lastTarget.Live()?.CachedRigidbody;
    }

    void LayChain()
    {
        if (_lastTarget == null) return;
        var pieces = _trackPool.activeTrack;
        var target = Math.Max(pieces.IndexOf(_trackPool.GetTrack(_lastTarget.SyncTag)!), 0);

        var place = _lastTarget.CachedRigidbody.Position;
        for (var i = target - 1; i >= 0; i--) pieces[i].CachedRigidbody.Position = place -= pieces[i].trackSectionOffset;
        for (var i = target + 1; i < pieces.Count; i++)
            pieces[i].CachedRigidbody.Position = pieces[i - 1].CachedRigidbody.Position + pieces[i - 1].trackSectionOffset;
    }
}

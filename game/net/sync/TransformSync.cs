using Skein.StateSync.Parameters;
using Skein.StateSync.States;

namespace Skein.StateSync.Syncs;

/// <summary>Shows a received movement a little late and smoothly; long ways are jumped.</summary>
public class TransformSync : BaseSync
{
    const float SNAP_THRESHOLD = 10;

    readonly TransformState refState = new(), shown = new();

    /// <summary>The states that have come, the newest first; only <see cref="StateCount"/> of them count.</summary>
    protected TransformState[] _StateBuffer { get; private set; } = [];

    protected int StateCount { get; private set; }

    /// <summary>What the transform was last set to, and when.</summary>
    protected TransformState? _PrevState { get; private set; }

    protected bool _hasRecievedState { get; private set; }
    protected Vector3 initalPosition { get; private set; }
    protected Quaternion initalRotation { get; private set; } = Quaternion.Identity;

    /// <summary>Poses are taken and given in the space of this transform; none for the world.</summary>
    public Transform? parent { get; internal set; }

    public virtual Vector3 CurrentPosition => ToParent(Transform.Position);
    public virtual Quaternion CurrentRotation => ToParent(Transform.Rotation);
    public virtual Vector3 CurrentScale => Transform.LocalScale;

    public virtual void SetPosition(Vector3 position, bool teleport) => Transform.Position = ToWorld(position);
    public virtual void SetRotation(Quaternion rotation, bool teleport) => Transform.Rotation = ToWorld(rotation);
    public virtual void SetScale(Vector3 scale) => Transform.LocalScale = scale;

    /// <summary>Forgets what has come: the next state is shown at once.</summary>
    public virtual void BlitzBuffer()
    {
        _PrevState = null;
        StateCount = 0;
    }

    public override void Init()
    {
        initalPosition = ToParent(Transform.Position);
        initalRotation = ToParent(Transform.Rotation);
        _StateBuffer = new TransformState[BUFFER_SIZE];
        for (var i = 0; i < BUFFER_SIZE; i++) _StateBuffer[i] = new TransformState();
    }

    public override BaseState GetRefState()
    {
        refState.Set(0, initalPosition, initalRotation, Vector3.One);
        return refState;
    }

    public override void AddState(BaseState state)
    {
        if (state is TransformState transform) AddState(transform);
    }

    protected void AddState(TransformState state)
    {
        if (!_hasRecievedState)
        {
            SetTransformAbsolute(state);
            _hasRecievedState = true;
        }
        else if (StateMeaningfullyDifferent(state))
        {
            ShuffleBuffer();
            _StateBuffer[0].Set(state);
            StateCount = Math.Min(StateCount + 1, BUFFER_SIZE);
        }
    }

    /// <summary>Whether a state says something new; routers offer one in each frame.</summary>
    protected bool StateMeaningfullyDifferent(TransformState state)
    {
        var newest = _StateBuffer[0];
        return !CoreMath.FastVec3Eq(state.Position, newest.Position)
            || !(Quaternion.Dot(state.Rotation, newest.Rotation) > 0.999999f)
            || !CoreMath.FastVec3Eq(state.Scale, newest.Scale);
    }

    /// <summary>Makes room at the front; the oldest is lost.</summary>
    protected void ShuffleBuffer()
    {
        for (var i = BUFFER_SIZE - 1; i > 0; i--) _StateBuffer[i].Set(_StateBuffer[i - 1]);
    }

    protected override void UpdatePosition()
    {
        if (StateCount == 0) return;
        if (StateCount == 1 || _StateBuffer[0].Timestamp <= _SyncClockTime)
        {
            SetTransform(_StateBuffer[0]);
            return;
        }
        // The two states around the time that is shown, the older one behind.
        var i = 0;
        while (i < StateCount - 2 && _StateBuffer[i + 1].Timestamp >= _SyncClockTime) i++;
        var (older, newer) = (_StateBuffer[i + 1], _StateBuffer[i]);
        var span = newer.Timestamp - older.Timestamp;
        InterpStates(older, newer, span > 0 ? (float)Math.Min((_SyncClockTime - older.Timestamp) / span, 1) : 0, shown);
        SetTransform(shown);
    }

    protected void SetTransformAbsolute(TransformState state)
    {
        SetPosition(state.Position, teleport: true);
        SetRotation(state.Rotation, teleport: true);
        Remember(state);
    }

    /// <summary>Moves most of the way from what is shown to the target.</summary>
    protected void SetTransform(TransformState target)
    {
        if (_PrevState is { } last)
        {
            InterpStates(last, target, GetTweenToLatest(last.Timestamp, target.Timestamp), shown);
            target = shown;
        }
        SetPosition(target.Position, teleport: false);
        SetRotation(target.Rotation, teleport: false);
        Remember(target);
    }

    static float GetTweenToLatest(double last, double next)
    {
        var span = next - last;
        return span <= 0 ? 0.1f : (float)Math.Clamp((span - SyncParams.SyncTweenLag) / span, 0.1, 0.9);
    }

    static void InterpStates(TransformState a, TransformState b, float amount, TransformState into)
    {
        if (Vector3.DistanceSquared(a.Position, b.Position) >= SNAP_THRESHOLD * SNAP_THRESHOLD) amount = 1;
        var held = Math.Clamp(amount, 0, 1);
        into.Set(
            a.Timestamp + (b.Timestamp - a.Timestamp) * amount,
            Vector3.Lerp(a.Position, b.Position, held),
            Quaternion.Slerp(a.Rotation, b.Rotation, held),
            Vector3.Lerp(a.Scale, b.Scale, held));
    }

    void Remember(TransformState state)
    {
        _PrevState ??= new TransformState();
        _PrevState.Set(state);
        _PrevState.Set(_SyncClockTime);
    }

    protected Vector3 ToParent(Vector3 position) => parent != null ? parent.PointToLocal(position) : position;
    protected Vector3 ToWorld(Vector3 position) => parent != null ? parent.PointToWorld(position) : position;
    protected Quaternion ToParent(Quaternion rotation) => parent != null ? Quaternion.Inverse(parent.Rotation) * rotation : rotation;
    protected Quaternion ToWorld(Quaternion rotation) => parent != null ? parent.Rotation * rotation : rotation;
}

/// <summary>A transform sync whose object's scale is its own affair.</summary>
public sealed class IgnoreScaleTransformSync : TransformSync;

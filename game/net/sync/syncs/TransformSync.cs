using Skein.StateSync.Parameters;
using Skein.StateSync.States;

namespace Skein.StateSync.Syncs;

/// <summary>Plays back received poses with interpolation, a little late. Over long distances it snaps.</summary>
public class TransformSync : BaseSync
{
    protected const float SNAP_THRESHOLD = 10;

    protected readonly TransformState refState = new();
    readonly TransformState interpolated = new();

    /// <summary>The received states, the newest first. Only the first <see cref="StateCount"/> are valid.</summary>
    protected TransformState[] _StateBuffer { get; set; } = [];

    protected int StateCount { get; set; }

    /// <summary>The pose that is shown, with the time when it was set.</summary>
    protected TransformState? _PrevState { get; set; }

    protected bool _hasRecievedState { get; set; }
    protected Vector3 initalPosition { get; set; }
    protected Quaternion initalRotation { get; set; } = Quaternion.Identity;

    /// <summary>Poses are taken and given in the space of this transform; null for the world.</summary>
    public Transform? parent { get; set; }

    public virtual Vector3 CurrentPosition => ToParent(Transform.Position);
    public virtual Quaternion CurrentRotation => ToParent(Transform.Rotation);
    public virtual Vector3 CurrentScale => Transform.LocalScale;

    public virtual void SetPosition(Vector3 position, bool teleport) => Transform.Position = ToWorld(position);
    public virtual void SetRotation(Quaternion rotation, bool teleport) => Transform.Rotation = ToWorld(rotation);
    public virtual void SetScale(Vector3 scale) => Transform.LocalScale = scale;

    /// <summary>Clears the buffer, so that the next state is shown at once, without interpolation.</summary>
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

    /// <summary>Logs all entries of the buffer.</summary>
    public void PrintAllBuffers() => Log.Info(string.Concat(_StateBuffer.Select(static (state, i) => $"{i}: {state}\n")));

    /// <summary>Always null: the buffer is not handed out.</summary>
    public TransformState[]? GetStateBuffer() => null;

    protected void AddState(TransformState state)
    {
        if (!_hasRecievedState)
        {
            SetTransformAbsolute(state);
            _hasRecievedState = true;
        }
        else if (StateCount == 0 || StateMeaningfullyDifferent(state))
        {
            ShuffleBuffer();
            _StateBuffer[0].Set(state);
            StateCount = Math.Min(StateCount + 1, BUFFER_SIZE);
        }
    }

    /// <summary>Whether a state differs from the newest one. Routers pass one in each frame, even if nothing has arrived.</summary>
    protected virtual bool StateMeaningfullyDifferent(TransformState state)
    {
        var newest = _StateBuffer[0];
        return !CoreMath.FastVec3Eq(state.Position, newest.Position)
            || !(Quaternion.Dot(state.Rotation, newest.Rotation) > 0.999999f)
            || !CoreMath.FastVec3Eq(state.Scale, newest.Scale);
    }

    /// <summary>Shifts the buffer to free its first entry. The oldest state is lost.</summary>
    protected void ShuffleBuffer()
    {
        for (var i = BUFFER_SIZE - 1; i > 0; i--) _StateBuffer[i].Set(_StateBuffer[i - 1]);
    }

    protected override void UpdatePosition()
    {
        if (StateCount == 0) return;
        if (_StateBuffer[0].Timestamp > _SyncClockTime) Lerp();
        else SetTransform(GetState(0));
    }

    /// <summary>Shows the pose at the sync clock, interpolated between the two states around it.</summary>
    protected void Lerp()
    {
        var i = 0;
        while (i < StateCount - 2 && _StateBuffer[i + 1].Timestamp >= _SyncClockTime) i++;
        SetTransform(StateCount < 2 ? GetState(0) : GetState(i + 1, i));
    }

    protected TransformState GetState(int index) => _StateBuffer[index];

    /// <summary>The state at the sync clock, interpolated between an older entry of the buffer and a newer one.</summary>
    protected virtual TransformState GetState(int preIndex, int postIndex) => InterpStates(GetState(preIndex), GetState(postIndex));

    protected void SetTransformAbsolute(TransformState state)
    {
        SetPosition(state.Position, teleport: true);
        SetRotation(state.Rotation, teleport: true);
        Remember(state);
    }

    /// <summary>Moves most of the way from the shown pose to the target, which smooths out jitter.</summary>
    protected void SetTransform(TransformState target)
    {
        if (_PrevState is { } last)
            target = InterpStates(last, target, GetTweenToLatest(last.Timestamp, target.Timestamp));
        SetPosition(target.Position, teleport: false);
        SetRotation(target.Rotation, teleport: false);
        Remember(target);
    }

    /// <summary>The share of the way from the shown state to the next one that is moved at once.</summary>
    protected static float GetTweenToLatest(double last, double next)
    {
        var span = next - last;
        return span <= 0 ? 0.1f : (float)Math.Clamp((span - SyncParams.SyncTweenLag) / span, 0.1, 0.9);
    }

    /// <summary>The state at the sync clock between two states; valid until the next interpolation.</summary>
    protected TransformState InterpStates(TransformState a, TransformState b)
    {
        var span = b.Timestamp - a.Timestamp;
        return InterpStates(a, b, span > 0 ? (float)Math.Min((_SyncClockTime - a.Timestamp) / span, 1) : 0);
    }

    /// <summary>A state between two; valid until the next interpolation.</summary>
    protected TransformState InterpStates(TransformState a, TransformState b, float alpha)
    {
        if (Vector3.DistanceSquared(a.Position, b.Position) >= SNAP_THRESHOLD * SNAP_THRESHOLD) alpha = 1;
        var clamped = Math.Clamp(alpha, 0, 1);
        interpolated.Set(
            a.Timestamp + (b.Timestamp - a.Timestamp) * alpha,
            Vector3.Lerp(a.Position, b.Position, clamped),
            Quaternion.Slerp(a.Rotation, b.Rotation, clamped),
            Vector3.Lerp(a.Scale, b.Scale, clamped));
        return interpolated;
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

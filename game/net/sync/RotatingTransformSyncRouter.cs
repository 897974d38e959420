/*
 * Lays a pose out over ten channels: three for position, four for the quaternion, three for scale.
 * The host fills them through Measure, and a client rebuilds a pose from them in UpdateState and
 * queues it on the sync.
 */
using Skein.StateSync.Routers.Mappings;
using Skein.StateSync.States;
using Skein.StateSync.Syncs;

namespace Skein.StateSync.Routers;

/// <summary>Carries the rotation as it is, for things that turn all the time.</summary>
public class RotatingTransformSyncRouter() : BaseSyncRouter(10)
{
    const int Position = 0, Rotation = 3, Scale = 7;

    protected override BaseSync? GetSync() => GetSyncOfType<TransformSync>();

    /// <summary>
    /// Components of a unit quaternion lie within -1 to 1, so channels 3 to 6 take that range.
    /// </summary>
    protected override SyncMapping MappingOf(int channel) => channel is >= Rotation and < Scale ? new SyncMapping(1) : PositionMapping;

    protected override void Measure(TransformSync sync, Span<float> into)
    {
        sync.CurrentPosition.CopyTo(into[Position..]);
        var rotation = sync.CurrentRotation;
        (into[Rotation], into[Rotation + 1], into[Rotation + 2], into[Rotation + 3]) = (rotation.X, rotation.Y, rotation.Z, rotation.W);
        sync.CurrentScale.CopyTo(into[Scale..]);
    }

    protected override void UpdateState()
    {
        var state = SyncTarget!.GetRefState();
        if (state is TransformState pose) pose.Set(Clock.RealNow, ReceivedVector(Position), ReceivedRotation(), ReceivedVector(Scale));
        SyncTarget.AddState(state);
    }

    Quaternion ReceivedRotation()
    {
        var rotation = new Quaternion(ReceivedVector(Rotation), Received(Rotation + 3));
        // Rounding, or a lost channel, leaves the length off 1. All zeros, as before any data,
        // cannot be normalised.
        return rotation.LengthSquared() == 0 ? Quaternion.Identity : Quaternion.Normalize(rotation);
    }
}

/*
 * Measure turns the sync's present pose into channel values, and UpdateState turns received ones
 * back into a state that the sync buffers and shows late.
 */
using Skein.StateSync.Routers.Mappings;
using Skein.StateSync.States;
using Skein.StateSync.Syncs;

namespace Skein.StateSync.Routers;

/// <summary>Carries position, turning about three axes in degrees, and scale.</summary>
public class TransformSyncRouter() : BaseSyncRouter(9)
{
    const int Position = 0, Rotation = 3, Scale = 6;

    protected override BaseSync? GetSync() => GetSyncOfType<TransformSync>();

    /// <summary>
    /// Angles get steps of 720 / 65,535, about 0.011 degrees; scale shares the position's range.
    /// </summary>
    protected override SyncMapping MappingOf(int channel) => channel is >= Rotation and < Scale ? new SyncMapping(360) : PositionMapping;

    protected override void Measure(TransformSync sync, Span<float> into)
    {
        ToChannels(sync.CurrentPosition).CopyTo(into[Position..]);
        Maths.ToEuler(sync.CurrentRotation).CopyTo(into[Rotation..]);
        sync.CurrentScale.CopyTo(into[Scale..]);
    }

    protected override void UpdateState()
    {
        // TransformSync lends the same object at each call and copies it in AddState, so it is
        // refilled here, stamped with local time.
        var state = SyncTarget!.GetRefState();
        if (state is TransformState pose)
            pose.Set(Clock.RealNow, FromChannels(ReceivedVector(Position)), Maths.FromEuler(ReceivedVector(Rotation)), ReceivedVector(Scale));
        SyncTarget.AddState(state);
    }

    /// <summary>The space in which positions travel.</summary>
    protected virtual Vector3 ToChannels(Vector3 position) => position;
    /// <summary>
    /// Must undo ToChannels, or positions arrive displaced.
    /// </summary>
    protected virtual Vector3 FromChannels(Vector3 position) => position;
}

using System.Runtime.CompilerServices;
using Skein.StateSync.Triggers;

namespace Skein.StateSync;

/// <summary>
/// Makes joints unbreakable for a time, and keeps their break limits meanwhile. Several components may guard the same joint.
/// </summary>
public static class JointLimits
{
    [KeptOnReset("facts about joints, dropped with them")]
    static readonly ConditionalWeakTable<Joint, JointCache> Kept = [];

    /// <summary>A joint's own break limits, whether or not it is guarded.</summary>
    public static JointCache Of(Joint joint) => Kept.TryGetValue(joint, out var kept) ? kept : new(joint.BreakForce, joint.BreakTorque);

    /// <summary>Makes a joint unbreakable, and returns its own limits.</summary>
    public static JointCache Guard(Joint joint)
    {
        var limits = Of(joint);
        Kept.AddOrUpdate(joint, limits);
        joint.BreakForce = joint.BreakTorque = float.PositiveInfinity;
        return limits;
    }

    /// <summary>Gives a joint its own limits back. Later calls do nothing.</summary>
    public static void Release(Joint? joint)
    {
        if (joint == null || !Kept.Remove(joint, out var limits)) return;
        (joint.BreakForce, joint.BreakTorque) = (limits.cachedBreakForce, limits.cachedBreakTorque);
    }

    /// <summary>Gives a joint other limits than its own.</summary>
    public static void Release(Joint joint, float force, float torque)
    {
        Kept.Remove(joint);
        (joint.BreakForce, joint.BreakTorque) = (force, torque);
    }
}

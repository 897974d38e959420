using System.Runtime.CompilerServices;
using Skein.StateSync.Triggers;

namespace Skein.StateSync;

/// <summary>Remembers what joints bear while they are kept from breaking, once for all components that guard the same joint.</summary>
public static class JointLimits
{
    [KeptOnReset("facts about joints, dropped with them")]
    static readonly ConditionalWeakTable<Joint, JointCache> Kept = [];

    /// <summary>What a joint bears when nothing guards it.</summary>
    public static JointCache Of(Joint joint) => Kept.TryGetValue(joint, out var kept) ? kept : new(joint.BreakForce, joint.BreakTorque);

    /// <summary>Makes a joint unbreakable, and answers what it bore before anybody did so.</summary>
    public static JointCache Guard(Joint joint)
    {
        var limits = Of(joint);
        Kept.AddOrUpdate(joint, limits);
        joint.BreakForce = joint.BreakTorque = float.PositiveInfinity;
        return limits;
    }

    /// <summary>Gives a joint its limits back. Whoever comes second finds nothing to do.</summary>
    public static void Release(Joint? joint)
    {
        if (joint == null || !Kept.Remove(joint, out var limits)) return;
        (joint.BreakForce, joint.BreakTorque) = (limits.cachedBreakForce, limits.cachedBreakTorque);
    }

    /// <summary>Ends the guard with other limits.</summary>
    public static void Release(Joint joint, float force, float torque)
    {
        Kept.Remove(joint);
        (joint.BreakForce, joint.BreakTorque) = (force, torque);
    }
}

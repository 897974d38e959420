using Skein.Components;
using Skein.StateSync;
using Wire;

namespace KZ.Networking.Utils;

/// <summary>Makes joints unbreakable: on the server until the round starts, on a client for good.</summary>
public sealed class KZJointBreakPreventer : Component
{
    /// <summary>The break limits of a joint once the round has started.</summary>
    public readonly record struct JointValueCache(float cachedForce, float cachedTorque);

    /// <summary>If false, the server's joints can break from the first step.</summary>
    public bool _preventEarlyBreak = true;

    /// <summary>The joints to guard; if empty, all of the object's.</summary>
    public Joint[] joints = [];

    /// <summary>Whether the joints are guarded now.</summary>
    public bool _invulnerable { get; private set; }

    /// <summary>The limits of <see cref="joints"/>, in their order.</summary>
    public JointValueCache[] cachedJointValues { get; private set; } = [];

    protected override void OnAttached()
    {
        if (NetworkServer.active && !_preventEarlyBreak) return;
        if (joints.Length == 0) joints = [.. GetAll<Joint>()];
        _invulnerable = !NetworkServer.active || joints.Length > 0;
        cachedJointValues = Array.ConvertAll(joints, Guard);
        if (!NetworkServer.active || !_invulnerable) return;
        if (NetRoundOrganiser.Instance == null) GameStarted();
        else RoundStart.Await(GameStarted);
    }

    protected override void OnDestroyed() => RoundStart.Forget(GameStarted);

    static JointValueCache Guard(Joint joint)
    {
        if (joint == null) return default;
        var (force, torque) = JointLimits.Guard(joint);
        return new JointValueCache(force, torque);
    }

    void GameStarted()
    {
        RoundStart.Forget(GameStarted);
        _invulnerable = false;
        foreach (var joint in joints) JointLimits.Release(joint);
    }
}

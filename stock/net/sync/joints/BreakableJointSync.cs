using Skein.Components;
using Skein.StateSync;
using Skein.StateSync.Syncs;
using Skein.Threading;
using Skein.Utils;
using Wire;

namespace KZ.Networking.StateSync.Syncs;

/// <summary>
/// Plays back the pose of a piece that hangs below a parent until it breaks loose. On the server its joints are unbreakable until the
/// round starts.
/// </summary>
public sealed class BreakableJointSync : RigidbodySync
{
    const float KinematicDelay = 0.5f;

    /// <summary>A joint with its break limits for the round.</summary>
    public readonly record struct JointInvulnerables(float cachedForce, float cachedTorque, Joint cachedJoints);

    /// <summary>The name of the object from which the piece hangs.</summary>
    public string ParentTransformName = "";

    /// <summary>Prevents clients from making the body kinematic.</summary>
    public bool OverrideAutoKinematic;

    JointInvulnerables[] invulnerableJoints = [];
    Joint? _clientJointCache;
    bool parentMissed;

    /// <summary>On the server: whether the joints are unbreakable now.</summary>
    public bool Invulnerable { get; private set; }

    public JointInvulnerables[] GetJoints() => invulnerableJoints;

    public override void SetSyncing(bool syncing, bool isServer)
    {
        if (isServer || Scenes.Active.Name.Equals("menu", StringComparison.OrdinalIgnoreCase)) return;
        Syncing = syncing;
        SetupBreakableJoint(syncing);
    }

    protected override void OnStarted()
    {
        Invulnerable = NetworkServer.active && NetRoundOrganiser.Instance != null;
        if (!Invulnerable) return;
        invulnerableJoints = [.. GetAll<Joint>().Select(Guard)];
        RoundStart.Await(GameStarted);

        static JointInvulnerables Guard(Joint joint)
        {
            var (force, torque) = JointLimits.Guard(joint);
            return new JointInvulnerables(force, torque, joint);
        }
    }

    protected override void OnDestroyed() => RoundStart.Forget(GameStarted);

    void GameStarted()
    {
        RoundStart.Forget(GameStarted);
        Invulnerable = false;
        foreach (var guarded in invulnerableJoints) JointLimits.Release(guarded.cachedJoints);
    }

    void SetupBreakableJoint(bool syncing)
    {
        if (syncing) ComeLoose();
        else HangBack();
        if (!OverrideAutoKinematic) EngineThreadHandler.ExternalDelay(KinematicDelay, StopFalling);
        if (NetUtils.IsLocalGame) return;
        if (_clientJointCache == null) _clientJointCache = Get<Joint>();
        if (_clientJointCache != null) JointLimits.Guard(_clientJointCache);
    }

    void ComeLoose()
    {
        if (Get<JointBreakEvent>() is { } _jointBreakEvent) _jointBreakEvent.OnJointBreak(0);
        else Transform.SetParent(null);
        _clientJointCache.Live()?.Destroy();
    }

    void HangBack()
    {
        var present = Transform.Parent;
        if (ParentTransformName == "" || (present != null && present.Name == ParentTransformName)) return;
        var wanted = present == null ? Find.ByName(ParentTransformName).Live()?.Transform : present.Find(ParentTransformName);
        if (wanted != null) Transform.SetParent(wanted);
        else if (!parentMissed) Log.Warning($"\"{Name}\" stays where it is: no object is named \"{ParentTransformName}\".", this);
        parentMissed |= wanted == null;
    }

    void StopFalling()
    {
        if (this != null && RigidbodyTest.Live() is { } body) body.Kinematic = true;
    }
}

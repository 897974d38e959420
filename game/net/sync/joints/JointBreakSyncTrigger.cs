using KZ.Core;
using KZ.Game;
using Skein.Model;
using Skein.Objects;
using Skein.StateSync;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;
using Wire;

namespace KZ.Networking.Sync;

/// <summary>Syncs a piece once one of its joints has broken. Until the round starts, the joint can't break.</summary>
/// <remarks>On a client the joint never breaks. It is destroyed when the host says that the piece is loose.</remarks>
public class JointBreakSyncTrigger : BaseSyncTrigger, IAutoJointV2PrecopyEvent
{
    /// <summary>Ranges for random limits of the joint, drawn when the round starts. A range with an end at 0 is not used.</summary>
    public float _randomBreakMin, _randomBreakMax, _randomTorqueMin, _randomTorqueMax;

    /// <summary>The component whose support ends when the joint is destroyed.</summary>
    public JoinedRigidbodysStabilizer? _stabilizer;

    [Authored] Joint? _joint;
    float _jointBreakValue = float.PositiveInfinity, _jointTorqueBreakValue = float.PositiveInfinity;
    bool _cachedValues;
    Routine? _breakCheck;

    /// <summary>Whether a round is under way.</summary>
    public static bool JointsActive => Global.HasInstance
        && Global.Instance.Model.Live()?.GetItem<NetInt>(NetModelKeys.GAME_STATE)?.Value == (int)GameManagerNew.GameState.Active;

    /// <summary>The watched joint. On the server, setting one stops the syncing, and setting null starts it.</summary>
    public Joint? Joint
    {
        get => _joint;
        set
        {
            _joint = value;
            if (!NetworkServer.active) return;
            if (value != null)
            {
                TriggerStopSync();
                return;
            }
            if (SyncTarget.Live()?._routerFootprint.Live() is RigidbodySyncRouter router) router.ForceSync();
            TriggerStartSync();
        }
    }

    /// <summary>The sync of the piece: that of the same object, unless another is set.</summary>
    public TransformSync? SyncTarget { get; set; }

    public virtual void OnAutoJointV2Precopy(Joint newJoint) => Joint = newJoint;

    public override void OverrideSync(bool state)
    {
        Syncing = state;
        if (NetworkServer.active || !state || _joint == null) return;
        DestroyJoint();
        SyncTarget.Live()?.BlitzBuffer();
    }

    /// <summary>Destroys the joint, without calling <see cref="OnBreak"/>.</summary>
    public void DestroyJoint()
    {
        if (_joint == null) return;
        _joint.Destroy();
        Joint = null;
        _stabilizer.Live()?.JointDestroyed();
    }

    /// <summary>Reads the joint's limits, at the first call only.</summary>
    public void CacheJointValues()
    {
        if (_cachedValues || _joint == null) return;
        _cachedValues = true;
        (_jointBreakValue, _jointTorqueBreakValue) = JointLimits.Of(_joint);
    }

    public void InvulnJoint()
    {
        if (_joint != null) JointLimits.Guard(_joint);
    }

    /// <summary>Called when the round starts.</summary>
    public void SetupJoint()
    {
        if (Syncing) DestroyJoint();
        else if (NetworkServer.active) SetJointBreakValues();
        else InvulnJoint();
    }

    /// <summary>Gives the joint its real limits.</summary>
    public virtual void SetJointBreakValues()
    {
        if (_joint == null) return;
        JointLimits.Release(_joint,
            Draw(_randomBreakMin, _randomBreakMax, _jointBreakValue), Draw(_randomTorqueMin, _randomTorqueMax, _jointTorqueBreakValue));

        static float Draw(float least, float most, float own) => least != 0 && most != 0 ? Dice.Shared.Range(least, most) : own;
    }

    public void FindJointStabilizer() => _stabilizer = Get<JoinedRigidbodysStabilizer>().Live() ?? _stabilizer;

    /// <summary>Checks that the watched joint has broken. The event of a break reports the object, which may have several joints.</summary>
    public void CheckBreak()
    {
        if (_joint == null) OnBreak();
    }

    public virtual void OnBreak() => Joint = null;

    protected override void OnEnabled()
    {
        if (SyncTarget == null) SyncTarget = Get<TransformSync>();
        if (_joint == null) return;
        (_jointBreakValue, _jointTorqueBreakValue) = JointLimits.Guard(_joint);
        // A trigger that is enabled during a round has no start to wait for.
        if (NetworkServer.active && JointsActive) SetJointBreakValues();
    }

    protected override void OnStarted()
    {
        if (NetworkServer.active) RoundStart.Await(SetupJoint);
        else InvulnJoint();
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        if (!NetworkServer.active) return;
        if (_breakCheck is { Finished: false })
        {
            Stop(_breakCheck);
            CheckBreak();
        }
        if (_joint != null) _breakCheck = Run(CheckNextFrame());
    }

    protected override void OnDestroyed() => RoundStart.Forget(SetupJoint);

    // A broken joint is destroyed only at the end of the frame.
    IEnumerator<Wait> CheckNextFrame()
    {
        yield return Wait.NextFrame;
        CheckBreak();
    }
}

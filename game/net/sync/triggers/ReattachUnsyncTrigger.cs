using KZ.Utils;
using Voriz;
using Wire;

namespace Skein.StateSync.Triggers;

/// <summary>The break limits of a joint.</summary>
public sealed record JointCache(float cachedBreakForce, float cachedBreakTorque);

/// <summary>Fastens a fallen hat to a head again that meets it the right way round.</summary>
/// <remarks>Despite its name it doesn't end the syncing: the head may be another bruiser's, and only the hat's pose tells guests so.</remarks>
public class ReattachUnsyncTrigger : BaseSyncTrigger
{
    const float HAT_RETACH_DELAY = 1, TRIGGER_RECHECK_TIME = 0.1f;

    /// <summary>The trigger volume that detects a head.</summary>
    public Collider? reattachTrigger;

    public BodyEnum listenBodyPart = BodyEnum.Head;
    public float anglePitchTolerance = 10, angleYawTolerance = 40, angleRollTolerance = 10;

    /// <summary>The directions of the hat in its own space that have to match those of the head.</summary>
    public Vector3 hatLocalForward = Vector3.UnitZ, hatLocalUp = Vector3.UnitY;

    /// <summary>The distance by which the hat is pushed down onto the head.</summary>
    public float reparentDownshift = 0.1f;

    readonly List<Actor> bruisersInArea = [];
    JointCache[] cachedJoints = [];
    double detachTime = 1, lastUpdateTime;

    internal override bool Starts => false;

    public override void OverrideSync(bool state)
    {
        base.OverrideSync(state);
        if (state) detachTime = Clock.RealNow;
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        cachedJoints = [.. GetAll<Joint>().Select(JointLimits.Of)];
        if (reattachTrigger != null)
            reattachTrigger.GameObject.Add<TriggerDetection>().Setup(OnBruiserEnter, OnBruiserExit, true, listenBodyPart);
        else LogLV.LogFormatW("UnsyncTrigger Error. Trigger or Trigger.go invalid: ");
    }

    protected override void OnJointBroke(Joint joint, float force) => detachTime = Clock.RealNow;

    protected override void OnFrame()
    {
        if (Clock.RealNow - lastUpdateTime < TRIGGER_RECHECK_TIME) return;
        lastUpdateTime = Clock.RealNow;
        for (var i = bruisersInArea.Count - 1; i >= 0; i--)
            if (bruisersInArea[i] == null || CheckBruiserRotation(bruisersInArea[i])) bruisersInArea.RemoveAt(i);
    }

    public void OnBruiserEnter(Actor bruiser)
    {
        if (Clock.RealNow - detachTime < HAT_RETACH_DELAY) return;
        if (CheckBruiserRotation(bruiser)) bruisersInArea.Remove(bruiser);
        else if (!bruisersInArea.Contains(bruiser)) bruisersInArea.Add(bruiser);
    }

    public void OnBruiserExit(Actor bruiser) => bruisersInArea.Remove(bruiser);

    /// <summary>Fastens the hat if the head meets it the right way round, and returns whether it did.</summary>
    bool CheckBruiserRotation(Actor bruiser)
    {
        var part = bruiser.bodyHandeler.EnumToBodyPart(listenBodyPart);
        var (forward, up) = (Transform.DirectionToWorld(hatLocalForward), Transform.DirectionToWorld(hatLocalUp));
        var angle = Maths.Angle(part.Forward, forward);
        var a = Maths.ToEuler(Maths.AxisAngle(Vector3.Cross(forward, part.Forward), angle));
        var b = Maths.ToEuler(Maths.AxisAngle(Vector3.Cross(up, part.Up), angle));
        if (!Fits(a) || !Fits(b))
        {
            Log.Warning($"Failed to reattach a hat: Fwd: {a.X}/{a.Y}/{a.Z} Up: {b.X}/{b.Y}/{b.Z}");
            return false;
        }
        Log.Warning("Hat reattach succeeded");
        Attach(part, up);
        return true;
    }

    bool Fits(Vector3 turn) => Near(turn.X, anglePitchTolerance) && Near(turn.Y, angleYawTolerance) && Near(turn.Z, angleRollTolerance);

    void Attach(BodyPart part, Vector3 up)
    {
        Transform.SetParent(part.PartTransform);
        if (Get<Body>() is { } body) body.Velocity = body.Spin = Vector3.Zero;
        Transform.Position -= up * reparentDownshift;
        foreach (var limits in cachedJoints)
            GameObject.Add<FixedJoint>(joint =>
            {
                joint.Connected = part.PartRigidbody;
                joint.BreakForce = limits.cachedBreakForce;
                joint.BreakTorque = limits.cachedBreakTorque;
            });
    }

    static bool Near(float angle, float tolerance) => angle < tolerance || angle > 360 - tolerance;
}

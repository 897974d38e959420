using Audio;
using KZ;
using KZ.Achievements;
using Wire;

namespace Skein.Environment.Fracturing;

/// <summary>
/// Replaces an object by its fragments when something hits it fast enough. The server decides, and its router tells the clients.
/// </summary>
public sealed class NetFractureSync : Component
{
    const float PushImpulse = 0.25f, PushRadius = 1;

    /// <summary>The router that tells the clients; null for the scene's own.</summary>
    public NetFractureRouter? ParentRouter;

    /// <summary>The parent of the fragments, which takes the object's pose at the break.</summary>
    public GameObject? ParentCheckRef;

    /// <summary>The relative speed of a contact from which the object breaks.</summary>
    public float FractureRequiredForce = 100;

    /// <summary>The fragments, hidden until the break.</summary>
    public GameObject[] PostFractureObjects = [];

    /// <summary>Whether the fragments are pushed apart.</summary>
    public bool CarryOverFractureForce = true;

    /// <summary>Whether the fragments are shown on a server without a client of its own, too.</summary>
    public bool SimulateFragmentsServerside;

    public AudioClip? FractureAudioClip;

    /// <summary>The distance up to which the clip has its full volume.</summary>
    public float AudioMinDistance = 1;

    List<Body>? PostFractureRBs;

    /// <summary>Raised once on the server, without a bruiser; the answers are ignored.</summary>
    public event PostCondition.Condition? AdditionalOnFracture;

    /// <summary>Whether the object has broken in this process.</summary>
    public bool _hasFractured { get; private set; }

    /// <summary>Breaks the object for everybody. Only the server does so.</summary>
    public void Break(Vector3 centre, float force)
    {
        if (!NetworkServer.active || _hasFractured || ParentRouter == null) return;
        ParentRouter.AlertFracture(this, centre, force);
        AdditionalOnFracture?.Invoke(null);
    }

    /// <summary>Breaks the object in this process, once. The force is ignored.</summary>
    public void TriggerFracture(Vector3 centre, float force)
    {
        if (_hasFractured) return;
        var velocity = Get<Body>().Live()?.Velocity ?? default;
        Vanish();
        if (FractureAudioClip != null) AudioController.Instance.Live()?.Play3DAt(FractureAudioClip, Transform.DrawnPosition, minDistance: AudioMinDistance);
        if (!NetworkClient.active && !SimulateFragmentsServerside) return;

        if (ParentCheckRef != null && ParentCheckRef != GameObject)
        {
            ParentCheckRef.Transform.SetPose(Transform.Position, Transform.Rotation);
            ParentCheckRef.SetActive(true);
        }
        foreach (var fragment in PostFractureObjects)
        {
            if (fragment == null) continue;
            // The object is switched off, and would hide what lies below it.
            if (fragment.Transform.IsBelow(Transform)) fragment.Transform.SetParent(null);
            fragment.SetActive(true);
        }
        GatherBodies();
        foreach (var body in PostFractureRBs ?? [])
        {
            if (body == null) continue;
            body.Kinematic = false;
            if (!CarryOverFractureForce) continue;
            body.Velocity = velocity;
            body.Blast(PushImpulse, centre, PushRadius);
        }
    }

    /// <summary>Removes the object from hands and sight, without sound or fragments.</summary>
    public void Vanish()
    {
        _hasFractured = true;
        Grips.Release(GameObject);
        GameObject.SetActive(false);
    }

    /// <summary>Uses the children of <see cref="ParentCheckRef"/> as fragments, or without one the object's own.</summary>
    public void AutoScanChildren()
    {
        if (ParentCheckRef == null) ParentCheckRef = GameObject;
        var holder = ParentCheckRef.Transform;
        PostFractureObjects = [.. Enumerable.Range(0, holder.ChildCount).Select(i => holder.GetChild(i).GameObject)];
        ForceRBScan();
    }

    public void SetPostFractureObjects(GameObject[] objects) => (PostFractureObjects, PostFractureRBs) = (objects, null);

    public void ForceRBScan()
    {
        PostFractureRBs = null;
        GatherBodies();
    }

    protected override void OnStarted()
    {
        if (ParentRouter == null) ParentRouter = Find.First<NetFractureRouter>(inactive: true);
        GatherBodies();
        if (ParentRouter != null) return;
        Log.Error("No FractureRouter was set!", this);
        GameObject.SetActive(false);
    }

    protected override void OnContactBegan(Contact contact)
    {
        var speed = contact.RelativeVelocity.Length();
        if (speed >= FractureRequiredForce && contact.Points.Length > 0) Break(contact.Points[0].Position, speed);
    }

    void GatherBodies()
    {
        if (PostFractureRBs is null && PostFractureObjects.Length > 0)
            PostFractureRBs = [.. PostFractureObjects.Select(static fragment => fragment.Live()?.Get<Body>()).OfType<Body>()];
    }
}

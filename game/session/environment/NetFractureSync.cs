using Audio;
using KZ;
using KZ.Achievements;
using Wire;

namespace Skein.Environment.Fracturing;

/// <summary>Swaps an object for its fragments when something hits it fast enough. The server decides, and its router tells the clients.</summary>
public sealed class NetFractureSync : Component
{
    const float PushImpulse = 0.25f, PushRadius = 1;

    /// <summary>The router of its scene, unless another is named.</summary>
    public NetFractureRouter? ParentRouter;

    /// <summary>Holds the fragments, and takes the object's pose at the break. It must not lie below the object, which is switched off.</summary>
    public GameObject? ParentCheckRef;

    /// <summary>The relative speed of a contact from which it breaks.</summary>
    public float FractureRequiredForce = 100;

    /// <summary>The fragments, hidden until the break.</summary>
    public GameObject[] PostFractureObjects = [];

    /// <summary>Pushes the fragments apart.</summary>
    public bool CarryOverFractureForce = true;

    /// <summary>Shows the fragments also on a server that has no client of its own.</summary>
    public bool SimulateFragmentsServerside;

    public AudioClip? FractureAudioClip;

    /// <summary>The clip has its full strength up to this distance.</summary>
    public float AudioMinDistance = 1;

    List<Body>? PostFractureRBs;

    /// <summary>Raised once on the server, with no bruiser; the answers are ignored.</summary>
    public event PostCondition.Condition? AdditionalOnFracture;

    /// <summary>Whether it has broken in this process.</summary>
    public bool _hasFractured { get; private set; }

    /// <summary>Breaks it for everybody; on the server.</summary>
    public void Break(Vector3 centre, float force)
    {
        if (!NetworkServer.active || _hasFractured || ParentRouter == null) return;
        ParentRouter.AlertFracture(this, centre, force);
        AdditionalOnFracture?.Invoke(null);
    }

    /// <summary>Breaks it in this process, once. The force is not used.</summary>
    public void TriggerFracture(Vector3 centre, float force)
    {
        if (_hasFractured) return;
        var velocity = Get<Body>().Live()?.Velocity ?? default;
        Vanish();
        if (FractureAudioClip != null) AudioController.Instance.Live()?.Play3DAt(FractureAudioClip, Transform, minDistance: AudioMinDistance);
        if (!NetworkClient.active && !SimulateFragmentsServerside) return;

        if (ParentCheckRef != null && ParentCheckRef != GameObject)
        {
            ParentCheckRef.Transform.SetPose(Transform.Position, Transform.Rotation);
            ParentCheckRef.SetActive(true);
        }
        foreach (var fragment in PostFractureObjects) fragment.Live()?.SetActive(true);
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

    /// <summary>Takes the object out of hands and sight, without sound or fragments.</summary>
    public void Vanish()
    {
        _hasFractured = true;
        Grips.Release(GameObject);
        GameObject.SetActive(false);
    }

    /// <summary>Makes the children of <see cref="ParentCheckRef"/>, or else the own ones, the fragments.</summary>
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

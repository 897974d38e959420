namespace Voriz;

/// <summary>The grip of one hand. The hand is empty as soon as the joint of the grip has broken.</summary>
public sealed class GrabSlot
{
    Body? rigidbody;
    Collider? collider;
    InteractableObjectData? interactable;

    /// <summary>The seconds for which the hand has held a thing that slips out of every hand.</summary>
    public float SlippingFor;

    public Joint? Joint { get; private set; }

    /// <summary>The body in the hand. Null when the hand holds on to fixed ground.</summary>
    public Body? Rigidbody => Holds ? rigidbody : null;
    public InteractableObjectData? Interactable => Holds ? interactable : null;

    /// <summary>The collider that the hand has closed on, and its object.</summary>
    public Collider? Collider => Holds ? collider : null;
    public Transform? Transform => Collider != null ? Collider.Transform : null;

    public bool Holds => Joint != null;

    /// <summary>Closes the hand on something.</summary>
    public void Hold(Joint joint, Body? body, InteractableObjectData record, Collider? touched = null)
    {
        Joint = joint;
        rigidbody = body;
        interactable = record;
        collider = touched;
        SlippingFor = 0;
    }

    /// <summary>
    /// Speeds up what the hand holds, along its swing, before the hand opens. A bruiser's limb needs far more of that than a thing,
    /// because it drags the rest of the body along.
    /// </summary>
    /// <param name="limbGain">The speed that a limb gains, as a multiple of the speed of its swing.</param>
    /// <param name="limbLimit">The most that a limb gains, in metres a second.</param>
    /// <param name="thingLimit">The same for a thing, which gains half the speed of its swing.</param>
    public void Throw(float limbGain, float limbLimit, float thingLimit, float strength = 1)
    {
        if (Rigidbody.Live() is not { } held || Interactable is not { } record) return;
        var (gain, limit) = record.partOfRagdoll ? (limbGain, limbLimit) : (0.5f, thingLimit);
        var swing = held.Velocity;
        held.Push(Maths.Direction(swing) * (Math.Min(swing.Length() * gain, limit) * strength), PushKind.Velocity);
    }

    /// <summary>Opens the hand.</summary>
    public void Release()
    {
        if (Joint != null) Joint.Destroy();
        Joint = null;
        rigidbody = null;
        collider = null;
        interactable = null;
    }
}

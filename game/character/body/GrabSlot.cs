namespace Voriz;

/// <summary>What one hand holds. When its joint breaks, it holds nothing.</summary>
public sealed class GrabSlot
{
    Body? rigidbody;
    Collider? collider;
    InteractableObjectData? interactable;

    /// <summary>How long the hand has held a thing that nobody can hold for long.</summary>
    public float SlippingFor;

    public Joint? Joint { get; private set; }

    /// <summary>The held body; null when the hand holds on to fixed ground.</summary>
    public Body? Rigidbody => Holds ? rigidbody : null;
    public InteractableObjectData? Interactable => Holds ? interactable : null;

    /// <summary>The collider that the hand has closed on, and its object.</summary>
    public Collider? Collider => Holds ? collider : null;
    public Transform? Transform => Collider != null ? Collider.Transform : null;

    public bool Holds => Joint != null;

    /// <summary>Closes the hand.</summary>
    public void Hold(Joint joint, Body? body, InteractableObjectData record, Collider? touched = null)
    {
        Joint = joint;
        rigidbody = body;
        interactable = record;
        collider = touched;
        SlippingFor = 0;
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

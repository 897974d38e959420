namespace Voriz;

/// <summary>What one hand holds.</summary>
public sealed class GrabSlot
{
    /// <summary>The joint that holds it; none when the hand is empty.</summary>
    public Joint? Joint;

    /// <summary>The held body; none when the hand holds on to fixed ground.</summary>
    public Body? Rigidbody;
    public InteractableObjectData? Interactable;

    /// <summary>How long the hand has held a thing that nobody can hold for long.</summary>
    public float SlippingFor;

    public bool Holds => Joint != null;

    /// <summary>Whether the hand holds on to something that does not move.</summary>
    public bool HoldsFixed => Holds && (Rigidbody == null || Rigidbody.Kinematic);

    /// <summary>Opens the hand.</summary>
    public void Release()
    {
        if (Joint != null) Joint.Destroy();
        Joint = null;
        Rigidbody = null;
        Interactable = null;
        SlippingFor = 0;
    }
}

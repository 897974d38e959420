namespace Toybox;

public abstract partial class Component
{
    /// <summary>Runs after the step in which a collider of this object, or of its body, has begun to touch another one.</summary>
    protected virtual void OnContactBegan(Contact contact) { }

    /// <summary>Runs after each further step in which the two touch, while at least one of them is awake.</summary>
    protected virtual void OnContactStay(Contact contact) { }

    /// <summary>Runs when the two have parted, or one of them was disabled or destroyed. The contact has no points.</summary>
    protected virtual void OnContactEnded(Contact contact) { }

    /// <summary>Runs when another collider and one of this object begin to overlap, and one of the two is a trigger.</summary>
    protected virtual void OnTriggerEntered(Collider other) { }

    /// <summary>Runs after each further step in which the two overlap, for sleeping bodies too.</summary>
    protected virtual void OnTriggerStay(Collider other) { }

    /// <summary>Runs when the two overlap no longer, or one of them was disabled or destroyed.</summary>
    protected virtual void OnTriggerExited(Collider other) { }

    /// <summary>
    /// Runs when a joint on this object has broken, with the force in newtons. The joint is destroyed at the end of the frame.
    /// </summary>
    protected virtual void OnJointBroke(Joint joint, float force) { }

    internal void TellContactBegan(Contact contact) => OnContactBegan(contact);
    internal void TellContactStay(Contact contact) => OnContactStay(contact);
    internal void TellContactEnded(Contact contact) => OnContactEnded(contact);
    internal void TellTriggerEntered(Collider other) => OnTriggerEntered(other);
    internal void TellTriggerStay(Collider other) => OnTriggerStay(other);
    internal void TellTriggerExited(Collider other) => OnTriggerExited(other);
    internal void TellJointBroke(Joint joint, float force) => OnJointBroke(joint, force);
}

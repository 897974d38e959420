namespace Toybox;

public abstract partial class Component
{
    /// <summary>A collider of this object, or of its body, has touched another one. Runs after the step.</summary>
    protected virtual void OnContactBegan(Contact contact) { }

    /// <summary>The two still touch, and at least one of them is awake. Runs after each step.</summary>
    protected virtual void OnContactStay(Contact contact) { }

    /// <summary>The two have parted, or one of them was switched off or destroyed. The contact has no points.</summary>
    protected virtual void OnContactEnded(Contact contact) { }

    /// <summary>Another collider and one of this object overlap, and one of the two is a trigger.</summary>
    protected virtual void OnTriggerEntered(Collider other) { }

    /// <summary>The two still overlap. Runs after each step, for sleeping bodies too.</summary>
    protected virtual void OnTriggerStay(Collider other) { }

    /// <summary>The two overlap no longer, or one of them was switched off or destroyed.</summary>
    protected virtual void OnTriggerExited(Collider other) { }

    /// <summary>A joint on this object has given way under a force in newtons. It goes at the end of the frame.</summary>
    protected virtual void OnJointBroke(Joint joint, float force) { }

    internal void TellContactBegan(Contact contact) => OnContactBegan(contact);
    internal void TellContactStay(Contact contact) => OnContactStay(contact);
    internal void TellContactEnded(Contact contact) => OnContactEnded(contact);
    internal void TellTriggerEntered(Collider other) => OnTriggerEntered(other);
    internal void TellTriggerStay(Collider other) => OnTriggerStay(other);
    internal void TellTriggerExited(Collider other) => OnTriggerExited(other);
    internal void TellJointBroke(Joint joint, float force) => OnJointBroke(joint, force);
}

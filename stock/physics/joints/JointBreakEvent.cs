/// <summary>Turns a piece into a loose thing when a joint of it breaks.</summary>
public sealed class JointBreakEvent : Component
{
    /// <summary>New values for the body after the break; null leaves them as they are.</summary>
    public float? MassAfterBreak, DragAfterBreak, SpinDragAfterBreak;

    /// <summary>Objects that break off with the piece: they become its children and keep their places.</summary>
    public Transform[] TakenAlong = [];

    public void OnJointBreak(float breakForce)
    {
        Transform.SetParent(null);
        if (Get<Body>() is { } body)
        {
            body.UsesGravity = true;
            body.Mass = MassAfterBreak ?? body.Mass;
            (body.Drag, body.SpinDrag) = (DragAfterBreak ?? body.Drag, SpinDragAfterBreak ?? body.SpinDrag);
        }
        if (Get<InteractableObject>() is { } record) record.interactableObjectData.partOfRagdoll = false;
        foreach (var other in TakenAlong) other.Live()?.SetParent(Transform);
    }

    protected override void OnJointBroke(Joint joint, float force) => OnJointBreak(force);
}

/// <summary>Turns a piece into a loose thing when a joint of it breaks.</summary>
public sealed class JointBreakEvent : Component
{
    /// <summary>What the body gets at the break; null leaves it as it is.</summary>
    public float? MassAfterBreak, DragAfterBreak, SpinDragAfterBreak;

    /// <summary>These go with the piece: they are hung below it where they are.</summary>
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

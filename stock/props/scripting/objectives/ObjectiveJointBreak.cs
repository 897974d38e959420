namespace KZ.Game.Objective;

/// <summary>Done, by nobody in particular, when a joint on this object breaks.</summary>
public sealed class ObjectiveJointBreak : ObjectivePart
{
    protected override void OnJointBroke(Joint joint, float force) => OnComplete(null);
}

namespace KZ.Game.Objective;

/// <summary>Objective part that is done when a joint on this object breaks. Counts for nobody in particular.</summary>
public sealed class ObjectiveJointBreak : ObjectivePart
{
    protected override void OnJointBroke(Joint joint, float force) => OnComplete(null);
}

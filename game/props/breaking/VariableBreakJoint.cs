using Wire;

/// <summary>
/// Gives a joint a random breaking strength when the stage loads. Add this before any component that stores the joint's strength.
/// </summary>
public sealed class VariableBreakJoint : Component
{
    public float minBreakForce, maxBreakForce;
    public Joint? JointReference;

    /// <summary>Draws the strength, on the server only. Force and torque get the same value.</summary>
    public void SetupJoint()
    {
        if (NetworkServer.active && JointReference != null)
            JointReference.BreakForce = JointReference.BreakTorque = Dice.Shared.Range(minBreakForce, maxBreakForce);
    }

    protected override void OnAttached()
    {
        SetupJoint();
        Enabled = false;
    }
}

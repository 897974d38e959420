using Wire;

/// <summary>Gives one joint a random strength when the stage loads. Add it before whatever guards that joint.</summary>
public sealed class VariableBreakJoint : Component
{
    public float minBreakForce, maxBreakForce;
    public Joint? JointReference;

    /// <summary>Draws the strength, against pulling and turning alike. Only a server does.</summary>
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

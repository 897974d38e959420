namespace Toybox;

/// <summary>Kinematic bodies below a moving kinematic body: they move along, and carry what lies on them.</summary>
public sealed partial class Body
{
    bool positionCarried, rotationCarried, travels;
    long carriedIn;

    /// <summary>Whether the body has no target of its own in this step: moving the parent's transform takes it to the right pose.</summary>
    bool Carried => positionCarried && rotationCarried;

    /// <summary>Called before a step: gives the kinematic bodies below this one the targets that they lack.</summary>
    internal void CarryChildren()
    {
        if (Rigid is null || !kinematic || (targetPosition is null && targetRotation is null)) return;
        var turn = targetRotation is { } rotation ? rotation * Quaternion.Conjugate(Transform.Rotation) : Quaternion.Identity;
        Carry(Transform, Transform.Position, targetPosition ?? Transform.Position, turn);
    }

    static void Carry(Transform parent, Vector3 from, Vector3 to, Quaternion turn)
    {
        for (var i = 0; i < parent.ChildCount; i++)
        {
            var child = parent.GetChild(i);
            if (child.Get<Body>() is not { Rigid: not null } body)
            {
                Carry(child, from, to, turn);
                continue;
            }
            if (!body.kinematic) continue;
            body.positionCarried |= body.targetPosition is null;
            body.rotationCarried |= body.targetRotation is null;
            if (body.positionCarried) body.targetPosition = to + Vector3.Transform(child.Position - from, turn);
            if (body.rotationCarried) body.targetRotation = Quaternion.Normalize(turn * child.Rotation);
            body.Wake();
            body.CarryChildren();
        }
    }

    void Travel()
    {
        if (kinematic && Transform.ChildCount > 0 && targetPosition is null && targetRotation is null) Simulation.Carriers.Add(this);
        Wake();
    }
}

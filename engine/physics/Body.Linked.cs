using Jitter2.LinearMath;

namespace Toybox;

/// <summary>Keeps a body stable that is part of a <see cref="Linkage"/>.</summary>
public sealed partial class Body
{
    JSymmetricMatrix trueInverseInertia;
    long steadiedIn;

    /// <summary>Called before a substep: adds the inertia that a link under tension needs to stay stable.</summary>
    /// <remarks>
    /// Tension turns a link back into line like a spring (geometric stiffness). On a light link that spring is far too stiff
    /// for a substep, and the chain would zigzag apart. The solver computes the true inertia anew after each step.
    /// </remarks>
    internal void Stabilise(long step, float substep)
    {
        if (Rigid is not { IsActive: true }) return;
        ref var data = ref Rigid.Data;
        if (steadiedIn != step) (steadiedIn, trueInverseInertia) = (step, data.InverseInertiaWorld);
        var added = 0f;
        foreach (var joint in Joints!)
        {
            // Welded bodies cannot zigzag.
            if (!joint.Linked || joint.Welds) continue;
            var (arm1, arm2, _) = joint.Socket!.Arms;
            added += joint.LinkedImpulse.Length() * (joint.Socket.Body1 == Rigid ? arm1 : arm2).Length() * substep;
        }
        // 1 / (inertia + added), in a form that also holds with frozen axes, whose inverse inertia is 0.
        var i = trueInverseInertia;
        var inverse = new Matrix4x4(i.M11, i.M12, i.M13, 0, i.M12, i.M22, i.M23, 0, i.M13, i.M23, i.M33, 0, 0, 0, 0, 0);
        if (!Matrix4x4.Invert(Matrix4x4.Identity + inverse * added, out var damped)) return;
        var m = damped * inverse;
        data.InverseInertiaWorld = new JSymmetricMatrix(m.M11, m.M12, m.M13, m.M22, m.M23, m.M33);
    }
}

using System.Runtime.InteropServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Toybox;

/// <summary>
/// Picks out the real contacts of continuous bodies. The solver makes speculative ones, with everything that such a body might meet
/// in a step, however far away.
/// </summary>
static class SpeculativeContacts
{
    /// <summary>Surfaces with no wider gap than this touch, even when they do not push.</summary>
    const float TouchingGap = 0.01f;

    /// <summary>The solver brakes a fast body well ahead of an obstacle. A push across no wider gap than this counts as the hit.</summary>
    const float HitGap = 0.12f;

    static readonly List<RigidBody> Bodies = [];

    /// <summary>For each contact of a continuous body, one bit for each point that has pushed across a small gap in this step.</summary>
    static readonly Dictionary<ArbiterKey, uint> Pushed = [];

    /// <summary>Registers a continuous body for this step.</summary>
    public static void Follow(RigidBody rigid) => Bodies.Add(rigid);

    /// <summary>
    /// Notes which points push now. The solver keeps only the impulses of its last substep, and by then a blow may be over.
    /// </summary>
    public static void AfterSubstep()
    {
        foreach (var rigid in Bodies)
        {
            foreach (var arbiter in rigid.Contacts)
            {
                ref var data = ref arbiter.Handle.Data;
                ref var pushed = ref CollectionsMarshal.GetValueRefOrAddDefault(Pushed, data.Key, out _);
                var now = 0u;
                for (var slot = 0; slot < Contact.MostPoints; slot++)
                    if (Point(ref data, slot).Impulse > 0) now |= 1u << slot;
                if ((now & ~pushed) != 0 && AreNear(data.Key)) pushed |= now;
            }
        }
    }

    static bool AreNear(ArbiterKey key)
    {
        if (Form(key.Key1) is not { RigidBody: { } a } one || Form(key.Key2) is not { RigidBody: { } b } other) return false;
        return !NarrowPhase.Distance(one, other, a.Orientation, b.Orientation, a.Position, b.Position, out _, out _, out _, out var gap)
            || gap <= HitGap;
    }

    static RigidBodyShape? Form(ulong id)
    {
        if (Simulation.OwnerOf(id)?.Forms is not { } forms) return null;
        foreach (var form in forms)
            if (form.ShapeId == id) return form;
        return null;
    }

    /// <summary>The points of a contact that touched in the last step, one bit each. The centres are those from before the step.</summary>
    public static uint Touching(ref ContactData data, Vector3 centre1, Vector3 centre2)
    {
        var points = (data.UsageMask >> 4) & ContactData.MaskContactAll;
        if (Bodies.Count == 0 || !Pushed.TryGetValue(data.Key, out var met)) return points;
        for (var slot = 0; slot < Contact.MostPoints; slot++)
        {
            ref var point = ref Point(ref data, slot);
            var apart = centre2 + (Vector3)point.RelativePosition2 - centre1 - (Vector3)point.RelativePosition1;
            if (Vector3.Dot(apart, point.Normal) <= TouchingGap) met |= 1u << slot;
        }
        return points & met;
    }

    public static ref ContactData.Contact Point(ref ContactData data, int slot) =>
        ref slot == 0 ? ref data.Contact0 : ref slot == 1 ? ref data.Contact1 : ref slot == 2 ? ref data.Contact2 : ref data.Contact3;

    /// <summary>Forgets the step that has ended.</summary>
    public static void Reset()
    {
        Bodies.Clear();
        Pushed.Clear();
    }
}

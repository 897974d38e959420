using System.Runtime.InteropServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Toybox;

/// <summary>
/// The solver gives a continuous body contacts with all that it might meet in a step, however far away. This tells those apart
/// from the ones that it did meet.
/// </summary>
static class LookAhead
{
    /// <summary>Surfaces this near touch, also without pressing.</summary>
    const float Closed = 0.01f;

    /// <summary>The solver brakes a fast body well ahead of what it will hit; within this distance that is the hit.</summary>
    const float Near = 0.12f;

    static readonly List<RigidBody> Bodies = [];

    /// <summary>For each contact of a continuous body: one bit for each point that has pushed from near by in this step.</summary>
    static readonly Dictionary<ArbiterKey, uint> Pushed = [];

    /// <summary>A continuous body takes part in this step.</summary>
    public static void Follow(RigidBody rigid) => Bodies.Add(rigid);

    /// <summary>The solver keeps only the impulses of its last substep, and a blow may be over by then.</summary>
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
            || gap <= Near;
    }

    static RigidBodyShape? Form(ulong id)
    {
        if (Simulation.OwnerOf(id)?.Forms is not { } forms) return null;
        foreach (var form in forms)
            if (form.ShapeId == id) return form;
        return null;
    }

    /// <summary>One bit for each point of a contact that touched in the last step; the centres are those from before it.</summary>
    public static uint Touching(ref ContactData data, Vector3 centre1, Vector3 centre2)
    {
        var points = (data.UsageMask >> 4) & ContactData.MaskContactAll;
        if (Bodies.Count == 0 || !Pushed.TryGetValue(data.Key, out var met)) return points;
        for (var slot = 0; slot < Contact.MostPoints; slot++)
        {
            ref var point = ref Point(ref data, slot);
            var apart = centre2 + (Vector3)point.RelativePosition2 - centre1 - (Vector3)point.RelativePosition1;
            if (Vector3.Dot(apart, point.Normal) <= Closed) met |= 1u << slot;
        }
        return points & met;
    }

    public static ref ContactData.Contact Point(ref ContactData data, int slot) =>
        ref slot == 0 ? ref data.Contact0 : ref slot == 1 ? ref data.Contact1 : ref slot == 2 ? ref data.Contact2 : ref data.Contact3;

    /// <summary>The step is over.</summary>
    public static void Reset()
    {
        Bodies.Clear();
        Pushed.Clear();
    }
}

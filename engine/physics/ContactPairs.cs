using System.Runtime.InteropServices;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>Tracks which colliders touch or overlap, and raises the contact and trigger callbacks after each step.</summary>
static class ContactPairs
{
    /// <summary>The bits of the contact points that the solver used in the last step.</summary>
    const uint Solved = ContactData.MaskContactAll << 4;

    static readonly Dictionary<ulong, Pair> Pairs = [];
    static readonly List<Pair> All = [];
    static readonly List<Collider> Triggers = [];
    static readonly List<Collider> WithBody = [];
    static readonly List<Mover> Movers = [];
    static readonly List<IDynamicTreeProxy> Near = [];
    static readonly List<ContactPlace> Order = [];
    static readonly List<Pair> Ended = [];
    static readonly List<Pair> Begun = [];
    static readonly List<Pair> Staying = [];
    [KeptOnReset("only empty records to reuse")] static readonly Stack<Pair> Spare = new();

    sealed class Pair
    {
        public ulong Key;
        public Collider A = null!, B = null!;
        public Body? BodyA, BodyB;
        public bool Overlap, Told;
        public long Seen;
        public Vector3 Approach;
        public int Count;
        public readonly (Vector3 Position, Vector3 IntoA)[] Points = new (Vector3, Vector3)[Contact.MostPoints];
    }

    /// <summary>Allocates empty records ahead.</summary>
    public static void Preallocate(int pairs)
    {
        Pairs.EnsureCapacity(pairs);
        All.EnsureCapacity(pairs);
        while (Spare.Count < pairs) Spare.Push(new Pair());
    }

    public static void Attached(Collider collider)
    {
        if (collider.Trigger) Triggers.Add(collider);
        if (collider.Host is not null) WithBody.Add(collider);
    }

    public static void Detached(Collider collider)
    {
        Triggers.Remove(collider);
        WithBody.Remove(collider);
    }

    /// <summary>Updates the pairs and raises their end, begin and stay callbacks, in this order.</summary>
    public static void Notify(World world, long step)
    {
        Collect(world, step);
        Overlaps(world, step);

        var kept = 0;
        for (var i = 0; i < All.Count; i++)
        {
            var pair = All[i];
            if (pair.Seen == step) (pair.Told ? Staying : Begun).Add(pair);
            else if (!GoesOnAsleep(pair))
            {
                Pairs.Remove(pair.Key);
                Ended.Add(pair);
                continue;
            }
            All[kept++] = pair;
        }
        All.RemoveRange(kept, All.Count - kept);

        foreach (var pair in Ended)
        {
            pair.Count = 0;
            if (pair.Overlap) Notify(pair, static (component, other) => component.TellTriggerExited(other));
            else Notify(pair, static (component, contact) => component.TellContactEnded(contact));
        }
        foreach (var pair in Begun)
        {
            pair.Told = true;
            if (pair.Overlap) Notify(pair, static (component, other) => component.TellTriggerEntered(other));
            else Notify(pair, static (component, contact) => component.TellContactBegan(contact));
        }
        foreach (var pair in Staying)
        {
            if (pair.Overlap) Notify(pair, static (component, other) => component.TellTriggerStay(other));
            else Notify(pair, static (component, contact) => component.TellContactStay(contact));
        }

        foreach (var pair in Ended)
        {
            pair.A = pair.B = null!;
            pair.BodyA = pair.BodyB = null;
            Spare.Push(pair);
        }
        Ended.Clear();
        Begun.Clear();
        Staying.Clear();
    }

    /// <summary>Whether a contact goes on although the solver does not report it, because both sides sleep.</summary>
    static bool GoesOnAsleep(Pair pair) =>
        !pair.Overlap && Still(pair.A, pair.BodyA) && Still(pair.B, pair.BodyB) && PairFilter.Allows(pair.A, pair.B);

    static bool Still(Collider collider, Body? body) =>
        collider.Rigid is not null && !collider.Trigger
        && ReferenceEquals(collider.Host, body) && (body is null || body.Rigid is { IsActive: false });

    static void Collect(World world, long step)
    {
        var contacts = world.RawData.ActiveContacts;
        foreach (var place in InOrder(contacts))
        {
            ref var data = ref contacts[place.Index];
            if (Simulation.OwnerOf(data.Key.Key1) is not { } a || Simulation.OwnerOf(data.Key.Key2) is not { } b) continue;
            if (!a.Reported || !b.Reported) continue;
            var centre = CentreOf(a, data.Body1.Data.Position);
            var touching = SpeculativeContacts.Touching(ref data, centre, CentreOf(b, data.Body2.Data.Position));
            if (touching == 0) continue;
            var pair = RefreshPair(a, b, false, step);
            // The record keeps the order in which its two colliders first met.
            var turned = !ReferenceEquals(pair.A, a);
            for (var slot = 0; slot < Contact.MostPoints; slot++)
                if ((touching & 1u << slot) != 0) Take(pair, SpeculativeContacts.Point(ref data, slot), centre, turned);
        }
        SpeculativeContacts.Reset();

        Vector3 CentreOf(Collider collider, Vector3 now) => collider.Host?.PreparedIn == step ? collider.Host.CentreBefore : now;
    }

    /// <summary>
    /// The contacts of the last step, sorted by the ids of their shapes: the solver's order differs from process to process.
    /// </summary>
    static Span<ContactPlace> InOrder(Span<ContactData> contacts)
    {
        Order.Clear();
        for (var i = 0; i < contacts.Length; i++)
            if ((contacts[i].UsageMask & Solved) != 0) Order.Add(new ContactPlace(contacts[i].Key.Key1 << 32 ^ contacts[i].Key.Key2, i));
        var order = CollectionsMarshal.AsSpan(Order);
        order.Sort();
        return order;
    }

    readonly record struct ContactPlace(ulong Shapes, int Index) : IComparable<ContactPlace>
    {
        public int CompareTo(ContactPlace other) => Shapes.CompareTo(other.Shapes);
    }

    static void Take(Pair pair, in ContactData.Contact contact, Vector3 centre, bool turned)
    {
        if (pair.Count == Contact.MostPoints) return;
        // The solver's normal points into its second body.
        Vector3 normal = contact.Normal;
        pair.Points[pair.Count++] = (centre + (Vector3)contact.RelativePosition1, turned ? normal : -normal);
    }

    /// <summary>Finds the colliders that overlap triggers, which the solver ignores.</summary>
    static void Overlaps(World world, long step)
    {
        Movers.Clear();
        var known = All.Count;
        foreach (var trigger in Triggers)
        {
            foreach (var form in trigger.Forms)
            {
                var rigid = trigger.Rigid!;
                form.CalculateBoundingBox(rigid.Orientation, rigid.Position, out var box);
                if (trigger.Host is null)
                {
                    // A trigger without a body ignores static ground, which may have thousands of triangles: only colliders with a
                    // body are tested.
                    if (Movers.Count == 0) FindMovers();
                    foreach (ref readonly var mover in CollectionsMarshal.AsSpan(Movers))
                        if (!JBoundingBox.Disjoint(mover.Box, box)) Test(trigger, form, mover.Collider, mover.Form, step);
                    continue;
                }
                world.DynamicTree.Query(Near, box);
                foreach (var proxy in Near)
                    if (proxy is RigidBodyShape shape and IForm { Collider: var other }) Test(trigger, form, other, shape, step);
                Near.Clear();
            }
        }
        // The solver's tree finds them in another order in each process, and a trigger may act on the first only.
        CollectionsMarshal.AsSpan(All)[known..].Sort(static (a, b) => a.Key.CompareTo(b.Key));
    }

    static void FindMovers()
    {
        foreach (var collider in WithBody)
            foreach (var form in collider.Forms) Movers.Add(new Mover(form.WorldBoundingBox, form, collider));
    }

    readonly record struct Mover(JBoundingBox Box, RigidBodyShape Form, Collider Collider);

    static void Test(Collider trigger, RigidBodyShape form, Collider other, RigidBodyShape shape, long step)
    {
        if (ReferenceEquals(trigger, other) || ReferenceEquals(trigger.Host, other.Host) || !PairFilter.Allows(trigger, other)) return;
        if (Pairs.TryGetValue(KeyOf(trigger, other), out var known) && known.Seen == step) return;
        var a = trigger.Rigid!;
        var b = other.Rigid!;
        // Most colliders in a wide trigger lie well inside it, which is quick to see.
        if (form is BoxForm wide && wide.Holds(shape.WorldBoundingBox, a.Position, a.Orientation)
            || NarrowPhase.Overlap(form, shape, a.Orientation, b.Orientation, a.Position, b.Position)) RefreshPair(trigger, other, true, step);
    }

    static Pair RefreshPair(Collider a, Collider b, bool overlap, long step)
    {
        var key = KeyOf(a, b);
        ref var pair = ref CollectionsMarshal.GetValueRefOrAddDefault(Pairs, key, out var known);
        if (known && pair!.Overlap != overlap)
        {
            // When a collider becomes a trigger, or solid, the old record ends and a new one begins.
            pair.Seen = 0;
            pair.Key = ulong.MaxValue;
            known = false;
        }
        if (!known)
        {
            pair = Spare.TryPop(out var spare) ? spare : new Pair();
            pair.Key = key;
            pair.A = a;
            pair.B = b;
            pair.Overlap = overlap;
            pair.Told = false;
            pair.Seen = 0;
            All.Add(pair);
        }
        if (pair!.Seen == step) return pair;
        pair.Seen = step;
        pair.Count = 0;
        pair.BodyA = pair.A.Host;
        pair.BodyB = pair.B.Host;
        pair.Approach = VelocityOf(pair.BodyB, step) - VelocityOf(pair.BodyA, step);
        return pair;
    }

    static ulong KeyOf(Collider a, Collider b) => (ulong)Math.Min(a.Id, b.Id) << 32 | (uint)Math.Max(a.Id, b.Id);

    // A body that slept until it was hit was not prepared for this step, and had no velocity.
    static Vector3 VelocityOf(Body? body, long step) => body is not null && body.PreparedIn == step ? body.VelocityBefore : Vector3.Zero;

    static void Notify(Pair pair, Action<Component, Collider> call)
    {
        var (a, b, bodyA, bodyB) = (pair.A, pair.B, pair.BodyA, pair.BodyB);
        if (!a.Reported || !b.Reported) return;
        Notify(a, bodyA, triggers: true, b, call);
        Notify(b, bodyB, triggers: true, a, call);
    }

    static void Notify(Pair pair, Action<Component, Contact> call)
    {
        var (a, b, bodyA, bodyB) = (pair.A, pair.B, pair.BodyA, pair.BodyB);
        var toA = new Contact(a, b, bodyB, pair.Approach, pair.Points.AsSpan(0, pair.Count), 1);
        var toB = new Contact(b, a, bodyA, -pair.Approach, pair.Points.AsSpan(0, pair.Count), -1);
        Notify(a, bodyA, triggers: false, toA, call);
        Notify(b, bodyB, triggers: false, toB, call);
    }

    /// <summary>Calls the components of the collider's object and of its body's object, disabled ones too.</summary>
    static void Notify<T>(Collider own, Body? body, bool triggers, T notice, Action<Component, T> call)
    {
        Notify(own.GameObject, triggers, notice, call);
        if (body is not null && !ReferenceEquals(body.GameObject, own.GameObject)) Notify(body.GameObject, triggers, notice, call);
    }

    static void Notify<T>(GameObject thing, bool triggers, T notice, Action<Component, T> call)
    {
        var components = thing.Components;
        for (var i = 0; i < components.Count && thing.Active; i++)
        {
            var component = components[i];
            if (!(triggers ? component.Facts.Triggers : component.Facts.Contacts) || !component.Created || component.BeingDestroyed) continue;
            try
            {
                call(component, notice);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
            if (i < components.Count && !ReferenceEquals(components[i], component)) i--;
        }
    }

    /// <summary>Calls an action for each contact point, with the normal that points from the first collider into the second.</summary>
    public static void EachPoint(Action<Vector3, Vector3> see)
    {
        foreach (var pair in All)
            for (var i = 0; i < pair.Count && !pair.Overlap; i++) see(pair.Points[i].Position, -pair.Points[i].IntoA);
    }

    internal static void Reset()
    {
        Pairs.Clear();
        All.Clear();
        Triggers.Clear();
        WithBody.Clear();
        Movers.Clear();
        Near.Clear();
        Order.Clear();
        Ended.Clear();
        Begun.Clear();
        Staying.Clear();
    }
}

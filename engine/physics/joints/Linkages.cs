using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>Groups the joints of machinery into <see cref="Linkage"/>s, again whenever a joint comes or goes.</summary>
static class Linkages
{
    /// <summary>
    /// The highest cost of a linkage, in multiplications a substep. More expensive nets of joints are left to the solver's
    /// iterations.
    /// </summary>
    const long MostCost = 200_000;

    static readonly List<Linkage> Formed = [];
    static readonly List<Joint> Group = [];
    static readonly HashSet<Joint> Seen = [], Sorted = [];
    static readonly List<Body> Bodies = [];
    static int count;
    static bool stale;

    public static Linkage At(int number) => Formed[number];

    /// <summary>Called when a joint has come or gone, or when one of its bodies has become kinematic or dynamic.</summary>
    public static void Changed() => stale = true;

    /// <summary>Called before a step: rebuilds the linkages if joints have changed.</summary>
    public static void Regroup(List<Joint> joints)
    {
        if (!stale) return;
        stale = false;
        foreach (var linkage in Formed) linkage.Clear();
        count = 0;
        Bodies.Clear();
        foreach (var joint in joints) joint.Linked = false;
        foreach (var joint in joints)
        {
            if (joint.Socket is null || !joint.Machinery || Sorted.Contains(joint)) continue;
            // Begun at a far end and reversed, the order keeps the matrix narrow (reverse Cuthill-McKee).
            Gather(joint);
            Gather(Group[^1]);
            Group.Reverse();
            var group = CollectionsMarshal.AsSpan(Group);
            foreach (var member in group) Sorted.Add(member);
            if (Form(group)) continue;
            // Only a linkage can solve a hinge.
            for (var i = 0; i < group.Length; i++)
                if (group[i] is HingeJoint) Form(group.Slice(i, 1));
        }
        foreach (var joint in joints)
            if (!joint.Linked) joint.Link(Socket.Alone);
        Group.Clear();
        Seen.Clear();
        Sorted.Clear();
    }

    /// <summary>Called before each substep: keeps the linked bodies stable.</summary>
    public static void Stabilise(long step, float substep)
    {
        foreach (var body in Bodies) body.Stabilise(step, substep);
    }

    /// <summary>Finds all joints that hang together with one, breadth first, through dynamic bodies outside ragdolls.</summary>
    static void Gather(Joint start)
    {
        Group.Clear();
        Seen.Clear();
        Group.Add(start);
        Seen.Add(start);
        for (var i = 0; i < Group.Count; i++)
        {
            Follow(Group[i].Body);
            Follow(Group[i].Connected);
        }

        static void Follow(Body? body)
        {
            if (body is not { Kinematic: false, Ragdoll: false, Joints: { } joints }) return;
            foreach (var joint in joints)
                if (joint.Socket is not null && Seen.Add(joint)) Group.Add(joint);
        }
    }

    static bool Form(ReadOnlySpan<Joint> joints)
    {
        if (count == Formed.Count) Formed.Add(new Linkage());
        Formed[count].Form(joints);
        if (Formed[count].Cost > MostCost) return false;
        for (var i = 0; i < joints.Length; i++)
        {
            joints[i].Link(i == 0 ? count : Socket.Follower);
            Enter(joints[i].Body, joints[i]);
            Enter(joints[i].Connected, joints[i]);
        }
        count++;
        return true;

        // A body is added once, with the first of its joints that is linked.
        static void Enter(Body? body, Joint by)
        {
            if (body is not { Kinematic: false, Ragdoll: false }) return;
            foreach (var joint in body.Joints!)
                if (joint.Linked && !ReferenceEquals(joint, by)) return;
            Bodies.Add(body);
        }
    }

    internal static void Reset()
    {
        Formed.Clear();
        Bodies.Clear();
        count = 0;
        stale = false;
    }
}

namespace Toybox;

/// <summary>Measures the load on each joint in a step, and breaks overloaded ones.</summary>
static class JointLoads
{
    static readonly List<Joint> Watched = [];
    static readonly List<Joint> Broken = [];

    public static void Watch(Joint joint)
    {
        if (!Watched.Contains(joint)) Watched.Add(joint);
    }

    public static void Begin()
    {
        Watched.RemoveAll(static joint => joint == null || !joint.Watched);
        Linkages.Regroup(Watched);
        foreach (var joint in Watched)
        {
            joint.ClearLoad();
            joint.BeforeStep();
        }
    }

    public static void Measure()
    {
        foreach (var joint in Watched) joint.TakeLoad();
    }

    public static void Project()
    {
        // In a chain each joint disturbs what its neighbours have just corrected, so this takes several rounds.
        for (var round = 0; round < 3; round++)
            foreach (var joint in Watched) joint.Project();
    }

    /// <summary>Breaks the overloaded joints and tells their objects, which still find the joint.</summary>
    public static void BreakOverloaded()
    {
        var first = Broken.Count;
        foreach (var joint in Watched)
        {
            joint.CheckHold();
            if (!joint.Breakable || joint.Broken || !joint.Running || !joint.Overloaded) continue;
            joint.Broken = true;
            Broken.Add(joint);
        }
        for (var i = first; i < Broken.Count; i++) Broken[i].RemoveConstraints();
        for (var i = first; i < Broken.Count; i++)
        {
            var joint = Broken[i];
            var components = joint.GameObject.Components;
            for (var c = 0; c < components.Count; c++)
            {
                var component = components[c];
                if (!component.Created || component.BeingDestroyed) continue;
                try
                {
                    component.TellJointBroke(joint, joint.Load);
                }
                catch (Exception error)
                {
                    Log.Exception(error, component);
                }
            }
        }
    }

    /// <summary>Rebuilds all joints when the length of a substep has changed, since springs are tuned to it.</summary>
    public static void Retune()
    {
        foreach (var joint in Watched) joint.QueueUpdate();
    }

    /// <summary>Destroys the joints that broke in this frame.</summary>
    public static void DestroyBroken()
    {
        foreach (var joint in Broken) joint.Destroy();
        Broken.Clear();
    }

    public static IReadOnlyList<Joint> All => Watched;

    internal static void Reset()
    {
        Watched.Clear();
        Broken.Clear();
    }
}

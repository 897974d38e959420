using Jitter2.Collision;

namespace Toybox;

/// <summary>Decides which two colliders can touch. The solver calls it on several threads.</summary>
sealed class PairFilter : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        if (proxyA is not IForm formA || proxyB is not IForm formB) return false;
        var a = formA.Collider;
        var b = formB.Collider;
        return !a.Trigger && !b.Trigger && Allows(a, b);
    }

    /// <summary>Checks layers, ignored pairs and joints; triggers follow these rules too.</summary>
    public static bool Allows(Collider a, Collider b)
    {
        if (!Physics.Collide(a.GameObject.Layer, b.GameObject.Layer)) return false;
        if (a.Ignored is { } ignored && ignored.Contains(b)) return false;
        if (a.Host is not { Jointed: { Count: > 0 } jointed } || b.Host is null) return true;
        for (var i = 0; i < jointed.Count; i++)
            if (ReferenceEquals(jointed[i], b.Host)) return false;
        return true;
    }
}

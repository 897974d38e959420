namespace Lumbervane.Common;

/// <summary>Questions about what lies above an object.</summary>
public static class SceneX
{
    /// <summary>False for two components of one object.</summary>
    public static bool IsAncestorOf(this Component a, Component c) => a.Transform != c.Transform && c.Transform.IsBelow(a.Transform);

    public static void SetLocalPosY(this Transform xform, float y) => xform.LocalPosition = xform.LocalPosition with { Y = y };

    /// <summary>The nearest of two kinds on the way up; on one object an <typeparamref name="A"/> wins.</summary>
    public static Component? GetClosestInAncestry<A, B>(this Component c, out A? aa, out B? ab, bool includeSelf)
        where A : Component where B : Component
    {
        (aa, ab) = (null, null);
        for (var level = includeSelf ? c.Transform : c.Transform.Parent; level != null; level = level.Parent)
        {
            if ((aa = level.Get<A>()) != null) return aa;
            if ((ab = level.Get<B>()) != null) return ab;
        }
        return null;
    }
}

namespace Toybox;

/// <summary>Runs C# functions that build object trees, so that the whole tree stands before anything in it runs.</summary>
static class Recipe
{
    static List<GameObject>? made;

    public static bool Building => made is not null;

    /// <summary>Notes a new object without a parent as a root of the running recipe.</summary>
    public static void AddRoot(GameObject root)
    {
        root.Dormant = true;
        made?.Add(root);
    }

    /// <summary>Runs a recipe and gives the roots that it made, dormant. When it throws, nothing is left behind.</summary>
    public static List<GameObject> Build(Action recipe)
    {
        var outer = made;
        var own = made = [];
        try
        {
            recipe();
        }
        catch
        {
            foreach (var thing in own) thing.Destroy();
            throw;
        }
        finally
        {
            made = outer;
        }
        DropMoved(own);
        foreach (var root in own) TellLoaded(root);
        return own;
    }

    /// <summary>Puts dormant trees into a scene and brings them to life together.</summary>
    public static void Wake(List<GameObject> roots, Scene scene)
    {
        DropMoved(roots);
        foreach (var root in roots)
        {
            scene.Add(root);
            root.EndDormancy();
        }
        Lifecycle.Wake(roots);
    }

    /// <summary>Puts one dormant tree into a scene and brings it to life.</summary>
    public static void Wake(GameObject root, Scene scene)
    {
        scene.Add(root);
        root.Dormant = false;
        root.RefreshActive();
    }

    // A root may have been destroyed, or hung below another object, since the recipe made it.
    static void DropMoved(List<GameObject> roots) => roots.RemoveAll(static thing => thing == null || !thing.Dormant);

    static void TellLoaded(GameObject thing)
    {
        for (var i = 0; i < thing.Components.Count; i++) thing.Components[i].TellLoaded();
        for (var i = 0; i < thing.Transform.ChildCount; i++) TellLoaded(thing.Transform.GetChild(i).GameObject);
    }

    internal static void Reset() => made = null;
}

namespace Toybox;

/// <summary>Finds objects and components in the loaded scenes. The order is stable: scene, then tree.</summary>
public static class Find
{
    /// <summary>The first component of a kind; inactive objects are passed over unless asked for.</summary>
    public static T? First<T>(bool inactive = false) where T : class
    {
        foreach (var scene in Scenes.Open)
            if (First<T>(scene, inactive) is { } found) return found;
        return First<T>(Scenes.Kept, inactive);
    }

    public static T? First<T>(Scene scene, bool inactive = false) where T : class
    {
        for (var i = 0; i < scene.Roots.Count; i++)
            if (scene.Roots[i].GameObject.GetInChildren<T>(inactive) is { } found) return found;
        return null;
    }

    /// <summary>All components of a kind.</summary>
    public static List<T> All<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in Scenes.Open) All(scene, found, inactive);
        All(Scenes.Kept, found, inactive);
        return found;
    }

    public static void All<T>(Scene scene, List<T> into, bool inactive = false) where T : class
    {
        for (var i = 0; i < scene.Roots.Count; i++) scene.Roots[i].GameObject.GetAllInChildren(into, inactive);
    }

    /// <summary>The first active object with a tag.</summary>
    public static GameObject? ByTag(string tag) => Object(thing => thing.Tag == tag);

    /// <summary>All active objects with a tag.</summary>
    public static List<GameObject> AllByTag(string tag) => Objects(thing => thing.Tag == tag);

    /// <summary>Fills a list with the active objects that have a tag, without allocating.</summary>
    public static void AllByTag(string tag, List<Transform> into)
    {
        into.Clear();
        foreach (var scene in Scenes.Open) All(scene, into);
        All(Scenes.Kept, into);
        var kept = 0;
        for (var i = 0; i < into.Count; i++)
            if (into[i].GameObject.Tag == tag) into[kept++] = into[i];
        into.RemoveRange(kept, into.Count - kept);
    }

    /// <summary>The first active object with exactly that name.</summary>
    public static GameObject? ByName(string name) => Object(thing => thing.Name == name);

    /// <summary>The first active object that a condition accepts, such as one on a part of its name.</summary>
    public static GameObject? Object(Predicate<GameObject> test)
    {
        foreach (var scene in Scenes.Open)
            foreach (var root in scene.RootTransforms)
                if (Below(root, test) is { } found) return found;
        foreach (var root in Scenes.Kept.RootTransforms)
            if (Below(root, test) is { } found) return found;
        return null;
    }

    /// <summary>All active objects that a condition accepts.</summary>
    public static List<GameObject> Objects(Predicate<GameObject> test) =>
        All<Transform>().ConvertAll(static place => place.GameObject).FindAll(test);

    static GameObject? Below(Transform place, Predicate<GameObject> test)
    {
        if (!place.GameObject.Active) return null;
        if (test(place.GameObject)) return place.GameObject;
        for (var i = 0; i < place.ChildCount; i++)
            if (Below(place.GetChild(i), test) is { } found) return found;
        return null;
    }
}

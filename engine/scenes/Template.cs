namespace Toybox;

/// <summary>A recipe for an object tree that can be instantiated any number of times (a prefab).</summary>
public sealed class Template : Asset
{
    readonly Func<GameObject> recipe;
    GameObject? specimen;

    public Template(string name, Func<GameObject> recipe)
    {
        Name = name;
        this.recipe = recipe;
    }

    /// <summary>A dormant tree to read names, poses, components and meshes from: in no scene, never found, without callbacks.</summary>
    public GameObject? Specimen => specimen ??= Build();

    /// <summary>Makes the tree at its own pose, or at the given one in the world or (with <paramref name="local"/>) below the parent.</summary>
    /// <param name="active">False leaves the new object switched off, so that nothing in it runs yet.</param>
    /// <returns>Null, with a log line, when the recipe fails.</returns>
    public GameObject? Instantiate(
        Vector3? position = null, Quaternion? rotation = null, Transform? parent = null, bool local = false, bool active = true)
    {
        if (Build() is not { } thing) return null;
        if (!active) thing.SetActive(false);
        var place = thing.Transform;
        var under = local || parent == null ? null : parent;
        if (position is { } at) place.LocalPosition = under is null ? at : under.PointToLocal(at);
        if (rotation is { } turned) place.LocalRotation = under is null ? turned : Quaternion.Inverse(under.Rotation) * turned;

        // The tree gets its pose and its parent before anything in it runs.
        if (parent != null) place.SetParent(parent, keepWorld: false);
        else if (Recipe.Building) Recipe.AddRoot(thing);
        else Recipe.Wake(thing, Scenes.Active);
        return thing;
    }

    protected override void OnDestroyed()
    {
        if (specimen != null) specimen.Destroy();
    }

    GameObject? Build()
    {
        try
        {
            GameObject? made = null;
            Recipe.Build(() => made = recipe());
            made!.Template = this;
            return made;
        }
        catch (Exception error)
        {
            Log.Error($"The template \"{Name}\" could not be built. {error}");
            return null;
        }
    }
}

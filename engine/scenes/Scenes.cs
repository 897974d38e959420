namespace Toybox;

/// <summary>The loaded scenes, and the recipes that make them.</summary>
public static class Scenes
{
    static readonly List<SceneRecipe> Recipes = [];
    static readonly List<SceneLoad> Loads = [];
    internal static readonly List<Scene> Open = [];

    static Scene? active, kept;

    /// <summary>Raised when a scene has come to life; nothing in it has started yet.</summary>
    public static event Action<Scene, LoadMode>? Loaded;

    /// <summary>Raised when the objects of a scene have been destroyed; its name can still be read.</summary>
    public static event Action<Scene>? Unloaded;

    /// <summary>Raised with the old and the new scene when another one becomes active.</summary>
    public static event Action<Scene, Scene>? ActiveChanged;

    /// <summary>The scene that new objects enter. Until the first load it is an empty one without a name.</summary>
    public static Scene Active
    {
        get
        {
            if (active is null) Open.Add(active = new Scene("", ""));
            return active;
        }
        set
        {
            var old = Active;
            if (old == value || !value.Loaded) return;
            active = value;
            SafeCall.Raise(ActiveChanged, old, value);
        }
    }

    internal static AssetOwner? ActiveOwner => active?.Owner;

    /// <summary>The scene of the objects that stay when scenes change.</summary>
    public static Scene Kept => kept ??= new Scene("Kept", "");

    /// <summary>All open scenes in the order of loading, without <see cref="Kept"/>.</summary>
    public static IReadOnlyList<Scene> All => Open;

    /// <summary>Registers the recipe of a scene under its key; the first one has index 0.</summary>
    /// <param name="needs">Keys of assets that are made first, spread over frames; the scene holds them while it is open.</param>
    public static void Register(string key, string path, Action build, params string[] needs)
    {
        if (Recipes.Exists(known => known.Key == key))
        {
            Log.Error($"The scene \"{key}\" is registered twice.");
            return;
        }
        Recipes.Add(new SceneRecipe(key, path, build, needs));
        Assets.AddKey(key);
    }

    public static void Register(string key, Action build, params string[] needs) => Register(key, $"scenes/{key}", build, needs);

    /// <summary>How many scenes are registered.</summary>
    public static int Count => Recipes.Count;

    /// <summary>Whether a scene is known by this key or path.</summary>
    public static bool Known(string keyOrPath) => Find(keyOrPath) is not null;

    /// <summary>Whether a load is running that will activate its scene by itself.</summary>
    public static bool Loading => Loads.Exists(static load => !load.Done && load.Activate);

    /// <summary>Loads a scene by its key or path. Frames go on meanwhile; it never comes alive inside this call.</summary>
    public static SceneLoad Load(string keyOrPath, LoadMode mode = LoadMode.Single, bool activate = true)
    {
        var load = new SceneLoad(Find(keyOrPath), mode, activate);
        if (load.Recipe is null) Log.Error($"There is no scene \"{keyOrPath}\".");
        else foreach (var key in load.Recipe.Needs) load.Needs.Add(Assets.Request<Asset>(key));
        Loads.Add(load);
        return load;
    }

    /// <summary>Loads the scene that a reference points to.</summary>
    public static SceneLoad Load(AssetReference scene, LoadMode mode = LoadMode.Single, bool activate = true) =>
        Load(scene.RuntimeKey ?? scene.Id.ToString(), mode, activate);

    /// <summary>Loads a scene by its place in the order of registration.</summary>
    public static SceneLoad Load(int index, LoadMode mode = LoadMode.Single, bool activate = true) =>
        Load(index >= 0 && index < Recipes.Count ? Recipes[index].Key : $"#{index}", mode, activate);

    /// <summary>Unloads a scene that was loaded beside others.</summary>
    public static void Unload(Scene scene)
    {
        if (!scene.Loaded || scene == Kept || Open.Count < 2) return;
        if (scene == active) Active = Open.Find(other => other != scene)!;
        Open.Remove(scene);
        DestroyObjects(scene);
        SafeCall.Raise(Unloaded, scene);
    }

    /// <summary>Moves a topmost object into another scene.</summary>
    public static void Move(GameObject root, Scene scene)
    {
        if (root == null || root.Transform.Parent is not null || root.OwnScene is not { } old || old == scene) return;
        old.Remove(root);
        scene.Add(root);
    }

    /// <summary>Advances each load by one stage: its assets load, its objects are built, the scene comes to life.</summary>
    internal static void Update()
    {
        for (var i = 0; i < Loads.Count; i++)
        {
            var load = Loads[i];
            if (load.Done) continue;
            if (load.Recipe is null) load.End(failed: true);
            else if (load.Built is not null && load.Activate) Activate(load);
            else if (load.Built is null && load.Needs.TrueForAll(static need => need.Done)) Build(load);
        }
        Loads.RemoveAll(static load => load.Done);
    }

    static void Build(SceneLoad load)
    {
        try
        {
            load.Physics = Physics.Record(() => load.Surroundings = Surroundings.Record(Run));
            var number = 0;
            foreach (var root in load.Built!) Number(root, ref number);
            load.TellPrepared();
        }
        catch (Exception error)
        {
            Log.Error($"The scene \"{load.Recipe!.Key}\" could not be built; the old one stays. {error}");
            load.End(failed: true);
        }

        void Run() => load.Built = AssetOwner.Build(load.Owner, () => Recipe.Build(load.Recipe!.Build));
    }

    static void Number(GameObject thing, ref int number)
    {
        if (thing.Get<IPlaced>() is { } placed)
        {
            thing.PlacementId = ++number;
            placed.OnPlaced();
        }
        for (var i = 0; i < thing.Transform.ChildCount; i++) Number(thing.Transform.GetChild(i).GameObject, ref number);
    }

    static void Activate(SceneLoad load)
    {
        var scene = load.Scene = new Scene(load.Recipe!.Key, load.Recipe.Path) { Needs = load.Needs, Owner = load.Owner };
        var old = Active;
        if (load.Mode == LoadMode.Single)
        {
            foreach (var gone in Open.ToArray())
            {
                Open.Remove(gone);
                DestroyObjects(gone);
                SafeCall.Raise(Unloaded, gone);
            }
            // The last callbacks may have made objects in the old scene.
            DestroyObjects(old);
            active = scene;
            Clock.SceneLoaded();
            Physics.Use(load.Physics);
            Surroundings.Show(load.Surroundings);
        }
        Open.Add(scene);
        Recipe.Wake(load.Built!, scene);
        if (load.Mode == LoadMode.Single) SafeCall.Raise(ActiveChanged, old, scene);
        SafeCall.Raise(Loaded, scene, load.Mode);
        load.End(failed: false);
    }

    static void DestroyObjects(Scene scene)
    {
        // The call may come from a destroy callback; the object that runs it finishes by itself.
        while (scene.RootTransforms.FindLast(static root => !root.GameObject.BeingDestroyed) is { } root) root.GameObject.Destroy();
        scene.Loaded = false;
        foreach (var need in scene.Needs) need.Release();
        scene.Owner.End();
    }

    static SceneRecipe? Find(string keyOrPath) => Recipes.Find(recipe => recipe.Key == keyOrPath || recipe.Path == keyOrPath);

    /// <summary>Destroys everything, the kept objects last.</summary>
    internal static void CloseAll()
    {
        foreach (var scene in Open.ToArray()) DestroyObjects(scene);
        if (kept is not null) DestroyObjects(kept);
    }

    internal static void Reset()
    {
        CloseAll();
        Recipes.Clear();
        foreach (var load in Loads)
            if (load.Built is { } built) built.ForEach(static root => root.Destroy());
        Loads.Clear();
        SceneAssets.Reset();
        Open.Clear();
        active = kept = null;
        Loaded = null;
        Unloaded = null;
        ActiveChanged = null;
    }
}

namespace Toybox;

/// <summary>Whether a loaded scene replaces all others or joins them.</summary>
public enum LoadMode { Single, Additive }

/// <summary>A request to load a scene.</summary>
public sealed class SceneLoad : IRequest
{
    internal readonly SceneRecipe? Recipe;
    internal readonly List<AssetRequest> Needs = [];
    internal readonly AssetOwner Owner = new();
    internal List<GameObject>? Built;
    Action<SceneLoad>? completed;
    internal Surroundings.Values Surroundings;
    internal Physics.Settings Physics;

    internal SceneLoad(SceneRecipe? recipe, LoadMode mode, bool activate)
    {
        Recipe = recipe;
        Mode = mode;
        Activate = activate;
    }

    public LoadMode Mode { get; }

    /// <summary>While false the loaded scene waits at a progress of 0.9. Once set, the scene comes alive in the next frame.</summary>
    public bool Activate { get; set; }

    /// <summary>The progress from 0 to 1.</summary>
    public float Progress =>
        Done ? 1 : Built is not null ? 0.9f : Needs.Count == 0 ? 0 : 0.9f * Needs.Sum(static need => need.Fraction) / Needs.Count;

    /// <summary>Whether the scene is built and waits for <see cref="Activate"/>.</summary>
    public bool Waiting => Built is not null && !Done;

    public bool Done { get; internal set; }
    public bool Failed { get; internal set; }

    /// <summary>The scene, once it is active.</summary>
    public Scene? Scene { get; internal set; }

    /// <summary>Raised when the scene has been built, at least a frame before it comes alive.</summary>
    public event Action<SceneLoad>? Prepared;

    /// <summary>Raised when the load has succeeded or failed; a late subscriber is called at once.</summary>
    public event Action<SceneLoad>? Completed
    {
        add
        {
            if (Done) value?.Invoke(this);
            else completed += value;
        }
        remove => completed -= value;
    }

    /// <summary>Cancels the load and destroys what was built of it. Does nothing once the scene is there.</summary>
    public void Cancel()
    {
        if (Done) return;
        Built?.ForEach(static root => root.Destroy());
        End(failed: true);
    }

    internal void TellPrepared() => SafeCall.Raise(Prepared, this);

    internal void End(bool failed)
    {
        Failed = failed;
        Done = true;
        // The load may be kept for long; it must not hold the objects of an unloaded scene.
        Built = null;
        if (failed) Needs.ForEach(static need => need.Release());
        if (failed) Owner.End();
        SafeCall.Raise(completed, this);
        completed = null;
    }
}

/// <summary>A registered scene: its key, its path, the function that builds it, and the assets that must be loaded first.</summary>
sealed record SceneRecipe(string Key, string Path, Action Build, string[] Needs);

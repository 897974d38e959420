namespace KZ.Content;

/// <summary>Shares assets that are slow to make between scenes, so that a stage that is played again is there at once.</summary>
public static class SharedAssets
{
    /// <summary>The asset with a name. It is built at the first use, and released with the last scene that asked for it.</summary>
    /// <remarks>A name belongs to one builder in the whole game; a second builder is an error.</remarks>
    public static T GetOrAdd<T>(string name, Func<T> build) where T : Asset => SceneAssets.Share(name, build);
}

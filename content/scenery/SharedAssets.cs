namespace KZ.Content;

/// <summary>Keeps what is slow to make while a scene uses it, so that a stage that is played again is there at once.</summary>
public static class SharedAssets
{
    /// <summary>The asset of that name; built at the first use, gone with the last scene that asked for it.</summary>
    /// <remarks>A name belongs to one builder in the whole game: a second one is an error.</remarks>
    public static T GetOrAdd<T>(string name, Func<T> build) where T : Asset => SceneAssets.Share(name, build);
}

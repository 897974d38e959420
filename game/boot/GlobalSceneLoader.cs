namespace KZ.Setup;

/// <summary>Where systems announce what they must load at the start.</summary>
public static class GlobalSceneLoader
{
    /// <summary>Takes part in the start. Without a boot scene the loading begins at once.</summary>
    public static void RegisterAsyncResourceLoader(IAsyncResourceLoader loader) => loader.BeginAsyncLoading();

    public static void UnregisterAsyncResourceLoader(IAsyncResourceLoader loader) { }
}

/*
 * Holds a data cache and an asset reference for other code to set, and shows the cache through
 * Resources. Its methods are empty and load nothing.
 */
namespace KZ.DebugTools;

/// <summary>Would load the developer's assets.</summary>
public sealed class GlobalDebug : Component
{
    public static GlobalDebug? instance;

    public KZ.Data.Loading.IDataCache? _resources;
    public AssetReference? _resourceRef;

    public KZ.Data.Loading.IDataCache? Resources => _resources;

    public static void ResetStatics() { }
    public void CreateDebugManager() { }
    public void OnDataLoaded(AssetStatus status, AssetReference? item, object? data) { }
}

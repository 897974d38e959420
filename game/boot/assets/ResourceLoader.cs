namespace KZ.Data.Loading;

/// <summary>
/// Holds a data cache while its object exists. That of the global object has the assets that the whole game looks up by key.
/// </summary>
public sealed class ResourceLoader : Component
{
    public ResourceCache? _resource;

    public IDataCache? Cache => _resource?.Cache;

    public AssetReference? this[string? key] => _resource?[key];
    public AssetReference? this[int index] => _resource?[index];

    public T? GetData<T>(int index) where T : class => _resource?.GetData<T>(index);
    public T? GetData<T>(string? key) where T : class => _resource?.GetData<T>(key);

    protected override void OnCreated() => _resource?.LoadData();
    protected override void OnDestroyed() => _resource?.Unload();
}

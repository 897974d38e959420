namespace KZ.Data.Loading;

/// <summary>Assets by key or index. An asset that is missing, not loaded or of another type is null.</summary>
public interface IDataCache
{
    AssetReference? this[string? key] { get; }
    AssetReference? this[int index] { get; }
    int Count { get; }
    T? GetData<T>(int index) where T : class;
    T? GetData<T>(string? key) where T : class;
}

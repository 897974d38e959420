namespace KZ.Setup;

/// <summary>A component that loads assets during the start. The menu waits for it.</summary>
public interface IAsyncResourceLoader
{
    void BeginAsyncLoading();
    List<object>? GetAssetKeys();
    bool HasFinishedAsyncLoading();
    bool HasErrors();
}

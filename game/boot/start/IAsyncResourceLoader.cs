namespace KZ.Setup;

/// <summary>Something that must have loaded before the menu shows.</summary>
public interface IAsyncResourceLoader
{
    void BeginAsyncLoading();
    List<object>? GetAssetKeys();
    bool HasFinishedAsyncLoading();
    bool HasErrors();
}

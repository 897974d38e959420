namespace KZ.Core;

/// <summary>The game's way to the asset store: one request for each key, held until everybody has released it.</summary>
public static class Resources
{
    static readonly Dictionary<string, (AssetRequest Request, int References)> Items = [];

    /// <summary>Asks for an asset, or joins those who have it already.</summary>
    public static AssetRequest<T> Load<T>(string key) where T : Asset
    {
        var request = Items.TryGetValue(key, out var item) && item.Request is AssetRequest<T> present ? present : Assets.Request<T>(key);
        Items[key] = (request, item.References + 1);
        return request;
    }

    /// <summary>Gives a key back; the last one out frees the asset.</summary>
    public static void Release(string key)
    {
        if (!Items.TryGetValue(key, out var item)) return;
        if (item.References > 1)
        {
            Items[key] = item with { References = item.References - 1 };
            return;
        }
        Items.Remove(key);
        item.Request.Release();
    }

    internal static void ResetStatics() => Items.Clear();
}

/// <summary>One load to wait for. Whoever made it releases its key.</summary>
public sealed class LoadResourceTask<T>(string key, bool startNow) where T : Asset
{
    AssetRequest<T>? request = startNow ? Resources.Load<T>(key) : null;

    public string Key => key;
    public bool IsDone => request is { Done: true };
    public T? Result => request?.Result;

    public void Start() => request ??= Resources.Load<T>(key);
}

namespace Toybox;

/// <summary>Refers to an asset by the id of its key, in recipes and data tables.</summary>
public sealed class AssetReference
{
    /// <summary>An empty reference.</summary>
    public AssetReference() { }

    public AssetReference(string key, string subObject = "")
    {
        Id = Assets.IdOf(key);
        SubObject = subObject;
    }

    /// <summary>The id of the key; all zero when empty.</summary>
    public Guid Id { get; set; }

    /// <summary>The name of a part of the asset, empty for the whole.</summary>
    public string SubObject { get; set; } = "";

    /// <summary>The key that the store knows the asset by, or null.</summary>
    public string? RuntimeKey => Assets.KeyOf(Id);

    public bool RuntimeKeyValid => RuntimeKey is not null;

    /// <summary>The asset that was last requested through this reference; null until it is loaded.</summary>
    public Asset? Asset { get; private set; }

    /// <summary>Asks for the asset; an invalid reference fails like an unknown key.</summary>
    public AssetRequest<T> Request<T>() where T : Asset
    {
        var request = Assets.Request<T>(RuntimeKey ?? Id.ToString());
        request.Completed += done => Asset = done.Asset;
        return request;
    }
}

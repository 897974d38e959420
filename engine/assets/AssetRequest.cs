namespace Toybox;

public enum AssetStatus { None, Succeeded, Failed }

/// <summary>A request for an asset, which holds it until released. It never completes inside the call that makes it.</summary>
public abstract class AssetRequest : IRequest
{
    readonly AssetEntry? entry;
    Action<AssetRequest>? completed;
    Asset? result;

    private protected AssetRequest(AssetEntry? entry) => this.entry = entry;

    /// <summary>Whether the request has not been released.</summary>
    public bool Valid { get; private set; } = true;

    public AssetStatus Status { get; private set; }
    public bool Done => Status != AssetStatus.None;
    public float Fraction => Done ? 1 : 0;

    /// <summary>The asset, or null.</summary>
    public Asset? Asset => result;

    /// <summary>Raised once, when the asset is there or has failed; a late subscriber is called at once.</summary>
    public event Action<AssetRequest>? Completed
    {
        add
        {
            if (Done) value?.Invoke(this);
            else completed += value;
        }
        remove => completed -= value;
    }

    /// <summary>Releases the asset, which is destroyed with its last request. An unfinished request fails.</summary>
    public void Release()
    {
        if (!Valid) return;
        Valid = false;
        entry?.RemoveHolder();
        if (!Done) End(null);
        result = null;
    }

    internal void End(Asset? asset)
    {
        if (Done) return;
        result = asset;
        Status = asset is null ? AssetStatus.Failed : AssetStatus.Succeeded;
        SafeCall.Raise(completed, this);
        completed = null;
    }

    /// <summary>Whether an asset is of the requested type.</summary>
    internal abstract bool Accepts(Asset asset);
}

/// <summary>A request for one kind of asset.</summary>
public sealed class AssetRequest<T> : AssetRequest where T : Asset
{
    internal AssetRequest(AssetEntry? entry) : base(entry) { }

    /// <summary>The asset, or null while it is not there.</summary>
    public T? Result => Asset as T;

    internal override bool Accepts(Asset asset) => asset is T;
}

/// <summary>A registered asset: its builder, and how many requests hold it.</summary>
sealed class AssetEntry(string key, Func<Asset> build, string[] labels)
{
    public readonly string Key = key;
    public readonly string[] Labels = labels;
    int holders;
    Asset? asset;
    AssetOwner? owner;

    /// <summary>The asset, or null when it is not loaded.</summary>
    public Asset? Present => asset != null ? asset : null;

    public void AddHolder() => holders++;

    /// <summary>The asset, built now unless it is loaded.</summary>
    public Asset GetOrBuild()
    {
        if (asset != null) return asset;
        var made = AssetOwner.Build(owner = new AssetOwner(), build);
        made.TellLoaded();
        return asset = made;
    }

    public void RemoveHolder()
    {
        if (--holders > 0) return;
        if (asset != null) asset.Destroy();
        asset = null;
        owner?.End();
    }
}

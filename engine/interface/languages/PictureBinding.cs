namespace Toybox;

/// <summary>Loads the texture that a key stands for in the selected language, again whenever that changes.</summary>
public class PictureBinding : Component
{
    AssetRequest<Texture>? request;
    string? asked;

    /// <summary>The table of the key; its entries are the keys of assets.</summary>
    public string Table { get; set; } = Languages.Pictures;

    /// <summary>Which picture is shown.</summary>
    public string Key
    {
        get;
        set
        {
            field = value ?? "";
            Refresh();
        }
    } = "";

    /// <summary>Raised with each new picture.</summary>
    public Bindable<Texture> Updated { get; } = new();

    /// <summary>A new picture is there. The plain step tells the listeners and shows it in the image on the same object.</summary>
    protected virtual void UpdateAsset(Texture texture)
    {
        if (Get<Image>() is { } image) image.Texture = texture;
        Updated.Raise(texture);
    }

    protected override void OnEnabled()
    {
        Languages.Changed += Follow;
        Languages.EntryAdded += FollowEntry;
        Refresh();
    }

    protected override void OnDisabled()
    {
        Languages.Changed -= Follow;
        Languages.EntryAdded -= FollowEntry;
    }

    protected override void OnDestroyed() => request?.Release();

    void Refresh()
    {
        if (GameObject is null || !ActiveAndEnabled || Key == "") return;
        var asset = Languages.GetTable(Table).Find(Key);
        if (asset is null || asset == asked) return;
        asked = asset;
        var before = request;
        var now = request = Assets.Request<Texture>(asset);
        now.Completed += _ =>
        {
            if (ReferenceEquals(now, request) && now.Result is { } texture && this != null) UpdateAsset(texture);
            before?.Release();
        };
    }

    void Follow(Locale locale) => Refresh();

    void FollowEntry(LocaleTable table)
    {
        if (table.Name == Table) Refresh();
    }
}

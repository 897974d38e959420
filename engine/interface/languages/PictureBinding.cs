namespace Toybox;

/// <summary>Loads the texture whose key is the entry in the selected language, again whenever that changes.</summary>
public class PictureBinding : LanguageBinding
{
    AssetRequest<Texture>? request;
    string? asked;

    public PictureBinding() => Table = Languages.Pictures;

    /// <summary>Raised with each new picture.</summary>
    public Bindable<Texture> Updated { get; } = new();

    /// <summary>
    /// Called with each new picture. The base class shows it in the image on the same object and raises <see cref="Updated"/>.
    /// </summary>
    protected virtual void UpdateAsset(Texture texture)
    {
        if (Get<Image>() is { } image) image.Texture = texture;
        Updated.Raise(texture);
    }

    protected override void OnDestroyed() => request?.Release();

    // The entries are the keys of assets.
    private protected override void Show(string? entry)
    {
        if (entry is null || entry == asked) return;
        asked = entry;
        var before = request;
        var now = request = Assets.Request<Texture>(entry);
        now.Completed += _ =>
        {
            if (ReferenceEquals(now, request) && now.Result is { } texture && this != null) UpdateAsset(texture);
            before?.Release();
        };
    }
}

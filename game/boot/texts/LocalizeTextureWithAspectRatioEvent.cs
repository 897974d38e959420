/// <summary>Shows a localised picture, and sets an aspect fitter to the picture's ratio.</summary>
public sealed class LocalizeTextureWithAspectRatioEvent : PictureBinding
{
    public KeepAspect? _fitter;
    public string defaultAssetTableReference = Languages.Pictures;

    public void SetAssetEntryKey(string key)
    {
        Table = defaultAssetTableReference;
        Key = key;
    }

    public bool TableContainsEntryForKey(string key) => Languages.GetTable(defaultAssetTableReference).Has(key);

    protected override void OnCreated()
    {
        // Replaces whatever table was set before creation, so a different one lasts only if it is
        // assigned later.
        defaultAssetTableReference = Languages.Pictures;
        if (_fitter == null) _fitter = Get<KeepAspect>();
    }

    protected override void UpdateAsset(Texture texture)
    {
        base.UpdateAsset(texture);
        // The cast keeps the fraction: 100 by 200 pixels give 0.5, where whole-number division
        // would give 0. Without a texture or height, the previous ratio stays.
        if (_fitter != null && texture != null && texture.Height != 0) _fitter.Ratio = (float)texture.Width / texture.Height;
    }
}

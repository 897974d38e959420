using KZ.Data.Loading;
using KZ.Setup;

/// <summary>Tells the boot loader which assets the languages need, and downloads them in builds with remote content.</summary>
public sealed class LocalizationLoader : Component, IAsyncResourceLoader
{
    public const string LOCALE_LABEL = "Locale";
    public const string STRING_TABLE_SHARED_DATA_ADDRESS = "Assets/StringTable Shared Data.asset";

    public void BeginAsyncLoading() { }
    public List<object> GetAssetKeys() => [LOCALE_LABEL, STRING_TABLE_SHARED_DATA_ADDRESS];
    public bool HasFinishedAsyncLoading() => true;
    public bool HasErrors() => false;

    /// <summary>
    /// Downloads every language, with the progress on a part of the loading bar, and then loads the texts of the selected one.
    /// </summary>
    public IEnumerator<Wait> DownloadLocalizations(AssetsDownloader downloader, int startStep, int endStep)
    {
        downloader.Reset();
        foreach (var locale in Languages.Available) downloader.Assets.Add("Locale-" + locale.Code);
        yield return Wait.For(downloader.Download(startStep, endStep));
        yield return Wait.For(PreloadDefaultTable(Languages.Texts));
    }

    /// <summary>Loads a table of the selected language, unless it is loaded already.</summary>
    public IEnumerator<Wait> PreloadDefaultTable(string? table)
    {
        if (table is not null) Languages.GetTable(table);
        yield break;
    }

    protected override void OnCreated() => GlobalSceneLoader.RegisterAsyncResourceLoader(this);
    protected override void OnDestroyed() => GlobalSceneLoader.UnregisterAsyncResourceLoader(this);
}

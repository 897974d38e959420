using KZ.UI.Utils;

namespace KZ.Data.Loading;

/// <summary>Downloads a list of assets, shows the progress on a part of the loading bar, and offers a retry when it fails.</summary>
public sealed class AssetsDownloader : Asset
{
    /// <summary>The assets to download: keys, labels and <see cref="AssetReference"/>s.</summary>
    public List<object> Assets { get; } = [];

    public LoadingBar? LoadingBar { get; set; }
    public bool IsDownloading { get; private set; }
    public AssetStatus DownloadingStatus { get; private set; }
    public bool IsDownloadSuccessfully => !IsDownloading && DownloadingStatus == AssetStatus.Succeeded;

    public void Reset()
    {
        Assets.Clear();
        DownloadingStatus = AssetStatus.None;
        IsDownloading = false;
    }

    /// <summary>Tries until everything has been downloaded. Without a loading bar, it ends at once.</summary>
    public IEnumerator<Wait> Download(int startStep, int endStep)
    {
        if (LoadingBar == null) yield break;
        while (!IsDownloadSuccessfully)
        {
            yield return Wait.For(StartDownload(startStep, endStep - startStep));
            if (!IsDownloadSuccessfully) yield return Wait.For(LoadingBar.ActivateRetryUIAndWait());
            yield return Wait.NextFrame;
        }
        LoadingBar.UpdateSubLoad(endStep);
        yield return Wait.NextFrame;
    }

    /// <summary>Makes a single attempt.</summary>
    public IEnumerator<Wait> StartDownload(int startStep, int totalStep)
    {
        IsDownloading = true;
        DownloadingStatus = AssetStatus.None;
        var request = Downloads.Request(Assets);
        for (var shown = 0f; !request.Done;)
        {
            if (request.Fraction > shown * 1.01f && LoadingBar != null)
            {
                shown = request.Fraction;
                LoadingBar.UpdateSubLoad((int)(startStep + shown * totalStep));
            }
            yield return Wait.NextFrame;
        }
        DownloadingStatus = request.Status;
        IsDownloading = false;
    }
}

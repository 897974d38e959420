namespace KZ.Data.Loading;

/// <summary>Downloads remote content. All content ships, so it ends at once.</summary>
public sealed class AssetsDownloader
{
    public List<object> Assets = [];

    public void Reset() => Assets.Clear();

    public IEnumerator<Wait> Download(int startStep, int endStep)
    {
        yield break;
    }
}

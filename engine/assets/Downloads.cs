namespace Toybox;

/// <summary>Content on its way to this machine. Whoever fetches it keeps both values up to date.</summary>
public sealed class DownloadRequest : IRequest
{
    public AssetStatus Status { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Fraction { get; set; }

    public bool Done => Status != AssetStatus.None;
}

/// <summary>Fetches what assets depend on. All content ships with the program, so a request succeeds in the next frame.</summary>
public static class Downloads
{
    /// <summary>Takes the place of that, for content that lies elsewhere. It gets each key once.</summary>
    public static Func<IReadOnlyList<string>, DownloadRequest>? Source { get; set; }

    /// <summary>Asks for keys, labels and <see cref="AssetReference"/>s together.</summary>
    public static DownloadRequest Request(IEnumerable<object> wanted)
    {
        if (Source is { } source)
            return source([.. wanted.Select(static one => one is AssetReference to ? to.RuntimeKey : one).OfType<string>().Distinct()]);
        var request = new DownloadRequest();
        Engine.Post(() => (request.Status, request.Fraction) = (AssetStatus.Succeeded, 1));
        return request;
    }

    internal static void Reset() => Source = null;
}

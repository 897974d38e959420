namespace Toybox;

/// <summary>A download of content. Whoever runs it keeps status and fraction up to date.</summary>
public sealed class DownloadRequest : IRequest
{
    public AssetStatus Status { get; set; }

    /// <summary>The progress from 0 to 1.</summary>
    public float Fraction { get; set; }

    public bool Done => Status != AssetStatus.None;
}

/// <summary>Downloads that assets depend on. All content ships with the program, so a request succeeds in the next frame.</summary>
public static class Downloads
{
    /// <summary>Replaces this for content that lies elsewhere. Called with each key once.</summary>
    public static Func<IReadOnlyList<string>, DownloadRequest>? Source { get; set; }

    /// <summary>May change each request for content before it is sent, for instance to sign it.</summary>
    public static Action<HttpRequestMessage>? WebRequestOverride { get; set; }

    /// <summary>A file of the game's own content from the web, for a <see cref="Source"/>.</summary>
    public static Task<byte[]> FetchContent(string address) => Fetch(address, int.MaxValue, WebRequestOverride);

    /// <summary>Any other file from the web, which gets no credentials. Only "http" and "https" are served.</summary>
    public static Task<byte[]> Fetch(string address, int mostBytes) => Fetch(address, mostBytes, null);

    /// <summary>Asks for keys, labels and <see cref="AssetReference"/>s together.</summary>
    public static DownloadRequest Request(IEnumerable<object> wanted)
    {
        if (Source is { } source)
            return source([.. wanted.Select(static one => one is AssetReference to ? to.RuntimeKey : one).OfType<string>().Distinct()]);
        var request = new DownloadRequest();
        Engine.Post(() => (request.Status, request.Fraction) = (AssetStatus.Succeeded, 1));
        return request;
    }

    static async Task<byte[]> Fetch(string address, int mostBytes, Action<HttpRequestMessage>? prepare)
    {
        using var client = new HttpClient { MaxResponseContentBufferSize = mostBytes };
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        prepare?.Invoke(request);
        using var response = await client.SendAsync(request).ConfigureAwait(false);
        return await response.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync().ConfigureAwait(false);
    }

    internal static void Reset() => (Source, WebRequestOverride) = (null, null);
}

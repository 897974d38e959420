using System.Net.Http.Headers;

namespace CcdConfiguration;

/// <summary>The stored form of <see cref="CcdRuntimeConfig"/>.</summary>
public sealed class CcdConfigData
{
    public string? Environment, Bucket, Badge, AccessToken;
}

/// <summary>Fills <see cref="CcdRuntimeConfig"/> from a catalogue's data and the command line, and signs requests for content.</summary>
public sealed class CcdConfigInitialization
{
    /// <summary>The same in a later frame, or as soon as somebody waits for it.</summary>
    public sealed class CcdConfigInitializeOperation(string? serializedData) : IRequest
    {
        public string? SerializedData => serializedData;
        public bool Done { get; private set; }
        public AssetStatus Status => Done ? AssetStatus.Succeeded : AssetStatus.None;
        public float Fraction => Done ? 1 : 0;

        public bool WaitForCompletion()
        {
            if (!Done) Apply(serializedData);
            return Done = true;
        }
    }

    public bool Initialize(string id, string? serializedData) => new CcdConfigInitializeOperation(serializedData).WaitForCompletion();

    public CcdConfigInitializeOperation InitializeAsync(string id, string? serializedData)
    {
        var operation = new CcdConfigInitializeOperation(serializedData);
        Engine.Post(() => operation.WaitForCompletion());
        return operation;
    }

    static void Apply(string? serializedData)
    {
        if (Json.TryRead<CcdConfigData>(serializedData, out var data) && data is not null)
        {
            (CcdRuntimeConfig.Environment, CcdRuntimeConfig.Bucket) = (data.Environment, data.Bucket);
            (CcdRuntimeConfig.Badge, CcdRuntimeConfig.AccessToken) = (data.Badge, data.AccessToken);
        }
        ReadOptions(Application.Arguments);
        if (string.IsNullOrEmpty(CcdRuntimeConfig.AccessToken)) return;
        var credentials = Base64Util.Base64Encode(":" + CcdRuntimeConfig.AccessToken);
        Downloads.WebRequestOverride = request => request.Headers.Authorization = new AuthenticationHeaderValue("Basic", credentials);
    }

    // A value is tried as an option again, by the tests that follow.
    static void ReadOptions(IReadOnlyList<string> arguments)
    {
        for (var at = 0; at < arguments.Count; at++)
        {
            Take("-CcdEnvironment", ref CcdRuntimeConfig.Environment);
            Take("-CcdBucket", ref CcdRuntimeConfig.Bucket);
            Take("-CcdBadge", ref CcdRuntimeConfig.Badge);
            Take(CcdRuntimeConfig.AccessTokenOption, ref CcdRuntimeConfig.AccessToken);

            void Take(string option, ref string? value)
            {
                if (at + 1 < arguments.Count && arguments[at].Contains(option, StringComparison.Ordinal)) value = arguments[++at];
            }
        }
    }
}

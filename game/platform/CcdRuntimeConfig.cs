/// <summary>Where remote content lies, and the token that opens it.</summary>
public static class CcdRuntimeConfig
{
    /// <summary>What follows it on the command line is never logged.</summary>
    public const string AccessTokenOption = "-CcdAccessToken";

    public static string? Environment, Bucket, Badge, AccessToken;

    internal static void ResetStatics() => Environment = Bucket = Badge = AccessToken = null;
}

/// <summary>The location of remote content, and the token that gives access to it.</summary>
public static class CcdRuntimeConfig
{
    /// <summary>The command-line key of the access token. Its value is never logged.</summary>
    public const string AccessTokenOption = "-CcdAccessToken";

    public static string? Environment, Bucket, Badge, AccessToken;

    internal static void ResetStatics() => Environment = Bucket = Badge = AccessToken = null;
}

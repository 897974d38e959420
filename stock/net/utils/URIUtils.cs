/*
 * Puts an address together piece by piece, stripping slashes and spaces from the ends of the parts
 * it adds.
 */
namespace Skein.Utils;

/// <summary>Builds HTTP addresses. The caller must escape the parts.</summary>
public static class URIUtils
{
    public const char QUERY_CHAR = '?', APPEND_CHAR = '&';

    static ReadOnlySpan<char> TRIM_CHARS => "/ ";

    public static string IPToURI(string address) => $"http://{Trim(address)}";
    public static void AppendPath(ref string uri, string path) => uri = $"{uri}/{Trim(path)}";

    /// <summary>
    /// Picks the separator by whether a query has begun: "host/" with a=1 gives "host?a=1", and b=2
    /// then gives "host?a=1&amp;b=2".
    /// </summary>
    public static void AppendQuery(ref string uri, string key, string value) =>
        AppendQuery(ref uri, uri.Contains(QUERY_CHAR) ? APPEND_CHAR : QUERY_CHAR, key, value);

    public static void AppendQuery(ref string uri, char separator, string key, string value) =>
        uri = $"{Trim(uri)}{separator}{Trim(key)}={Trim(value)}";

    static ReadOnlySpan<char> Trim(string text) => text.AsSpan().Trim(TRIM_CHARS);
}

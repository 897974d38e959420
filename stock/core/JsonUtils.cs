/// <summary>A shell that gives nothing; <see cref="Json"/> does the work.</summary>
public static class JsonUtils
{
    public static string? Serialise(object? obj, bool prettyPrint = false) => null;
    public static T? Deserialise<T>(string json) => default;
}

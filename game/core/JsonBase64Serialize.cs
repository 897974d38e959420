using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

/// <summary>Texts as base64 of their UTF-8 bytes.</summary>
public static class Base64Util
{
    public static string Base64Encode(string plainText) => Convert.ToBase64String(Encoding.UTF8.GetBytes(plainText));

    /// <summary>The decoded text. Throws <see cref="FormatException"/> when the input is not base64.</summary>
    public static string Base64Decode(string plainText) => Encoding.UTF8.GetString(Convert.FromBase64String(plainText));
}

/// <summary>Objects as base64 of their JSON, the form of saved and shared costumes.</summary>
public static class JsonBase64Serialize
{
    public static string Serialize<T>(T serializedObject) => Base64Util.Base64Encode(Json.Write(serializedObject));

    /// <summary>The decoded object; null, with an error line, when the input is malformed.</summary>
    public static T? Deserialize<T>(string stringData) where T : class => Try(stringData, static text => Json.Read<T>(text));

    public static JsonNode? DeserializeToJsonData(string stringData) => Try(stringData, Json.ReadTree);

    public static string DeserializeToJsonString(string stringData) => Base64Util.Base64Decode(stringData);

    static T? Try<T>(string data, Func<string, T?> read) where T : class
    {
        try
        {
            return read(Base64Util.Base64Decode(data));
        }
        catch (Exception error) when (error is FormatException or JsonException or NotSupportedException or ArgumentException or InvalidOperationException)
        {
            Log.Error(error.Message);
            return null;
        }
    }
}

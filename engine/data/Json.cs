using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Toybox;

/// <summary>JSON as the whole game writes it: public members by their declared name, enumerations as numbers.</summary>
/// <remarks>Unknown members are ignored, missing ones keep the constructor's value.</remarks>
public static class Json
{
    static readonly JsonSerializerOptions Plain = Options(indented: false, anyCase: false);
    static readonly JsonSerializerOptions Indented = Options(indented: true, anyCase: false);
    static readonly JsonSerializerOptions AnyCase = Options(indented: false, anyCase: true);

    public static string Write<T>(T value, bool indented = false) => JsonSerializer.Serialize(value, indented ? Indented : Plain);

    /// <summary>Reads a value; a text that is no such value throws <see cref="JsonException"/>.</summary>
    public static T? Read<T>(string text, bool anyCase = false) => JsonSerializer.Deserialize<T>(text, anyCase ? AnyCase : Plain);

    /// <summary>Reads a value; false when the text is not one.</summary>
    public static bool TryRead<T>(string? text, out T? value, bool anyCase = false)
    {
        value = default;
        if (string.IsNullOrWhiteSpace(text)) return false;
        try
        {
            value = Read<T>(text, anyCase);
            return value is not null;
        }
        catch (Exception error) when (error is JsonException or NotSupportedException or InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>Reads a tree that keeps the order of its members. Doubled names and broken text throw <see cref="JsonException"/>.</summary>
    public static JsonNode? ReadTree(string text)
    {
        try
        {
            var tree = JsonNode.Parse(text, null, new JsonDocumentOptions { AllowDuplicateProperties = false });
            // Strings are decoded on first use: a lone surrogate would load, and then throw at every read.
            tree?.ToJsonString();
            return tree;
        }
        catch (Exception error) when (error is ArgumentException or InvalidOperationException)
        {
            throw new JsonException(error.Message, error);
        }
    }

    static JsonSerializerOptions Options(bool indented, bool anyCase) => new()
    {
        WriteIndented = indented,
        PropertyNameCaseInsensitive = anyCase,
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { FieldsFirst } },
        Converters =
        {
            new Numbers<Vector2>(["x", "y"], static v => new Vector4(v, 0, 0), static n => new Vector2(n.X, n.Y)),
            new Numbers<Vector3>(["x", "y", "z"], static v => new Vector4(v, 0), static n => new Vector3(n.X, n.Y, n.Z)),
            new Numbers<Vector4>(["x", "y", "z", "w"], static v => v, static n => n),
            new Numbers<Quaternion>(["x", "y", "z", "w"], static q => new Vector4(q.X, q.Y, q.Z, q.W), static n => new Quaternion(n.X, n.Y, n.Z, n.W)),
            new Numbers<Colour>(["r", "g", "b", "a"], static c => c, static n => n),
        },
    };

    // Fields stand before properties, each in the order of the class.
    static void FieldsFirst(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        foreach (var member in type.Properties) member.Order = member.AttributeProvider is System.Reflection.PropertyInfo ? 1 : 0;
    }

    /// <summary>Writes small value types as an object of named numbers; a missing number is read as 0.</summary>
    sealed class Numbers<T>(string[] names, Func<T, Vector4> take, Func<Vector4, T> make) : JsonConverter<T>
    {
        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
        {
            var numbers = take(value);
            writer.WriteStartObject();
            for (var i = 0; i < names.Length; i++) writer.WriteNumber(names[i], numbers[i]);
            writer.WriteEndObject();
        }

        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType != JsonTokenType.StartObject) throw new JsonException($"A {type.Name} is an object of numbers.");
            var numbers = Vector4.Zero;
            while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
            {
                var place = Array.FindIndex(names, reader.GetString()!.Equals);
                reader.Read();
                if (place >= 0) numbers[place] = reader.GetSingle();
                else reader.Skip();
            }
            return make(numbers);
        }
    }
}

using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Toybox;

/// <summary>A shader: one text file with a vertex and a fragment stage.</summary>
/// <remarks>
/// Lines that begin with <c>//!</c> describe the shader to the engine: its name, queue, keywords, render state, and with "depths
/// shape" that a shadow map needs only the triangles. Uniforms that begin with an underscore are properties; a comment behind them
/// gives the default: <c>uniform vec4 _BaseColor; // colour 1 1 1 1</c>. <c>#include "name"</c> inserts one of the engine's parts,
/// or one from the content's <c>shaders/parts/</c>.
/// </remarks>
public sealed partial class Shader : Asset
{
    static readonly Dictionary<string, Shader> Known = [];
    static readonly (string, float)[] OpaqueState = [("_SrcBlend", 1), ("_DstBlend", 0), ("_ZWrite", 1), ("_Cull", 2)];
    static bool scanned;

    readonly string text;
    readonly Dictionary<int, PropertyValue> defaults = [];
    readonly Dictionary<int, ShaderProgram?> programs = [];
    readonly string[] keywords = [];
    int generation;

    Shader(string text)
    {
        this.text = Expand(text);
        LooksBehind = this.text.Contains("vec3 lightBehind(");
        foreach (var (state, value) in OpaqueState) Enter(state, new Vector4(value, 0, 0, 0), null);
        foreach (Match line in Directives().Matches(this.text))
        {
            var value = line.Groups[2].Value.Trim();
            switch (line.Groups[1].Value)
            {
                case "shader": Name = value; break;
                case "queue": Queue = int.Parse(value, CultureInfo.InvariantCulture); break;
                case "depths": HasPlainDepths = value == "shape" && !this.text.Contains("#define DISPLACED"); break;
                case "keywords": keywords = value.Split(' ', StringSplitOptions.RemoveEmptyEntries); break;
                case "state":
                    foreach (var pair in value.Split(',', StringSplitOptions.TrimEntries))
                    {
                        var parts = pair.Split(' ');
                        Enter(parts[0], new Vector4(float.Parse(parts[1], CultureInfo.InvariantCulture), 0, 0, 0), null);
                    }
                    break;
            }
        }
        foreach (Match uniform in Uniforms().Matches(this.text))
        {
            var words = uniform.Groups[3].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            var texture = uniform.Groups[1].Value.StartsWith("sampler", StringComparison.Ordinal);
            var colour = words is ["colour", ..];
            var numbers = texture ? [] : words.Skip(colour ? 1 : 0).Select(static word => float.Parse(word, CultureInfo.InvariantCulture)).ToArray();
            var given = new Vector4(numbers.ElementAtOrDefault(0), numbers.ElementAtOrDefault(1), numbers.ElementAtOrDefault(2), numbers.ElementAtOrDefault(3));
            Enter(uniform.Groups[2].Value, given, colour ? ((Colour)given).ToLinear() : null);
        }
    }

    /// <summary>The place of its materials in the drawing order: opaque up to 2500, transparent above.</summary>
    public int Queue { get; } = 2000;

    /// <summary>Whether slots with such shaders can be drawn into a shadow map as one.</summary>
    internal bool HasPlainDepths { get; }

    /// <summary>Whether it includes the part "behind", and so needs a copy of the opaque scene.</summary>
    internal bool LooksBehind { get; }

    /// <summary>The shader of that name, or null.</summary>
    public static Shader? Find(string name)
    {
        if (!scanned) Scan();
        return Known.GetValueOrDefault(name);
    }

    /// <summary>All shaders that came with the engine and the content.</summary>
    internal static IReadOnlyCollection<Shader> All
    {
        get
        {
            if (!scanned) Scan();
            return Known.Values;
        }
    }

    /// <summary>The number of keywords that the shader knows.</summary>
    internal int KeywordCount => keywords.Length;

    /// <summary>Registers a shader from its text, under the name that the text gives.</summary>
    public static Shader Register(string text)
    {
        var shader = new Shader(text);
        Known[shader.Name] = shader;
        return shader;
    }

    internal bool Has(int id) => defaults.ContainsKey(id);
    internal bool TryGetDefault(int id, out PropertyValue value) => defaults.TryGetValue(id, out value);

    internal bool Knows(string keyword) => Array.IndexOf(keywords, keyword) >= 0;

    /// <summary>The bits of the enabled keywords that this shader knows.</summary>
    internal int KeywordBits(HashSet<string> on)
    {
        var bits = 0;
        for (var i = 0; i < keywords.Length; i++)
            if (on.Contains(keywords[i])) bits |= 1 << i;
        return bits;
    }

    /// <summary>The compiled program for a variant, or null when it does not compile (logged once).</summary>
    internal ShaderProgram? Program(Variant variant, int keywordBits)
    {
        if (generation != Gpu.Generation)
        {
            programs.Clear();
            generation = Gpu.Generation;
        }
        var key = keywordBits << 6 | (int)variant;
        if (programs.TryGetValue(key, out var program)) return program;
        var defines = new StringBuilder();
        for (var i = 0; i < keywords.Length; i++)
            if ((keywordBits & 1 << i) != 0) defines.Append("#define ").Append(keywords[i]).Append('\n');
        if (variant.HasFlag(Variant.Skinned)) defines.Append("#define SKINNED\n");
        if (variant.HasFlag(Variant.Depth)) defines.Append("#define DEPTH_ONLY\n");
        if (variant.HasFlag(Variant.HardShadows)) defines.Append("#define HARD_SHADOWS\n");
        if (variant.HasFlag(Variant.Lamps)) defines.Append("#define LAMPS\n");
        if (variant.HasFlag(Variant.GBuffer)) defines.Append("#define GBUFFER\n");
        if (variant.HasFlag(Variant.Coarse)) defines.Append("#define COARSE\n");
        return programs[key] = ShaderProgram.Build(this, defines.ToString(), text);
    }

    void Enter(string name, Vector4 given, Vector4? light)
    {
        defaults[((Property)name).Id] = new PropertyValue { Given = given, Number = light ?? given };
    }

    static void Scan()
    {
        scanned = true;
        foreach (var resource in typeof(Shader).Assembly.GetManifestResourceNames())
            if (resource.EndsWith(".shader.glsl", StringComparison.Ordinal)) Enter(Read(resource), resource);
        var folder = Path.Combine(Application.ContentFolder, "shaders");
        if (!Directory.Exists(folder)) return;
        foreach (var file in Directory.GetFiles(folder, "*.glsl", SearchOption.AllDirectories))
            if (Path.GetFileName(Path.GetDirectoryName(file)) != "parts") Enter(File.ReadAllText(file), Path.GetFileName(file));

        static void Enter(string text, string from)
        {
            try
            {
                var shader = new Shader(text);
                Known.TryAdd(shader.Name, shader);
            }
            catch (Exception error)
            {
                Log.Error($"The shader {from} could not be read: {error.Message}");
            }
        }
    }

    // The patterns below know lines that end with \n only, whatever the system that saved the text.
    static string Expand(string text) => Includes().Replace(text.ReplaceLineEndings("\n"), static include =>
    {
        var end = $".{include.Groups[1].Value}.glsl";
        var resource = typeof(Shader).Assembly.GetManifestResourceNames().FirstOrDefault(name => name.EndsWith(end, StringComparison.Ordinal));
        if (resource is not null) return Expand(Read(resource));
        var file = Path.Combine(Application.ContentFolder, "shaders", "parts", end[1..]);
        return File.Exists(file) ? Expand(File.ReadAllText(file)) : throw new FormatException($"there is no part \"{include.Groups[1].Value}\"");
    });

    static string Read(string resource)
    {
        using var reader = new StreamReader(typeof(Shader).Assembly.GetManifestResourceStream(resource)!);
        return reader.ReadToEnd();
    }

    [GeneratedRegex("""^//! (\w+) (.*)$""", RegexOptions.Multiline)]
    private static partial Regex Directives();

    [GeneratedRegex("""^uniform (\w+) (_\w+); *(?://(.*))?$""", RegexOptions.Multiline)]
    private static partial Regex Uniforms();

    [GeneratedRegex("""^#include "(\w+)" *$""", RegexOptions.Multiline)]
    private static partial Regex Includes();

    internal static void Reset()
    {
        Known.Clear();
        scanned = false;
    }
}

/// <summary>The variants in which a shader is compiled.</summary>
[Flags]
enum Variant { Plain = 0, Skinned = 1, Depth = 2, HardShadows = 4, Lamps = 8, GBuffer = 16, Coarse = 32 }

namespace Toybox;

/// <summary>A shader with its values: what a surface looks like. Renderers share materials.</summary>
public sealed class Material : Asset
{
    static readonly Property BaseColour = "_BaseColor";

    readonly HashSet<string> keywords = [];
    readonly Dictionary<string, string> tags = [];
    Shader shader;
    int? queue;
    int keywordBits;

    public Material(Shader shader)
    {
        this.shader = shader;
        Name = shader.Name;
    }

    /// <summary>A copy with all values, keywords, tags and the queue.</summary>
    public Material(Material source) : this(source.shader)
    {
        Name = source.Name;
        queue = source.queue;
        keywords.UnionWith(source.keywords);
        foreach (var (key, value) in source.tags) tags[key] = value;
        keywordBits = source.keywordBits;
        Values.CopyFrom(source.Values);
    }

    /// <summary>A new material of the shader with that name, or a copy of the built-in material at that path; null when there is neither.</summary>
    public static Material? Make(string shaderOrPath)
    {
        if (Shader.Find(shaderOrPath) is { } shader) return new Material(shader);
        return BuiltIn.Get<Material>(shaderOrPath) is { } source ? new Material(source) : null;
    }

    /// <summary>A new material of the engine's lit shader.</summary>
    public static Material Lit(Colour colour, string name = "Lit")
    {
        var material = new Material(Shader.Find("Toybox/Lit")!) { Name = name };
        material.SetColour("_BaseColor", colour);
        return material;
    }

    internal PropertyBlock Values { get; } = new();

    public Shader Shader
    {
        get => shader;
        set
        {
            shader = value;
            keywordBits = shader.KeywordBits(keywords);
        }
    }

    /// <summary>The material's place in the drawing order (see <see cref="Toybox.Shader.Queue"/>); the shader's own unless set.</summary>
    public int Queue
    {
        get => queue ?? shader.Queue;
        set => queue = value;
    }

    /// <summary>Whether the shader knows this value, or it has been set here.</summary>
    public bool Has(Property name) => shader.Has(name.Id) || Values.IsSet(name);

    public void SetFloat(Property name, float value) => Values.SetFloat(name, value);
    public void SetVector(Property name, Vector4 value) => Values.SetVector(name, value);
    public void SetMatrix(Property name, in Matrix4x4 value) => Values.SetMatrix(name, value);

    /// <summary>Sets a display colour; not clamped.</summary>
    public void SetColour(Property name, Colour value) => Values.SetColour(name, value);

    /// <summary>The main colour, "_BaseColor".</summary>
    public Colour Colour
    {
        get => GetColour(BaseColour);
        set => SetColour(BaseColour, value);
    }

    public void SetTexture(Property name, Texture? value) => Values.SetTexture(name, value);

    public float GetFloat(Property name) => Read(name).Given.X;
    public Vector4 GetVector(Property name) => Read(name).Given;
    public Colour GetColour(Property name) => Read(name).Given;
    public Texture? GetTexture(Property name) => Read(name).Texture;

    /// <summary>Sets how often a texture repeats on the surface.</summary>
    public void SetTextureScale(Property name, Vector2 scale)
    {
        var both = Placing(name);
        Values.SetVector(name.Place, new Vector4(scale, both.Z, both.W));
    }

    /// <summary>Sets how far a texture is shifted on the surface.</summary>
    public void SetTextureOffset(Property name, Vector2 offset)
    {
        var both = Placing(name);
        Values.SetVector(name.Place, new Vector4(both.X, both.Y, offset.X, offset.Y));
    }

    public Vector2 GetTextureScale(Property name) => new(Placing(name).X, Placing(name).Y);
    public Vector2 GetTextureOffset(Property name) => new(Placing(name).Z, Placing(name).W);

    public void SetKeyword(string keyword, bool on)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword)) keywordBits = shader.KeywordBits(keywords);
    }

    public bool HasKeyword(string keyword) => keywords.Contains(keyword);

    public void SetTag(string tag, string value) => tags[tag] = value;
    public string GetTag(string tag) => tags.GetValueOrDefault(tag, "");

    internal ShaderProgram? Program(Variant variant) => shader.Program(variant | PictureSettings.Shading, keywordBits);

    Vector4 Placing(Property name) => Values.IsSet(name.Place) ? Values.GetVector(name.Place) : new Vector4(1, 1, 0, 0);

    internal PropertyValue Read(Property name) =>
        Values.TryGet(name.Id, out var value) || shader.TryGetDefault(name.Id, out value) ? value : default;
}

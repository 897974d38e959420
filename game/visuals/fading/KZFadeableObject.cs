using System.Runtime.CompilerServices;

namespace KZ.Game.Tool;

/// <summary>
/// Makes an object fadeable: it turns transparent while it hides a bruiser. For that time its materials are replaced by transparent copies
/// ("twins").
/// </summary>
public sealed class KZFadeableObject : Component
{
    const string Vinyl = "KerfuffleZoo/Surface/VinylOrMetal", VinylFade = "KerfuffleZoo/Surface/VinylOrMetalFade";
    const float Opaque = 0.999f;

    static readonly Property BaseColorId = "_BaseColor", ColorId = "_Color";

    /// <summary>Transparent copies by their source, with weak references, so that the copies of an unloaded stage are released.</summary>
    static readonly ConditionalWeakTable<Material, Material> _gemelosCreados = [];

    static PropertyBlock? _bloque;

    /// <summary>The renderers to fade; by default all below the object.</summary>
    public List<Renderer> renderers = [];

    /// <summary>Materials to use in place of the automatic copies. The index counts the material slots of all renderers.</summary>
    public List<Material?> materialesFade = [];

    public float alpha = 1;

    /// <summary>The numbers of the fader's last checks in which the object hid a bruiser, and in which one held it.</summary>
    public int marca = -1, protegido = -1;

    /// <summary>Whether the fader has the object in its list.</summary>
    public bool activo;

    Material[][] _originales = [], _fades = [];
    Colour[][] _colores = [];
    bool _enFade, _preparado;

    /// <summary>Creates a transparent copy of a material.</summary>
    public static Material CrearMaterialFade(Material source)
    {
        var twin = Twin(source);
        twin.Name = source.Name + "_Fade";
        twin.Queue = 3000;
        foreach (var (name, value) in
            (ReadOnlySpan<(string, float)>)[("_Surface", 1), ("_Blend", 0), ("_SrcBlend", 5), ("_DstBlend", 10), ("_ZWrite", 1)])
            twin.SetFloat(name, value);
        twin.SetTag("RenderType", "Transparent");
        twin.SetKeyword("_SURFACE_TYPE_TRANSPARENT", true);
        foreach (var keyword in (ReadOnlySpan<string>)["_ALPHATEST_ON", "_ALPHAPREMULTIPLY_ON", "_ALPHAMODULATE_ON"])
            twin.SetKeyword(keyword, false);
        return twin;
    }

    public static Colour ColorBase(Material? material) =>
        material == null ? Colour.White
        : material.Has(BaseColorId) ? material.GetColour(BaseColorId)
        : material.Has(ColorId) ? material.GetColour(ColorId)
        : Colour.White;

    /// <summary>Finds the renderers and creates the copies of their materials, at the first call only.</summary>
    public void Preparar()
    {
        if (_preparado) return;
        _preparado = true;
        // In a method of its own, or its closure would be allocated with every call.
        FindMaterials();
    }

    void FindMaterials()
    {
        if (renderers.Count == 0) renderers = GetAllInChildren<Renderer>(inactive: true);
        _originales = [.. renderers.Select(static renderer => renderer != null ? renderer.SharedMaterials : [])];
        var slot = 0;
        _fades = Array.ConvertAll(_originales, own => Array.ConvertAll(own, material => FadeOf(material, slot++)));
        _colores = Array.ConvertAll(_fades, static fades => Array.ConvertAll(fades, ColorBase));
    }

    /// <summary>Draws the object with an alpha; at 1 with its own materials.</summary>
    public void Aplicar(float a)
    {
        Preparar();
        if (a >= Opaque)
        {
            Restaurar();
            return;
        }
        _bloque ??= new PropertyBlock();
        for (var i = 0; i < _fades.Length; i++)
        {
            if (renderers[i] == null) continue;
            if (!_enFade) renderers[i].SharedMaterials = _fades[i];
            for (var slot = 0; slot < _colores[i].Length; slot++)
            {
                var colour = _colores[i][slot].WithAlpha(_colores[i][slot].A * a);
                _bloque.Clear();
                _bloque.SetColour(BaseColorId, colour);
                _bloque.SetColour(ColorId, colour);
                renderers[i].SetBlock(_bloque, slot);
            }
        }
        _enFade = true;
    }

    /// <summary>Restores the renderers' own materials.</summary>
    public void Restaurar()
    {
        if (!_enFade) return;
        _enFade = false;
        for (var i = 0; i < _originales.Length; i++)
        {
            if (renderers[i] == null) continue;
            renderers[i].SharedMaterials = _originales[i];
            for (var slot = 0; slot < _originales[i].Length; slot++) renderers[i].SetBlock(null, slot);
        }
    }

    protected override void OnCreated() => Preparar();

    protected override void OnDisabled()
    {
        Restaurar();
        alpha = 1;
        activo = false;
    }

    static Material Twin(Material source)
    {
        if (source.Shader.Name == Vinyl && Shader.Find(VinylFade) is { } fade)
            return new Material(source) { Shader = fade, Colour = ColorBase(source).WithAlpha(1) };
        if (source.Has("_Surface")) return new Material(source);

        var lit = new Material(Shader.Find("Toybox/Lit").Live() ?? source.Shader) { Colour = ColorBase(source) };
        if (lit.Has("_BaseMap")) lit.SetTexture("_BaseMap", source.GetTexture("_BaseMap").Live() ?? source.GetTexture("_MainTex"));
        return lit;
    }

    Material FadeOf(Material own, int slot)
    {
        if (materialesFade.ElementAtOrDefault(slot).Live() is { } given) return given;
        if (own == null) return own!;
        if (!_gemelosCreados.TryGetValue(own, out var twin) || twin == null) _gemelosCreados.AddOrUpdate(own, twin = CrearMaterialFade(own));
        return twin;
    }

    internal static void ResetStatics()
    {
        _gemelosCreados.Clear();
        _bloque = null;
    }
}

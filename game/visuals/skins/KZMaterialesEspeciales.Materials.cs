namespace KZ.Visual;

// The reserved colours, and the materials that all wearers of a skin share.
partial class KZMaterialesEspeciales
{
    /// <summary>The folder of the skins' shaders and other assets.</summary>
    public const string Folder = "KZMateriales/";

    /// <summary>The key of the room that the metal skin reflects.</summary>
    public const string MetalCube = Folder + "KZMetalCubo";

    /// <summary>
    /// Together with the name of a body part, the key of the bone mesh that is drawn inside slime in place of the part's plain shape.
    /// </summary>
    public const string SlimeBones = Folder + "KZHueso/";

    internal const string Vinyl = "KerfuffleZoo/Surface/VinylOrMetal";

    public static readonly Colour OroPiel = Bytes(253, 195, 56), OroTraje = Bytes(153, 107, 20);
    public static readonly Colour DiamantePiel = Bytes(192, 237, 252), DiamanteTraje = Bytes(97, 153, 184);
    public static readonly Colour GalaxiaPiel = Bytes(64, 20, 97), GalaxiaTraje = Bytes(20, 8, 36);
    public static readonly Colour SlimePiel = Bytes(80, 240, 84), SlimeTraje = Bytes(31, 120, 39);
    public static readonly Colour DibujoPiel = Bytes(249, 54, 136), DibujoTraje = Bytes(35, 18, 97);
    public static readonly Colour MetalicoPiel = Bytes(217, 222, 230), MetalicoTraje = Bytes(107, 112, 120);
    public static readonly Colour EsqueletoPiel = Bytes(226, 220, 203), EsqueletoTraje = Bytes(51, 49, 45);

    [KeptOnReset("a property's id never changes")]
    internal static readonly Property IdBase = "_BaseColor", IdMetal = "_Metallic", IdSuave = "_Smoothness", IdEmision = "_EmissionColor";

    static Material? _oro, _diamante, _galaxia, _ojosNegros, _slime, _dibujo, _metalico, _hueso;

    /// <summary>The skin that a player's colour selects.</summary>
    public static KZTipoEspecial TipoDe(Colour colour) =>
        Igual(colour, EsqueletoPiel) ? KZTipoEspecial.Esqueleto
        : Igual(colour, SlimePiel) ? KZTipoEspecial.Slime
        : Igual(colour, DibujoPiel) ? KZTipoEspecial.Dibujo
        : Igual(colour, MetalicoPiel) ? KZTipoEspecial.Metalico
        : Igual(colour, OroPiel) ? KZTipoEspecial.Oro
        : Igual(colour, DiamantePiel) ? KZTipoEspecial.Diamante
        : Igual(colour, GalaxiaPiel) ? KZTipoEspecial.Galaxia
        : KZTipoEspecial.Ninguno;

    public static bool EsEspecial(Colour colour) => TipoDe(colour) != KZTipoEspecial.Ninguno;

    /// <summary>Whether two colours are equal to within a step of eight bits. Alpha is ignored.</summary>
    public static bool Igual(Colour a, Colour b) => Math.Abs(a.R - b.R) < 0.004f && Math.Abs(a.G - b.G) < 0.004f && Math.Abs(a.B - b.B) < 0.004f;

    /// <summary>The shared material of a skin; null for the skeleton, and when the shader is missing.</summary>
    /// <param name="piel">The material that is replaced.</param>
    public static Material? MaterialDe(KZTipoEspecial tipo, Material? piel) => tipo switch
    {
        KZTipoEspecial.Oro => _oro = _oro.Live() ?? Gold(piel),
        KZTipoEspecial.Diamante => _diamante = _diamante.Live() ?? CrearDeShader("KZDiamante", "KZ Diamante"),
        KZTipoEspecial.Galaxia => _galaxia = _galaxia.Live() ?? CrearDeShader("KZGalaxia", "KZ Galaxia"),
        KZTipoEspecial.Slime => _slime = _slime.Live() ?? CrearDeShader("KZSlime", "KZ Slime"),
        KZTipoEspecial.Dibujo => _dibujo = _dibujo.Live() ?? CrearDeShader("KZDibujo", "KZ Dibujo"),
        KZTipoEspecial.Metalico => _metalico = _metalico.Live() ?? Metal(),
        _ => null,
    };

    /// <summary>Creates a material with one of the skins' shaders; null when that is missing.</summary>
    public static Material? CrearDeShader(string archivo, string nombre) =>
        Shader.Find(Folder + archivo).Live() is { } shader ? new Material(shader) { Name = nombre } : null;

    /// <summary>The shared material of the bones inside slime.</summary>
    public static Material? Hueso() => _hueso = _hueso.Live() ?? CrearDeShader("KZHueso", "KZ Hueso");

    /// <summary>The shared material of the golden skin's black eyes, a copy of the first eyes that are given.</summary>
    public static Material? OjosNegros(Material? ojos)
    {
        if (_ojosNegros != null || ojos == null) return _ojosNegros;
        _ojosNegros = new Material(ojos) { Name = "KZ Ojos Negros" };
        _ojosNegros.SetColour(IdBase, new Colour(0.02f, 0.02f, 0.02f));
        if (_ojosNegros.Has(IdEmision)) _ojosNegros.SetColour(IdEmision, Colour.Black);
        _ojosNegros.SetFloat(IdSuave, 0.9f);
        return _ojosNegros;
    }

    static Material? Gold(Material? piel)
    {
        if (piel == null) return null;
        var gold = Material.Make(Vinyl).Live() ?? new Material(piel);
        gold.Name = "KZ Oro";
        if (gold.Has("_BaseMap")) gold.SetTexture("_BaseMap", null);
        gold.SetColour(IdBase, new Colour(1, 0.74f, 0.22f));
        gold.SetFloat(IdMetal, 1);
        gold.SetFloat(IdSuave, 0.82f);
        // A metal shows only what it reflects, and by night that is next to nothing.
        if (gold.Has(IdEmision)) gold.SetColour(IdEmision, new Colour(0.4f, 0.26f, 0));
        return gold;
    }

    static Material? Metal()
    {
        var metal = CrearDeShader("KZMetalico", "KZ Metalico");
        if (metal != null && BuiltIn.Get<CubeTexture>(MetalCube).Live() is { } room) metal.SetTexture("_Cubo", room);
        return metal;
    }

    static Colour Bytes(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f);

    internal static void ResetStatics() => _oro = _diamante = _galaxia = _ojosNegros = _slime = _dibujo = _metalico = _hueso = null;
}

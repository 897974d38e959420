namespace KZ.Core;

/// <summary>Switches that leave parts of the content out of a build. Without this asset, everything is included.</summary>
public sealed class KZContenidoBuild : Asset
{
    public const string Recurso = "KZContenidoBuild";

    static KZContenidoBuild? _actual;
    static bool _buscado;

    public bool pielOro = true, pielDiamante = true, pielGalaxia = true, pielSlime = true;
    public bool pielDibujo = true, pielMetalico = true, pielEsqueleto = true;
    public bool modoLibre = true, escudo = true, mapaStreetsRemake = true;
    public bool mapaDebug, probarEnElEditor;

    /// <summary>The asset, or null. It is looked up once.</summary>
    public static KZContenidoBuild? Actual
    {
        get
        {
            if (!_buscado) (_actual, _buscado) = (BuiltIn.Get<KZContenidoBuild>(Recurso), true);
            return _actual;
        }
    }

    /// <summary>The asset that applies, or null.</summary>
    public static KZContenidoBuild? Vigente => Actual;

    public static bool ModoLibre => Vigente == null || Vigente.modoLibre;
    public static bool Escudo => Vigente == null || Vigente.escudo;
    public static bool StreetsRemake => Vigente == null || Vigente.mapaStreetsRemake;

    /// <summary>Whether a colour is offered; only the special skins can be left out.</summary>
    public static bool Piel(string? code) => Vigente == null || code switch
    {
        "COLOUR_GOLD" => Vigente.pielOro,
        "COLOUR_DIAMOND" => Vigente.pielDiamante,
        "COLOUR_GALAXY" => Vigente.pielGalaxia,
        "COLOUR_SLIME" => Vigente.pielSlime,
        "COLOUR_COMIC" => Vigente.pielDibujo,
        "COLOUR_METAL" => Vigente.pielMetalico,
        "COLOUR_SKELETON" => Vigente.pielEsqueleto,
        _ => true,
    };

    public bool IncluyeMapa(string? key) =>
        mapaStreetsRemake || !Loading.KZCustomMaps.MapaLibre.Equals(key, StringComparison.OrdinalIgnoreCase);

    internal static void Reiniciar() => (_actual, _buscado) = (null, false);
}

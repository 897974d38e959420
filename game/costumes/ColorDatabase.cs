using KZ.Visual;

namespace Costumes;

/// <summary>A table of colours: those of players, or the dyes of items.</summary>
public sealed class ColorDatabase(params ColorObject[] colours) : Asset
{
    /// <summary>The text key for a colour that is in no table.</summary>
    public const string Unknown = "COLOUR_UNKNOWN";

    /// <summary>The colour pairs of special skins, in the order in which they follow the players' colours.</summary>
    internal static readonly (string LocCode, Colour Skin, Colour Costume)[] Reserved =
    [
        ("COLOUR_GOLD", KZMaterialesEspeciales.OroPiel, KZMaterialesEspeciales.OroTraje),
        ("COLOUR_DIAMOND", KZMaterialesEspeciales.DiamantePiel, KZMaterialesEspeciales.DiamanteTraje),
        ("COLOUR_GALAXY", KZMaterialesEspeciales.GalaxiaPiel, KZMaterialesEspeciales.GalaxiaTraje),
        ("COLOUR_SLIME", KZMaterialesEspeciales.SlimePiel, KZMaterialesEspeciales.SlimeTraje),
        ("COLOUR_COMIC", KZMaterialesEspeciales.DibujoPiel, KZMaterialesEspeciales.DibujoTraje),
        ("COLOUR_METAL", KZMaterialesEspeciales.MetalicoPiel, KZMaterialesEspeciales.MetalicoTraje),
        ("COLOUR_SKELETON", KZMaterialesEspeciales.EsqueletoPiel, KZMaterialesEspeciales.EsqueletoTraje),
    ];

    public IReadOnlyList<ColorObject> GetColorObjects() => colours;

    /// <summary>The colour with this id, or null.</summary>
    public ColorObject? GetColorOjectWithID(ushort id) => Array.Find(colours, colour => colour.Id == id);

    /// <summary>The text key of a colour's name. Special skins are included, because a crew in one can win too.</summary>
    public string GetLOCCodeForColour(Colour colour) =>
        Array.Find(colours, named => named.Holds(colour))?.LocCode
        ?? Array.Find(Reserved, pair => pair.Skin == colour || pair.Costume == colour).LocCode
        ?? Unknown;
}

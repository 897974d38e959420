using KZ.Visual;

namespace Costumes;

/// <summary>A table of colours: the players', or the dyes of items.</summary>
public sealed class ColorDatabase(params ColorObject[] colours) : Asset
{
    /// <summary>The key of the name of a colour that no table has.</summary>
    public const string Unknown = "COLOUR_UNKNOWN";

    /// <summary>The pairs that stand for special skins, in the order in which they follow the players' colours.</summary>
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

    /// <summary>The key of a colour's name. A crew in a special skin can win too, so those are named as well.</summary>
    public string GetLOCCodeForColour(Colour colour) =>
        Array.Find(colours, named => named.Holds(colour))?.LocCode
        ?? Array.Find(Reserved, pair => pair.Skin == colour || pair.Costume == colour).LocCode
        ?? Unknown;
}

namespace KZ.Visual;

/// <summary>The pairs of colours that are reserved for special skins. A bruiser who has one is tinted with it like with any other.</summary>
public sealed class KZMaterialesEspeciales : Component
{
    public static readonly Colour OroPiel = Bytes(253, 195, 56), OroTraje = Bytes(153, 107, 20);
    public static readonly Colour DiamantePiel = Bytes(192, 237, 252), DiamanteTraje = Bytes(97, 153, 184);
    public static readonly Colour GalaxiaPiel = Bytes(64, 20, 97), GalaxiaTraje = Bytes(20, 8, 36);
    public static readonly Colour SlimePiel = Bytes(80, 240, 84), SlimeTraje = Bytes(31, 120, 39);
    public static readonly Colour DibujoPiel = Bytes(249, 54, 136), DibujoTraje = Bytes(35, 18, 97);
    public static readonly Colour MetalicoPiel = Bytes(217, 222, 230), MetalicoTraje = Bytes(107, 112, 120);
    public static readonly Colour EsqueletoPiel = Bytes(226, 220, 203), EsqueletoTraje = Bytes(51, 49, 45);

    static Colour Bytes(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f);
}

namespace KZ.Core.Loading;

/// <summary>The stages' pictures. There are none.</summary>
public static class KZPantallaCargaClasica
{
    public static Texture? Miniatura(string? mapa) => null;
}

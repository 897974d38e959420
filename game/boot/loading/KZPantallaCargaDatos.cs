namespace KZ.Core.Loading;

/// <summary>The pictures of the loading screen and of the stage selection. Each is read when it is first needed.</summary>
public sealed class KZPantallaCargaDatos : Asset
{
    public const string Ruta = "KZCarga/KZPantallaCargaDatos";

    /// <summary>A stage's picture, by the stage's key.</summary>
    public sealed record Fondo(string mapa, Lazy<Texture?> Imagen)
    {
        public Texture? textura => Imagen.Value;
    }

    public sealed record Pictograma(string nombre, Lazy<Texture?> Imagen)
    {
        public Texture? textura => Imagen.Value;
    }

    public Fondo[] fondos = [], miniaturas = [];
    public Pictograma[] pictogramas = [];

    /// <summary>The picture of the controls. It has no words, so it serves all languages.</summary>
    public Lazy<Texture?>? Controls;

    /// <summary>The vignette over a stage's background.</summary>
    public Texture? vineta;

    /// <summary>The font of the tips and of the notice; null for the default font.</summary>
    public Font? fuente;

    /// <summary>The tint of a stage's background.</summary>
    public Colour tinte = new(0.46f, 0.4f, 0.24f);

    public Texture? controlesEs => Controls?.Value;
    public Texture? controlesEn => Controls?.Value;

    /// <summary>The background of a stage, or null. The case of the key is ignored.</summary>
    public Texture? BuscarFondo(string? clave) => Buscar(fondos, clave);

    /// <summary>The thumbnail of a stage or, without one, its background.</summary>
    public Texture? BuscarMiniatura(string? clave) => Buscar(miniaturas, clave).Live() ?? BuscarFondo(clave);

    public Texture? BuscarPictograma(string nombre) => Array.Find(pictogramas, entry => entry.nombre == nombre)?.textura;

    /// <summary>Whether a picture is a stage's background. No picture is read for that.</summary>
    public bool IsBackground(Texture? picture) => picture != null && fondos.Any(entry => entry.Imagen.IsValueCreated && entry.textura == picture);

    static Texture? Buscar(Fondo[] entries, string? clave) => string.IsNullOrEmpty(clave)
        ? null
        : Array.Find(entries, entry => entry.mapa.Equals(clave, StringComparison.OrdinalIgnoreCase) && entry.textura != null)?.textura;
}

using KZ.Canal;
using KZ.Movil;
using KZ.UI;
using KZ.View;

namespace KZ.Core.Loading;

/// <summary>Draws the loading screen's contents: the stage's picture under a vignette, and a tip or the picture of the controls.</summary>
public static class KZPantallaCargaClasica
{
    public const string NombreCapa = "KZ Consejos", NombreVineta = "KZ Vineta", ControlsName = "Controles";

    const string SceneExtension = ".scene";

    /// <summary>A tip: its pictograms, and the text keys of the captions under them, which later ones may lack.</summary>
    public sealed record Pista(string[] pictos, params string[] claves)
    {
        /// <summary>A caption for each pictogram, with the names of a gamepad's buttons; empty for a pictogram without one.</summary>
        public string[] es => En("es");
        public string[] en => En("en");

        string[] En(string language)
        {
            var table = Languages.GetTable(Languages.Texts, Languages.Find(language));
            return [.. pictos.Select((_, i) => i < claves.Length ? TextFormat.Fill(table.Find(claves[i]) ?? "", TipButtons.OnPad(claves[i])) : "")];
        }
    }

    [KeptOnReset("a table")]
    public static readonly Pista[] Consejos =
    [
        new(["trepar1", "trepar2", "trepar3", "trepar4"], "TIP_CLIMB", "TIP_HOIST"),
        new(["agarrar", "arrastrar", "levantar", "lanzar"], "TIP_GRAB", "TIP_DRAG", "TIP_LIFT", "TIP_THROW"),
        new(["correr", "sentarse"], "TIP_RUN", "TIP_SIT"),
        new(["noqueado", "despertar"], "TIP_WAKE"),
        new(["golpe", "patada", "cabezazo"], "TIP_PUNCH", "TIP_KICK", "TIP_HEADBUTT"),
        new(["voladora", "gatear"], "TIP_FLYING_KICK", "TIP_CRAWL"),
    ];

    static int _ultimo = -1;
    static Dice? dice;

    public static Colour Amarillo => KZAvisoLegal.Amarillo;

    public static KZPantallaCargaDatos? Datos => BuiltIn.Get<KZPantallaCargaDatos>(KZPantallaCargaDatos.Ruta);

    /// <summary>The key of a stage's pictures, from the path or name of its scene.</summary>
    public static string? Clave(string? nivel)
    {
        if (string.IsNullOrEmpty(nivel)) return null;
        var name = nivel[(nivel.LastIndexOfAny(['/', '\\']) + 1)..];
        if (name.EndsWith(SceneExtension, StringComparison.OrdinalIgnoreCase)) name = name[..^SceneExtension.Length];
        name = name.Trim().ToUpperInvariant();
        return name == "CHUTES" ? "CHUTE" : name;
    }

    /// <summary>The thumbnail of a stage, or null.</summary>
    public static Texture? Miniatura(string? mapa) => Datos.Live()?.BuscarMiniatura(Clave(mapa));

    /// <summary>Shows a stage's background under the vignette. A stage without one leaves the image as it is.</summary>
    public static void Fondo(Image? imagen, string? nivel)
    {
        if (imagen == null || Datos.Live() is not { } datos) return;
        var picture = datos.BuscarFondo(Clave(nivel));
        if (picture != null) (imagen.Texture, imagen.Colour) = (picture, datos.tinte);
        if (Vineta(imagen, crear: picture != null && datos.vineta != null).Live() is { } vignette) vignette.Enabled = picture != null;
    }

    /// <summary>The vignette over a background image, or null.</summary>
    public static Image? Vineta(Image imagen, bool crear)
    {
        if (imagen.Transform.Find(NombreVineta) is { } found) return found.Get<Image>();
        if (!crear) return null;
        var vignette = AddStretched<Image>(imagen.Transform, NombreVineta);
        vignette.Texture = Datos.Live()?.vineta;
        vignette.TakesHits = false;
        return vignette;
    }

    /// <summary>Hides the vignette, or shows it if the image has a stage's own background.</summary>
    public static void MostrarVineta(Image? imagen, bool visible)
    {
        if (imagen == null || Vineta(imagen, crear: false).Live() is not { } vignette) return;
        vignette.Enabled = visible && imagen.Enabled && Datos != null && Datos.IsBackground(imagen.Texture);
    }

    /// <summary>
    /// Shows a random tip or the picture of the controls, never the same twice in a row. All stages and modes have the same tips.
    /// </summary>
    public static void Consejo(Transform? zona, string? nivel, string? modo, Component? titulo, Component? subtitulo)
    {
        if (zona == null || Datos == null || VRUtils.IsVR) return;
        var count = Consejos.Length + (ControlsPicture != null ? 1 : 0);
        dice ??= Dice.Own("Tips");
        var item = dice.Range(0, count);
        if (count > 1 && item == _ultimo) item = (item + 1 + dice.Range(0, count - 1)) % count;
        Poner(zona, item, titulo, subtitulo);
    }

    /// <summary>Shows the tip with an index; the index after the last tip is the picture of the controls.</summary>
    public static void Poner(Transform zona, int item, Component? titulo, Component? subtitulo)
    {
        _ultimo = item;
        zona.Find(NombreCapa)?.GameObject.Destroy();
        var panel = AddStretched<RectArea>(zona, NombreCapa);
        panel.Index = 0;
        var isTip = item < Consejos.Length;
        Mostrar(titulo, isTip);
        Mostrar(subtitulo, isTip);
        if (isTip) ShowTip(panel, Consejos[item]);
        else if (ControlsPicture.Live() is { } picture) ShowControls(panel, picture);
    }

    public static void Mostrar(Component? elemento, bool visible)
    {
        if (elemento != null && elemento.GameObject.ActiveSelf != visible) elemento.GameObject.SetActive(visible);
    }

    /// <summary>Stretches a rectangle over its parent.</summary>
    public static void Estirar(RectArea area)
    {
        area.Pivot = new Vector2(0.5f);
        area.Stretch();
    }

    /// <summary>Creates a child on its parent's layer, placed relative to the parent's centre.</summary>
    public static T Hijo<T>(Transform padre, string nombre, float x, float y, float ancho, float alto) where T : Component, new() =>
        KZAvisoLegal.Hijo<T>(padre, nombre, new Vector2(0.5f), new Vector2(0.5f), new Vector2(x, y), new Vector2(ancho, alto));

    static Texture? ControlsPicture => KZIdioma.EsEspanol ? Datos.Live()?.controlesEs : Datos.Live()?.controlesEn;

    static T AddStretched<T>(Transform parent, string name) where T : Component, new()
    {
        var child = Hijo<T>(parent, name, 0, 0, 0, 0);
        Estirar((RectArea)child.Transform);
        return child;
    }

    static void ShowTip(RectArea panel, Pista tip)
    {
        var (first, pitch, width, height, smallest, size) = KZPlataforma.EsMovil ? (-700, 330, 300, 165f, 18, 36) : (-720, 290, 266, 90f, 12, 23);
        for (var i = 0; i < tip.pictos.Length; i++)
        {
            var x = first + pitch * i;
            if (Datos!.BuscarPictograma(tip.pictos[i]).Live() is { } picture)
            {
                var image = Hijo<Image>(panel, "Picto " + i, x, -228, 230, 230);
                image.Texture = picture;
                image.TakesHits = false;
            }
            var line = Hijo<Image>(panel, "Linea " + i, x, -345, 140, 5);
            line.Colour = Amarillo;
            line.TakesHits = false;
            if (i >= tip.claves.Length) continue;

            var (clave, botones) = TipButtons.ForDeviceInHand(tip.claves[i]);
            var caption = Hijo<Label>(panel, "Texto " + i, x, -352 - height / 2, width, height).Bind(clave, botones);
            caption.Style = new TextStyle { Font = Datos.fuente, Size = size, Align = Align.Top, Overflow = Overflow.Ellipsis, LineSpacing = 0.92f };
            caption.FitBetween(smallest, size);
            caption.Colour = Amarillo;
            caption.TakesHits = false;
        }
    }

    static void ShowControls(RectArea panel, Texture picture)
    {
        var image = AddStretched<Image>(panel, ControlsName);
        image.Texture = picture;
        image.TakesHits = false;
        image.GameObject.Add<KeepAspect>(fit => (fit.Mode, fit.Ratio) = (AspectMode.FitInParent, (float)picture.Width / picture.Height));
    }

    internal static void Reiniciar() => (_ultimo, dice) = (-1, null);
}

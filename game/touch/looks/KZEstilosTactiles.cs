namespace KZ.MobileControls;

/// <summary>
/// The styles of the touch controls. The classic one is drawn from plain shapes; the asset lists the artwork of the others.
/// </summary>
public sealed class KZEstilosTactiles : Asset
{
    public const int Clasico = 0, Xbox = 1, Cantidad = 2;

    /// <summary>Names of artwork for things that are not buttons.</summary>
    public const string BaseJoystick = "StickBase", BolaJoystick = "StickKnob", PanelAcciones = "Pad", Invocador = "Summon";

    /// <summary>The tint that leaves the artwork in its own colours.</summary>
    [KeptOnReset("never changes")]
    public static readonly Colour ColorXbox = new(1, 0.753f, 0);

    static readonly Property Tint = "_Tinte";

    static Shader? _shaderTinte;
    static readonly Dictionary<int, Material> _tintes = [];
    static KZEstilosTactiles? _datos;
    static bool _cargado;

    /// <summary>A picture of the artwork. Its name is that of a gamepad button, or of one of the other things above.</summary>
    /// <param name="recorte">
    /// The part of the texture in pixels. An empty part, or one that exceeds the texture, means the whole texture.
    /// </param>
    public sealed record Icono(int estilo, string boton, Texture? textura, Rect recorte = default);

    public Icono?[] iconos = [];

    // Failed look-ups are cached too.
    readonly Dictionary<int, Sprite?> _sprites = [];
    readonly Dictionary<string, Sprite?> _piezas = [];

    /// <summary>The artwork, or null. It is looked up once.</summary>
    public static KZEstilosTactiles? Datos
    {
        get
        {
            if (_cargado) return _datos;
            _cargado = true;
            return _datos = BuiltIn.Get<KZEstilosTactiles>("MobileControls/KZEstilosTactiles");
        }
    }

    /// <summary>The picture of a button; null in a style that draws plain shapes.</summary>
    public static Sprite? Obtener(int estilo, GamepadButton boton)
    {
        if (estilo < Xbox || Datos.Live() is not { } datos) return null;
        var key = (int)boton + estilo * 64;
        if (datos._sprites.TryGetValue(key, out var known)) return known;
        return datos._sprites[key] = datos.Crear(estilo, icono => icono.boton == boton.ToString());
    }

    /// <summary>The picture of something else than a button, by name. All styles with artwork share these.</summary>
    public static Sprite? Pieza(int estilo, string nombre)
    {
        if (estilo < Xbox || Datos.Live() is not { } datos) return null;
        if (datos._piezas.TryGetValue(nombre, out var known)) return known;
        return datos._piezas[nombre] = datos.Crear(Xbox, icono => icono.boton == nombre);
    }

    /// <summary>Creates a sprite from the first matching entry of a style.</summary>
    public Sprite? Crear(int estilo, Predicate<Icono> coincide)
    {
        foreach (var icono in iconos)
        {
            if (icono is null || icono.estilo != estilo || icono.textura.Live() is not { } textura || !coincide(icono)) continue;
            var part = icono.recorte;
            var fits = part is { Width: > 0, Height: > 0 } && part.Max.X <= textura.Width && part.Max.Y <= textura.Height;
            return new Sprite(textura, fits ? part : null) { Name = $"KZ {estilo} {icono.boton}" };
        }
        return null;
    }

    /// <summary>The material that tints the artwork; null for the artwork's own colours.</summary>
    public static Material? Tinte(Colour color)
    {
        if (EsColorXbox(color)) return null;
        var key = KZIconosTactiles.Empaquetar(color);
        if (_tintes.TryGetValue(key, out var known) && known != null) return known;
        if (_shaderTinte == null) _shaderTinte = Shader.Find("MobileControls/KZTactilTinte");
        if (_shaderTinte == null) return null;
        var material = new Material(_shaderTinte) { Name = $"KZ Tinte tactil {key:X6}" };
        material.SetColour(Tint, color.WithAlpha(1));
        return _tintes[key] = material;
    }

    /// <summary>Whether a tint stands for the artwork's own colours.</summary>
    public static bool EsColorXbox(Colour c) =>
        Math.Abs(c.R - ColorXbox.R) < 0.01f && Math.Abs(c.G - ColorXbox.G) < 0.01f && Math.Abs(c.B - ColorXbox.B) < 0.01f;

    /// <summary>The name of a style for players.</summary>
    public static string Nombre(int estilo, bool espanol) => (estilo == Xbox, espanol) switch
    {
        (true, true) => "DE JUGUETE",
        (true, false) => "TOY PAD",
        (false, true) => "CLÁSICO",
        _ => "CLASSIC",
    };

    internal static void ResetStatics()
    {
        _tintes.Clear();
        _shaderTinte = null;
        _datos = null;
        _cargado = false;
    }
}

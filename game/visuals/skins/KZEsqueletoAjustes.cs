namespace KZ.Visual;

/// <summary>Adjustments to the bones of the skeleton skin, relative to the size and place that follow from the rig.</summary>
public sealed class KZEsqueletoAjustes : Asset
{
    public const string Recurso = "KZMateriales/KZEsqueletoAjustes";

    /// <summary>The adjustment of one bone, or of a left and right pair.</summary>
    public sealed class Pieza
    {
        /// <summary>The bone's name, without its side.</summary>
        public string pieza = "";

        /// <summary>The scale of the bone, and that of a long bone's thickness.</summary>
        public float tamano = 1, grosor = 1;

        /// <summary>
        /// The offset in centimetres along the chest's axes, mirrored for the left side, and the rotation in degrees about the bone's own
        /// axes.
        /// </summary>
        public Vector3 desplazamientoCm, giro;

        /// <summary>Whether the bone is hidden.</summary>
        public bool ocultar;

        public Pieza Copia() => (Pieza)MemberwiseClone();
    }

    [KeptOnReset("a table")]
    public static readonly Pieza[] PorDefecto =
    [
        new() { pieza = "Craneo" },
        new() { pieza = "Cuello" },
        new() { pieza = "Pecho", tamano = 1.06f, desplazamientoCm = new(0, -6, 0) },
        new() { pieza = "Columna", grosor = 1.68f },
        new() { pieza = "Pelvis", grosor = 0.7f, desplazamientoCm = new(0, 3.5f, 1.2f) },
        new() { pieza = "Humero" },
        new() { pieza = "Antebrazo", grosor = 0.8f },
        new() { pieza = "Mano" },
        new() { pieza = "Voriz" },
        new() { pieza = "Tibia", grosor = 1.42f },
    ];

    /// <summary>Whether the game uses <see cref="piezas"/> in place of <see cref="PorDefecto"/>.</summary>
    public bool probarEnElJuego;

    public List<Pieza> piezas = [];

    /// <summary>Increases with each change. Every skeleton is then fitted again.</summary>
    public static int Version;

    static KZEsqueletoAjustes? _actual;
    static bool _buscado;

    /// <summary>The content's adjustments, or null. They are looked up once.</summary>
    public static KZEsqueletoAjustes? Actual
    {
        get
        {
            if (!_buscado) (_buscado, _actual) = (true, BuiltIn.Get<KZEsqueletoAjustes>(Recurso));
            return _actual;
        }
    }

    /// <summary>The adjustment in use for a bone, named with or without its side.</summary>
    public static Pieza De(string nombre)
    {
        if (nombre.EndsWith("_Izq") || nombre.EndsWith("_Der")) nombre = nombre[..^4];
        var own = Actual.Live() is { probarEnElJuego: true } settings ? settings.piezas.Find(Named) : null;
        return own ?? Array.Find(PorDefecto, Named) ?? new Pieza { pieza = nombre };

        bool Named(Pieza piece) => piece.pieza == nombre;
    }

    /// <summary>Must be called after a change to a record.</summary>
    public void NotificarCambio() => Version++;

    /// <summary>Adds the built-in record of each bone that is missing from the list.</summary>
    public void Completar()
    {
        foreach (var usual in PorDefecto)
            if (!piezas.Exists(piece => piece.pieza == usual.pieza)) piezas.Add(usual.Copia());
    }

    /// <summary>Resets the list to the built-in records.</summary>
    public void Restablecer()
    {
        piezas = [.. PorDefecto.Select(static usual => usual.Copia())];
        NotificarCambio();
    }

    /// <summary>Completes the list after a tool has edited it, and reports the change.</summary>
    public void Validate()
    {
        Completar();
        NotificarCambio();
    }

    protected override void OnLoaded() => Completar();

    internal static void ResetStatics()
    {
        Version = 0;
        _actual = null;
        _buscado = false;
    }
}

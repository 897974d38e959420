namespace KZ.Visual;

/// <summary>By how much each bone of the skeleton skin departs from where the rig's measures put it.</summary>
public sealed class KZEsqueletoAjustes : Asset
{
    public const string Recurso = "KZMateriales/KZEsqueletoAjustes";

    /// <summary>The adjustments of one bone, or of both of a pair.</summary>
    public sealed class Pieza
    {
        /// <summary>The bone's name without its side.</summary>
        public string pieza = "";

        /// <summary>Factors for its size, and for the thickness of a long bone.</summary>
        public float tamano = 1, grosor = 1;

        /// <summary>Its offset in centimetres along the chest's axes, mirrored on the left, and its turn in degrees about its own.</summary>
        public Vector3 desplazamientoCm, giro;

        /// <summary>It is built, but not drawn.</summary>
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

    /// <summary>The game uses <see cref="piezas"/> in place of <see cref="PorDefecto"/>.</summary>
    public bool probarEnElJuego;

    public List<Pieza> piezas = [];

    /// <summary>Counts the changes; every skeleton fits itself anew after one.</summary>
    public static int Version;

    static KZEsqueletoAjustes? _actual;
    static bool _buscado;

    /// <summary>The content's settings, or none; they are looked for once.</summary>
    public static KZEsqueletoAjustes? Actual
    {
        get
        {
            if (!_buscado) (_buscado, _actual) = (true, BuiltIn.Get<KZEsqueletoAjustes>(Recurso));
            return _actual;
        }
    }

    /// <summary>What is in force for a bone, named with or without its side.</summary>
    public static Pieza De(string nombre)
    {
        if (nombre.EndsWith("_Izq") || nombre.EndsWith("_Der")) nombre = nombre[..^4];
        var own = Actual.Live() is { probarEnElJuego: true } settings ? settings.piezas.Find(Named) : null;
        return own ?? Array.Find(PorDefecto, Named) ?? new Pieza { pieza = nombre };

        bool Named(Pieza piece) => piece.pieza == nombre;
    }

    /// <summary>Call this after changing a record.</summary>
    public void NotificarCambio() => Version++;

    /// <summary>Adds the built-in record of every bone that the list lacks.</summary>
    public void Completar()
    {
        foreach (var usual in PorDefecto)
            if (!piezas.Exists(piece => piece.pieza == usual.pieza)) piezas.Add(usual.Copia());
    }

    /// <summary>Goes back to the built-in records.</summary>
    public void Restablecer()
    {
        piezas = [.. PorDefecto.Select(static usual => usual.Copia())];
        NotificarCambio();
    }

    /// <summary>For a tool that has edited the list itself.</summary>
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

namespace KZ.Camara;

/// <summary>
/// The player's stored camera settings for free mode: those of the game's own camera, and those of every interior visited so far.
/// </summary>
public sealed class KZAjustesCamaraLibre
{
    public const float DistanciaPorDefecto = 6, EncuadrePorDefecto = 1.05f;

    static KZAjustesCamaraLibre? actual;

    public int version = 1;
    public float distanciaMinima = DistanciaPorDefecto;

    /// <summary>The share of the picture that the group fills. A value near 0 keeps the stage's own.</summary>
    public float encuadre = EncuadrePorDefecto;

    /// <summary>The angles, in degrees, by which the camera is moved up and around its target.</summary>
    public float elevacion, giro;

    /// <summary>Tilt, pan and roll, which are added after the camera has aimed.</summary>
    public Vector3 rotacion;

    public float zoom = 1;

    /// <summary>The greatest field of view in degrees. Values up to 1 keep the stage's own.</summary>
    public float fovMaximo;

    /// <summary>The seconds of a blend between two cameras. A value near 0 cuts.</summary>
    public float transicion = 1;

    public List<KZAjustesInterior> interiores = [];

    /// <summary>The settings in use, which are loaded on first use.</summary>
    public static KZAjustesCamaraLibre Actual => actual ??= Cargar();

    public static string Ruta => Path.Combine(Application.UserFolder, "KZCamaraLibre.json");

    /// <summary>Loads the settings. Without a file, or with an unreadable one, the defaults count.</summary>
    public static KZAjustesCamaraLibre Cargar()
    {
        try
        {
            var text = File.Exists(Ruta) ? File.ReadAllText(Ruta) : "";
            return string.IsNullOrWhiteSpace(text) ? new() : Json.Read<KZAjustesCamaraLibre>(text)?.Mended() ?? new();
        }
        catch (Exception error)
        {
            Log.Warning("[CamaraLibre] No se pudieron leer los ajustes: " + error.Message);
            return new();
        }
    }

    public static void Guardar()
    {
        try
        {
            Files.Replace(Ruta, Json.Write(Actual, indented: true));
            Log.Info("[CamaraLibre] Ajustes guardados en " + Ruta);
        }
        catch (Exception error)
        {
            Log.Warning("[CamaraLibre] No se pudieron guardar los ajustes: " + error.Message);
        }
    }

    /// <summary>Discards changes that have not been saved.</summary>
    public static void Recargar() => actual = Cargar();

    /// <summary>The factor that a zoom applies to the field of view. A zoom near 0 counts as not set.</summary>
    public static float EscalaFov(float zoom) => zoom <= 0.01f ? 1 : 1 / Math.Clamp(zoom, 0.25f, 4);

    /// <summary>Resets a section of an interior's settings: 0 is the position, 1 the rotation, and any other number the zone.</summary>
    public static void RestablecerInterior(KZAjustesInterior entry, int section)
    {
        var usual = new KZAjustesInterior();
        if (section == 0)
        {
            entry.activa = usual.activa;
            entry.desplazamiento = usual.desplazamiento;
            entry.fov = usual.fov;
            entry.suavizado = usual.suavizado;
        }
        else if (section == 1)
        {
            entry.rotacion = usual.rotacion;
            entry.fija = usual.fija;
            entry.zoom = usual.zoom;
        }
        else
        {
            entry.zonaCentro = usual.zonaCentro;
            entry.zonaTamano = usual.zonaTamano;
            entry.zonaGiro = usual.zonaGiro;
        }
    }

    /// <summary>The settings of an interior, which are created for a new name.</summary>
    public KZAjustesInterior Interior(string name)
    {
        if (interiores.Find(entry => entry.nombre == name) is not { } found) interiores.Add(found = new() { nombre = name });
        return found;
    }

    /// <summary>Resets everything but the interiors.</summary>
    public void RestablecerNormal()
    {
        var usual = new KZAjustesCamaraLibre();
        distanciaMinima = usual.distanciaMinima;
        encuadre = usual.encuadre;
        elevacion = usual.elevacion;
        giro = usual.giro;
        rotacion = usual.rotacion;
        zoom = usual.zoom;
        fovMaximo = usual.fovMaximo;
        transicion = usual.transicion;
    }

    internal static void Reiniciar() => actual = null;

    /// <summary>Replaces values that are not finite by their defaults. They would break the camera, and nothing would be drawn.</summary>
    KZAjustesCamaraLibre Mended()
    {
        var (usual, usualEntry) = (new KZAjustesCamaraLibre(), new KZAjustesInterior());
        Mend(ref distanciaMinima, usual.distanciaMinima);
        Mend(ref encuadre, usual.encuadre);
        Mend(ref elevacion, usual.elevacion);
        Mend(ref giro, usual.giro);
        Mend(ref rotacion);
        Mend(ref zoom, usual.zoom);
        Mend(ref fovMaximo, usual.fovMaximo);
        Mend(ref transicion, usual.transicion);

        interiores = interiores?.FindAll(static entry => entry?.nombre is not null) ?? [];
        foreach (var entry in interiores)
        {
            Mend(ref entry.desplazamiento);
            Mend(ref entry.fov, usualEntry.fov);
            Mend(ref entry.suavizado, usualEntry.suavizado);
            Mend(ref entry.rotacion);
            Mend(ref entry.zoom, usualEntry.zoom);
            Mend(ref entry.zonaCentro);
            Mend(ref entry.zonaTamano);
            Mend(ref entry.zonaGiro, usualEntry.zonaGiro);
        }
        return this;
    }

    static void Mend(ref float value, float usual) => value = float.IsFinite(value) ? value : usual;

    static void Mend(ref Vector3 value) => value = float.IsFinite(value.LengthSquared()) ? value : Vector3.Zero;
}

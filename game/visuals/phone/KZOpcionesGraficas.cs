using System.Text.Json;

namespace KZ.Movil;

/// <summary>A phone's graphics options in their stored form.</summary>
public sealed class KZOpcionesGraficas
{
    public const int PresetAuto = -1, PresetPatata = 0, PresetBajo = 1, PresetMedio = 2, PresetAlto = 3, PresetUltra = 4, PresetPersonalizado = 5;

    public const string Clave = "KZ_GRAFICOS_MOVIL_V1";

    public const float EscalaMin = 0.4f, EscalaMax = 1, BrilloMin = -1, BrilloMax = 0.5f;

    const int FpsMin = 30, FpsMax = 120;

    // The fields are stored in this order.
    public int preset = PresetAuto;

    /// <summary>The render scale: the resolution of the world as a share of the screen's.</summary>
    public float escala = 0.7f;

    public int fps = 30;

    /// <summary>The sun's shadows, from 0 (none) to 3.</summary>
    public int sombras = 1;

    /// <summary>Whether lamps cast shadows too.</summary>
    public bool sombrasDinamicas;

    public int calidadSombrasDinamicas = 1;

    /// <summary>Samples for each pixel.</summary>
    public int msaa = 1;

    public bool hdr;
    public bool posprocesado = true;
    public bool niebla = true;
    public bool ssao;

    /// <summary>The number of the largest mip levels that are left out.</summary>
    public int texturas;

    public int detalle = 1;
    public int fisica = 1;

    /// <summary>Whether the quality is lowered while the phone is hot.</summary>
    public bool termica = true;

    public bool mostrarFps;

    /// <summary>The change of exposure, in stops.</summary>
    public float brillo;

    /// <summary>Loads the stored options; null when there are none or they cannot be read.</summary>
    public static KZOpcionesGraficas? Cargar()
    {
        var texto = Preferences.Get(Clave, "");
        if (texto == "") return null;
        try
        {
            var options = Json.Read<KZOpcionesGraficas>(texto) ?? throw new JsonException("null");
            options.ClampValues();
            return options;
        }
        catch (Exception error) when (error is JsonException or NotSupportedException or InvalidOperationException)
        {
            Log.Warning("[Calidad] No se pudieron leer las opciones graficas: " + error.Message);
            return null;
        }
    }

    public static string NombrePreset(int preset) => preset switch
    {
        PresetPatata => KZIdioma.T("Patata", "Potato"),
        PresetBajo => KZIdioma.T("Bajo", "Low"),
        PresetMedio => KZIdioma.T("Medio", "Medium"),
        PresetAlto => KZIdioma.T("Alto", "High"),
        PresetUltra => "Ultra",
        _ => "?",
    };

    /// <summary>Stores the options at once. Errors are reported by <see cref="Preferences"/>.</summary>
    public void Guardar()
    {
        Preferences.Set(Clave, Json.Write(this));
        Preferences.Flush();
    }

    public KZOpcionesGraficas Clonar() => Json.Read<KZOpcionesGraficas>(Json.Write(this))!;

    public bool IgualQue(KZOpcionesGraficas? others) => others is not null && Json.Write(this) == Json.Write(others);

    /// <summary>Sets the values of a preset. "Automatic" has those of the device's preset.</summary>
    public void PonerPreset(int nuevo, int presetDispositivo)
    {
        preset = nuevo;
        var resolved = nuevo == PresetAuto ? presetDispositivo : nuevo;
        (sombrasDinamicas, calidadSombrasDinamicas) = (false, 1);
        switch (resolved)
        {
            case PresetPatata: Poner(30, 0, 1, false, false, false, false, 0.5f, 1, 0, 0); break;
            case PresetBajo: Poner(30, 1, 1, false, false, true, false, 0.6f, 0, 1, 1); break;
            case PresetMedio: Poner(30, 2, 1, false, true, true, false, 0.7f, 0, 1, 1); break;
            case PresetAlto: Poner(60, 2, 2, true, true, true, false, 0.8f, 0, 2, 1); break;
            default:
                Poner(60, 3, 4, true, true, true, true, 1, 0, 2, 2);
                (sombrasDinamicas, calidadSombrasDinamicas) = (true, 2);
                break;
        }
    }

    public void Poner(int fps, int sombras, int msaa, bool hdr, bool posprocesado, bool niebla, bool ssao, float escala, int texturas, int detalle, int fisica)
    {
        this.fps = fps;
        this.sombras = sombras;
        this.msaa = msaa;
        this.hdr = hdr;
        this.posprocesado = posprocesado;
        this.niebla = niebla;
        this.ssao = ssao;
        this.escala = escala;
        this.texturas = texturas;
        this.detalle = detalle;
        this.fisica = fisica;
    }

    /// <summary>Clamps every value to the panel's range, since the stored text may hold anything.</summary>
    void ClampValues()
    {
        preset = Math.Clamp(preset, PresetAuto, PresetPersonalizado);
        escala = float.IsNaN(escala) ? 0.7f : Math.Clamp(escala, EscalaMin, EscalaMax);
        fps = Math.Clamp(fps, FpsMin, FpsMax);
        sombras = Math.Clamp(sombras, 0, 3);
        calidadSombrasDinamicas = Math.Clamp(calidadSombrasDinamicas, 0, 2);
        msaa = Math.Clamp(msaa, 1, 4);
        texturas = Math.Clamp(texturas, 0, 2);
        detalle = Math.Clamp(detalle, 0, 2);
        fisica = Math.Clamp(fisica, 0, 2);
        brillo = float.IsNaN(brillo) ? 0 : Math.Clamp(brillo, BrilloMin, BrilloMax);
    }
}

namespace KZ.Movil;

/// <summary>
/// Monitors a phone's temperature for thermal throttling. The quality falls at once when necessary, and rises by one level after each cool
/// minute.
/// </summary>
public sealed class KZTermicoMovil : Component
{
    public const double Intervalo = 10, EsperaParaBajar = 60;

    const int StatusApiLevel = 29, HeadroomApiLevel = 30;

    static KZTermicoMovil? _instancia;

    double _proxima, _frescoDesde = -1;
    int _sdk;

    /// <summary>Set when a reading has failed. No further one is tried.</summary>
    bool _fallo;

    /// <summary>In degrees Celsius; NaN when unknown.</summary>
    public static float TemperaturaBateria => StandInDevice.Facts.BatteryTemperature;

    public static void Iniciar()
    {
        if (!KZPlataforma.EsMovil || _instancia != null) return;
        var made = new GameObject("KZ Termico");
        made.KeepAcrossScenes();
        _instancia = made.Add<KZTermicoMovil>();
    }

    protected override void OnStarted()
    {
        _sdk = StandInDevice.Facts.SystemLevel;
        Log.Info($"[Calidad] Termico: Android API {_sdk}, PowerManager {(_sdk >= StatusApiLevel ? "si" : "no")}");
        _proxima = Clock.RealNow + Intervalo;
    }

    protected override void OnFrame()
    {
        if (_fallo || Clock.RealNow < _proxima) return;
        _proxima = Clock.RealNow + Intervalo;
        try
        {
            Leer();
        }
        catch (InvalidOperationException error)
        {
            _fallo = true;
            Log.Warning("[Calidad] Termico: lectura fallida -> " + error.Message);
        }
    }

    protected override void OnDestroyed()
    {
        if (_instancia == this) _instancia = null;
    }

    internal static void ResetStatics() => _instancia = null;

    /// <summary>
    /// The level of throttling that three readings call for. Without the system's thermal status, the battery's limits are lower.
    /// </summary>
    static int RequiredThrottling(int estado, float margen, float bateria, bool hasStatus)
    {
        if (estado > 2 || margen >= 0.95f || bateria >= (hasStatus ? 46 : 44)) return 2;
        return estado == 2 || margen >= 0.8f || bateria >= (hasStatus ? 43 : 41) ? 1 : 0;
    }

    void Leer()
    {
        var hasStatus = _sdk >= StatusApiLevel;
        var estado = hasStatus ? StandInDevice.ReadThermalStatus() : -1;
        var margen = _sdk >= HeadroomApiLevel ? StandInDevice.Facts.Headroom : float.NaN;
        var required = RequiredThrottling(estado, margen, TemperaturaBateria, hasStatus);
        var actual = KZCalidadMovil.BajadaTermica;
        if (required == actual)
        {
            _frescoDesde = -1;
            return;
        }
        if (required < actual)
        {
            if (_frescoDesde < 0) _frescoDesde = Clock.RealNow;
            if (Clock.RealNow - _frescoDesde < EsperaParaBajar) return;
            required = actual - 1;
        }
        _frescoDesde = -1;
        Log.Info(FormattableString.Invariant($"[Calidad] Termico: estado {estado}, margen {margen:F2}, bateria {TemperaturaBateria:F1} C -> bajada {required}"));
        KZCalidadMovil.PonerBajadaTermica(required);
    }
}

/*
 * Keeps one global volume that outranks the stage's and overrides its exposure. Crear builds it
 * once on a phone, and it outlives scene changes. Recalculate then runs on creation, after a scene
 * load, on a few timed retries, and through Aplicar when the quality options are applied. It
 * starts again from the stage's value, so repeated calls don't add up.
 */
namespace KZ.Movil;

/// <summary>
/// Sets the exposure of a phone's picture: the stage's own, reduced where the picture has no high dynamic range, plus the player's setting.
/// </summary>
public sealed class KZBrilloMovil : Component
{
    public const float BajadaSinHdr = -1;

    const float LeastPriority = 10_000;
    const int Retries = 3;

    static KZBrilloMovil? _instancia;

    Volume _volumen = null!;
    Exposure _ajustes = null!;
    double _siguiente;
    int _reintentos;

    /// <summary>Start-up hook.</summary>
    public static void Crear()
    {
        if (!KZPlataforma.EsMovil || _instancia != null) return;
        var made = new GameObject("KZ Brillo");
        made.KeepAcrossScenes();
        _instancia = made.Add<KZBrilloMovil>();
    }

    public static void Aplicar() => _instancia.Live()?.Recalculate();

    protected override void OnCreated()
    {
        var profile = new VolumeProfile { Name = "KZ Brillo" };
        _ajustes = profile.Add<Exposure>();
        _volumen = GameObject.Add<Volume>(volume => (volume.Priority, volume.SharedProfile) = (LeastPriority, profile));
        Scenes.Loaded += AlCargar;
        AlCargar(default!, default);
    }

    // Retries some times, because some scenes create their volumes late.
    protected override void OnFrame()
    {
        if (_reintentos == 0 || Clock.RealNow < _siguiente) return;
        _reintentos--;
        // The waits grow: after a load at 0 s, the retries come at about 0.5, 1.5 and 3.5 s.
        _siguiente = Clock.RealNow + Retries - _reintentos;
        Recalculate();
    }

    protected override void OnDestroyed()
    {
        Scenes.Loaded -= AlCargar;
        if (_instancia == this) _instancia = null;
    }

    internal static void ResetStatics() => _instancia = null;

    void AlCargar(Scene scene, LoadMode mode)
    {
        Recalculate();
        _reintentos = Retries;
        _siguiente = Clock.RealNow + 0.5;
    }

    void Recalculate()
    {
        var own = 0f;
        var opciones = KZCalidadMovil.Opciones;
        if (Base().Live() is { } found)
        {
            own = Stops(found)!.Value;
            // Lowers a positive value by one stop but not below zero: 1.5 becomes 0.5, and 0.6
            // becomes 0. Zero and negative values stay. Missing options count as no HDR.
            if (own > 0 && opciones is not { hdr: true }) own += Math.Max(-own, BajadaSinHdr);
            GameObject.Layer = found.GameObject.Layer;
            // Stays above the stage's volume even if that has a high priority: 50 gives 10000,
            // 10000 gives 10001.
            _volumen.Priority = Math.Max(found.Priority + 1, LeastPriority);
        }
        _ajustes.Stops = own + Math.Clamp(opciones?.brillo ?? 0, KZOpcionesGraficas.BrilloMin, KZOpcionesGraficas.BrilloMax);
    }

    /// <summary>The volume that sets the stage's exposure, or null.</summary>
    Volume? Base()
    {
        Volume? best = null;
        foreach (var volume in Find.All<Volume>())
            if (volume != _volumen && volume.ActiveAndEnabled && Stops(volume) is not null && (best == null || volume.Priority > best.Priority)) best = volume;
        return best;
    }

    static float? Stops(Volume volume) =>
        (volume.HasOwnProfile ? volume.Profile : volume.SharedProfile).Live()?.Get<Exposure>() is { Active: true, Stops.Overridden: true } exposure
            ? exposure.Stops.Value
            : null;
}

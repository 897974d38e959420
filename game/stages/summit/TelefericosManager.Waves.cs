/*
 * Ties the game's waves mode to the two cable cars. While the hooks are held, a wave first runs
 * the coroutine EsperarCabinasParaOleada, which sends the cars off, waits for them and opens early
 * placement through _aparicionActiva. From then on the spawn hooks put each enemy in the car
 * opposite the players', give it that car's velocity and register it as asleep or awake. The end
 * of a wave closes placement, forgets which car was the players' and, if players survive, sends
 * the cars on to the stations.
 */
using KZ.Game;
using Voriz;

namespace KZ.Stages.Summit;

// Waves: the enemies ride up asleep in the car without players, and wake when the cars meet.
partial class TelefericosManager
{
    /// <summary>
    /// Limits only the recorded positions; enemies beyond the 32nd are still placed.
    /// </summary>
    const int MostPlacesKept = 32;

    /// <summary>Longest time that a wave waits for the cars, in seconds.</summary>
    public float esperaMaximaOleada = 120;

    /// <summary>Spawns the enemies while the cars travel; otherwise <see cref="esperaTrasLlegar"/> seconds after they have met.</summary>
    public bool aparicionAnticipada = true;
    public float esperaTrasLlegar = 0.75f;

    /// <summary>The car that counts as the players' when both hold equally many.</summary>
    public Cabina cabinaPorDefecto;

    /// <summary>Seconds from the cars' departure to the first spawn, and the longest interval between two spawns.</summary>
    public float retardoAparicion = 0.5f, intervaloEscalonado = 0.4f;

    public bool soportesEnOleadas;

    readonly List<Vector3> _posicionesAparicion = [];
    /// <summary>
    /// Set at departure and cleared when a wave ends; while null, CabinaEnemigos is null and
    /// ResolverAparicion declines.
    /// </summary>
    Cabina? _cabinaJugador;
    int _jugadoresRoja, _jugadoresVerde;
    bool _aparicionActiva;

    /// <summary>The car without players; null while unknown.</summary>
    public TelefericoController? CabinaEnemigos => _cabinaJugador switch { Cabina.Roja => cabinaVerde, Cabina.Verde => cabinaRoja, _ => null };

    public string CabinaJugadorTexto => _cabinaJugador is { } car ? $"{car} (jugadores: roja {_jugadoresRoja}, verde {_jugadoresVerde})" : "-";

    /// <summary>Spawn positions of the wave's first enemies.</summary>
    public IReadOnlyList<Vector3> PosicionesAparicion => _posicionesAparicion;

    bool PlacesEnemies => aparicionAnticipada && _aparicionActiva;

    void TakeOverWaves()
    {
        KZWavesHooks.OnWavesInit += BeginWaves;
        KZWavesHooks.OnWaveEnded += EndWave;
        KZWavesHooks.OnAISpawned += AlAparecerEnemigo;
        // These three are assigned, not added, so they replace whatever handler was there.
        KZWavesHooks.BeforeWaveSpawn = EsperarCabinasParaOleada;
        KZWavesHooks.ResolveAISpawn = ResolverAparicion;
        KZWavesHooks.AISpawnInterval = IntervaloAparicion;
    }

    /// <summary>
    /// Runs on every disable, even if TakeOverWaves never ran; removing a handler that was not
    /// added does nothing.
    /// </summary>
    void LeaveWaves()
    {
        KZWavesHooks.OnWavesInit -= BeginWaves;
        KZWavesHooks.OnWaveEnded -= EndWave;
        KZWavesHooks.OnAISpawned -= AlAparecerEnemigo;
        KZWavesHooks.Release(this);
        OlvidarEnemigos();
    }

    void BeginWaves()
    {
        if (!HasCars) return;
        ArmSupports(soportesEnOleadas);
        PrepareFirstRound();
    }

    void EndWave(int ronda, bool jugadoresVivos)
    {
        _aparicionActiva = false;
        _cabinaJugador = null;
        // NotifyWaveCleared acts only in Combate, so a wave cleared while the cars still approach
        // leaves a flag that Arrive honours.
        if (!jugadoresVivos) OlvidarEnemigos();
        else if (EstadoActual == Estado.Llegando) _salidaPendiente = true;
        else NotifyWaveCleared();
    }

    IEnumerator<Wait> EsperarCabinasParaOleada(int ronda)
    {
        if (!HasCars) yield break;
        // Must precede StartRound: the first preparation teleports the cars and resets the state,
        // which would undo a departure.
        PrepareFirstRound();
        OlvidarEnemigos();
        cabinaRoja.LimpiarCacheActores();
        cabinaVerde.LimpiarCacheActores();
        // May only mark the round as pending: half a second after docking with esperaEnEstacion at
        // 2, OnFrame departs 1.5 seconds later, hence the wait below.
        StartRound();
        var limit = Clock.Now + esperaMaximaOleada;
        while (!IsReady() && Clock.Now < limit) yield return Wait.NextFrame;
        if (!IsReady())
        {
            var awaited = aparicionAnticipada ? "arrancado" : "llegado";
            Log.Warning($"[Telefericos] La oleada {ronda + 1} sale sin que las cabinas hayan {awaited} (estado {EstadoActual}).", this);
        }
        if (!aparicionAnticipada)
        {
            if (IsReady() && esperaTrasLlegar > 0) yield return esperaTrasLlegar;
            yield break;
        }
        // Ends early if the cars meet before the delay is over, and is skipped after a timeout at
        // the station.
        for (var due = Clock.Now + retardoAparicion; EstadoActual == Estado.Llegando && Clock.Now < due;) yield return Wait.NextFrame;
        // Still null if the cars never departed within the limit, since EndWave cleared it.
        if (_cabinaJugador is null) DetectarCabinaJugador();
        _aparicionActiva = true;

        bool IsReady() => EstadoActual == Estado.Combate || aparicionAnticipada && EstadoActual == Estado.Llegando;
    }

    /// <summary>
    /// With 3 spawn points, index 4 gets point 1 on its second turn, 0.6 m off centre.
    /// </summary>
    bool ResolverAparicion(int indice, int total, int tipo, out Vector3 posicion, out Quaternion rotacion, out Transform? ancla)
    {
        posicion = Vector3.Zero;
        rotacion = Quaternion.Identity;
        ancla = null;
        if (!PlacesEnemies || CabinaEnemigos.Live() is not { } car) return false;
        if (!car.ObtenerAparicionEnemigo(indice, total, out posicion, out rotacion, out ancla))
        {
            Log.Warning($"[Telefericos] La cabina {car.Name} no tiene puntos de aparicion de enemigos; se usan los del juego.", this);
            return false;
        }
        if (_posicionesAparicion.Count < MostPlacesKept) _posicionesAparicion.Add(posicion);
        return true;
    }

    /// <summary>Spawn interval that brings the whole wave aboard a second before the cars meet, if possible.</summary>
    float IntervaloAparicion(int total) => PlacesEnemies && total > 1 && intervaloEscalonado >= 0
        ? Math.Min(intervaloEscalonado, Math.Max(Math.Max(cabinaRoja.TiempoRestante, cabinaVerde.TiempoRestante) - 1, 0) / (total - 1))
        : 0;

    void AlAparecerEnemigo(Actor actor, Transform? ancla)
    {
        if (!PlacesEnemies || actor == null) return;
        // Carry passes on only changes of speed and a gradual grip, so an enemy that joins
        // mid-trip needs the full velocity at once.
        if (CabinaEnemigos.Live() is { EnMovimiento: true } car) car.AplicarCambioVelocidad(actor, car.VelocidadVector);
        // Relies on the order of Estado: Estacionado and Llegando come before Combate.
        AddEnemy(actor, ancla, asleep: EstadoActual < Estado.Combate);
    }

    protected override void OlvidarEnemigos()
    {
        base.OlvidarEnemigos();
        _posicionesAparicion.Clear();
        _aparicionActiva = false;
    }

    void DetectarCabinaJugador()
    {
        (_jugadoresRoja, _jugadoresVerde) = (cabinaRoja.ContarJugadoresVivos(), cabinaVerde.ContarJugadoresVivos());
        _cabinaJugador = (_jugadoresRoja - _jugadoresVerde) switch { > 0 => Cabina.Roja, < 0 => Cabina.Verde, _ => cabinaPorDefecto };
        cabinaRoja.etiquetaDepuracion = cabinaVerde.etiquetaDepuracion = "del jugador";
        // CabinaEnemigos derives from _cabinaJugador, so this must follow its assignment; it
        // overwrites one of the two labels just set.
        CabinaEnemigos!.etiquetaDepuracion = "enemigos";
    }
}

using KZ.Game;
using Voriz;

namespace KZ.Stages.Street;

/// <summary>Directs the waves of the toy town: each sleeps in a zone of its own until a player walks in. Acts on the server only.</summary>
public sealed partial class StreetRondasManager : SleepingWaves
{
    const float SecondsBetweenChecks = 0.2f, SecondsBetweenAnnouncements = 20;

    /// <summary>Phases of a wave: none is running; its enemies sleep; they are awake, or about to wake.</summary>
    public enum Estado { Esperando, Armada, Activa }

    public List<StreetZona?> zonas = [];

    /// <summary>Index of the zone for each round. Later rounds use the last entry.</summary>
    public List<int> zonaPorRonda = [0, 1, 2, 0];

    /// <summary>Seconds between the spawns of two enemies.</summary>
    public float intervaloAparicion = 0.15f;

    public bool teclasDepuracion = true;
    public Key teclaActivarZona = Key.F6;

    Estado _estado;
    int _ronda = -1;
    StreetZona? _zona;
    double _proximaComprobacion, nextAnnouncement;

    public Estado EstadoActual => _estado;

    /// <summary>Index of the current round; -1 before the first.</summary>
    public int Ronda => _ronda;

    /// <summary>Zone of the current wave; between two waves, that of the last.</summary>
    public StreetZona? ZonaActual => _zona;

    /// <summary>Opens the garage of the armed zone, and wakes its enemies one by one.</summary>
    public void ActivarZona()
    {
        if (_estado != Estado.Armada || _zona == null) return;
        (_estado, _zona.estado) = (Estado.Activa, $"activa (ronda {_ronda + 1})");
        _zona.garaje.Live()?.Abrir();
        SetAlarms();
        Log.Info($"[Street] Ronda {_ronda + 1}: zona {_zona.nombre} activada ({_enemigos.Count} enemigos).");
    }

    protected override void OnEnabled()
    {
        KZWavesHooks.OnWavesInit += LogWaves;
        KZWavesHooks.OnWaveEnded += AlTerminarRonda;
        KZWavesHooks.OnAISpawned += AlAparecerEnemigo;
        KZWavesHooks.BeforeWaveSpawn = PrepararRonda;
        KZWavesHooks.ResolveAISpawn = ResolverAparicion;
        KZWavesHooks.AISpawnInterval = IntervaloAparicion;
        KZWavesHooks.OverrideWave = ComponerOleada;
    }

    protected override void OnStarted()
    {
        foreach (var zone in zonas) zone.Live()?.estado = "";
    }

    protected override void OnFrame()
    {
        if (_estado == Estado.Armada && _zona != null && Clock.Now >= _proximaComprobacion)
        {
            _proximaComprobacion = Clock.Now + SecondsBetweenChecks;
            if (_zona.HayJugadorDentro()) ActivarZona();
            else RepeatAnnouncement();
        }
        if (_estado == Estado.Activa) Despertar(dueBy: Clock.Now);
        if (!teclasDepuracion || _estado != Estado.Armada || !DebugKey.Pressed(teclaActivarZona)) return;
        Log.Info("[Street] Depuracion: zona activada a mano.");
        ActivarZona();
    }

    protected override void OnDisabled()
    {
        KZWavesHooks.OnWavesInit -= LogWaves;
        KZWavesHooks.OnWaveEnded -= AlTerminarRonda;
        KZWavesHooks.OnAISpawned -= AlAparecerEnemigo;
        KZWavesHooks.Release(this);
        OlvidarEnemigos();
    }

    StreetZona? ZonaDeRonda(int ronda) =>
        zonaPorRonda.Count == 0 ? null : zonas.ElementAtOrDefault(zonaPorRonda[Math.Clamp(ronda, 0, zonaPorRonda.Count - 1)]).Live();

    IEnumerator<Wait>? PrepararRonda(int ronda)
    {
        OlvidarEnemigos();
        _grandesEnRonda = 0;
        _ronda = ronda;
        _zona = ZonaDeRonda(ronda);
        if (_zona == null)
        {
            Log.Warning($"[Street] Ronda {ronda + 1} sin zona: los enemigos aparecen en los puntos normales y despiertos.", this);
            _estado = Estado.Activa;
            return null;
        }
        (_estado, _zona.estado) = (Estado.Armada, $"armada (ronda {ronda + 1})");
        nextAnnouncement = Clock.Now + SecondsBetweenAnnouncements;
        Log.Info($"[Street] Ronda {ronda + 1}: zona {_zona.nombre} armada.");
        return null;
    }

    float IntervaloAparicion(int enemigos) => _zona != null ? intervaloAparicion : 0;

    void AlAparecerEnemigo(Actor actor, Transform? ancla)
    {
        if (actor != null && _zona != null) AddEnemy(actor, ancla, asleep: _estado == Estado.Armada);
    }

    void AlTerminarRonda(int ronda, bool jugadoresVivos)
    {
        if (_zona != null)
        {
            _zona.estado = jugadoresVivos ? "completada" : "";
            if (_zona.cerrarGarajeAlTerminar) _zona.garaje.Live()?.Cerrar();
        }
        _estado = Estado.Esperando;
        OlvidarEnemigos();
    }
}

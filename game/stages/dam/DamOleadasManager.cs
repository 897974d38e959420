using Costumes;
using KZ.Game;
using KZ.Game.Data;
using Voriz;

namespace KZ.Stages.Dam;

/// <summary>Lets the enemies of each wave out of the dam's doors in turn, each in another costume. It acts on the server only.</summary>
public sealed class DamOleadasManager : Component
{
    public List<Entrada?> entradas = [];

    /// <summary>Seconds between two enemies, from opening the doors to the first, and from the last to shutting them.</summary>
    public float intervaloAparicion = 1, esperaTrasAbrir = 0.6f, cerrarTras = 3;

    public bool trajesDistintos = true;

    /// <summary>How many have come out of each door in this wave. Doors beyond these always use their first point.</summary>
    readonly int[] _siguientePunto = new int[8];

    PresetDeck? _mazoTrajes;
    double? _ultimaAparicion;
    bool _rondaEnCurso;

    /// <summary>A door, and the points behind it that are used in turn.</summary>
    public sealed class Entrada
    {
        public string nombre = "Puerta";
        public KZPuertaBatiente? puerta;
        public List<Transform> apariciones = [];
    }

    public IEnumerator<Wait> PrepararRonda(int ronda)
    {
        (_rondaEnCurso, _ultimaAparicion) = (true, null);
        Array.Clear(_siguientePunto);
        AbrirPuertas();
        Log.Info($"[Dam] Ronda {ronda + 1}: los enemigos salen por {entradas.Count} puertas.");
        if (esperaTrasAbrir > 0) yield return esperaTrasAbrir;
    }

    public bool ResolverAparicion(int indice, int total, int tipo, out Vector3 posicion, out Quaternion rotacion, out Transform? ancla)
    {
        (posicion, rotacion, ancla) = (Vector3.Zero, Quaternion.Identity, null);
        if (entradas.Count == 0) return false;
        var door = indice % entradas.Count;
        if (entradas[door]?.apariciones is not [_, ..] points) return false;
        var turn = door < _siguientePunto.Length ? _siguientePunto[door]++ : 0;
        if (points[turn % points.Count].Live() is not { } point) return false;
        (posicion, rotacion, ancla) = (point.Position, point.Rotation, point);
        return true;
    }

    public float IntervaloAparicion(int total) => intervaloAparicion;

    /// <summary>A copy of the wave in costumes from the deck; null keeps the wave as it is.</summary>
    public Wave? ComponerOleada(int ronda, Wave? oleada) => oleada is null || !trajesDistintos ? null : new Wave
    {
        beginCode = oleada.beginCode,
        beginColour = oleada.beginColour,
        endCode = oleada.endCode,
        endColour = oleada.endColour,
        bruisers = oleada.bruisers.ConvertAll(entrant =>
            SiguienteTraje() is { } name ? new BruiserSetup(entrant) { costume = name, costumeFallback = false } : new(entrant)),
    };

    public void AlAparecerEnemigo(Actor actor, Transform? ancla) => _ultimaAparicion = Clock.Now;

    public void AlTerminarRonda(int ronda, bool jugadoresVivos) => EndEntrance();

    public void AbrirPuertas() => entradas.ForEach(static entrance => entrance?.puerta.Live()?.Abrir());

    public void CerrarPuertas() => entradas.ForEach(static entrance => entrance?.puerta.Live()?.Cerrar());

    /// <summary>The name of a preset; none comes again before all have been dealt. Null when there are no presets.</summary>
    public string? SiguienteTraje()
    {
        if (_mazoTrajes is null)
        {
            var presets = CostumePool.I.Live()?.m_CostumePresetDatabase.Live()?.CostumePresets ?? [];
            string[] names = [.. presets.Select(static preset => preset.Name).Where(static name => !string.IsNullOrEmpty(name)).Distinct()];
            if (names.Length > 0) _mazoTrajes = new PresetDeck(names);
        }
        return _mazoTrajes?.Draw();
    }

    protected override void OnEnabled()
    {
        KZWavesHooks.OnWaveEnded += AlTerminarRonda;
        KZWavesHooks.OnAISpawned += AlAparecerEnemigo;
        KZWavesHooks.BeforeWaveSpawn = PrepararRonda;
        KZWavesHooks.ResolveAISpawn = ResolverAparicion;
        KZWavesHooks.AISpawnInterval = IntervaloAparicion;
        KZWavesHooks.OverrideWave = ComponerOleada;
    }

    protected override void OnDisabled()
    {
        KZWavesHooks.OnWaveEnded -= AlTerminarRonda;
        KZWavesHooks.OnAISpawned -= AlAparecerEnemigo;
        KZWavesHooks.Release(this);
    }

    protected override void OnFrame()
    {
        if (_rondaEnCurso && Clock.Now - _ultimaAparicion >= Math.Max(cerrarTras, 1.5f * intervaloAparicion)) EndEntrance();
    }

    void EndEntrance()
    {
        _rondaEnCurso = false;
        CerrarPuertas();
    }
}

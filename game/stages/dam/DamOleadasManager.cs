using KZ.Game;
using KZ.Game.Data;
using Voriz;

namespace KZ.Stages.Dam;

/// <summary>
/// Directs the waves at the dam: the enemies come out of its doors in turn, each in another costume. Acts on the server only.
/// </summary>
public sealed class DamOleadasManager : Component
{
    public List<Entrada?> entradas = [];

    /// <summary>Seconds between two enemies, from opening the doors to the first enemy, and from the last enemy to closing them.</summary>
    public float intervaloAparicion = 1, esperaTrasAbrir = 0.6f, cerrarTras = 3;

    public bool trajesDistintos = true;

    /// <summary>Number of enemies that have come out of each door in this wave. Further doors always use their first point.</summary>
    readonly int[] _siguientePunto = new int[8];

    readonly CostumeDeck _mazoTrajes = new();
    double? _ultimaAparicion;
    bool _rondaEnCurso;

    /// <summary>A door with the spawn points behind it, which are used in turn.</summary>
    public sealed class Entrada
    {
        public string nombre = "Puerta";
        public KZPuertaBatiente? puerta;
        public List<Transform> apariciones = [];
    }

    public IEnumerator<Wait> PrepararRonda(int ronda)
    {
        _rondaEnCurso = true;
        _ultimaAparicion = null;
        Array.Clear(_siguientePunto);
        AbrirPuertas();
        Log.Info($"[Dam] Ronda {ronda + 1}: los enemigos salen por {entradas.Count} puertas.");
        if (esperaTrasAbrir > 0) yield return esperaTrasAbrir;
    }

    public bool ResolverAparicion(int indice, int total, int tipo, out Vector3 posicion, out Quaternion rotacion, out Transform? ancla)
    {
        posicion = Vector3.Zero;
        rotacion = Quaternion.Identity;
        ancla = null;
        if (entradas.Count == 0) return false;
        var door = indice % entradas.Count;
        if (entradas[door]?.apariciones is not [_, ..] points) return false;
        var turn = door < _siguientePunto.Length ? _siguientePunto[door]++ : 0;
        if (points[turn % points.Count].Live() is not { } point) return false;
        posicion = point.Position;
        rotacion = point.Rotation;
        ancla = point;
        return true;
    }

    public float IntervaloAparicion(int total) => intervaloAparicion;

    /// <summary>Returns a copy of the wave with costumes from the deck. Null keeps the wave as it is.</summary>
    public Wave? ComponerOleada(int ronda, Wave? oleada) => oleada is null || !trajesDistintos ? null : _mazoTrajes.Dress(oleada);

    public void AlAparecerEnemigo(Actor actor, Transform? ancla) => _ultimaAparicion = Clock.Now;

    public void AlTerminarRonda(int ronda, bool jugadoresVivos) => EndEntrance();

    public void AbrirPuertas() => entradas.ForEach(static entrance => entrance?.puerta.Live()?.Abrir());

    public void CerrarPuertas() => entradas.ForEach(static entrance => entrance?.puerta.Live()?.Cerrar());

    /// <summary>Name of the next costume preset; null when there are none.</summary>
    public string? SiguienteTraje() => _mazoTrajes.Draw();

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

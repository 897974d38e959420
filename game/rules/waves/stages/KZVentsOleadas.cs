using KZ.Game.Data;
using Wire;

namespace KZ.Game;

/// <summary>Runs the waves on the stage Vents: enemies come through the sliding doors, and cross what is left of the bridge.</summary>
public sealed partial class KZVentsOleadas : Component
{
    public const string Escena = "Vents";

    /// <summary>The height of the floors' tops.</summary>
    public const float SueloPlataforma = -5.78f;

    const float DoorsEvery = 0.1f, BridgeEvery = 0.4f;

    /// <summary>The costume presets of the enemies.</summary>
    [KeptOnReset("a table")]
    public static readonly string[] Trajes =
        ["Construction 01", "Construction 02", "Security", "Security female", "FOOD PRODUCTION 1", "FOOD PRODUCTION 2"];

    /// <summary>The enemies' types in the first waves.</summary>
    [KeptOnReset("a table")]
    public static readonly int[][] Oleadas = [[0, 2], [0, 1, 2], [0, 0, 2, 2], [0, 1, 0, 2, 2]];

    List<Transform>? _marcadores;
    double _proxima, _proximaPuerta;
    int _siguiente;

    public static KZVentsOleadas? Instancia { get; private set; }

    /// <summary>Makes the controller on the server, if the stage is the vents and has none yet.</summary>
    public static void Preparar()
    {
        if (!NetworkServer.active || Instancia != null || KZPuntosLanzamiento.EscenaDelMapa() is not { Name: Escena } scene) return;
        var root = new GameObject("Oleadas Vents (KZ)");
        if (root.Scene != scene) Scenes.Move(root, scene);
        root.Add<KZVentsOleadas>();
    }

    /// <summary>The types of a wave's enemies. After the table's last wave they are drawn, with at least one of each.</summary>
    public static int[] TiposDeRonda(int ronda)
    {
        if (ronda < Oleadas.Length) return [.. Oleadas[ronda]];
        var types = StageWave.DrawTypes(ronda, mostHeavy: 3);
        Dice.Shared.Shuffle(types);
        return types;
    }

    /// <summary>The stage's own wave, with the banners of the listed one.</summary>
    public static Wave Composicion(int ronda, Wave? oleada) => StageWave.Of(TiposDeRonda(ronda), Trajes, ronda, oleada);

    /// <summary>Places the next enemy, at a marker or else in the two tunnels in turn, and opens the door on its side.</summary>
    public bool AparecerEnPlataforma(int indice, int total, int tipo, out Vector3 posicion, out Quaternion rotacion, out Transform? ancla)
    {
        var n = _siguiente++;
        _marcadores ??= FindMarkers();
        if (_marcadores.Count > 0)
        {
            var marker = _marcadores[n % _marcadores.Count];
            (posicion, rotacion) = (marker.Position, marker.Rotation);
        }
        else
        {
            var side = n % 2 == 1 ? 1 : -1;
            posicion = new Vector3(side * (n / 4 % 2 == 1 ? 12.1f : 11.2f), SueloPlataforma + 0.5f, n / 2 % 2 == 1 ? 0.5f : -0.5f);
            rotacion = Maths.LookRotation(Vector3.UnitX * -side, Vector3.UnitY);
        }
        ancla = null;
        AbrirPuertas(SideOf(posicion), 4);
        return true;
    }

    internal static void ResetStatics() => Instancia = null;

    protected override void OnCreated()
    {
        Instancia = this;
        KZIATrepar.MapaActivo = KZIATrepar.Avanzada = KZIATrepar.CaidaAmplia = true;
        BuscarTablones();
        ReforzarPuente();
        BuscarPuertas();
        Reconstruir();
        CrearPuntosLanzamiento();
        KZWavesHooks.AISpawnInterval = static _ => 1.5f;
        KZWavesHooks.ResolveAISpawn = AparecerEnPlataforma;
        KZWavesHooks.OverrideWave = Composicion;
        KZWavesHooks.BeforeWaveSpawn = AbrirPuertasRonda;
        AbrirPuertas(0, 6);
        Log.Info($"[KZ] Vents oleadas: preparado ({TablonesTotales} tablones)");
    }

    protected override void OnFrame()
    {
        if (Clock.Now >= _proximaPuerta)
        {
            _proximaPuerta = Clock.Now + DoorsEvery;
            ActualizarColisionPuertas();
        }
        if (Clock.Now < _proxima) return;
        _proxima = Clock.Now + BridgeEvery;
        if (_tablones.Count < 10 || _fijos.Count <= 3) BuscarTablones();
        ReforzarPuente();
        if (_puertas.Count <= 3) BuscarPuertas();
        if (Firma() != _estado) Reconstruir();
    }

    protected override void OnDestroyed()
    {
        if (!ReferenceEquals(Instancia, this)) return;
        Instancia = null;
        KZIATrepar.MapaActivo = KZIATrepar.Avanzada = KZIATrepar.CaidaAmplia = false;
        (KZWavesHooks.AISpawnInterval, KZWavesHooks.ResolveAISpawn) = (null, null);
        (KZWavesHooks.OverrideWave, KZWavesHooks.BeforeWaveSpawn) = (null, null);
        foreach (var blocker in _bloqueos) blocker.Live()?.Enabled = true;
        foreach (var door in _puertas) SetSolid(door.KZHoja, true, triggersToo: true);
        if (_malla is { Valid: true }) _malla.Remove();
    }

    static int SideOf(Vector3 place) => place.X >= 0 ? 1 : -1;

    static List<Transform> FindMarkers() => Find.ByName(KZMarcadorAparicion.NombreGrupo).Live() is { Transform: var group }
        ? [.. Enumerable.Range(0, group.ChildCount).Select(group.GetChild).Where(static marker => marker.GameObject.Active)]
        : [];
}

using KZ.Game.Data;
using Wire;

namespace KZ.Game;

/// <summary>Runs the waves on the stage Trawler: it stays afloat, sailors come out of its cabins, and the sharks hold back.</summary>
public sealed partial class KZTrawlerOleadas : Component
{
    public const string Escena = "Trawler";

    /// <summary>The names of the cabins' kill volumes and of the upper door, and how those of the lower doors begin.</summary>
    public const string LowerVolume = "LowerCabinKillVolume", UpperVolume = "UpperCabinKillVolume";
    public const string CabinDoor = "Trawler_CabbinDoor", DoubleDoor = "Trawler_DoubleDoor";

    public const float ProbabilidadEmbestida = 0.3f;

    const float CheckEvery = 0.5f;

    /// <summary>The costume presets of the enemies.</summary>
    [KeptOnReset("a table")] public static readonly string[] Trajes = ["Pirate", "Scuba", "Hobo", "Trucker"];

    /// <summary>The enemies' types in the first waves.</summary>
    [KeptOnReset("a table")] public static readonly int[][] Oleadas = [[0, 2], [0, 0, 2], [0, 0, 1, 2], [0, 1, 1, 1, 2]];

    /// <summary>Where enemies enter the lower and the upper cabin, in the hull's frame.</summary>
    [KeptOnReset("a table")]
    public static readonly Vector3[]
        PuntosCamarote = [new(-1.6f, 0.4f, 2), new(-2.6f, 0.4f, 0.4f), new(-2.6f, 0.4f, 3)],
        PuntosCabinaArriba = [new(-1.1f, 3.4f, 0.9f), new(-2.4f, 3.4f, 1.6f), new(-2.4f, 3.4f, 0.4f)];

    readonly List<HingeJoint> _puertas = [];
    List<Collider> _volumenesApagados = [];
    Body _casco = null!;
    Trawler_Mechanics? _mecanica;
    double _proximaRevision;
    int _siguientePuerta, _siguienteArriba;

    public static KZTrawlerOleadas? Instancia { get; private set; }

    /// <summary>Makes the controller on the server, if the stage is the trawler and has none yet.</summary>
    public static void Preparar()
    {
        if (!NetworkServer.active || Instancia != null || FindBoat().Live() is not { GameObject.Scene.Name: Escena } boat) return;
        var controller = NewRoot("Oleadas Trawler (KZ)", boat.GameObject.Scene).Add<KZTrawlerOleadas>();
        controller._casco = boat.trawlerHull;
        controller._mecanica = boat;
        controller.Montar();
    }

    /// <summary>The types of a wave's enemies. After the table's last wave they are drawn, with a plain one first.</summary>
    public static int[] TiposDeRonda(int ronda)
    {
        if (ronda < Oleadas.Length) return [.. Oleadas[ronda]];
        var types = StageWave.DrawTypes(ronda, mostHeavy: 4);
        Dice.Shared.Shuffle(new ArraySegment<int>(types, 1, types.Length - 1));
        return types;
    }

    public static Wave TrajesDeMarinero(int ronda, Wave? oleada) => StageWave.Of(TiposDeRonda(ronda), Trajes, ronda, oleada);

    /// <summary>
    /// Places an enemy in a cabin, facing its door. Cheeky enemies, and a plain one that comes second in a larger wave, get the upper
    /// cabin.
    /// </summary>
    public bool AparecerEnCamarote(int indice, int total, int tipo, out Vector3 posicion, out Quaternion rotacion, out Transform? ancla)
    {
        var hull = _casco.Transform;
        var (point, ahead) = tipo == 2 || (tipo, total, indice) is (0, >= 3, 1)
            ? (PuntosCabinaArriba[_siguienteArriba++ % PuntosCabinaArriba.Length], -hull.Forward)
            : (PuntosCamarote[_siguientePuerta++ % PuntosCamarote.Length], hull.Right);
        posicion = hull.PointToWorld(point);
        rotacion = Maths.LookRotation(ahead, Vector3.UnitY);
        ancla = null;
        return true;
    }

    internal static void ResetStatics()
    {
        Instancia = null;
        Scenes.Loaded -= AlCargarEscena;
    }

    internal static void RegistrarCliente()
    {
        Scenes.Loaded -= AlCargarEscena;
        Scenes.Loaded += AlCargarEscena;
    }

    internal static Trawler_Mechanics? FindBoat() => Find.All<Trawler_Mechanics>(inactive: true).Find(static boat => boat.trawlerHull != null);

    /// <summary>Switches the cabins' kill volumes off, and returns those that were on.</summary>
    internal static List<Collider> OpenCabins(Body hull)
    {
        var volumes = hull.GetAllInChildren<Collider>(inactive: true)
            .FindAll(static volume => volume is { Trigger: true, Enabled: true, Name: LowerVolume or UpperVolume });
        foreach (var volume in volumes) volume.Enabled = false;
        return volumes;
    }

    protected override void OnFrame()
    {
        if (Clock.Now < _proximaRevision) return;
        _proximaRevision = Clock.Now + CheckEvery;
        if (_mecanica == null) _mecanica = FindBoat();
        if (_mecanica != null && (_mecanica.sinking || double.IsFinite(_mecanica.SinksAt))) _mecanica.KeepAfloat();
        if (_puertas.Count <= 2) BuscarPuertas();
        if (HasLeftItsMesh) ColocarMalla();
    }

    protected override void OnDestroyed()
    {
        if (!ReferenceEquals(Instancia, this)) return;
        Instancia = null;
        foreach (var volume in _volumenesApagados) volume.Live()?.Enabled = true;
        KZIATrepar.MapaActivo = KZIATrepar.SinNadar = KZIATrepar.Avanzada = KZEsquivarTiburon.Activo = false;
        SharkActor.KZProbabilidadEmbestida = 1;
        KZWavesHooks.AISpawnInterval = null;
        KZWavesHooks.ResolveAISpawn = null;
        KZWavesHooks.OverrideWave = null;
        RemoveLinks();
        if (_malla is { Valid: true }) _malla.Remove();
    }

    static void AlCargarEscena(Scene escena, LoadMode modo)
    {
        if (escena.Name == Escena && !NetworkServer.active) NewRoot("Oleadas Trawler cliente (KZ)", escena).Add<KZTrawlerOleadasCliente>();
    }

    static GameObject NewRoot(string name, Scene scene)
    {
        var root = new GameObject(name);
        if (root.Scene != scene) Scenes.Move(root, scene);
        return root;
    }

    void Montar()
    {
        Instancia = this;
        _mecanica!.KeepAfloat();
        _volumenesApagados = OpenCabins(_casco);
        NavMesh.RemoveAll();
        ConstruirMalla();
        CrearPuntosLanzamiento(_casco.Transform);
        KZIATrepar.MapaActivo = KZIATrepar.SinNadar = KZIATrepar.Avanzada = KZEsquivarTiburon.Activo = true;
        SharkActor.KZProbabilidadEmbestida = ProbabilidadEmbestida;
        KZWavesHooks.AISpawnInterval = static _ => 1.5f;
        KZWavesHooks.ResolveAISpawn = AparecerEnCamarote;
        KZWavesHooks.OverrideWave = TrajesDeMarinero;
        Log.Info("[KZ] Trawler oleadas: preparado");
    }

    void BuscarPuertas()
    {
        foreach (var hinge in Find.All<HingeJoint>())
        {
            if (!(hinge.Name.StartsWith(DoubleDoor, StringComparison.Ordinal) || hinge.Name == CabinDoor) || _puertas.Contains(hinge)) continue;
            hinge.Limits = new(-110, 110);
            hinge.UseLimits = true;
            hinge.Spring = new(60, 15);
            hinge.UseSpring = true;
            _puertas.Add(hinge);
        }
    }
}

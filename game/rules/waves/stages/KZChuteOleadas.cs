using KZ.Networking.Utils.Spawn;
using Skein.Pooling;
using static Toybox.NavSource;

namespace KZ.Game;

/// <summary>Runs the waves on the stage Chute: enemies come through its doors, and open the pit into which they throw somebody.</summary>
public sealed class KZChuteOleadas : Component
{
    public const string Escena = "Chute", HatchPrefix = "chutes_hatch", SpawnerGroup = "MeatSpawns";

    /// <summary>The heights of the tops of catwalk, hatches and walkway.</summary>
    public const float AlturaViga = 1.5f, AlturaTrampilla = 1.3f, AlturaPasarela = 2.5f;

    /// <summary>Half the width of a pit, and its reach along z.</summary>
    public const float MitadFoso = 1.9f, FosoZMin = 0.1f, FosoZMax = 7.4f;

    /// <summary>The navigation area of the hatches, and what a metre of it costs a computer bruiser.</summary>
    public const int AreaTrampilla = NavArea.Avoided, CosteTrampilla = 6;

    /// <summary>Metres by which throw points lie inside a pit, and the factor by which the dough comes more slowly.</summary>
    public const float EntradaPunto = 1, EsperaCarne = 1.5f;

    /// <summary>The spring of a hatch, and the seconds for which a pit stays open.</summary>
    public const float FuerzaMuelle = 40_000, TiempoAbierta = 3;

    const float Damper = 5000, CheckEvery = 0.25f, CutsAbove = 12, MendsBelow = 6;

    [KeptOnReset("a sum over the whole process")] public static readonly ProfilerMarker MarcaUpdate = new("KZ.ChuteUpdate");

    readonly List<NavLink> _enlaces = [];
    readonly List<Trampilla> _trampillas = [];
    NavInstance? _malla;
    List<KZSpawnPoint>? _puertas;
    double _siguienteRevision;
    int _siguientePuerta;

    sealed record Trampilla(HingeJoint bisagra, NavHole hueco, float foso)
    {
        public double abiertaHasta;
    }

    public static KZChuteOleadas? Instancia { get; private set; }

    /// <summary>The x of the pits' centres.</summary>
    public static ReadOnlySpan<float> Fosos => [-4.5f, 0, 4.5f];

    /// <summary>The x of the ways from the catwalk up to the walkway.</summary>
    public static ReadOnlySpan<float> EnlacesX => [-4.5f, -3, -1.5f, 0, 1.5f, 3, 4.5f, 6];

    /// <summary>Makes the controller, if the stage is the chute and has none yet.</summary>
    public static void Preparar()
    {
        if (Instancia != null || KZPuntosLanzamiento.EscenaDelMapa() is not { Name: Escena } scene) return;

        var root = new GameObject("Oleadas Chute (KZ)");
        if (root.Scene != scene) Scenes.Move(root, scene);
        root.Add<KZChuteOleadas>();
    }

    /// <summary>Opens the pit that is nearest to a point at which a computer bruiser throws somebody.</summary>
    public static void AvisarLanzamiento(Vector3 punto) => Instancia.Live()?.AbrirFoso(DestinoLanzamiento(punto).X);

    /// <summary>A place well inside the nearest pit.</summary>
    public static Vector3 DestinoLanzamiento(Vector3 desde) => new(NearestPit(desde.X), AlturaTrampilla, Math.Clamp(desde.Z, 2.1f, 5.4f));

    /// <summary>Lays seven throw points at each pit, and returns their parent.</summary>
    public static GameObject CrearPuntosLanzamiento(Transform? parent)
    {
        const float aside = MitadFoso - EntradaPunto;
        var root = new GameObject(KZPuntosLanzamiento.NombreRaiz, parent);
        ReadOnlySpan<Vector3> points =
        [
            new(-aside, 2, 1.8f), new(aside, 2, 1.8f), new(-aside, 2, 5.5f), new(aside, 2, 5.5f),
            new(0, 2, FosoZMin + EntradaPunto), new(0, 2, FosoZMax - EntradaPunto), new(0, 3, -0.8f),
        ];
        foreach (var pit in Fosos)
        {
            foreach (var point in points)
            {
                new GameObject(KZPuntosLanzamiento.Etiqueta, root.Transform) { Tag = KZPuntosLanzamiento.Etiqueta }
                    .Transform.Position = point + Vector3.UnitX * pit;
            }
        }
        return root;
    }

    /// <summary>Lets the hatches of the pit at this x swing free for a while.</summary>
    public void AbrirFoso(float foso)
    {
        foreach (var hatch in _trampillas)
            if (MathF.Abs(hatch.foso - foso) < 1e-4f && hatch.bisagra != null)
                (hatch.bisagra.UseSpring, hatch.abiertaHasta) = (false, Clock.Now + TiempoAbierta);
    }

    internal static void ResetStatics() => Instancia = null;

    protected override void OnCreated()
    {
        Instancia = this;
        KZIATrepar.MapaActivo = true;
        ConstruirMalla();
        CrearEnlaces();
        CrearPuntosLanzamiento(Transform);
        ReducirCarne();
        KZWavesHooks.AISpawnInterval = static _ => 1.5f;
        KZWavesHooks.ResolveAISpawn = AparecerTrasPuerta;
    }

    protected override void OnFrame()
    {
        if (Clock.Now < _siguienteRevision) return;

        using var measured = MarcaUpdate.Begin();
        _siguienteRevision = Clock.Now + CheckEvery;
        if (_trampillas.Count < Fosos.Length * 2) BuscarTrampillas();
        foreach (var hatch in _trampillas)
        {
            if (hatch.bisagra == null) continue;

            if (!hatch.bisagra.UseSpring && Clock.Now >= hatch.abiertaHasta) hatch.bisagra.UseSpring = true;
            var angle = MathF.Abs(hatch.bisagra.Angle);
            hatch.hueco.Enabled = hatch.hueco.Enabled ? angle >= MendsBelow : angle > CutsAbove;
        }
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(Instancia, this))
        {
            Instancia = null;
            KZIATrepar.MapaActivo = false;
            KZWavesHooks.AISpawnInterval = null;
            KZWavesHooks.ResolveAISpawn = null;
        }
        _enlaces.ForEach(static link => link.Remove());
        _malla?.Remove();
    }

    static float NearestPit(float x)
    {
        var nearest = Fosos[0];
        foreach (var pit in Fosos)
            if (MathF.Abs(pit - x) < MathF.Abs(nearest - x)) nearest = pit;
        return nearest;
    }

    static void ReducirCarne()
    {
        foreach (var spawner in Find.All<PoolSpawner>(inactive: true))
            if (spawner.Transform.Parent.Live()?.Name == SpawnerGroup)
                (spawner.DelayMin, spawner.DelayMax) = (spawner.DelayMin * EsperaCarne, spawner.DelayMax * EsperaCarne);
    }

    void ConstruirMalla()
    {
        NavSource[] slabs =
        [
            Slab(-7, 7, -0.5f, FosoZMin, AlturaViga), Slab(-7, 7, FosoZMax, 8, AlturaViga),
            Slab(-7, -6.4f, FosoZMin, FosoZMax, AlturaViga), Slab(6.4f, 7, FosoZMin, FosoZMax, AlturaViga),
            Slab(-2.6f, -1.9f, FosoZMin, FosoZMax, AlturaViga), Slab(1.9f, 2.6f, FosoZMin, FosoZMax, AlturaViga),
            .. Fosos.ToArray().Select(static x => Slab(x - MitadFoso, x + MitadFoso, FosoZMin, FosoZMax, AlturaTrampilla, area: AreaTrampilla)),
            Slab(-6, -1.5f, -3.3f, -1.3f, AlturaPasarela), Slab(1.5f, 7.7f, -3.3f, -1.3f, AlturaPasarela),
            Slab(-1.5f, 1.5f, -2.5f, -1.3f, AlturaPasarela), Slab(-5.4f, -3.6f, -6.4f, -3.3f, AlturaPasarela),
            Slab(7.7f, 10.7f, -3.3f, -1.3f, AlturaPasarela),
        ];
        var settings = new NavSettings { Radius = 0.2f, Height = 1, Climb = 0.3f, Cell = 0.06f, LeastArea = 0.1f };
        _malla = NavMesh.Add(new NavMeshData(slabs, new Bounds(new(2, 3, 1), new(15, 4, 10)), settings));
        Log.Info($"[KZ] Chute oleadas: NavMesh con {NavMesh.Triangulate().Indices.Length / 3} triangulos");
    }

    void CrearEnlaces()
    {
        foreach (var x in EnlacesX) _enlaces.Add(NavMesh.AddLink(new(x, AlturaViga, -0.25f), new(x, AlturaPasarela, -1.5f), cost: 3));
    }

    void BuscarTrampillas()
    {
        foreach (var hinge in Find.All<HingeJoint>())
        {
            if (!hinge.Name.StartsWith(HatchPrefix, StringComparison.Ordinal) || _trampillas.Exists(known => known.bisagra == hinge))
                continue;

            var x = hinge.Transform.PointToWorld(hinge.Anchor).X;
            var pit = NearestPit(x);
            var place = new GameObject("Hueco trampilla", Transform);
            place.Transform.Position = new Vector3(pit + (x >= pit ? MitadFoso : -MitadFoso) / 2, AlturaTrampilla, (FosoZMin + FosoZMax) / 2);
            _trampillas.Add(new(hinge, place.Add<NavHole>(static hole => (hole.Size, hole.Enabled) = (new(0.9f, 1, 6.3f), false)), pit));
            (hinge.Spring, hinge.UseSpring) = (new HingeSpring(FuerzaMuelle, Damper), true);
        }
    }

    bool AparecerTrasPuerta(int indice, int total, int tipo, out Vector3 posicion, out Quaternion rotacion, out Transform? ancla)
    {
        posicion = Vector3.Zero;
        rotacion = Quaternion.Identity;
        ancla = null;
        _puertas ??= [.. Find.All<KZSpawnPoint>(inactive: true)
            .Where(static point => point.SpawnPointType.HasFlag(KZSpawnPoint.SpawnPointTypes.AI))];
        if (_puertas.Count == 0) return false;

        var door = _puertas[_siguientePuerta++ % _puertas.Count].Transform;
        (posicion, rotacion) = (door.Position, door.Rotation);
        return true;
    }
}

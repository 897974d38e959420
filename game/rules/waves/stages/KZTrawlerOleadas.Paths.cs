using static Toybox.NavSource;

namespace KZ.Game;

// The navigation mesh of the decks. All measures are in the hull's frame: z towards the bow, x to starboard.
partial class KZTrawlerOleadas
{
    /// <summary>The two ends of a link.</summary>
    public readonly record struct EnlaceLocal(Vector3 A, Vector3 B);

    /// <summary>The x of the throw points along the sides, and the height of the lower ones.</summary>
    public const float FueraBorda = 4.9f, AlturaPunto = 0.9f;

    /// <summary>The links: three from the stairs to the upper deck, and two up to the fore deck.</summary>
    [KeptOnReset("a table")]
    public static readonly EnlaceLocal[] EnlacesLocales =
    [
        new(new(-0.4f, 3, -4.6f), new(0.75f, 2.85f, -4.6f)), new(new(-0.4f, 3, -5.3f), new(0.75f, 2.31f, -5.3f)),
        new(new(-0.4f, 3, -6), new(0.75f, 1.77f, -6)),
        new(new(2, 0, 6.1f), new(2, 0.6f, 7.3f)), new(new(3.2f, 0, 6.1f), new(3.2f, 0.6f, 7.3f)),
    ];

    readonly List<NavLink> _enlaces = [];
    NavMeshData? _datos;
    NavInstance? _malla;
    Vector3 _posMalla;
    Quaternion _rotMalla;

    bool HasLeftItsMesh =>
        _casco != null && (Vector3.DistanceSquared(_casco.Position, _posMalla) > 0.09f || Maths.Angle(_casco.Rotation, _rotMalla) > 2);

    /// <summary>The navigation mesh of the open decks and the stairs, with further floors.</summary>
    public static NavMeshData Decks(params NavSource[] further) => new(
        [
            Slab(-4.3f, 4.3f, -13.3f, -6.5f, 0), Slab(2.3f, 4.3f, -6.6f, 4.6f, 0), Slab(-0.4f, 2.4f, 0.9f, 3.1f, 0),
            Slab(-0.6f, 4.3f, 3.4f, 6.3f, 0),
            Slab(-3.6f, -1.6f, 4.4f, 9.8f, 0.6f), Slab(1.6f, 3.6f, 6.9f, 9.8f, 0.6f), Slab(-3.2f, 3.2f, 9.6f, 12.4f, 0.6f),
            Slab(-4.2f, -0.1f, -6, -1, 3), Slab(-1.7f, -0.55f, -1.3f, -0.1f, 3),
            Rampa(new(1.2f, 0, -8.3f), new(1.2f, 2.93f, -4.5f), width: 1.8f), .. further,
        ],
        new Bounds(new(0, 2, 0), new(6, 4, 16.5f)),
        new NavSettings { Radius = 0.2f, Height = 1, Climb = 0.65f, Slope = 45, Cell = 0.06f, LeastArea = 0.1f });

    /// <summary>Adds the links between the decks, where the hull is now.</summary>
    public static void LinkDecks(Transform hull, List<NavLink> into)
    {
        foreach (var (a, b) in EnlacesLocales)
        {
            var link = NavMesh.AddLink(hull.PointToWorld(a), hull.PointToWorld(b), cost: 2);
            if (link.Valid) into.Add(link);
            else link.Remove();
        }
    }

    /// <summary>Lays throw points along the open sides and the stern; they ride with the hull.</summary>
    public static void CrearPuntosLanzamiento(Transform hull)
    {
        var root = new GameObject("AIThrowPoints (KZ Trawler)", hull).Transform;
        for (var z = -12f; z <= 11; z += 2.5f)
        {
            var height = z > 4.5f ? 1.5f : AlturaPunto;
            Lay(new(FueraBorda, height, z));
            if (z is < -6.5f or > 4.5f) Lay(new(-FueraBorda, height, z));
        }
        for (var x = -3; x <= 3; x += 3) Lay(new(x, AlturaPunto, -14));

        void Lay(Vector3 at) =>
            new GameObject(KZPuntosLanzamiento.Etiqueta, root) { Tag = KZPuntosLanzamiento.Etiqueta }.Transform.LocalPosition = at;
    }

    static NavSource Rampa(Vector3 from, Vector3 to, float width)
    {
        var lie = Maths.LookRotation(to - from, Vector3.UnitY);
        return Box((from + to) / 2 - Vector3.Transform(Vector3.UnitY * 0.1f, lie), new(width, 0.2f, Vector3.Distance(from, to)), lie);
    }

    void ConstruirMalla()
    {
        _datos = Decks(Slab(-3.6f, -0.4f, -5.6f, 3.4f, 0), Slab(-3.3f, -0.7f, -0.1f, 3, 3));
        ColocarMalla();
        Log.Info($"[KZ] Trawler oleadas: NavMesh con {NavMesh.Triangulate().Indices.Length / 3} triangulos");
    }

    /// <summary>
    /// Moves the mesh to where the hull is. The new one is added before the old one is removed, so that agents keep their paths.
    /// </summary>
    void ColocarMalla()
    {
        if (_casco == null || _datos == null) return;
        (_posMalla, _rotMalla) = (_casco.Position, _casco.Rotation);
        var old = _malla;
        _malla = NavMesh.Add(_datos, _posMalla, _rotMalla);
        old?.Remove();
        RecrearEnlaces();
    }

    void RecrearEnlaces()
    {
        RemoveLinks();
        LinkDecks(_casco.Transform, _enlaces);
    }

    void RemoveLinks()
    {
        _enlaces.ForEach(static link => link.Remove());
        _enlaces.Clear();
    }
}

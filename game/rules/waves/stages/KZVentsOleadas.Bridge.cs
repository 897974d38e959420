namespace KZ.Game;

// The bridge: it is made stronger, and the navigation mesh follows the planks that are left.
partial class KZVentsOleadas
{
    /// <summary>The least break force of the bridge's joints in waves.</summary>
    public const float ResistenciaPuente = 25_000;

    /// <summary>Name prefixes of the bridge's bodies and of its planks, and the names of the frames at the ends of a span.</summary>
    public const string BridgePrefix = "vents_bridge", PlankPrefix = "vents_bridge_deck",
        FirstFrameName = "vents_bridge_frame_bone_00_boxCollider", LastFrameName = "vents_bridge_frame_bone_07_boxCollider";

    readonly List<Tablon> _tablones = [];
    readonly List<Bounds> _fijos = [];
    readonly HashSet<Joint> _reforzadas = [];
    readonly List<Joint> joints = [];
    List<Body> bridge = [];
    NavMeshData? _datos;
    NavInstance? _malla;
    int _estado = -1;

    sealed record Tablon(Body rb, BoxCollider caja, Vector3 posInicial)
    {
        public bool Presente =>
            rb != null && caja != null && rb.Get<FixedJoint>() != null && Vector3.Distance(rb.Position, posInicial) < 0.35f;
    }

    public int TablonesPresentes => _tablones.Count(static plank => plank.Presente);
    public int TablonesTotales => _tablones.Count;

    void BuscarTablones()
    {
        bridge = Find.All<Body>().FindAll(static body => body.Name.StartsWith(BridgePrefix, StringComparison.Ordinal));
        foreach (var body in bridge.Where(static body => body.Name.StartsWith(PlankPrefix, StringComparison.Ordinal)))
            if (body.Get<BoxCollider>().Live() is { } box && _tablones.TrueForAll(known => known.rb != body))
                _tablones.Add(new Tablon(body, box, body.Position));
        if (_fijos.Count > 0) return;
        _fijos.AddRange(Find.All<Collider>()
            .Where(static frame => !frame.Trigger && (frame.Name.Contains(FirstFrameName) || frame.Name.Contains(LastFrameName)))
            .Select(static frame => frame.Bounds).Where(static box => box.Size is { Z: > 1.4f, Y: < 0.3f }));
    }

    /// <summary>Strengthens weak joints. Joints are unbreakable until the round starts, and are checked again after that.</summary>
    void ReforzarPuente()
    {
        foreach (var body in bridge)
        {
            if (body == null || !body.GameObject.Active) continue;
            joints.Clear();
            body.GameObject.GetAll(joints);
            foreach (var joint in joints)
                if (float.IsFinite(joint.BreakForce) && _reforzadas.Add(joint) && joint.BreakForce < ResistenciaPuente)
                    joint.BreakForce = joint.BreakTorque = ResistenciaPuente;
        }
    }

    int Firma()
    {
        var bits = 0;
        for (var i = 0; i < _tablones.Count; i++)
            if (_tablones[i].Presente) bits |= 1 << i % 30;
        return unchecked(_tablones.Count + 31 * bits);
    }

    void Reconstruir()
    {
        const float top = SueloPlataforma;
        NavSource[] sources =
        [
            NavSource.Slab(-10.1f, -7.9f, -1.9f, 1.9f, top), NavSource.Slab(7.9f, 10.1f, -1.9f, 1.9f, top),
            NavSource.Slab(-2.1f, 2.1f, -2.1f, 2.1f, top), NavSource.Slab(-14.5f, -10, -1, 1, top), NavSource.Slab(10, 14.5f, -1, 1, top),
            .. _fijos.Select(static frame => NavSource.Slab(frame.Min.X, frame.Max.X, frame.Min.Z, frame.Max.Z, frame.Max.Y)),
            .. _tablones.Where(static plank => plank.Presente).Select(static plank => NavSource.Of(plank.caja)),
        ];
        var bounds = new Bounds(new(0, -5, 0), new(16, 3, 4));
        var settings = new NavSettings { Radius = 0.2f, Height = 1, Climb = 0.5f, Slope = 45, Cell = 0.05f, LeastArea = 0.05f };
        if (_datos != null) _datos.Rebuild(sources, bounds, settings);
        else
        {
            NavMesh.RemoveAll();
            _malla = NavMesh.Add(_datos = new NavMeshData(sources, bounds, settings));
        }
        _estado = Firma();
    }

    void CrearPuntosLanzamiento()
    {
        var root = new GameObject("AIThrowPoints (KZ Vents)", Transform).Transform;
        for (var x = -7.5f; x <= 7.5f; x += 1.5f)
        {
            var aside = MathF.Abs(x) >= 2.6f ? 1.4f : 2.6f;
            Lay(x, aside);
            Lay(x, -aside);
        }
        Lay(-2.6f, 0);
        Lay(2.6f, 0);

        void Lay(float x, float z) => new GameObject(KZPuntosLanzamiento.Etiqueta, root) { Tag = KZPuntosLanzamiento.Etiqueta }
            .Transform.Position = new Vector3(x, SueloPlataforma + 0.9f, z);
    }
}

namespace KZ.Zombis;

/// <summary>
/// A flying chunk of a dismembered bruiser, and the pool of all chunks. Take one with <see cref="Obtener"/>, add meshes, then call
/// <see cref="Lanzar"/>.
/// </summary>
public sealed class KZTrozo : Component
{
    /// <summary>The size of the pool. When all chunks are flying, the one that would disappear first is used again.</summary>
    public const int Maximo = 60;

    /// <summary>The key of the material for the inside of cut skin.</summary>
    public const string Lining = "KZMateriales/KZForro";

    static readonly List<KZTrozo> _todos = [];
    static readonly Queue<KZTrozo> _libres = [];
    static Transform? _raiz;

    readonly List<Pieza> _piezas = [];
    int _usadas;
    Body _rb = null!;
    BoxCollider _caja = null!;
    Bounds _limites;
    bool _hayLimites;

    /// <summary>The time at which the chunk begins to shrink, and the progress of that.</summary>
    double _fin;
    float _encoger;

    public static int Creados { get; private set; }

    /// <summary>The number of requests that were served without creating a chunk.</summary>
    public static int Reutilizados { get; private set; }

    public static int Activos => _todos.Count(static chunk => chunk != null && chunk.GameObject.Active);
    public static IReadOnlyList<KZTrozo> Todos => _todos;

    /// <summary>Takes an empty chunk from the pool. It stays inactive until it is launched.</summary>
    public static KZTrozo Obtener(string nombre, Vector3 position, Quaternion rotation)
    {
        _todos.RemoveAll(static gone => gone == null);
        KZTrozo? chunk = null;
        while (chunk == null && _libres.Count > 0) chunk = _libres.Dequeue();
        if (chunk == null && _todos.Count >= Maximo) chunk = _todos.MinBy(static flying => flying._fin);
        if (chunk == null) chunk = Create();
        else Reutilizados++;

        chunk.GameObject.Name = "KZ Trozo " + nombre;
        chunk.GameObject.SetActive(false);
        chunk.Transform.SetPose(position, rotation);
        chunk.Transform.LocalScale = Vector3.One;
        // An infinite lifetime keeps the same cut from taking this chunk again.
        chunk._usadas = 0;
        chunk._hayLimites = false;
        chunk._fin = double.PositiveInfinity;
        foreach (var piece in chunk._piezas) piece.go.SetActive(false);
        return chunk;
    }

    /// <summary>Adds a whole mesh with the pose and look that a renderer gives it.</summary>
    public void AnadirFija(Mesh malla, MeshRenderer origen)
    {
        var piece = SiguientePieza();
        origen.GetBlock(piece.bloqueTemporal ??= new PropertyBlock());
        piece.Show(malla, origen.SharedMaterials, piece.bloqueTemporal, origen.CastsShadows, lined: false);
        piece.go.Transform.SetPose(origen.Transform.Position, origen.Transform.Rotation);
        piece.go.Transform.LocalScale = origen.Transform.WorldScale;
        Matrix4x4.Invert(Transform.WorldMatrix, out var toChunk);
        Abarcar(malla.Bounds.Transformed(origen.Transform.WorldMatrix * toChunk));
    }

    /// <summary>Adds cut skin in the chunk's space. All lists are copied.</summary>
    /// <param name="n">The normals; without them smooth ones are calculated.</param>
    /// <param name="uv2">The second texture coordinates. The toys' shader paints marks and faces by these and the vertex colours.</param>
    public void AnadirPiel(List<Vector3> v, List<Vector3>? n, List<Vector2>? uv, List<List<int>> submallas, Material[] materiales,
        PropertyBlock bloque, bool sombras, List<Vector2>? uv2 = null, List<Colour>? colours = null)
    {
        var piece = SiguientePieza();
        var mesh = piece.propia = piece.propia.Live() ?? new Mesh { Name = "KZ Trozo" };
        mesh.Clear();
        mesh.Positions = [.. v];
        mesh.Normals = [.. n ?? []];
        mesh.Colours = [.. colours ?? []];
        (mesh.Coordinates, mesh.Coordinates2) = ([.. uv ?? []], [.. uv2 ?? []]);
        mesh.SubMeshes = [.. submallas.Select(static corners => corners.ToArray())];
        mesh.RecalculateBounds();
        if (n is null) mesh.RecalculateNormals();
        piece.Show(mesh, materiales, bloque, sombras, lined: true);
        Abarcar(mesh.Bounds);
    }

    /// <summary>Extends the chunk's bounds by a box in the chunk's space.</summary>
    public void Abarcar(Bounds box) => (_limites, _hayLimites) = (_hayLimites ? _limites.With(box) : box, true);

    /// <summary>Activates the chunk and throws it.</summary>
    /// <param name="vida">Seconds until the chunk begins to shrink.</param>
    public void Lanzar(float masa, Vector3 velocity, Vector3 spin, float vida)
    {
        var box = _hayLimites ? _limites : new Bounds(default, new Vector3(0.1f));
        (_caja.Centre, _caja.Size) = (box.Centre, Vector3.Max(box.Size * 0.8f, new Vector3(0.06f)));
        _rb.Mass = masa;
        _fin = Clock.Now + vida;
        _encoger = 0;
        foreach (var piece in _piezas) piece.Whole = (piece.go.Transform.LocalPosition, piece.go.Transform.LocalScale);
        GameObject.SetActive(true);
        _rb.Kinematic = false;
        _rb.Velocity = velocity;
        _rb.Spin = spin;
    }

    // Shrinks only the meshes: a collider whose size changed in every frame would be rebuilt as often.
    protected override void OnFrame()
    {
        if (Clock.Now < _fin) return;
        _encoger += 2 * Clock.Delta;
        var size = Math.Max(1 - _encoger, 0.01f);
        foreach (var piece in _piezas)
        {
            piece.go.Transform.LocalPosition = Vector3.Lerp(_caja.Centre, piece.Whole.Position, size);
            piece.go.Transform.LocalScale = piece.Whole.Scale * size;
        }
        if (_encoger < 1) return;
        GameObject.SetActive(false);
        _libres.Enqueue(this);
    }

    static KZTrozo Create()
    {
        if (_raiz == null) _raiz = new GameObject("KZ Trozos (pool)").Transform;
        var made = new GameObject("KZ Trozo", _raiz);
        made.SetActive(false);
        var chunk = made.Add<KZTrozo>();
        chunk._rb = made.Add<Body>(static body =>
        {
            body.Smoothed = true;
            body.Drag = 0.1f;
            body.SpinDrag = 0.4f;
        });
        chunk._caja = made.Add<BoxCollider>();
        _todos.Add(chunk);
        Creados++;
        return chunk;
    }

    Pieza SiguientePieza()
    {
        if (_usadas == _piezas.Count) _piezas.Add(new Pieza(new GameObject("Malla", Transform)));
        var piece = _piezas[_usadas++];
        piece.go.SetActive(true);
        var place = piece.go.Transform;
        place.LocalPosition = default;
        place.LocalRotation = Quaternion.Identity;
        place.LocalScale = Vector3.One;
        return piece;
    }

    internal static void Reiniciar()
    {
        _todos.Clear();
        _libres.Clear();
        _raiz = null;
        Creados = 0;
        Reutilizados = 0;
    }

    /// <summary>One mesh of a chunk, kept for the chunk's next use.</summary>
    sealed class Pieza(GameObject carrier)
    {
        public readonly GameObject go = carrier;
        public Mesh? propia;
        public PropertyBlock? bloqueTemporal;

        /// <summary>The position and scale before the chunk shrinks.</summary>
        public (Vector3 Position, Vector3 Scale) Whole;

        readonly MeshRenderer render = carrier.Add<MeshRenderer>(static outside => outside.ShadesGround = true);
        readonly MeshRenderer lining = carrier.Add<MeshRenderer>(static inside => inside.CastsShadows = false);

        public void Show(Mesh mesh, Material[] materials, PropertyBlock block, bool castsShadows, bool lined)
        {
            foreach (var old in render.SharedMaterials) old.Live()?.Destroy();
            // Copied, because a bruiser's own materials are destroyed with it, long before its chunks disappear.
            render.Materials = Array.ConvertAll(materials, static material => material == null ? material! : new Material(material));
            render.Mesh = mesh;
            render.CastsShadows = castsShadows;
            render.SetBlock(block);

            var stuffing = lined ? BuiltIn.Get<Material>(Lining) : null;
            lining.Mesh = mesh;
            lining.Enabled = stuffing != null;
            if (stuffing != null) lining.SharedMaterials = Array.ConvertAll(materials, _ => stuffing);
        }
    }
}

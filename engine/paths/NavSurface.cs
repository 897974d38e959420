namespace Toybox;

/// <summary>Builds a navigation mesh from colliders when it starts, and keeps it in the world while it is enabled.</summary>
public sealed class NavSurface : Component
{
    readonly List<NavLink> links = [];
    readonly List<NavSource> marks = [];
    bool built;

    /// <summary>
    /// The box in which the mesh is built, in world space, or for a deck in its own. Null for the box round its colliders.
    /// </summary>
    public Bounds? Bounds { get; set; }

    public NavSettings Settings { get; set; } = new();

    /// <summary>
    /// The colliders of a moving deck, whose mesh follows this object. Null takes all static solid colliders that belong to no
    /// deck.
    /// </summary>
    public IReadOnlyList<Collider>? Deck { get; set; }

    /// <summary>Colliders that count as static although they have a body, even while they are disabled.</summary>
    public List<Collider> Also { get; } = [];

    /// <summary>The layers of the static colliders to use.</summary>
    public int LayerMask { get; set; } = ~0;

    /// <summary>The mesh's data, empty before the start. Its area costs can be set at any time.</summary>
    public NavMeshData Data { get; } = new([], default);

    /// <summary>The mesh in the world; null before the start and while this is disabled.</summary>
    public NavInstance? Instance { get => field is { Valid: true } ? field : null; private set; }

    /// <summary>
    /// Adds a link between two points in world space, which is removed with this surface. Its ends attach once their meshes are
    /// there.
    /// </summary>
    public NavLink Link(Vector3 start, Vector3 end, float cost = 1, int area = NavArea.Floor, bool bothWays = true)
    {
        var link = new NavLink(start, end) { Cost = cost, Area = area, BothWays = bothWays };
        links.Add(link);
        if (Created) link.Enter();
        return link;
    }

    /// <summary>Sets the area of the floor in a box, from the next build on. The box is in the same space as the bounds.</summary>
    public void Mark(Vector3 centre, Vector3 size, int area) => marks.Add(NavSource.Mark(centre, size, area));

    /// <summary>Builds the mesh from the present colliders; agents and links on it follow.</summary>
    public void Rebuild()
    {
        List<NavSource> solids = Deck is null
            ? [.. FixedColliders().Concat(Also.Where(static collider => collider != null)).Select(static collider => NavSource.Of(collider))]
            : [.. Deck.Where(static collider => collider != null).Select(collider => NavSource.Of(collider, frame: Transform))];
        Data.Rebuild([.. solids, .. marks], Bounds ?? Around(solids), Settings);
        built = true;
    }

    // Not while a recipe runs: the meshes of the old scene are still there, and the links would attach to them.
    protected override void OnCreated() => links.ForEach(static link => link.Enter());

    protected override void OnEnabled()
    {
        if (built) Instance ??= Deck is null ? NavMesh.Add(Data) : NavMesh.Add(Data, Transform);
    }

    protected override void OnStarted()
    {
        Rebuild();
        OnEnabled();
    }

    protected override void OnDisabled() => Instance?.Remove();

    protected override void OnDestroyed() => links.ForEach(static link => link.Remove());

    IEnumerable<Collider> FixedColliders()
    {
        var ofDecks = Find.All<NavSurface>(inactive: true).SelectMany(static surface => surface.Deck ?? []).ToHashSet();
        return Find.All<Collider>().Where(collider => collider is { ActiveAndEnabled: true, Trigger: false } && collider.Body == null
            && (LayerMask >> collider.GameObject.Layer & 1) != 0 && !ofDecks.Contains(collider));
    }

    static Bounds Around(List<NavSource> solids)
    {
        if (solids.Count == 0) return default;
        var box = Toybox.Bounds.Around([.. solids.SelectMany(static solid => new[] { solid.Bounds.Min, solid.Bounds.Max })]);
        return new Bounds(box.Centre, box.Extents + new Vector3(0.2f, 0.5f, 0.2f));
    }
}

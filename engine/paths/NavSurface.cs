namespace Toybox;

/// <summary>Builds a navigation mesh from colliders when it starts, and keeps it and its links in the world for as long as it lives.</summary>
public sealed class NavSurface : Component
{
    readonly List<NavLink> links = [];

    /// <summary>In the world, or for a deck in its own frame.</summary>
    public Bounds Bounds { get; set; }

    public NavSettings Settings { get; set; } = new();

    /// <summary>Makes it a moving deck of these colliders, which follows its object. Null takes all fixed, solid colliders.</summary>
    public IReadOnlyList<Collider>? Deck { get; set; }

    /// <summary>Null before the start.</summary>
    public NavInstance? Instance { get; private set; }

    /// <summary>A link that goes with this surface. Its ends take hold once the mesh is there.</summary>
    public NavLink Link(Vector3 start, Vector3 end, float cost = 1, int area = NavArea.Floor, bool bothWays = true)
    {
        links.Add(NavMesh.AddLink(start, end, cost, area, bothWays));
        return links[^1];
    }

    protected override void OnStarted()
    {
        var sources = Deck?.Select(collider => NavSource.Of(collider, frame: Transform))
            ?? Find.All<Collider>().Where(static collider => collider is { ActiveAndEnabled: true, Trigger: false } && collider.Body == null)
                .Select(static collider => NavSource.Of(collider));
        var data = new NavMeshData(sources, Bounds, Settings);
        Instance = Deck is null ? NavMesh.Add(data) : NavMesh.Add(data, Transform);
        foreach (var link in links) _ = link.Valid;
    }

    protected override void OnDestroyed()
    {
        Instance?.Remove();
        links.ForEach(static link => link.Remove());
    }
}

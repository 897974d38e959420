namespace Toybox;

/// <summary>A point on the navigation mesh. On a border the normal points into the mesh; elsewhere it is zero.</summary>
/// <param name="Deck">The transform that this mesh follows, or null.</param>
public readonly record struct NavHit(Vector3 Position, float Distance, int Area, Transform? Deck, Vector3 Normal = default);

/// <summary>All navigation meshes of the world with their links and holes, and the queries of them.</summary>
public static class NavMesh
{
    // A slanted border consists of stairs of cells, so its normal is averaged over this length.
    const float NormalSpan = 0.3f;

    static readonly List<NavInstance> Instances = [];
    static readonly List<NavHole> Holes = [];
    static readonly List<Matrix4x4> Cuts = [];
    static bool holesChanged;
    static int lastHole;

    internal static readonly List<NavLink> AllLinks = [];

    public static IReadOnlyList<NavLink> Links => AllLinks;

    /// <summary>Adds data at the pose in which it was built.</summary>
    public static NavInstance Add(NavMeshData data) => Add(data, Vector3.Zero, Quaternion.Identity);

    public static NavInstance Add(NavMeshData data, Vector3 position, Quaternion rotation) =>
        Add(new NavInstance(data, position, rotation));

    /// <summary>Adds data that moves and turns with a transform, as the deck of a boat does.</summary>
    public static NavInstance Add(NavMeshData data, Transform follows) =>
        Add(new NavInstance(data, follows.Position, follows.Rotation, follows));

    public static void RemoveAll()
    {
        while (Instances.Count > 0) Remove(Instances[^1]);
    }

    /// <summary>Connects two points that no floor connects. Keep the link, to switch or remove it.</summary>
    public static NavLink AddLink(Vector3 start, Vector3 end, float cost = 1, int area = NavArea.Floor, bool bothWays = true)
    {
        var link = new NavLink(start, end) { Cost = cost, Area = area, BothWays = bothWays };
        link.Enter();
        return link;
    }

    /// <summary>The nearest point of any mesh within a radius; of equally near meshes, the one added last.</summary>
    public static bool NearestPoint(Vector3 point, float within, out NavHit hit)
    {
        hit = default;
        if (Locate(point, within) is not { } place) return false;
        hit = new NavHit(place.World, Vector3.Distance(point, place.World), place.Area, place.Instance.Deck);
        return true;
    }

    /// <summary>
    /// The border nearest to a point, on the mesh that is nearest to it. Edges between rectangles of a mesh are no borders.
    /// </summary>
    public static bool NearestEdge(Vector3 point, out NavHit hit)
    {
        hit = default;
        if (Locate(point, float.PositiveInfinity) is not { Instance: var instance } place) return false;
        var local = instance.ToLocal(point);
        var least = float.MaxValue;
        var nearest = default(NavEdge);
        foreach (var edge in instance.Data.Edges)
            if (edge.IsBorder && Vector3.DistanceSquared(edge.Nearest(local), local) is var distance && distance < least)
                (least, nearest) = (distance, edge);

        var at = nearest.Nearest(local);
        var inward = Vector3.Zero;
        foreach (var edge in instance.Data.Edges)
        {
            // The far side of a narrow beam is near too, but is another border.
            if (!edge.IsBorder || Vector3.Dot(edge.Inward, nearest.Inward) < -1e-6f) continue;
            if (Vector3.Distance(edge.Nearest(at), at) > NormalSpan) continue;
            var along = Maths.Direction(edge.To - edge.From) * NormalSpan;
            inward += Maths.Direction(edge.Inward) * Vector3.Distance(edge.Nearest(at - along), edge.Nearest(at + along));
        }
        var normal = Maths.Direction(instance.ToWorld(at + inward) - instance.ToWorld(at));
        hit = new NavHit(instance.ToWorld(at), MathF.Sqrt(least), place.Area, instance.Deck, normal);
        return true;
    }

    /// <summary>Finds a path from a point within a metre of a mesh towards another point. False when it has failed.</summary>
    /// <param name="areaCosts">The cost of a metre in each area; 1 where none is given.</param>
    public static bool FindPath(Vector3 from, Vector3 to, NavPath path, int areaMask = NavArea.All, ReadOnlySpan<float> areaCosts = default)
    {
        path.Clear();
        if (Locate(from, NavAgent.Reach) is not { } start || LocateGoal(to, start.Instance) is not { } goal) return false;
        path.Plan(start, goal, areaMask, areaCosts);
        return true;
    }

    /// <summary>
    /// All meshes as triangles in world space, with the area of each. Neighbours in one plane share their edges end to end.
    /// </summary>
    public static (Vector3[] Vertices, int[] Indices, int[] Areas) Triangulate()
    {
        CutHoles();
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        var areas = new List<int>();
        foreach (var instance in Instances)
        {
            foreach (var patch in instance.Data.Patches)
            {
                var middle = vertices.Count;
                var count = patch.EndEdge - patch.FirstEdge;
                vertices.Add(instance.ToWorld(patch.At((patch.Least + patch.Most) / 2)));
                for (var i = 0; i < count; i++)
                {
                    vertices.Add(instance.ToWorld(instance.Data.Edges[patch.FirstEdge + i].From));
                    indices.AddRange(middle, middle + 1 + (i + 1) % count, middle + 1 + i);
                    areas.Add(patch.Area);
                }
            }
        }
        return ([.. vertices], [.. indices], [.. areas]);
    }

    /// <summary>All borders, in world space.</summary>
    public static List<(Vector3 From, Vector3 To)> Borders()
    {
        CutHoles();
        return
        [
            .. Instances.SelectMany(static instance =>
                instance.Data.Edges.Where(static edge => edge.IsBorder)
                    .Select(edge => (instance.ToWorld(edge.From), instance.ToWorld(edge.To)))),
        ];
    }

    internal static NavPlace? Locate(Vector3 point, float within)
    {
        CutHoles();
        NavPlace? best = null;
        foreach (var instance in Instances)
        {
            if (LocateOn(instance, instance.ToLocal(point), within) is not { } place) continue;
            // A little slack, so that rounding errors do not decide a tie.
            best = place;
            within = Vector3.Distance(place.World, point) + 1e-4f;
        }
        return best;
    }

    internal static NavPlace? LocateOn(NavInstance instance, Vector3 local, float within, float heightWeight = 1) =>
        instance.Data.Nearest(local, within, out var nearest, heightWeight) is >= 0 and var patch
            ? new NavPlace(instance, patch, nearest, instance.Data.Version)
            : null;

    /// <summary>Looks for a goal on the walker's own mesh first, and then on any, however far.</summary>
    internal static NavPlace? LocateGoal(Vector3 point, NavInstance own) =>
        LocateOn(own, own.ToLocal(point), NavAgent.Reach) ?? Locate(point, float.PositiveInfinity);

    /// <summary>Updates a place: to the changed data, to another instance of that data, or to any mesh within reach.</summary>
    internal static NavPlace? Renew(NavPlace place, float reach)
    {
        CutHoles();
        if (place.IsCurrent) return place;
        return (CurrentInstance(place.Instance) is { } heir ? LocateOn(heir, place.Local, reach) : null) ?? Locate(place.World, reach);
    }

    /// <summary>The instance itself while it is valid, else the last one with the same data.</summary>
    internal static NavInstance? CurrentInstance(NavInstance instance)
    {
        if (instance.Valid) return instance;
        for (var i = Instances.Count - 1; i >= 0; i--)
            if (ReferenceEquals(Instances[i].Data, instance.Data)) return Instances[i];
        return null;
    }

    internal static void Remove(NavInstance instance)
    {
        instance.Valid = false;
        Instances.Remove(instance);
    }

    internal static void Switch(NavHole hole, bool open)
    {
        hole.Serial = ++lastHole;
        if (open) Holes.Add(hole);
        else Holes.Remove(hole);
        holesChanged = true;
    }

    static NavInstance Add(NavInstance instance)
    {
        Instances.Add(instance);
        foreach (var link in AllLinks) link.OnMeshAdded(instance);
        holesChanged = true;
        return instance;
    }

    // Done only when a query needs it, so that all holes that change in one frame cost one cut.
    static void CutHoles()
    {
        if (!holesChanged) return;
        holesChanged = false;
        foreach (var instance in Instances)
        {
            foreach (var hole in Holes)
                if (hole.Serial > instance.LastHole) hole.CutInto(instance);
            instance.LastHole = lastHole;
        }
        foreach (var instance in Instances)
        {
            Cuts.Clear();
            foreach (var hole in Holes)
                if (hole.Cuts(instance.Data, out var cut)) Cuts.Add(cut);
            instance.Data.Cut(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Cuts));
        }
    }

    internal static void Reset()
    {
        RemoveAll();
        AllLinks.Clear();
        Holes.Clear();
        Cuts.Clear();
        holesChanged = false;
        lastHole = 0;
    }
}

namespace Toybox;

/// <summary>A connection between two points that is jumped or climbed. Each end moves with the mesh on which it lies.</summary>
public sealed class NavLink
{
    const float Reach = 0.6f;

    Tip start, end;

    internal NavLink(Vector3 from, Vector3 to) => (start, end) = (new Tip(from), new Tip(to));

    /// <summary>The cost of a metre, relative to a metre of floor.</summary>
    public float Cost { get; init; }

    public int Area { get; init; }
    public bool BothWays { get; init; }
    public bool Enabled { get; set; } = true;

    /// <summary>The widest horizontal gap between the ends, and their greatest difference in height, at which the link is open.</summary>
    public (float Gap, float Height) OpenWithin { get; set; } = (float.PositiveInfinity, float.PositiveInfinity);

    public Vector3 Start => start.Position;
    public Vector3 End => end.Position;

    /// <summary>Whether it has not been removed and both ends are within 0.6 m of a mesh.</summary>
    public bool Valid => !Removed && start.Hold() is not null & end.Hold() is not null;

    /// <summary>Whether paths may lead over it now.</summary>
    public bool Open
    {
        get
        {
            if (!Enabled || !Valid) return false;
            var way = End - Start;
            return Math.Abs(way.Y) <= OpenWithin.Height && (way with { Y = 0 }).Length() <= OpenWithin.Gap;
        }
    }

    bool Removed { get; set; }

    /// <summary>Makes the link available to paths, and attaches its ends to the present meshes.</summary>
    internal void Enter()
    {
        NavMesh.AllLinks.Add(this);
        _ = Valid;
    }

    public void Remove()
    {
        Removed = true;
        NavMesh.AllLinks.Remove(this);
    }

    /// <summary>The places of both ends. Call this only while the link is valid.</summary>
    internal (NavPlace Start, NavPlace End) Places => (start.Hold()!.Value, end.Hold()!.Value);

    /// <summary>Called when a mesh has been added, which may be the one that an end was meant for.</summary>
    internal void OnMeshAdded(NavInstance instance)
    {
        start.Meet(instance);
        end.Meet(instance);
    }

    internal void MoveTo(NavPlace from, NavPlace to) => (start, end) = (new Tip(from), new Tip(to));

    struct Tip(Vector3 given)
    {
        // An end this close to its given point has found its mesh.
        const float Exact = 0.05f;

        // The place where the end belongs. It looks for a mesh from here each time, so that rebuilding and withdrawing meshes
        // cannot shift it.
        NavPlace? anchor;
        NavPlace? held;

        // The given point in the anchor's frame.
        Vector3 wish;

        public Tip(NavPlace place) : this(place.World)
        {
            anchor = place;
            held = place;
            wish = place.Local;
        }

        public readonly Vector3 Position => (held ?? anchor)?.World ?? given;

        public NavPlace? Hold()
        {
            if (anchor is not { } home) return NavMesh.Locate(given, Reach) is { } found ? Settle(found, given) : null;
            if (NavMesh.CurrentInstance(home.Instance) is { } heir) anchor = home = home with { Instance = heir };
            var stays = held is { } present && NavMesh.Renew(present, 0) == present && (present.Instance == home.Instance || !home.Instance.Valid);
            return stays ? held : held = NavMesh.Renew(home, Reach);
        }

        public void Meet(NavInstance instance)
        {
            var (point, within) = anchor is { } home ? (home.Instance.ToWorld(wish), Vector3.Distance(home.Local, wish) - Exact) : (given, Reach);
            if (within <= 0 || ReferenceEquals(anchor?.Instance.Data, instance.Data)) return;
            if (NavMesh.LocateOn(instance, instance.ToLocal(point), within) is { } nearer) Settle(nearer, point);
        }

        NavPlace Settle(NavPlace place, Vector3 point)
        {
            anchor = place;
            held = place;
            wish = place.Instance.ToLocal(point);
            return place;
        }
    }
}

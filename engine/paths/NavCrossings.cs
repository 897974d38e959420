namespace Toybox;

/// <summary>Links moving surfaces wherever their edges come close to each other, while it is enabled.</summary>
public sealed class NavCrossings : Component
{
    const int StepsPerLook = 10;

    readonly Dictionary<(int, int), NavLink> links = [];
    int steps;

    /// <summary>The surfaces that may be linked with each other. Only add to the end; a withdrawn or destroyed one is skipped.</summary>
    public List<NavSurface> Surfaces { get; } = [];

    /// <summary>The widest horizontal gap between two edges, and their greatest difference in height.</summary>
    public (float Gap, float Height) Within { get; set; } = (1.2f, 0.5f);

    protected override void OnStep()
    {
        if (steps++ % StepsPerLook != 0) return;
        for (var one = 0; one < Surfaces.Count; one++)
            for (var other = 0; other < one; other++) Join(one, other);
    }

    protected override void OnDisabled()
    {
        foreach (var link in links.Values) link.Remove();
        links.Clear();
    }

    void Join(int one, int other)
    {
        if (Surfaces[one].Instance is not { } first || Surfaces[other].Instance is not { } second) return;
        if (first.Data.Bounds.Extents.Length() > second.Data.Bounds.Extents.Length()) (first, second) = (second, first);
        if (NearestPair(first, second) is not var (from, to)) return;

        // Each mesh ends a radius, and up to a cell, inside its floor's edge.
        var gap = Within.Gap + Surfaces[one].Settings.Radius + Surfaces[other].Settings.Radius + 0.1f;
        if (!links.TryGetValue((one, other), out var link))
        {
            if (Vector3.Distance(from.World, to.World) > gap + Within.Height) return;
            links[(one, other)] = link = NavMesh.AddLink(from.World, to.World, cost: 2);
        }
        link.MoveTo(from, to);
        link.OpenWithin = (gap, Within.Height);
    }

    /// <summary>Finds the nearest points of two meshes by going back and forth between them, from the middle of the smaller one.</summary>
    static (NavPlace, NavPlace)? NearestPair(NavInstance small, NavInstance large)
    {
        (NavPlace, NavPlace)? pair = null;
        var point = small.ToWorld(small.Data.Bounds.Centre);
        for (var round = 0; round < 3; round++)
        {
            if (Nearest(large, point) is not { } to || Nearest(small, to.World) is not { } from) return null;
            pair = (from, to);
            point = from.World;
        }
        return pair;

        static NavPlace? Nearest(NavInstance on, Vector3 point) => NavMesh.LocateOn(on, on.ToLocal(point), float.PositiveInfinity);
    }
}

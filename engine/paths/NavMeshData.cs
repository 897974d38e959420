using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>Walkable ground as rectangles in a space of its own. <see cref="NavMesh.Add(NavMeshData)"/> puts it into the world.</summary>
public sealed class NavMeshData : Asset
{
    internal readonly List<NavPatch> Patches = [];
    internal readonly List<NavEdge> Edges = [];

    readonly SolidColumns columns = new();
    readonly FloorGrid grid = new();
    readonly PatchCutter cutter = new();
    readonly List<Matrix4x4> holes = [];
    readonly float[] areaCosts = [.. Enumerable.Repeat(1f, NavArea.Count)];

    /// <summary>Builds the mesh. Without sources, or with empty bounds, it is empty.</summary>
    public NavMeshData(IEnumerable<NavSource> sources, Bounds bounds, NavSettings? settings = null) => Rebuild(sources, bounds, settings);

    /// <summary>Counts up whenever the rectangles change.</summary>
    internal int Version { get; private set; }

    internal Bounds Bounds { get; private set; }

    /// <summary>
    /// Sets the cost of a metre of an area for all agents, relative to a metre of floor. An agent's own cost applies if it is
    /// higher.
    /// </summary>
    public void SetAreaCost(int area, float cost) => areaCosts[area] = cost;

    internal float CostOf(int area, ReadOnlySpan<float> own) => Math.Max(areaCosts[area], area < own.Length ? own[area] : 1);

    /// <summary>Rebuilds the data in place: its instances, and the agents and links on them, follow.</summary>
    public void Rebuild(IEnumerable<NavSource> sources, Bounds bounds, NavSettings? settings = null)
    {
        settings ??= new NavSettings();
        Bounds = bounds;
        var all = sources.ToLookup(static source => source.IsMark);
        columns.Fill(all[false], bounds, settings);
        grid.Find(columns, settings);
        foreach (var mark in all[true]) grid.Mark(mark.Matrix, mark.Area);
        Shape();
    }

    /// <summary>Cuts out holes, unless they are the present ones.</summary>
    internal void Cut(ReadOnlySpan<Matrix4x4> wanted)
    {
        if (wanted.SequenceEqual(CollectionsMarshal.AsSpan(holes))) return;
        holes.Clear();
        holes.AddRange(wanted);
        Shape();
    }

    /// <summary>The nearest rectangle to a point within a distance, or -1. The weight says how much differences in height count.</summary>
    internal int Nearest(Vector3 point, float within, out Vector3 nearest, float heightWeight = 1)
    {
        var (best, least) = (-1, within * within);
        nearest = point;
        var patches = CollectionsMarshal.AsSpan(Patches);
        for (var i = 0; i < patches.Length; i++)
        {
            var candidate = patches[i].Nearest(point);
            var distance = ((candidate - point) * new Vector3(1, heightWeight, 1)).LengthSquared();
            if (distance <= least)
            {
                best = i;
                least = distance;
                nearest = candidate;
            }
        }
        return best;
    }

    void Shape()
    {
        grid.Trim(CollectionsMarshal.AsSpan(holes));
        cutter.Cut(grid, Patches, Edges);
        Version++;
    }
}

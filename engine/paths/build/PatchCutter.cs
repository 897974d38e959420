using static Toybox.FloorGrid;

namespace Toybox;

/// <summary>The last step of a build: merges floor cells into rectangles, and finds their portals and borders.</summary>
sealed class PatchCutter
{
    const float LongestSide = 3, PlaneTolerance = 0.05f;

    // Each rectangle's first floor, and its size in cells.
    readonly List<(int Seed, int Width, int Depth)> cut = [];

    public void Cut(FloorGrid grid, List<NavPatch> patches, List<NavEdge> edges)
    {
        cut.Clear();
        patches.Clear();
        edges.Clear();
        var floors = grid.Floors;
        for (var seed = 0; seed < floors.Length; seed++)
            if (floors[seed].Clearance > 0 && floors[seed].Patch < 0) Grow(grid, seed);

        foreach (var (seed, width, depth) in cut)
        {
            var centre = grid.CentreOf(floors[seed]);
            var least = new Vector2(centre.X, centre.Z) - new Vector2(grid.Cell / 2);
            var rise = floors[seed].Rise;
            var patch = new NavPatch(least, least + new Vector2(width, depth) * grid.Cell,
                centre.Y - Vector2.Dot(rise, new Vector2(centre.X, centre.Z)), rise, floors[seed].Area, edges.Count, 0);
            WalkRound(grid, patch, seed, width, depth, edges);
            patches.Add(patch with { EndEdge = edges.Count });
        }
    }

    /// <summary>Grows a rectangle from a cell: as far east as possible, then north by whole rows.</summary>
    void Grow(FloorGrid grid, int seed)
    {
        var longest = Math.Max((int)(LongestSide / grid.Cell + 1e-3f), 1);
        var (width, depth) = (RowLength(grid, seed, seed, longest), 0);
        for (var row = seed; depth < longest && RowLength(grid, seed, row, width) == width; row = grid.Beside(row, North), depth++)
            for (int at = row, i = 0; i < width; at = grid.Beside(at, East), i++) grid.Floors[at].Patch = cut.Count;
        cut.Add((seed, width, depth));
    }

    /// <summary>The number of free cells eastwards from a start that are in the seed's area and plane.</summary>
    static int RowLength(FloorGrid grid, int seed, int start, int most)
    {
        var floors = grid.Floors;
        ref var first = ref floors[seed];
        var length = 0;
        for (var at = start; at >= 0 && length < most; at = grid.Beside(at, East), length++)
        {
            ref var floor = ref floors[at];
            var expected = first.Y + (first.Rise.X * (floor.X - first.X) + first.Rise.Y * (floor.Z - first.Z)) * grid.Cell;
            if (floor.Patch >= 0 || floor.Area != first.Area || Math.Abs(floor.Y - expected) > PlaneTolerance) break;
            if (start != seed && grid.Beside(at, South) < 0) break;
        }
        return length;
    }

    /// <summary>Adds a rectangle's edges: one for each part of the outline that has one neighbour, or none.</summary>
    static void WalkRound(FloorGrid grid, NavPatch patch, int seed, int width, int depth, List<NavEdge> edges)
    {
        ReadOnlySpan<Vector2> ways = [Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX, -Vector2.UnitY];
        var at = seed;
        var corner = patch.Least;
        for (var side = South; side <= West; side++)
        {
            var cells = side % 2 == 0 ? width : depth;
            for (int i = 0, from = 0; i < cells; i++)
            {
                var other = Across(at);
                if (i + 1 < cells) at = grid.Floors[at].Next[(side + 1) % 4];
                if (i + 1 < cells && Across(at) == other) continue;
                edges.Add(new NavEdge(patch.At(corner + ways[side] * from * grid.Cell), patch.At(corner + ways[side] * (i + 1) * grid.Cell), other));
                from = i + 1;
            }
            corner += ways[side] * cells * grid.Cell;

            int Across(int floor) => grid.Beside(floor, side) is >= 0 and var next ? grid.Floors[next].Patch : -1;
        }
    }
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>The cells on which one can stand, each connected to its four neighbours. A column can hold several.</summary>
sealed class FloorGrid
{
    /// <summary>The sides of a cell or a rectangle, in the order of a walk round it.</summary>
    public const int South = 0, East = 1, North = 2, West = 3;

    [InlineArray(4)]
    public struct Neighbours
    {
        int first;
    }

    public struct Floor
    {
        public int X, Z, Area;
        public float Y, Ceiling;
        public Vector2 Rise;

        /// <summary>The neighbour on each side; -1 at a wall or a drop.</summary>
        public Neighbours Next;

        /// <summary>
        /// The distance in cells from its middle to the nearest border; 0 once it is cut out, too narrow, or part of a tiny island.
        /// </summary>
        public float Clearance;

        /// <summary>The rectangle to which it belongs, or -1.</summary>
        public int Patch;
    }

    readonly List<Floor> floors = [];
    readonly List<int> island = [];
    int[] firstOfCell = [];
    NavSettings settings = new();

    public float Cell { get; private set; }
    public Vector2 Origin { get; private set; }

    /// <summary>All floors, row by row from the south-west.</summary>
    public Span<Floor> Floors => CollectionsMarshal.AsSpan(floors);

    public Vector3 CentreOf(in Floor floor) => new(Origin.X + (floor.X + 0.5f) * Cell, floor.Y, Origin.Y + (floor.Z + 0.5f) * Cell);

    /// <summary>Collects the walkable tops with enough headroom, and connects those that are at most a step apart.</summary>
    public void Find(SolidColumns columns, NavSettings with)
    {
        settings = with;
        Cell = columns.Cell;
        Origin = columns.Origin;
        var cells = columns.Width * columns.Depth;
        if (firstOfCell.Length <= cells) firstOfCell = new int[cells + 1];
        floors.Clear();
        for (var cell = 0; cell < cells; cell++)
        {
            firstOfCell[cell] = floors.Count;
            for (var at = columns.First(cell); at >= 0; at = columns[at].Next)
            {
                ref readonly var span = ref columns[at];
                var ceiling = span.Next >= 0 ? columns[span.Next].Bottom : float.MaxValue;
                if (!span.Flat || ceiling - span.Top < with.Height || span.Top > columns.Highest) continue;
                var floor = new Floor { Y = span.Top, Ceiling = ceiling, Rise = span.Rise, Area = span.Area };
                (floor.Z, floor.X) = Math.DivRem(cell, columns.Width);
                ((Span<int>)floor.Next).Fill(-1);
                floors.Add(floor);
                if (floor.X > 0) Join(floors.Count - 1, cell - 1, West);
                if (floor.Z > 0) Join(floors.Count - 1, cell - columns.Width, South);
            }
        }
    }

    /// <summary>Sets the area of the floors in a box, given as the matrix that makes it from the cube of side 1.</summary>
    public void Mark(Matrix4x4 box, int area)
    {
        if (!Matrix4x4.Invert(box, out var toBox)) return;
        foreach (ref var floor in Floors)
            if (IsInside(floor, [toBox])) floor.Area = area;
    }

    /// <summary>Cuts the holes out, shrinks what is left by the radius, and drops the smallest islands.</summary>
    /// <param name="holes">For each hole, the matrix from the mesh's space into one in which it is the cube of side 1.</param>
    public void Trim(ReadOnlySpan<Matrix4x4> holes)
    {
        var all = Floors;
        foreach (ref var floor in all) (floor.Clearance, floor.Patch) = (IsInside(floor, holes) ? 0 : float.MaxValue, -1);
        foreach (ref var floor in all)
            foreach (var next in floor.Next)
                if (floor.Clearance > 0 && (next < 0 || all[next].Clearance == 0)) floor.Clearance = 0.5f;

        // A chamfer distance transform: one sweep in each direction.
        for (var i = 0; i < all.Length; i++) Spread(all, i, West, South);
        for (var i = all.Length - 1; i >= 0; i--) Spread(all, i, East, North);
        var least = settings.Radius / Cell - 1e-3f;
        foreach (ref var floor in all)
            if (floor.Clearance < least) floor.Clearance = 0;
        DropIslands(all);
    }

    /// <summary>The neighbour on a side if that is still floor, else -1.</summary>
    public int Beside(int floor, int side) => Floors[floor].Next[side] is >= 0 and var next && Floors[next].Clearance > 0 ? next : -1;

    void Join(int index, int cell, int side)
    {
        var all = Floors;
        ref var floor = ref all[index];
        var back = (side + 2) % 4;
        for (var other = firstOfCell[cell]; other < firstOfCell[cell + 1]; other++)
        {
            var opening = Math.Min(floor.Ceiling, all[other].Ceiling) - Math.Max(floor.Y, all[other].Y);
            if (Math.Abs(floor.Y - all[other].Y) > settings.Climb + 1e-4f || opening < settings.Height || all[other].Next[back] >= 0) continue;
            (floor.Next[side], all[other].Next[back]) = (other, index);
            return;
        }
    }

    bool IsInside(in Floor floor, ReadOnlySpan<Matrix4x4> boxes)
    {
        foreach (ref readonly var box in boxes)
            if (Vector3.LessThanOrEqualAll(Vector3.Abs(Vector3.Transform(CentreOf(floor), box)), new Vector3(0.501f))) return true;
        return false;
    }

    static void Spread(Span<Floor> all, int index, int along, int across)
    {
        ref var floor = ref all[index];
        if (floor.Clearance <= 0.5f) return;
        ref var row = ref all[floor.Next[across]];
        var room = Math.Min(all[floor.Next[along]].Clearance, row.Clearance) + 1;
        if (row.Next[West] >= 0) room = Math.Min(room, all[row.Next[West]].Clearance + 1.414f);
        if (row.Next[East] >= 0) room = Math.Min(room, all[row.Next[East]].Clearance + 1.414f);
        floor.Clearance = Math.Min(floor.Clearance, room);
    }

    void DropIslands(Span<Floor> all)
    {
        const int seen = -2;
        for (var start = 0; start < all.Length; start++)
        {
            if (all[start].Clearance == 0 || all[start].Patch == seen) continue;
            island.Clear();
            island.Add(start);
            all[start].Patch = seen;
            for (var i = 0; i < island.Count; i++)
            {
                foreach (var next in all[island[i]].Next)
                {
                    if (next < 0 || all[next].Clearance == 0 || all[next].Patch == seen) continue;
                    all[next].Patch = seen;
                    island.Add(next);
                }
            }
            if (island.Count * Cell * Cell >= settings.LeastArea) continue;
            foreach (var floor in island) all[floor].Clearance = 0;
        }
        foreach (ref var floor in all) floor.Patch = -1;
    }
}

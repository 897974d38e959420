/*
 * Simplifies a closed triangle mesh by moving vertices onto neighbours, cheapest first, where the
 * cost is the summed squared distance to the planes gathered so far. The constructor builds the
 * triangle lists and planes, Reduce offers every possible move to a queue, and Merge carries out
 * those that are still current and pass Fits. Each merge offers the moves round the surviving
 * vertex again. Positions never change; only the corner indices do, so the result still refers to
 * the vertices of the given skin.
 */
namespace Toybox;

/// <summary>Leaves vertices of a closed skin out where it is flat enough, and keeps them where it is finely shaped or bends.</summary>
sealed class SkinReducer
{
    /// <summary>A plane's squared distance to any point, as a sum over planes.</summary>
    record struct Planes(double XX, double XY, double XZ, double XW, double YY, double YZ, double YW, double ZZ, double ZW, double WW)
    {
        public static Planes operator +(in Planes a, in Planes b) => new(a.XX + b.XX, a.XY + b.XY, a.XZ + b.XZ, a.XW + b.XW,
            a.YY + b.YY, a.YZ + b.YZ, a.YW + b.YW, a.ZZ + b.ZZ, a.ZW + b.ZW, a.WW + b.WW);

        public static Planes Of(Vector3 n, float w) => new(n.X * n.X, n.X * n.Y, n.X * n.Z, n.X * w, n.Y * n.Y, n.Y * n.Z, n.Y * w, n.Z * n.Z, n.Z * w, w * w);

        /// <summary>
        /// Expands (n·p + w)² from the stored products. For the plane z = 1, ZZ is 1, ZW is -1 and
        /// WW is 1, so a point at z = 3 gives 3 * (3 - 2) + 1 = 4, the square of its distance 2.
        /// </summary>
        public readonly double At(Vector3 p) => p.X * (p.X * XX + 2 * (p.Y * XY + p.Z * XZ + XW)) + p.Y * (p.Y * YY + 2 * (p.Z * YZ + YW)) + p.Z * (p.Z * ZZ + 2 * ZW) + WW;
    }

    readonly Mesh skin;
    /// <summary>
    /// Costs are sums of squares, so a cost below the squared tolerance keeps the distance to each
    /// single plane below the tolerance too.
    /// </summary>
    readonly double most;
    readonly float longest, longestBent;
    /// <summary>
    /// A triangle is known by the index of its first corner here, a multiple of 3. A removed
    /// triangle has -1 in all three places, so filtering these out keeps the rest in threes.
    /// </summary>
    readonly int[] corners;
    readonly List<int>[] around;
    readonly Planes[] planes;
    /// <summary>
    /// Counts the merges that touched a vertex. Queue entries carry the counts they were priced
    /// with, since the queue cannot drop outdated ones.
    /// </summary>
    readonly int[] changes;
    readonly PriorityQueue<(int From, int To, int FromChange, int ToChange), double> waiting = new();

    SkinReducer(Mesh skin, float tolerance, float cell)
    {
        this.skin = skin;
        most = tolerance * tolerance;
        (longest, longestBent) = (cell * 4, cell * 2.4f);
        corners = [.. skin.SubMeshes[0]];
        around = [.. skin.Positions.Select(static _ => new List<int>())];
        planes = new Planes[around.Length];
        changes = new int[around.Length];
        for (var i = 0; i < corners.Length; i += 3)
        {
            var normal = Normal(corners[i], corners[i + 1], corners[i + 2]);
            var plane = Planes.Of(normal, -Vector3.Dot(normal, skin.Positions[corners[i]]));
            for (var corner = i; corner < i + 3; corner++)
            {
                around[corners[corner]].Add(i);
                planes[corners[corner]] += plane;
            }
        }
    }

    /// <summary>The triangles that are left when no part of the skin moves by much more than the tolerance.</summary>
    public static List<int> Reduce(Mesh skin, float tolerance, float cell)
    {
        var reducer = new SkinReducer(skin, tolerance, cell);
        for (var i = 0; i < reducer.around.Length; i++) reducer.Offer(i);
        while (reducer.waiting.TryDequeue(out var next, out _)) reducer.Merge(next.From, next.To, next.FromChange, next.ToChange);
        return [.. reducer.corners.Where(static corner => corner >= 0)];
    }

    /// <summary>Puts all ways of moving a vertex onto a neighbour on the list.</summary>
    void Offer(int from)
    {
        // On a closed skin each neighbour turns up in two triangles and is queued twice. Once the
        // first entry has been merged, the counts rule out the second.
        foreach (var triangle in around[from])
        {
            for (var i = triangle; i < triangle + 3; i++)
            {
                var to = corners[i];
                if (to == from) continue;
                var cost = (planes[from] + planes[to]).At(skin.Positions[to]);
                if (cost < most) waiting.Enqueue((from, to, changes[from], changes[to]), cost);
            }
        }
    }

    void Merge(int from, int to, int fromChange, int toChange)
    {
        // A move that Fits refuses is not put back. It returns only when a later merge beside it
        // offers it again.
        if (changes[from] != fromChange || changes[to] != toChange || !Fits(from, to)) return;
        foreach (var triangle in around[from])
        {
            var shared = Has(triangle, to);
            for (var i = triangle; i < triangle + 3; i++)
            {
                if (shared)
                {
                    // The list of from is being walked, so it must not lose entries here; it is
                    // cleared after the loop.
                    if (corners[i] != from) around[corners[i]].Remove(triangle);
                    corners[i] = -1;
                }
                else if (corners[i] == from) corners[i] = to;
            }
            if (!shared) around[to].Add(triangle);
        }
        around[from].Clear();
        // The planes of the removed vertex live on in the survivor, so errors add up over a chain
        // of merges instead of starting afresh.
        planes[to] += planes[from];
        changes[from]++;
        changes[to]++;
        Offer(to);
        // The planes of the survivor have grown, so moves onto it need new prices as well as moves
        // away from it.
        foreach (var triangle in around[to])
            for (var i = triangle; i < triangle + 3; i++)
                if (corners[i] != to) Offer(corners[i], to);
    }

    void Offer(int from, int to)
    {
        var cost = (planes[from] + planes[to]).At(skin.Positions[to]);
        if (cost < most) waiting.Enqueue((from, to, changes[from], changes[to]), cost);
    }

    /// <summary>Whether the skin stays closed, keeps facing outwards and gets no overlong triangle.</summary>
    bool Fits(int from, int to)
    {
        var common = 0;
        foreach (var triangle in around[from])
        {
            if (Has(triangle, to))
            {
                common++;
                continue;
            }
            int a = corners[triangle], b = corners[triangle + 1], c = corners[triangle + 2];
            var before = Normal(a, b, c);
            var after = Normal(a == from ? to : a, b == from ? to : b, c == from ? to : c);
            // Unit normals with a product of 0.9 are about 26 degrees apart; a triangle that would
            // turn further blocks the move.
            if (Vector3.Dot(before, after) < 0.9f) return false;
            for (var i = triangle; i < triangle + 3; i++)
            {
                var other = corners[i];
                if (other == from) continue;
                // Below 0.97 the first bone does not carry the vertex alone, so the skin bends
                // there and keeps shorter edges: 2.4 cells instead of 4.
                var length = skin.Weights[other].Weight0 < 0.97f || skin.Weights[to].Weight0 < 0.97f ? longestBent : longest;
                if (Vector3.Distance(skin.Positions[other], skin.Positions[to]) > length) return false;
            }
        }
        // An edge of a closed skin lies between exactly two triangles, the two that vanish in the
        // merge.
        if (common != 2) return false;

        // Two vertices that share more than these two neighbours would pinch the skin to a fin.
        var neighbours = 0;
        foreach (var triangle in around[from])
            for (var i = triangle; i < triangle + 3; i++)
                if (corners[i] != from && corners[i] != to && around[to].Exists(other => Has(other, corners[i]))) neighbours++;
        // Each neighbour of from lies in two of its triangles and is counted twice, so two shared
        // neighbours make 4.
        return neighbours == 4;
    }

    bool Has(int triangle, int corner) => corners[triangle] == corner || corners[triangle + 1] == corner || corners[triangle + 2] == corner;

    Vector3 Normal(int a, int b, int c) => Maths.Direction(Vector3.Cross(skin.Positions[b] - skin.Positions[a], skin.Positions[c] - skin.Positions[a]));
}

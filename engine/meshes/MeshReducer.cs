using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>
/// Simplifies a mesh: merges vertices into their neighbours where that hardly moves the surface. The others keep their positions.
/// </summary>
sealed class MeshReducer
{
    /// <summary>The planes of a place's triangles, as the sum of their squared distances from any point (a quadric).</summary>
    record struct Planes(double XX, double XY, double XZ, double XW, double YY, double YZ, double YW, double ZZ, double ZW, double WW, double Weight)
    {
        public static Planes operator +(in Planes a, in Planes b) => new(a.XX + b.XX, a.XY + b.XY, a.XZ + b.XZ, a.XW + b.XW,
            a.YY + b.YY, a.YZ + b.YZ, a.YW + b.YW, a.ZZ + b.ZZ, a.ZW + b.ZW, a.WW + b.WW, a.Weight + b.Weight);

        public static Planes Of(Vector3 n, double w, double weight)
        {
            double x = n.X, y = n.Y, z = n.Z;
            return new(x * x * weight, x * y * weight, x * z * weight, x * w * weight, y * y * weight, y * z * weight, y * w * weight,
                z * z * weight, z * w * weight, w * w * weight, weight);
        }

        /// <summary>The mean of the squared distances of a point.</summary>
        public readonly double From(Vector3 p) => (p.X * (p.X * XX + 2 * (p.Y * XY + p.Z * XZ + XW))
            + p.Y * (p.Y * YY + 2 * (p.Z * YZ + YW)) + p.Z * (p.Z * ZZ + 2 * ZW) + WW) / Weight;
    }

    /// <summary>The shares of the allowed error in the successive rounds, so that the flattest places go first.</summary>
    static ReadOnlySpan<float> Shares => [0.01f, 0.15f, 1];

    readonly Mesh mesh;

    // The cosine of the largest angle by which one merge may tilt a triangle.
    readonly float leastCosine;

    // Vertices at the same position are one place, which is known by the first of them.
    readonly List<int> firsts = [];
    readonly int[] corners, vertices, slotOf;

    // For each place, a linked list of the triangle corners that meet there.
    readonly int[] head, next;
    readonly Planes[] planes;
    readonly bool[] kept, seam;

    MeshReducer(Mesh mesh, bool looks, int slots)
    {
        this.mesh = mesh;
        leastCosine = looks ? 0.9f : 0.3f;
        var count = mesh.SubMeshes.Take(slots).Sum(static part => part.Length);
        corners = new int[count];
        vertices = new int[count];
        slotOf = new int[count / 3];
        next = new int[count];
        var (places, seams) = Weld(looks);
        var firstSlots = new Dictionary<int, int>(firsts.Count);
        var filled = 0;
        for (var slot = 0; slot < Math.Min(slots, mesh.SubMeshes.Length); slot++)
        {
            var part = mesh.SubMeshes[slot];
            for (var i = 0; i + 2 < part.Length; i += 3)
            {
                var (a, b, c) = (places[part[i]], places[part[i + 1]], places[part[i + 2]]);
                if (a == b || b == c || c == a) continue;
                corners[filled] = a;
                corners[filled + 1] = b;
                corners[filled + 2] = c;
                slotOf[filled / 3] = slot;
                part.AsSpan(i, 3).CopyTo(vertices.AsSpan(filled));
                filled += 3;
                if (!looks) continue;
                foreach (var place in (ReadOnlySpan<int>)[a, b, c])
                    if (!firstSlots.TryAdd(place, slot) && firstSlots[place] != slot) seams.Add(place);
            }
        }
        Array.Resize(ref corners, filled);
        head = new int[firsts.Count];
        planes = new Planes[firsts.Count];
        kept = new bool[firsts.Count];
        seam = new bool[firsts.Count];
        Array.Fill(head, -1);
        seams.ForEach(place => kept[place] = seam[place] = true);
        for (var i = 0; i < filled; i++) (next[i], head[corners[i]]) = (head[corners[i]], i);
        for (var i = 0; i < filled; i++) Weigh(i);
    }

    /// <summary>Gives the remaining triangles for each slot, when the surface may move by about the tolerance.</summary>
    /// <param name="looks">Also keeps texture seams, changes of colour, and creases.</param>
    /// <param name="slots">How many of the first slots are simplified.</param>
    public static int[][] Reduce(Mesh mesh, float tolerance, bool looks = false, int slots = int.MaxValue)
    {
        var reducer = new MeshReducer(mesh, looks, slots);
        foreach (var share in Shares)
            for (var round = 0; round < 4 && reducer.Sweep(tolerance * tolerance * share); round++) { }
        return [.. reducer.Left().Take(slots), .. mesh.SubMeshes.Skip(slots)];
    }

    /// <summary>Finds the place of each vertex, and the places where surfaces of different looks meet.</summary>
    (int[] Places, List<int> Seams) Weld(bool looks)
    {
        const float steps = 2048;
        var known = new Dictionary<(Vector3, int), int>(mesh.Positions.Length);
        var places = new int[mesh.Positions.Length];
        var seams = new List<int>();
        for (var i = 0; i < places.Length; i++)
        {
            var at = Vector3.Round(mesh.Positions[i] * steps) + Vector3.Zero;
            var bone = mesh.Weights.Length > 0 ? mesh.Weights[i].Bone0 : 0;
            // Where two solids touch, each keeps a place of its own.
            if (mesh.Normals.Length > 0 && known.TryGetValue((at, bone), out var other)
                && Vector3.Dot(mesh.Normals[i], mesh.Normals[firsts[other]]) < -0.5f) bone = ~bone;
            ref var place = ref CollectionsMarshal.GetValueRefOrAddDefault(known, (at, bone), out var seen);
            if (!seen)
            {
                place = firsts.Count;
                firsts.Add(i);
            }
            else if (looks && !LookAlike(i, firsts[place])) seams.Add(place);
            places[i] = place;
        }
        return (places, seams);
    }

    bool LookAlike(int one, int other)
    {
        return (mesh.Normals.Length == 0 || Vector3.Dot(mesh.Normals[one], mesh.Normals[other]) > 0.99f) && Same(mesh.Coordinates) && Same(mesh.Coordinates2)
            && Same(mesh.Own) && Same(mesh.Colours);

        bool Same<T>(T[] values) where T : struct => values.Length == 0 || values[one].Equals(values[other]);
    }

    /// <summary>
    /// Adds a corner's plane to its place, weighted by its angle, and keeps the place if the surface ends or branches there.
    /// </summary>
    void Weigh(int corner)
    {
        var triangle = corner - corner % 3;
        int at = corners[corner], to = corners[After(corner)];
        var (a, b, c) = (Place(at), Place(to), Place(corners[After(After(corner))]));
        var normal = Maths.Direction(Vector3.Cross(b - a, c - a));
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(Maths.Direction(b - a), Maths.Direction(c - a)), -1, 1));
        planes[at] += Planes.Of(normal, -Vector3.Dot(normal, a), angle);
        var sharing = 0;
        for (var i = head[at]; i >= 0; i = next[i])
            if (Has(i - i % 3, to)) sharing++;
        if (sharing != 2) kept[at] = kept[to] = true;
    }

    bool Sweep(double most)
    {
        var changed = false;
        for (var from = 0; from < head.Length; from++)
        {
            if (kept[from] || head[from] < 0) continue;
            var best = -1;
            var cost = most;
            for (var i = head[from]; i >= 0; i = next[i])
            {
                var to = corners[After(i)];
                // Both errors count by themselves, or a wide flat part would swallow a small thing that stands out of it.
                var costs = Math.Max(planes[from].From(Place(to)), planes[to].From(Place(to)));
                if (costs < cost && !seam[to] && MovesAlike(from, to) && Fits(from, to)) (best, cost) = (to, costs);
            }
            if (best < 0) continue;
            Merge(from, best);
            changed = true;
        }
        return changed;
    }

    void Merge(int from, int to)
    {
        for (var i = head[from]; i >= 0;)
        {
            var after = next[i];
            var triangle = i - i % 3;
            if (Has(triangle, to)) Remove(triangle, from);
            else
            {
                corners[i] = to;
                vertices[i] = firsts[to];
                next[i] = head[to];
                head[to] = i;
            }
            i = after;
        }
        head[from] = -1;
        planes[to] += planes[from];
    }

    /// <summary>Removes a triangle from the lists of its places, except that of the place that is being merged.</summary>
    void Remove(int triangle, int going)
    {
        for (var corner = triangle; corner < triangle + 3; corner++)
        {
            var place = corners[corner];
            if (place == going) continue;
            if (head[place] == corner) head[place] = next[corner];
            else
            {
                var before = head[place];
                while (next[before] != corner) before = next[before];
                next[before] = next[corner];
            }
        }
        corners[triangle] = corners[triangle + 1] = corners[triangle + 2] = -1;
    }

    /// <summary>Whether the surface stays closed and keeps facing outwards when one place is merged into another.</summary>
    bool Fits(int from, int to)
    {
        int common = 0, neighbours = 0;
        for (var i = head[from]; i >= 0; i = next[i])
        {
            int b = corners[After(i)], c = corners[After(After(i))];
            if (b == to || c == to)
            {
                common++;
                continue;
            }
            var (at, one, other) = (Place(from), Place(b), Place(c));
            var before = Vector3.Cross(one - at, other - at);
            var after = Vector3.Cross(one - Place(to), other - Place(to));
            if (Vector3.Dot(before, after) <= leastCosine * before.Length() * after.Length()) return false;
        }
        if (common != 2) return false;

        // If the two places share more neighbours than these two, the surface would be pinched to a fin.
        for (var i = head[from]; i >= 0; i = next[i])
        {
            var other = corners[After(i)];
            if (other != to && IsNext(other, to)) neighbours++;
        }
        return neighbours == 2;
    }

    bool IsNext(int one, int other)
    {
        for (var i = head[one]; i >= 0; i = next[i])
            if (Has(i - i % 3, other)) return true;
        return false;
    }

    /// <summary>Whether the same bones move both places in nearly the same way.</summary>
    bool MovesAlike(int one, int other)
    {
        if (mesh.Weights.Length == 0) return true;
        var (a, b) = (mesh.Weights[firsts[one]], mesh.Weights[firsts[other]]);
        return a.Bone0 == b.Bone0 && MathF.Abs(a.Weight0 - b.Weight0) < 0.25f;
    }

    int[][] Left()
    {
        var left = Array.ConvertAll(mesh.SubMeshes, static _ => new List<int>());
        for (var i = 0; i < corners.Length; i++)
            if (corners[i] >= 0) left[slotOf[i / 3]].Add(vertices[i]);
        return Array.ConvertAll(left, static part => part.ToArray());
    }

    Vector3 Place(int place) => mesh.Positions[firsts[place]];

    bool Has(int triangle, int place) => corners[triangle] == place || corners[triangle + 1] == place || corners[triangle + 2] == place;

    static int After(int corner) => corner % 3 == 2 ? corner - 2 : corner + 1;
}

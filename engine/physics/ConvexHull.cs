/*
 * Grows the hull of a mesh from a tetrahedron. Of looks in the cache and otherwise calls Make,
 * which picks four corners, hands them to Add and then calls Grow for one more corner at a time,
 * until no point is listed outside or the limit is reached. Between these calls a point that still
 * lies outside is listed at one face, so Grow finds its next corner from those lists alone. Finish
 * has to come last: it fills Vertices and Triangles, which are empty until then, and drops the
 * faces.
 */
using System.Runtime.CompilerServices;

namespace Toybox;

/// <summary>The convex hull of a mesh in its own space: vertices, and triangles wound outwards.</summary>
sealed class ConvexHull
{
    /// <summary>The most vertices of a hull. The farthest ones are taken first, so more would hardly change its shape.</summary>
    const int MostVertices = 64;

    [KeptOnReset("facts about meshes, dropped with them")]
    static readonly ConditionalWeakTable<Mesh, Tuple<int, ConvexHull?>> Known = [];

    readonly List<Face> faces = [];
    readonly Vector3[] points;
    readonly float tolerance;

    ConvexHull(Vector3[] points, float tolerance)
    {
        this.points = points;
        this.tolerance = tolerance;
    }

    public Vector3[] Vertices { get; private set; } = [];
    public (int A, int B, int C)[] Triangles { get; private set; } = [];

    /// <summary>The hull of a mesh, or null when its vertices lie on one line. A flat mesh gets a centimetre of thickness.</summary>
    public static ConvexHull? Of(Mesh mesh)
    {
        // The version makes a changed mesh get a new hull. A null result is stored too, so a mesh
        // without a hull is not tried again.
        if (Known.TryGetValue(mesh, out var known) && known.Item1 == mesh.Version) return known.Item2;
        var hull = Make(mesh.Positions.Distinct().ToArray());
        Known.AddOrUpdate(mesh, Tuple.Create(mesh.Version, hull));
        return hull;
    }

    public static bool IsKnown(Mesh mesh) => Known.TryGetValue(mesh, out var known) && known.Item1 == mesh.Version;

    static ConvexHull? Make(Vector3[] points)
    {
        if (points.Length < 3) return null;
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var point in points) (least, most) = (Vector3.Min(least, point), Vector3.Max(most, point));
        var tolerance = Vector3.Distance(least, most) * 1e-5f;

        // The first four vertices lie as far apart as possible.
        var a = Farthest(points, point => -Vector3.DistanceSquared(point, most));
        var b = Farthest(points, point => Vector3.DistanceSquared(point, points[a]));
        var line = Vector3.Normalize(points[b] - points[a]);
        var c = Farthest(points, point => Vector3.Cross(point - points[a], line).LengthSquared());
        var across = Vector3.Cross(points[b] - points[a], points[c] - points[a]);
        // The cross product's length is the distance from a to b times the height of c over that
        // line, so this compares the height with the tolerance. The negated form also rejects NaN.
        if (!(across.Length() > tolerance * Vector3.Distance(points[a], points[b]))) return null;
        var normal = Vector3.Normalize(across);
        var d = Farthest(points, point => MathF.Abs(Vector3.Dot(point - points[a], normal)));
        if (MathF.Abs(Vector3.Dot(points[d] - points[a], normal)) <= tolerance)
            return Make([.. points.Select(point => point + normal * 0.005f), .. points.Select(point => point - normal * 0.005f)]);

        var hull = new ConvexHull(points, tolerance);
        // The first face must look away from d. Swapping b and c turns it, and the four triangles
        // below then all wind outwards.
        if (Vector3.Dot(points[d] - points[a], normal) > 0) (b, c) = (c, b);
        var all = Enumerable.Range(0, points.Length).ToList();
        hull.Add([(a, b, c), (a, d, b), (b, d, c), (c, d, a)], all);
        for (var corners = 4; corners < MostVertices && hull.Grow(); corners++) { }
        hull.Finish();
        return hull;
    }

    static int Farthest(Vector3[] points, Func<Vector3, float> measure)
    {
        var best = 0;
        for (var i = 1; i < points.Length; i++)
            if (measure(points[i]) > measure(points[best])) best = i;
        return best;
    }

    /// <summary>Adds the point that lies farthest outside; false when all are inside.</summary>
    bool Grow()
    {
        Face? from = null;
        foreach (var face in faces)
            if (face.Outside.Count > 0 && (from is null || face.Farthest > from.Farthest)) from = face;
        if (from is null) return false;

        var corner = from.Outside.MaxBy(index => from.Height(points[index]));
        var edges = new HashSet<(int, int)>();
        var unassigned = new List<int>();
        for (var i = faces.Count - 1; i >= 0; i--)
        {
            var face = faces[i];
            // Faces that the new corner can see go. The chosen face goes in any case, or its list
            // would offer the same corner again.
            if (face.Height(points[corner]) <= tolerance && !ReferenceEquals(face, from)) continue;
            // An edge between two removed faces comes up once in each direction and cancels out.
            // What remains is the rim of the hole, still in the direction of the removed faces, so
            // the new triangles wind outwards too.
            foreach (var (start, end) in new[] { (face.A, face.B), (face.B, face.C), (face.C, face.A) })
                if (!edges.Remove((end, start))) edges.Add((start, end));
            unassigned.AddRange(face.Outside);
            faces.RemoveAt(i);
        }
        unassigned.Remove(corner);
        Add(edges.Select(edge => (edge.Item1, edge.Item2, corner)), unassigned);
        return true;
    }

    void Add(IEnumerable<(int A, int B, int C)> triangles, List<int> unassigned)
    {
        var first = faces.Count;
        foreach (var (a, b, c) in triangles) faces.Add(new Face(a, b, c, points));
        foreach (var index in unassigned)
        {
            // Only the new faces are tested, and the first that has the point outside takes it. A
            // point outside none of them is inside the hull and is dropped for good.
            for (var i = first; i < faces.Count; i++)
            {
                var height = faces[i].Height(points[index]);
                if (height <= tolerance) continue;
                faces[i].Outside.Add(index);
                faces[i].Farthest = Math.Max(faces[i].Farthest, height);
                break;
            }
        }
    }

    void Finish()
    {
        var numbers = new Dictionary<int, int>();
        // Number gives out new indices as it meets the corners, so this has to run before Vertices
        // is sized. Points on no face get no number.
        Triangles = faces.ConvertAll(face => (Number(face.A), Number(face.B), Number(face.C))).ToArray();
        Vertices = new Vector3[numbers.Count];
        foreach (var (index, number) in numbers) Vertices[number] = points[index];
        faces.Clear();

        int Number(int index)
        {
            if (!numbers.TryGetValue(index, out var number)) numbers.Add(index, number = numbers.Count);
            return number;
        }
    }

    sealed class Face(int a, int b, int c, Vector3[] points)
    {
        public readonly int A = a, B = b, C = c;
        public readonly List<int> Outside = [];
        public float Farthest;

        readonly Vector3 normal = Maths.Direction(Vector3.Cross(points[b] - points[a], points[c] - points[a]));
        readonly Vector3 place = points[a];

        /// <summary>
        /// The signed distance from the face's plane: positive outside, negative inside.
        /// </summary>
        public float Height(Vector3 point) => Vector3.Dot(point - place, normal);
    }
}

/*
 * Gives the solver its shapes: each form answers with its farthest point in a direction, its
 * bounding box or the hit of a ray, and leads back to its collider, which is how ContactPairs
 * knows what a shape belongs to. Convex forms keep their geometry relative to Centre, so a shifted
 * centre of mass changes Centre alone. Box, sphere and capsule get their measures and mass
 * properties from Set, which has to run before they are used; a hull gets them in its constructor.
 * Triangles read their corners from the shared mesh instead.
 */
using System.Runtime.InteropServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>A shape in the solver that knows its collider.</summary>
interface IForm
{
    Collider Collider { get; }
}

/// <summary>A convex shape in the space of its body, with the scale applied, so that the solver need not transform it.</summary>
abstract class ConvexForm(Collider collider) : RigidBodyShape, IForm
{
    public Collider Collider { get; } = collider;

    /// <summary>The centre, relative to the body's centre of mass.</summary>
    public Vector3 Centre { get; protected set; }

    /// <summary>Moves the shape when the centre of mass has moved.</summary>
    public void Shift(Vector3 way) => Centre += way;

    /// <summary>The shape's part in the mass properties of its body.</summary>
    public MassProperties MassProperties => CentredMassProperties.Moved(Centre);

    /// <summary>The same, with the shape's centre as the origin.</summary>
    protected MassProperties CentredMassProperties { get; set; }

    /// <summary>
    /// A point inside the shape; for a hull it is the centre of mass, which lies within any convex
    /// solid.
    /// </summary>
    public override void GetCenter(out JVector point) => point = Centre;

    /// <summary>Skips rays that start inside the shape.</summary>
    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda) =>
        NarrowPhase.RayCast(this, origin, direction, out lambda, out normal) && lambda > 0;
}

/// <summary>A box given by its half edges; uneven scale may have slanted it.</summary>
sealed class BoxForm(Collider collider) : ConvexForm(collider)
{
    /// <summary>
    /// The half edges, and the vectors that Set derives from them: alongX is perpendicular to y and
    /// z, and its dot product with x is 1, even when the box is slanted.
    /// </summary>
    Vector3 x, y, z, alongX, alongY, alongZ;

    public (Vector3 X, Vector3 Y, Vector3 Z) Halves => (x, y, z);

    /// <summary>
    /// The half edges must span a volume, because the derived vectors are divided by it. With x =
    /// (2, 0, 0) and unit y and z the volume is 2 and alongX is (0.5, 0, 0), so a point at 2 on
    /// that axis has the coordinate 1.
    /// </summary>
    public void Set(Vector3 centre, Vector3 halfX, Vector3 halfY, Vector3 halfZ)
    {
        Centre = centre;
        x = halfX;
        y = halfY;
        z = halfZ;
        // The dot product of a point with each of these is its coordinate along that edge, from -1 to 1 inside.
        var volume = Vector3.Dot(x, Vector3.Cross(y, z));
        alongX = Vector3.Cross(y, z) / volume;
        alongY = Vector3.Cross(z, x) / volume;
        alongZ = Vector3.Cross(x, y) / volume;
        // The signed volume was needed above, where it keeps the coordinates right for mirrored
        // edges. The mass needs the positive one, and 8 times as much because the edges are
        // halves.
        volume = 8 * MathF.Abs(volume);
        // The squared length of each scaled edge is the integral of the squared distance along it:
        // for half edges of 1 the volume is 8 and the square is 8 / 3.
        var root = MathF.Sqrt(volume / 3);
        CentredMassProperties = MassProperties.Of(volume, x * root, y * root, z * root);
    }

    /// <summary>Whether a box along the world's axes lies wholly inside this one.</summary>
    public bool Holds(in JBoundingBox box, in JVector position, in JQuaternion orientation)
    {
        var toOwn = Quaternion.Conjugate(orientation);
        var middle = Vector3.Transform((Vector3)(box.Min + box.Max) / 2 - position, toOwn) - Centre;
        var half = (Vector3)(box.Max - box.Min) / 2;
        Vector3 right = Vector3.Transform(new(half.X, 0, 0), toOwn), up = Vector3.Transform(new(0, half.Y, 0), toOwn), ahead = Vector3.Transform(new(0, 0, half.Z), toOwn);
        return Within(alongX) && Within(alongY) && Within(alongZ);

        // The sum is the largest coordinate that any corner of the other box reaches along this
        // edge. A middle at 0.5 with half edges adding 0.3 reaches 0.8 and fits; with 0.6 it
        // reaches 1.1 and does not.
        bool Within(Vector3 along) => MathF.Abs(Vector3.Dot(along, middle)) + MathF.Abs(Vector3.Dot(along, right))
            + MathF.Abs(Vector3.Dot(along, up)) + MathF.Abs(Vector3.Dot(along, ahead)) <= 1;
    }

    /// <summary>The outward normal of the face that looks most towards a direction.</summary>
    public Vector3 FaceTowards(Vector3 direction)
    {
        var best = Vector3.Zero;
        var most = float.MinValue;
        // These vectors are perpendicular to the faces, which the edges of a slanted box are not.
        Try(Vector3.Normalize(alongX));
        Try(Vector3.Normalize(alongY));
        Try(Vector3.Normalize(alongZ));
        return best;

        void Try(Vector3 side)
        {
            var facing = Vector3.Dot(side, direction);
            // One test covers two opposite faces: a negative dot product means that the far one
            // looks towards the direction, so the normal is turned round.
            if (MathF.Abs(facing) > most) (most, best) = (MathF.Abs(facing), facing < 0 ? -side : side);
        }
    }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 towards = direction;
        // The farthest corner: each half edge is added or subtracted on its own, whichever goes
        // further in the direction, whose length does not matter.
        result = Centre
            + (Vector3.Dot(towards, x) >= 0 ? x : -x)
            + (Vector3.Dot(towards, y) >= 0 ? y : -y)
            + (Vector3.Dot(towards, z) >= 0 ? z : -z);
    }

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        var turn = orientation.FromSolver();
        // Each turned half edge adds its absolute reach along every world axis. A cube with half
        // edges of 1, turned by 45 degrees about Y, reaches 0.71 + 0.71 = 1.41 along X.
        var extents = Vector3.Abs(Vector3.Transform(x, turn))
            + Vector3.Abs(Vector3.Transform(y, turn))
            + Vector3.Abs(Vector3.Transform(z, turn));
        var middle = (Vector3)position + Vector3.Transform(Centre, turn);
        box = new JBoundingBox(middle - extents, middle + extents);
    }

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var from = (Vector3)origin - Centre;
        Vector3 way = direction;
        float enter = 0, leave = float.MaxValue;
        var side = Vector3.Zero;
        normal = JVector.Zero;
        lambda = 0;
        // The ray is cut by three pairs of parallel faces in turn and hits if some of it is left.
        // As enter starts at 0, it stays there when the ray starts inside, and that is no hit.
        if (!Cut(alongX) || !Cut(alongY) || !Cut(alongZ) || enter <= 0) return false;
        normal = Vector3.Normalize(side);
        lambda = enter;
        return true;

        bool Cut(Vector3 along)
        {
            var start = Vector3.Dot(from, along);
            var speed = Vector3.Dot(way, along);
            // A ray parallel to these two faces never crosses them: it either runs between them
            // all the way or misses the box.
            if (speed == 0) return MathF.Abs(start) <= 1;
            // The faces lie at -1 and 1. With start -3 and speed 2 the ray enters at (-1 + 3) / 2
            // = 1 and leaves at (1 + 3) / 2 = 2.
            var first = (-MathF.Sign(speed) - start) / speed;
            var last = (MathF.Sign(speed) - start) / speed;
            // The latest entry counts, and its face gives the normal, which points against the
            // ray.
            if (first > enter) (enter, side) = (first, along * -MathF.Sign(speed));
            leave = Math.Min(leave, last);
            return enter <= leave;
        }
    }
}

sealed class SphereForm(Collider collider) : ConvexForm(collider)
{
    public float Radius { get; private set; }

    public void Set(Vector3 centre, float radius)
    {
        Centre = centre;
        Radius = radius;
        var volume = 4 / 3f * MathF.PI * radius * radius * radius;
        // Squared, this is volume * radius² / 5, the integral of the squared distance along any
        // axis through the middle of a ball.
        var spread = radius * MathF.Sqrt(volume / 5);
        CentredMassProperties = MassProperties.Of(volume, new Vector3(spread, 0, 0), new Vector3(0, spread, 0), new Vector3(0, 0, spread));
    }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 towards = direction;
        // The direction may have any length but zero, as it is divided by its length.
        result = Centre + towards * (Radius / towards.Length());
    }

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        var middle = (Vector3)position + Vector3.Transform(Centre, orientation.FromSolver());
        var extents = new Vector3(Radius);
        box = new JBoundingBox(middle - extents, middle + extents);
    }

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var from = (Vector3)origin - Centre;
        Vector3 way = direction;
        normal = JVector.Zero;
        lambda = 0;
        var a = way.LengthSquared();
        var b = Vector3.Dot(from, way);
        var c = from.LengthSquared() - Radius * Radius;
        // No hit when the ray starts inside or on the sphere, or does not come nearer. A zero
        // direction gives b = 0 and ends here too, before the division by a.
        if (c <= 0 || b >= 0) return false;
        var root = b * b - a * c;
        if (root < 0) return false;
        // The smaller root is the entry. From 3 in front of a unit sphere with direction length 1:
        // a = 1, b = -3, c = 8, root = 1, so lambda = 3 - 1 = 2.
        lambda = (-b - MathF.Sqrt(root)) / a;
        normal = (from + way * lambda) / Radius;
        return true;
    }
}

/// <summary>A capsule: all points within a radius of a line.</summary>
sealed class CapsuleForm(Collider collider) : ConvexForm(collider)
{
    /// <summary>
    /// Reaches from the centre to one end of the line; the caps add the radius beyond it. A zero
    /// vector makes the capsule a ball.
    /// </summary>
    Vector3 half;
    float radius;

    public (Vector3 Half, float Radius) Measures => (half, radius);

    public void Set(Vector3 centre, Vector3 halfLine, float lineRadius)
    {
        Centre = centre;
        half = halfLine;
        radius = lineRadius;

        var length = half.Length();
        var along = length > 0 ? half / length : Vector3.UnitY;
        // Any perpendicular will do, as a capsule is round. The second axis is taken when the line
        // runs close to X, where the cross product would nearly vanish.
        var across = Vector3.Normalize(Vector3.Cross(along, MathF.Abs(along.X) < 0.7f ? Vector3.UnitX : Vector3.UnitY));
        var tube = MathF.PI * radius * radius * length * 2;
        var caps = 4 / 3f * MathF.PI * radius * radius * radius;
        var spreadAcross = MathF.Sqrt((tube / 4 + caps / 5) * radius * radius);
        // The caps sit at the ends of the line, hence the terms with length. With length 0 the
        // tube vanishes, and both spreads become that of a ball, the root of caps * radius² / 5.
        var spreadAlong = MathF.Sqrt(tube * length * length / 3 + caps * (length * length + 0.75f * length * radius + radius * radius / 5));
        CentredMassProperties = MassProperties.Of(tube + caps, along * spreadAlong, across * spreadAcross, Vector3.Cross(along, across) * spreadAcross);
    }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 towards = direction;
        result = Centre + (Vector3.Dot(towards, half) >= 0 ? half : -half) + towards * (radius / towards.Length());
    }

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        var turn = orientation.FromSolver();
        var extents = Vector3.Abs(Vector3.Transform(half, turn)) + new Vector3(radius);
        var middle = (Vector3)position + Vector3.Transform(Centre, turn);
        box = new JBoundingBox(middle - extents, middle + extents);
    }
}

sealed class HullForm : ConvexForm
{
    readonly VertexSupportMap corners;

    /// <summary>The planes of the triangles, with outward normals and distances from the centre.</summary>
    readonly Plane[] sides;

    /// <summary>The edges between faces that are not in one plane, for debug drawing.</summary>
    public readonly (Vector3 From, Vector3 To)[] Edges;

    /// <summary>
    /// Place takes the hull from the mesh's space to the body's. The corners end up relative to the
    /// hull's own centre of mass, and Centre holds where that lies from the body's.
    /// </summary>
    public HullForm(Collider collider, ConvexHull hull, in Matrix4x4 place, Vector3 centreOfMass) : base(collider)
    {
        var points = new Vector3[hull.Vertices.Length];
        for (var i = 0; i < points.Length; i++) points[i] = Vector3.Transform(hull.Vertices[i], place);

        // Summed up from the tetrahedra between the first vertex and each triangle.
        var total = new MassProperties();
        var mirrored = place.GetDeterminant() < 0;
        foreach (var (a, b, c) in hull.Triangles)
        {
            // A mirroring matrix turns the winding round, which would make the volumes negative;
            // swapping two corners turns it back.
            var (second, third) = mirrored ? (c, b) : (b, c);
            total.Add(MassProperties.OfTetrahedron(points[a] - points[0], points[second] - points[0], points[third] - points[0]));
        }
        var middle = total.Centre;
        CentredMassProperties = total.Moved(-middle);
        Centre = points[0] + middle - centreOfMass;
        // Runs backwards because each step reads the first point, which therefore has to change
        // last.
        for (var i = points.Length - 1; i >= 0; i--) points[i] -= points[0] + middle;

        corners = new VertexSupportMap(MemoryMarshal.Cast<Vector3, JVector>(points));
        sides = new Plane[hull.Triangles.Length];
        var edges = new Dictionary<(int, int), Vector3>();
        var drawn = new List<(Vector3, Vector3)>();
        for (var i = 0; i < sides.Length; i++)
        {
            var (a, b, c) = hull.Triangles[i];
            var normal = Maths.Direction(Vector3.Cross(points[b] - points[a], points[c] - points[a]));
            var distance = Vector3.Dot(normal, points[a]);
            // The centre lies inside, so an outward normal has a positive distance; a mirrored
            // hull gives negative ones, and both are turned. D is the distance along the normal,
            // so points on the plane have Dot(Normal, point) = D, not -D.
            sides[i] = distance < 0 ? new Plane(-normal, -distance) : new Plane(normal, distance);
            foreach (var (from, to) in new[] { (a, b), (b, c), (c, a) })
            {
                // Two neighbouring triangles run along their common edge in opposite directions.
                // The first stores its normal, the second finds it, and the edge is drawn if the
                // faces differ by more than about 2.6 degrees.
                if (!edges.Remove((to, from), out var other)) edges.Add((from, to), normal);
                else if (Vector3.Dot(other, normal) < 0.999f) drawn.Add((points[from], points[to]));
            }
        }
        Edges = [.. drawn];
    }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        corners.SupportMap(direction, out var corner);
        result = (Vector3)corner + Centre;
    }

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var from = (Vector3)origin - Centre;
        Vector3 way = direction;
        float enter = 0, leave = float.MaxValue;
        normal = JVector.Zero;
        lambda = 0;
        foreach (var side in sides)
        {
            // Positive outside this plane. A ray going inwards enters at -height / speed: height 2
            // and speed -1 give 2. The ray is inside the hull from the latest entry to the
            // earliest exit.
            var height = Vector3.Dot(side.Normal, from) - side.D;
            var speed = Vector3.Dot(side.Normal, way);
            if (speed == 0 && height > 0) return false;
            if (speed < 0 && -height / speed > enter) (enter, normal) = (-height / speed, side.Normal);
            if (speed > 0) leave = Math.Min(leave, -height / speed);
        }
        lambda = enter;
        // A start inside leaves enter at 0 and is no hit. The normal and lambda may be set even
        // when the result is false.
        return enter > 0 && enter <= leave;
    }

    /// <summary>Of the faces on which a point lies, the outward normal of the one that looks most towards a direction.</summary>
    public Vector3 FaceTowards(Vector3 direction, Vector3 point)
    {
        var best = Vector3.Zero;
        var most = 0f;
        foreach (var side in sides)
        {
            var facing = Vector3.Dot(side.Normal, direction);
            // The point is in the body's space and may lie up to 0.005 below the face. If no such
            // face looks towards the direction, the result is zero.
            if (facing > most && Vector3.Dot(side.Normal, point - Centre) > side.D - 0.005f) (most, best) = (facing, side.Normal);
        }
        return best;
    }
}

/// <summary>A triangle of a mesh, solid from its front.</summary>
sealed class TriangleForm(Collider collider, TriangleMesh mesh, int index) : TriangleShape(mesh, index), IForm
{
    public Collider Collider { get; } = collider;

    /// <summary>Counts hits on the edges too, so that no ray slips between two triangles.</summary>
    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        ref readonly var triangle = ref Mesh.Indices[Index];
        Vector3 a = Mesh.Vertices[triangle.IndexA], b = Mesh.Vertices[triangle.IndexB], c = Mesh.Vertices[triangle.IndexC];
        Vector3 way = direction, outward = triangle.Normal;
        normal = triangle.Normal;
        lambda = 0;
        // How fast the ray nears the front. Rays along the plane or from behind are no hit, which
        // also keeps the division below from dividing by zero.
        var approach = -Vector3.Dot(way, outward);
        if (approach <= 0) return false;
        // Height over the plane divided by that speed: 3 above with a speed of 2 gives 1.5. A
        // start behind the plane gives a negative value.
        lambda = Vector3.Dot((Vector3)origin - a, outward) / approach;
        if (lambda < 0) return false;
        var point = (Vector3)origin + way * lambda;
        return Inside(a, b) && Inside(b, c) && Inside(c, a);

        bool Inside(Vector3 from, Vector3 to)
        {
            var edge = to - from;
            // The product is the edge's length times the distance from the edge, so scaling the
            // limit by the length allows the same distance of 1e-5 outside for long and short
            // edges.
            return Vector3.Dot(Vector3.Cross(edge, point - from), outward) >= -1e-5f * edge.Length();
        }
    }
}

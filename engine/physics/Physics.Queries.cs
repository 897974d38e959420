using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>
/// Raycasts and other queries. They see at once what code has made, moved or switched, and write into the caller's buffer.
/// </summary>
/// <remarks>
/// The solver's tree finds the same colliders in another order in each process. Results are sorted, or a run would not repeat: code that picks
/// one of them by dice would pick another.
/// </remarks>
public static partial class Physics
{
    /// <summary>All layers but <see cref="UnseenLayer"/>.</summary>
    public const int SeenLayers = ~(1 << UnseenLayer);

    // Cleared after each query, or they would keep an unloaded stage in memory.
    static readonly List<RayHit> Hits = [];
    static readonly List<IDynamicTreeProxy> Near = [];

    static int askedLayers;
    static bool askedTriggers;
    static Vector3 from, way;

    /// <summary>Raycast: finds the nearest hit. Colliders in which the ray starts are skipped.</summary>
    public static bool Ray(
        Vector3 origin, Vector3 direction, out RayHit hit,
        float length = float.PositiveInfinity, int layers = SeenLayers, bool triggers = false)
    {
        hit = default;
        if (!BeginQuery(origin, direction, length, layers, triggers)) return false;
        var tree = Simulation.World.DynamicTree;
        if (!tree.RayCast(origin, way, LimitLength(length), Wanted, null, out var proxy, out var normal, out var distance)) return false;
        hit = HitOf(((IForm)proxy!).Collider, origin + way * distance, normal, distance);
        return true;
    }

    /// <summary>Finds the nearest hit between two points.</summary>
    public static bool Line(Vector3 start, Vector3 end, out RayHit hit, int layers = SeenLayers, bool triggers = false) =>
        Ray(start, end - start, out hit, Vector3.Distance(start, end), layers, triggers);

    /// <summary>Finds all colliders along a ray, nearest first, each once. Gives their number; a full buffer keeps the nearest.</summary>
    public static int RayAll(
        Vector3 origin, Vector3 direction, Span<RayHit> into,
        float length = float.PositiveInfinity, int layers = SeenLayers, bool triggers = false)
    {
        CollectRay(origin, direction, length, layers, triggers);
        return CopyHits(into);
    }

    /// <summary>Finds all colliders along a ray, nearest first, each once, however many there are. The list is cleared first.</summary>
    public static int RayAll(
        Vector3 origin, Vector3 direction, List<RayHit> into,
        float length = float.PositiveInfinity, int layers = SeenLayers, bool triggers = false)
    {
        CollectRay(origin, direction, length, layers, triggers);
        return CopyHits(into);
    }

    /// <summary>Finds all colliders that a moving sphere meets, nearest first; those in which it starts have the distance 0.</summary>
    public static int SphereCast(
        Vector3 origin, float radius, Vector3 direction, Span<RayHit> into,
        float length = float.PositiveInfinity, int layers = SeenLayers, bool triggers = false)
    {
        CollectSphere(origin, radius, direction, length, layers, triggers);
        return CopyHits(into);
    }

    /// <summary>Finds all colliders that a moving sphere meets, however many there are. The list is cleared first.</summary>
    public static int SphereCast(
        Vector3 origin, float radius, Vector3 direction, List<RayHit> into,
        float length = float.PositiveInfinity, int layers = SeenLayers, bool triggers = false)
    {
        CollectSphere(origin, radius, direction, length, layers, triggers);
        return CopyHits(into);
    }

    /// <summary>Finds the colliders that overlap a rotated box, each once, the oldest first. Gives their number.</summary>
    /// <remarks>A full buffer lacks any of them, and not the same in each run: give it room for all.</remarks>
    public static int OverlapBox(
        Vector3 centre, Vector3 halfSize, Quaternion rotation, Span<Collider> into, int layers = SeenLayers, bool triggers = false)
    {
        if (!Maths.IsFinite(centre) || !Maths.IsFinite(halfSize) || !Maths.IsFinite(rotation)) return 0;
        var box = SupportPrimitives.CreateBox(Vector3.Max(Vector3.Abs(halfSize), new Vector3(1e-4f)));
        return Overlap(box, centre, Quaternion.Normalize(rotation), into, layers, triggers);
    }

    /// <summary>Finds the colliders that overlap a sphere, each once, the oldest first. Gives their number.</summary>
    /// <remarks><inheritdoc cref="OverlapBox" path="/remarks"/></remarks>
    public static int OverlapSphere(Vector3 centre, float radius, Span<Collider> into, int layers = SeenLayers, bool triggers = false)
    {
        if (!Maths.IsFinite(centre) || !float.IsFinite(radius)) return 0;
        return Overlap(SupportPrimitives.CreateSphere(Math.Max(radius, 1e-4f)), centre, Quaternion.Identity, into, layers, triggers);
    }

    /// <summary>
    /// Whether two colliders overlap; then also how deep, and the direction in which the first one must move to come free.
    /// </summary>
    public static bool Overlap(Collider a, Collider b, out Vector3 way, out float depth)
    {
        way = Vector3.Zero;
        depth = 0;
        Simulation.ApplyChanges();
        if (a == null || b == null || a.Rigid is not { } first || b.Rigid is not { } second) return false;
        foreach (var formA in a.Forms)
        {
            foreach (var formB in b.Forms)
            {
                if (!NarrowPhase.MprEpa(formA, formB, first.Orientation, second.Orientation, first.Position, second.Position,
                    out _, out _, out var normal, out var found, 0.001f) || found <= depth) continue;
                depth = found;
                way = -(Vector3)normal;
            }
        }
        return depth > 0;
    }

    /// <summary>The point of a collider nearest to another point; that point itself when it lies inside a convex one.</summary>
    internal static Vector3 NearestOn(Collider collider, Vector3 point)
    {
        Simulation.ApplyChanges();
        var (nearest, distance) = (collider.Transform.Position, float.PositiveInfinity);
        foreach (var form in collider.Forms) Nearer(form, point, ref nearest, ref distance);
        return nearest;
    }

    /// <summary>The point of a body's solid colliders nearest to another point; the centre of mass when there are none.</summary>
    internal static Vector3 NearestOn(Body body, Vector3 point)
    {
        var (nearest, distance) = (body.WorldCentreOfMass, float.PositiveInfinity);
        if (body.Rigid is null) return nearest;
        foreach (var form in body.Rigid.Shapes)
            if (!((IForm)form).Collider.Trigger) Nearer(form, point, ref nearest, ref distance);
        return nearest;
    }

    static void Nearer(RigidBodyShape form, Vector3 point, ref Vector3 nearest, ref float distance)
    {
        if (form.RigidBody is null) return;
        var box = form.WorldBoundingBox;
        if (Vector3.Distance(point, Vector3.Clamp(point, box.Min, box.Max)) >= distance) return;
        if (!form.Distance(SupportPrimitives.CreatePoint(), JQuaternion.Identity, point, out _, out var found, out _, out var gap)) (nearest, distance) = (point, 0);
        else if (gap < distance) (nearest, distance) = (found, gap);
    }

    static int Overlap<T>(in T support, Vector3 centre, Quaternion rotation, Span<Collider> into, int layers, bool triggers)
        where T : ISupportMappable
    {
        if (!BeginQuery(centre, Vector3.UnitY, 0, layers, triggers)) return 0;
        var turn = rotation.ToSolver();
        ShapeHelper.CalculateBoundingBox(support, turn, centre, out var bounds);
        Simulation.World.DynamicTree.Query(Near, bounds);
        var count = 0;
        foreach (var proxy in Near)
        {
            if (count == into.Length) break;
            if (!Wanted(proxy) || proxy is not RigidBodyShape shape) continue;
            var collider = ((IForm)proxy).Collider;
            // All triangles of a mesh count as one hit.
            if (shape is TriangleForm && into[..count].Contains(collider)) continue;
            var rigid = shape.RigidBody!;
            if (NarrowPhase.Overlap(support, shape, turn, rigid.Orientation, centre, rigid.Position)) into[count++] = collider;
        }
        Near.Clear();
        into[..count].Sort(static (a, b) => a.Id.CompareTo(b.Id));
        return count;
    }

    static bool BeginQuery(Vector3 origin, Vector3 direction, float length, int layers, bool triggers)
    {
        if (!Maths.IsFinite(origin) || !Maths.IsFinite(direction) || !(length >= 0)) return false;
        Simulation.ApplyChanges();
        from = origin;
        way = Maths.Direction(direction);
        askedLayers = layers;
        askedTriggers = triggers;
        return way != Vector3.Zero && Simulation.Running;
    }

    // Casts become inaccurate over long distances; nothing is simulated further out than this.
    static float LimitLength(float length) => Math.Min(length, 200_000);

    static bool Wanted(IDynamicTreeProxy? proxy) =>
        proxy is IForm { Collider: var collider }
        && (askedLayers >> collider.GameObject.Layer & 1) != 0
        && (askedTriggers || !collider.Trigger);

    static void CollectRay(Vector3 origin, Vector3 direction, float length, int layers, bool triggers)
    {
        if (!BeginQuery(origin, direction, length, layers, triggers)) return;
        Simulation.World.DynamicTree.RayCast(origin, way, LimitLength(length), Wanted, static hit =>
        {
            Add(((IForm)hit.Entity!).Collider, from + way * hit.Lambda, hit.Normal, hit.Lambda);
            return false;
        }, out _, out _, out _);
    }

    static void CollectSphere(Vector3 origin, float radius, Vector3 direction, float length, int layers, bool triggers)
    {
        if (!float.IsFinite(radius) || !BeginQuery(origin, direction, length, layers, triggers)) return;
        Simulation.World.DynamicTree.SweepCastSphere(Math.Max(radius, 1e-4f), origin, way, LimitLength(length), Wanted, static hit =>
        {
            var started = hit.Lambda <= 0;
            Add(((IForm)hit.Entity!).Collider, started ? from : hit.PointB, started ? -way : -(Vector3)hit.Normal, hit.Lambda);
            return false;
        }, out _, out _, out _, out _, out _);
    }

    /// <summary>Keeps the nearest hit of each collider.</summary>
    static void Add(Collider collider, Vector3 point, Vector3 normal, float distance)
    {
        var hit = HitOf(collider, point, normal, distance);
        for (var i = 0; i < Hits.Count; i++)
        {
            if (!ReferenceEquals(Hits[i].Collider, collider)) continue;
            if (distance < Hits[i].Distance) Hits[i] = hit;
            return;
        }
        Hits.Add(hit);
    }

    static RayHit HitOf(Collider collider, Vector3 point, Vector3 normal, float distance) =>
        new(point, normal, distance, collider, collider.Host);

    // Of equally near colliders the oldest comes first.
    static int NearestFirst(RayHit a, RayHit b)
    {
        var order = a.Distance.CompareTo(b.Distance);
        return order != 0 ? order : a.Collider.Id.CompareTo(b.Collider.Id);
    }

    static int CopyHits(Span<RayHit> into)
    {
        Hits.Sort(NearestFirst);
        var count = Math.Min(Hits.Count, into.Length);
        for (var i = 0; i < count; i++) into[i] = Hits[i];
        Hits.Clear();
        return count;
    }

    static int CopyHits(List<RayHit> into)
    {
        Hits.Sort(NearestFirst);
        into.Clear();
        into.AddRange(Hits);
        Hits.Clear();
        return into.Count;
    }

    static void ResetQueries()
    {
        Hits.Clear();
        Near.Clear();
        from = way = default;
        askedLayers = 0;
        askedTriggers = false;
    }
}

/*
 * Turns the state of the physics world into debug lines, once for each call of the entry method.
 * Shapes come from the solver's bodies, but their place comes from the drawn pose of the game's
 * transforms, so the lines sit on what is seen. Each shape is reduced to segments in its own
 * space, and one helper moves these into the world with the matrix built for that shape. Joints
 * and contact points follow, and are drawn straight in world space. Nothing is kept between calls
 * apart from constant colours.
 */
using Jitter2;
using Jitter2.Collision.Shapes;

namespace Toybox;

/// <summary>Draws colliders, joints and contacts as lines, for debugging.</summary>
static class PhysicsLines
{
    /// <summary>
    /// Chords in a ring, whatever its arc: 30 degrees each in a full circle, 15 in a half one.
    /// </summary>
    const int Segments = 12;

    static readonly Colour Fixed = new(0.55f, 0.6f, 0.68f), Kinematic = new(0.75f, 0.45f, 1), Awake = new(1, 0.6f, 0.15f),
        Asleep = new(0.3f, 0.8f, 0.4f), Trigger = new(0.25f, 0.75f, 1), Touch = new(1, 0.2f, 0.3f);

    public static void Draw(World world)
    {
        foreach (var rigid in world.RigidBodies)
        {
            foreach (var shape in rigid.Shapes)
            {
                if (shape is not IForm { Collider: var collider }) continue;
                var at = collider.Host is { } body ? body.Transform : collider.Transform;
                var offset = collider.Host is { } host ? host.CentreOffset : Vector3.Zero;
                // With row vectors the left matrix acts first: the offset is turned along with the
                // body, and the position is added afterwards. An offset of (0, 1, 0) on a body
                // turned 90 degrees about Z ends at (-1, 0, 0) from its position.
                var place = Matrix4x4.CreateTranslation(offset) * Matrix4x4.CreateFromQuaternion(at.DrawnRotation);
                place.Translation += at.DrawnPosition;
                Draw(shape, place, ColourOf(collider));
            }
        }
        foreach (var joint in JointLoads.All)
            if (joint != null && joint.Running) Draw(joint);
        ContactPairs.EachPoint(static (place, way) =>
        {
            DebugDraw.Ray(place, way * 0.25f, Touch);
            DebugDraw.WireBox(place, new Vector3(0.04f), Touch);
        });
    }

    /// <summary>
    /// The order decides: a trigger stays blue on any body, and a kinematic body stays violet even
    /// while asleep.
    /// </summary>
    static Colour ColourOf(Collider collider) =>
        collider.Trigger ? Trigger
        : collider.Host is not { } body ? Fixed
        : body.Kinematic ? Kinematic
        : body.Asleep ? Asleep
        : Awake;

    /// <summary>Draws a joint as lines from the bodies to the anchors: green without load, red just before it breaks.</summary>
    static void Draw(Joint joint)
    {
        // The worse of the two ratios counts: a load of 30 out of 40 and a torque of 10 out of 50
        // give 0.75.
        var strain = Math.Clamp(Math.Max(Part(joint.Load, joint.BreakForce), Part(joint.TorqueLoad, joint.BreakTorque)), 0, 1);
        var colour = Colour.Lerp(new Colour(0.3f, 1, 0.4f), new Colour(1, 0.1f, 0.1f), strain);
        var own = Vector3.Transform(joint.Anchor, joint.Transform.DrawnMatrix);
        var other = joint.Connected;
        // Without a connected body the anchor is used as a point in world space.
        var far = other != null ? Vector3.Transform(joint.ConnectedAnchor, other.Transform.DrawnMatrix) : joint.ConnectedAnchor;
        DebugDraw.Line(joint.Transform.DrawnPosition, own, colour, depthTest: false);
        DebugDraw.Line(own, far, colour, depthTest: false);
        if (other != null) DebugDraw.Line(far, other.Transform.DrawnPosition, colour, depthTest: false);
        DebugDraw.WireBox(own, new Vector3(0.06f), joint.Transform.DrawnRotation, colour, depthTest: false);

        // A limit that is zero, negative, infinite or NaN adds no strain, which also avoids
        // dividing by zero.
        static float Part(float load, float limit) => limit is > 0 and < float.PositiveInfinity ? load / limit : 0;
    }

    /// <summary>
    /// A shape of any other kind draws nothing.
    /// </summary>
    static void Draw(RigidBodyShape shape, in Matrix4x4 place, Colour colour)
    {
        switch (shape)
        {
            case BoxForm box:
                Box(box, place, colour);
                break;
            case SphereForm ball:
                var radius = ball.Radius;
                Ring(ball.Centre, Vector3.UnitX * radius, Vector3.UnitY * radius, place, colour);
                Ring(ball.Centre, Vector3.UnitY * radius, Vector3.UnitZ * radius, place, colour);
                Ring(ball.Centre, Vector3.UnitZ * radius, Vector3.UnitX * radius, place, colour);
                break;
            case CapsuleForm capsule:
                Capsule(capsule, place, colour);
                break;
            case HullForm hull:
                foreach (var (from, to) in hull.Edges) Line(hull.Centre + from, hull.Centre + to, place, colour);
                break;
            case TriangleForm triangle:
                ref readonly var corners = ref triangle.Mesh.Indices[triangle.Index];
                var all = triangle.Mesh.Vertices;
                Vector3 a = all[corners.IndexA], b = all[corners.IndexB], c = all[corners.IndexC];
                Line(a, b, place, colour);
                Line(b, c, place, colour);
                Line(c, a, place, colour);
                break;
        }
    }

    static void Box(BoxForm box, in Matrix4x4 place, Colour colour)
    {
        // The halves are vectors along the box's axes. Each of the four sign pairs gives one edge
        // per axis, twelve in all.
        var (x, y, z) = box.Halves;
        for (var side = -1; side <= 1; side += 2)
        {
            for (var other = -1; other <= 1; other += 2)
            {
                Line(box.Centre + y * side + z * other - x, box.Centre + y * side + z * other + x, place, colour);
                Line(box.Centre + z * side + x * other - y, box.Centre + z * side + x * other + y, place, colour);
                Line(box.Centre + x * side + y * other - z, box.Centre + x * side + y * other + z, place, colour);
            }
        }
    }

    static void Capsule(CapsuleForm capsule, in Matrix4x4 place, Colour colour)
    {
        var (half, radius) = capsule.Measures;
        // A capsule without length has no direction, and normalising zero would give NaN.
        var along = half == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(half);
        // The helper axis must not be parallel to the capsule, or the cross product would vanish;
        // so a capsule along X uses Y.
        var side = Vector3.Normalize(Vector3.Cross(along, MathF.Abs(along.X) < 0.7f ? Vector3.UnitX : Vector3.UnitY)) * radius;
        var front = Vector3.Cross(along, side);
        for (var end = -1; end <= 1; end += 2)
        {
            var middle = capsule.Centre + half * end;
            Ring(middle, side, front, place, colour);
            // Half a turn from one side over the tip to the other; the sign of the end makes the
            // dome bulge outwards.
            Ring(middle, side, along * (radius * end), place, colour, MathF.PI);
            Ring(middle, front, along * (radius * end), place, colour, MathF.PI);
            Line(capsule.Centre - half + side * end, capsule.Centre + half + side * end, place, colour);
            Line(capsule.Centre - half + front * end, capsule.Centre + half + front * end, place, colour);
        }
    }

    /// <summary>
    /// The arc starts at x and passes y after a quarter turn, so the lengths of both vectors set
    /// the radius.
    /// </summary>
    static void Ring(Vector3 centre, Vector3 x, Vector3 y, in Matrix4x4 place, Colour colour, float arc = MathF.Tau)
    {
        var last = centre + x;
        for (var i = 1; i <= Segments; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * arc / Segments);
            var next = centre + x * cosine + y * sine;
            Line(last, next, place, colour);
            last = next;
        }
    }

    static void Line(Vector3 from, Vector3 to, in Matrix4x4 place, Colour colour) =>
        DebugDraw.Line(Vector3.Transform(from, place), Vector3.Transform(to, place), colour);
}

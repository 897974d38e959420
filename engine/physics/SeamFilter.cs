using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>
/// Lets spheres roll smoothly over the seams between tiles and triangles, whose edges would throw them up. Runs on several threads.
/// </summary>
sealed class SeamFilter : INarrowPhaseFilter
{
    /// <summary>The largest difference in height between two surfaces that meet in a seam; more is a step.</summary>
    const float HighestSeam = 0.01f;

    [ThreadStatic] static RigidBodyShape? touched;

    readonly TriangleEdgeCollisionFilter edges = new();

    public bool Filter(
        RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        if (shapeA is SphereForm ballA && Decides(ballA, shapeB, ref pointA, ref pointB, ref normal, -1, out var keep)) return keep;
        if (shapeB is SphereForm ballB && Decides(ballB, shapeA, ref pointB, ref pointA, ref normal, 1, out keep)) return keep;
        return edges.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);
    }

    /// <summary>Decides whether a sphere's contact with static ground stays, where it can, and corrects one that does.</summary>
    static bool Decides(
        SphereForm ball, RigidBodyShape ground, ref JVector onBall, ref JVector onGround, ref JVector normal, float side, out bool keep)
    {
        keep = true;
        if (ground.RigidBody!.MotionType == MotionType.Dynamic || ball.RigidBody!.MotionType != MotionType.Dynamic) return false;
        Vector3 centre = ball.RigidBody.Position + JVector.Transform(ball.Centre, ball.RigidBody.Orientation);
        var outward = (Vector3)normal * side;
        var face = FaceOf(ground, onGround, outward);
        if (Vector3.Dot(face, outward) < 0.7f) return false;

        // The solver's search for the deepest point leaves the normal a little slanted, which acts like a bump at speed.
        if (ground.RayCast(centre, -face, out var hit, out var height) && Vector3.Dot(hit, face) > 0.999f)
        {
            normal = face * side;
            onGround = centre - face * height;
            onBall = centre - face * ball.Radius;
            return true;
        }

        // The sphere touches an edge from beside it. With level ground below the sphere, that edge is a seam.
        var aside = Maths.Direction(outward - face * Vector3.Dot(face, outward)) * 0.001f;
        touched = ground;
        var found = Simulation.World.DynamicTree.RayCast(
            centre + aside, -face, ball.Radius + 0.02f, OtherGround, null, out _, out _, out var below);
        touched = null;
        keep = !found || MathF.Abs(Vector3.Dot(centre - onGround, face) - below) > HighestSeam;
        return !keep;
    }

    static bool OtherGround(IDynamicTreeProxy? proxy) =>
        proxy is RigidBodyShape shape and IForm { Collider.Trigger: false }
        && !ReferenceEquals(shape, touched) && shape.RigidBody!.MotionType != MotionType.Dynamic;

    /// <summary>The outward normal of the face that was touched; zero where the surface is round.</summary>
    static Vector3 FaceOf(RigidBodyShape ground, Vector3 point, Vector3 outward)
    {
        var body = ground.RigidBody!;
        switch (ground)
        {
            case TriangleForm triangle:
                return JVector.Transform(triangle.Mesh.Indices[triangle.Index].Normal, body.Orientation);
            case BoxForm box:
                return JVector.Transform(box.FaceTowards(JVector.ConjugatedTransform(outward, body.Orientation)), body.Orientation);
            case HullForm hull:
                var place = JVector.ConjugatedTransform((JVector)point - body.Position, body.Orientation);
                return JVector.Transform(hull.FaceTowards(JVector.ConjugatedTransform(outward, body.Orientation), place), body.Orientation);
            default:
                return Vector3.Zero;
        }
    }
}

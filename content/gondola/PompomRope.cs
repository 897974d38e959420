/*
 * Builds a hanging rope of physics segments between a kinematic bead and a loose pompom, and
 * returns it as a Chain. Register puts two templates under the paths of the rope system. Hang
 * makes both ends, hands the model from SegmentModel to a RopeInterface and calls BuildRope; only
 * then do the segments exist that it fits with sync routers, a breaking point and the links of the
 * chain. Scissors relies on the order of those segments, since it picks the link to cut by index.
 */
using Skein.StateSync.Routers;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A knotted cord with a pompom at its end, to swing on or to catch in a fall.</summary>
static class PompomRope
{
    const float Health = 26, Strength = 60_000, Width = 0.18f;

    static Stuff Cord => Stuff.Yarn.Dyed(Butter);

    public static void Register()
    {
        BuiltIn.Register(RopeInterface.SEGMENT_PATH, static () => new Template("SegmentRoot", static () =>
        {
            var root = new GameObject("SegmentRoot").Add<SegmentRoot>();
            new GameObject("Segment", root.Transform).Add<Body>();
            return root.GameObject;
        }));
        // A Width of 0.18 gives a factor of about 5.56 across, which cancels the segment's
        // thinness and leaves the knot round with its radius of 0.135.
        BuiltIn.Register(RopeInterface.HANDLE_PATH, static () => new Template("RopeHandle", static () => Piece.Make("RopeHandle", static handle =>
            // The handle takes on the scale of its segment, which is thin, so the knot is scaled back.
            handle.Ball("Knot", default, 0.135f, Cord).Scaled(1 / Width, 1, 1 / Width).Target(false))));
    }

    public static Chain Hang(Stage stage, Vector3 top, float drop)
    {
        var bead = stage.Ball("Bead", top, 0.26f, Stuff.Wood).Kinematic(synced: false);
        bead.Rod("String", default, new(0, 30, 0), 0.05f, Cord).Scenery().Shadowless();
        var pompom = stage.Ball("Pompom", top - Vector3.UnitY * drop, 0.48f, Stuff.Cotton.Dyed(Pink));
        pompom.Show("Tufts", default, Tufts).Merged();
        pompom.Loose(30);
        (pompom.Body.Drag, pompom.Body.SpinDrag) = (0.5f, 2);

        var rope = new GameObject("Rope").Add<RopeInterface>(made =>
        {
            made.RopeStart = bead.Add<RopeAnchor>();
            made.RopeEnd = pompom.Add<RopeAnchor>();
            made.Template = SegmentModel();
            made.SegmentOverlap = 0;
            made.SegmentWidthRatio = Width;
            made.HandlesPerSegment = 1;
        });
        rope.BuildRope();
        // The model is a whole segment standing in the scene, so it has to go, but only once
        // BuildRope has used it.
        rope.Template!.Destroy();

        // The code below reads index CutAt, which is 2, so the rope must have at least three
        // segments.
        var segments = rope.GetAllInChildren<RopeBreak>(inactive: true);
        // If only the ends were synced, a guest would see a climber hang beside the rope.
        foreach (var middle in segments[1..^1]) rope.GameObject.Add<RigidbodySyncRouter>(router => router.TargetChild = middle.GameObject);
        // The chain draws the rope, so the segments' own renderers go.
        foreach (var segment in segments) segment.Get<MeshRenderer>()!.Destroy();
        // Scissors.Cut breaks this component through link 2. The joint that gives way is the one
        // on segment 1.
        segments[Scissors.CutAt].GameObject.Add<RandomBreak>(snip =>
            (snip.ConnectedJoints, snip.ImpulseMagnitude) = ([segments[Scissors.CutAt - 1].Get<Joint>()], 1));
        // Link i is segment i, but there is one joint more than there are links: the second joint
        // of the first segment leads the list, so joint i + 1 sits on segment i. A link's wear is
        // the share of health left, 0.5 at 13 of 26, and infinity without authority.
        return Chain.Of([.. segments.Select(static segment => new Chain.Link(segment.Get<Body>()!, default, Vector3.UnitY, () => segment.health / Health))],
            [segments[0].GetAll<Joint>()[1], .. segments.Select(static segment => segment.Get<Joint>()!)],
            new Strand(Cord, Width / 2) { WeakAt = 0.75f });
    }

    static StuffSet Tufts()
    {
        var tufts = new StuffSet();
        var dice = new Dice(3);
        for (var i = 0; i < 70; i++)
        {
            // Heights run in equal steps from about 0.986 down to -0.986 and never reach a pole,
            // so the root below stays above zero. Equal steps in height with turns of 137.5
            // degrees spread the tufts evenly over the ball.
            var up = 1 - (i + 0.5f) / 35;
            var way = Seats.PointAt(i * 137.5f, MathF.Sqrt(1 - up * up), up);
            tufts.Ball(Stuff.Cotton.Glowing(0.3f).Dyed(Pink.Toned(dice.Range(0.9f, 1f))), way * 0.39f, dice.Range(0.12f, 0.15f), 8);
        }

        return tufts;
    }

    /// <summary>The template of a segment. On a remote client nothing breaks it: it shows what the host's does.</summary>
    static GameObject SegmentModel()
    {
        var model = new GameObject("Segment model");
        model.Add<Body>(static body =>
        {
            body.Mass = 10;
            body.InertiaScale = new Vector3(10);
            body.Drag = 0.5f;
            body.SpinDrag = 2;
        });
        model.Add<CapsuleCollider>(static shape =>
        {
            shape.Centre = Vector3.UnitY / 2;
            shape.Radius = 0.5f;
            shape.Height = 1;
        });
        // Only movement is locked, so the segment can still turn about its anchor. The collider
        // runs from y 0 to y 1, which puts the anchor at its upper end.
        model.Add<ConfigurableJoint>(static ball =>
        {
            ball.MoveX = ball.MoveY = ball.MoveZ = JointMotion.Locked;
            (ball.Anchor, ball.BreakForce) = (Vector3.UnitY, Stage.HasAuthority ? Strength : float.PositiveInfinity);
        });
        model.Add<InteractableObject>(static record =>
            (record.damageModifier, record.priorityModifier) = (InteractableObject.Damage.Ignore, InteractableObject.Priority.Lowest));
        model.Add<RopeBreak>(static wear => wear.health = Stage.HasAuthority ? Health : float.PositiveInfinity);
        return model;
    }
}

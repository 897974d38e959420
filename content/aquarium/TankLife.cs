using static KZ.Content.Aquarium;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The harmless life of the tank: anemones, shoals, jellyfish, kelp, and a chest that burps.</summary>
static class TankLife
{
    public static void Build(Stage stage, List<Piece> steps)
    {
        foreach (var (i, step) in steps.Index()) Anemone(stage, step, i);
        stage.VisualOnly(() =>
        {
            var dice = new Dice(28);
            Transform[] round = [.. Spots.Ring(12, new(0, -1.3f, -0.3f), 11.5f, 6.4f).Points.Select(at =>
                stage.Group("Waypoint", at).Transform)];
            for (var i = 0; i < 12; i++) Fish(i % 2 == 0 ? round : [.. round.Reverse()], round[i].Position, i);
            foreach (var at in (Vector3[])[new(-4, -0.9f, -6), new(6.5f, -0.9f, 7), new(9, -1, -6.2f)]) Jellyfish(stage, at);
            for (var i = 0; i < 14; i++)
            {
                var at = i < 8 ? new Vector3((i % 2 * 2 - 1) * (5.5f + i / 2 * 2.1f), Bed, dice.Range(9.2f, 10.3f))
                    : new Vector3((i % 2 * 2 - 1) * dice.Range(10.5f, 12.3f), Bed, -7.2f + (i - 8) / 2 * 0.9f);
                Kelp(at, bones: i < 8 ? dice.Range(9, 12) : 7, dice);
            }
            Chest(stage, new(-7.5f, -2, 6.6f));
        });
    }

    /// <summary>Builds an anemone. Its trigger is there on a headless host too, since all machines must have the same colliders.</summary>
    static void Anemone(Stage stage, Piece step, int number)
    {
        var anemone = step.Trigger("Anemone", (0.6f, 2), (-0.6f, 0.8f), (0, 1.4f)).Inedible();
        anemone.Add<Aquarium_ScaleWhenNear>(swells =>
        {
            swells.thisTransform = null;
            swells.scaleSpeed = 2500;
            swells.startScale = 1;
            swells.endScale = 1.55f;
        });
        stage.VisualOnly(() =>
        {
            var tuft = new StuffSet();
            var rubber = Stuff.Rubber.Dyed(number % 2 == 0 ? Pink : Apricot).Glowing(0.3f);
            for (var i = 0; i < 16; i++)
            {
                var way = Seats.PointAt(i * 137.5f, MathF.Sqrt(i / 16f));
                tuft.Rod(rubber, 0.055f, way * 0.12f, way * 0.22f + Vector3.UnitY * 0.25f,
                    way * 0.42f + Vector3.UnitY * (0.55f - i * 0.014f));
            }
            anemone.Object.Get<Aquarium_ScaleWhenNear>()!.thisTransform =
                anemone.Show("Tuft", new(-0.1f, -0.15f, -0.1f), () => tuft).Transform;
        });
    }

    static void Fish(Transform[] nodes, Vector3 at, int number)
    {
        var paint = Stuff.Plastic.Dyed((number % 3) switch { 0 => new(1, 0.5f, 0.15f), 1 => new(1, 0.85f, 0.25f), _ => Pink })
            .Glowing(0.5f);
        var look = new StuffSet().Egg(paint, default, new(0.17f, 0.3f, 0.45f))
            .Egg(paint.Dyed(White), new(0, 0, 0.05f), new(0.18f, 0.305f, 0.12f))
            .Egg(paint, new(0, 0, -0.52f), new(0.07f, 0.25f, 0.16f), sides: 8)
                .Egg(paint, new(0, 0, -0.05f), new(0.36f, 0.03f, 0.12f), sides: 8)
            .Egg(paint.Dyed(Ink), new(0, 0.09f, 0.28f), new(0.15f, 0.05f, 0.05f), sides: 8);
        Swimmer(look.Show("Toy fish", castsShadows: false).GameObject, at, nodes, speed: 0.35f + number % 4 * 0.08f, turns: 2);
    }

    static void Jellyfish(Stage stage, Vector3 at)
    {
        var jelly = Stuff.Rubber.Dyed(new(0.95f, 0.65f, 0.9f)).Glowing(1.2f);
        var bell = new StuffSet().Add(jelly, MeshKit.Lathe([new(0, 0), new(0.55f, 0), new(0.5f, 0.25f), new(0.3f, 0.45f), new(0, 0.52f)],
            16))
            .Show("Jellyfish", castsShadows: false).GameObject;
        for (var i = 0; i < 7; i++)
        {
            new StuffSet().Rod(jelly, 0.045f, default, new(0, -0.4f, 0.06f), new(0, -0.85f, -0.04f))
                .Show($"tentacle_{i}", bell.Transform, false)
                .Transform.SetPose(Seats.PointAt(i * 360f / 7, 0.4f), Maths.FromEuler(0, i * 360f / 7 + 180, 0));
        }
        Transform[] nodes = [.. Spots.Ring(3, at, 1.4f, 0.7f).Points.Select(point => stage.Group("Waypoint", point).Transform)];
        Swimmer(bell, at, nodes, speed: 0.25f, turns: 0).randomiseNodes = true;
        bell.Add<JellyfishWiggle>(static wiggle => (wiggle.MinTentacleRotation, wiggle.MaxTentacleRotation) = (-10, 80));
    }

    static Aquarium_MoveToNode Swimmer(GameObject thing, Vector3 at, Transform[] nodes, float speed, float turns)
    {
        thing.Transform.Position = at;
        var body = thing.Add<Body>(static made =>
        {
            made.UsesGravity = false;
            made.Drag = 1.2f;
            made.SpinDrag = 5;
        });
        return thing.Add<Aquarium_MoveToNode>(swims =>
        {
            swims.nodes = nodes;
            swims.thisTransform = thing.Transform;
            swims.thisRigidbody = body;
            swims.moveSpeed = speed;
            (swims.forwardAlignmentStrength, swims.verticalAlignmentStrength) = (turns, 4);
            (swims.maxNodeOffset, swims.targetNodeDistace) = (0.45f, turns > 0 ? 2.5f : 0.6f);
        });
    }

    static void Kelp(Vector3 foot, int bones, Dice dice)
    {
        const float apart = 0.8f;
        var kelp = new GameObject("Kelp");
        kelp.Transform.SetPose(foot, Maths.FromEuler(0, dice.Range(-30f, 30f), 0));
        var felt = Stuff.Felt.Dyed(Colour.Lerp(Pine, new(0.4f, 0.72f, 0.4f), dice.Range(0.4f, 1)));
        var stalk = new StuffSet();
        var joints = new Transform[bones];
        for (var i = 0; i < bones; i++)
        {
            var at = new Vector3(0, i * apart, 0);
            var side = i % 2 * 2 - 1;
            (joints[i] = new GameObject($"kelp_{i:00}", kelp.Transform).Transform).LocalPosition = at;
            stalk.Egg(felt, at + new Vector3(side * 0.33f, 0.3f, 0), new(0.24f, 0.62f, 0.05f), new(0, 0, side * -32), 10);
        }
        CritterSkin.Soft(kelp, joints, apart, stalk.Rod(felt, 0.06f, [.. joints.Select(static joint => joint.LocalPosition)]));
        kelp.Add<KelpWiggle>(static wiggle => wiggle.TwistLimit = 32);
    }

    /// <summary>Builds the burping chest on a rock, near enough to the surface to be seen.</summary>
    static void Chest(Stage stage, Vector3 foot)
    {
        Stuff wood = Stuff.Planks.Dyed(Brick).Scaled(0.5f).Glowing(0.3f), gold = Stuff.Steel.Dyed(new(1, 0.8f, 0.25f)).Glowing(1.5f);
        stage.Cylinder("Rock", foot with { Y = Bed }, 2.4f, foot.Y - Bed, Stuff.Dough.Dyed(Pebble).Scaled(2), top: 1.6f);
        var chest = stage.Group("Chest", foot);
        chest.Block("Box", x: 1.1f, (0, 0.9f), z: 0.7f, wood);
        chest.Egg("Treasure", new(0, 0.88f, 0), new(0.95f, 0.25f, 0.58f), gold);
        var lid = chest.Group("Lid", new(0, 0.9f, 0.7f));
        lid.Egg("Dome", new(0, 0.05f, -0.7f), new(1.2f, 0.45f, 0.78f), wood);
        lid.Mirror(side => lid.Egg("Band", new(side * 0.55f, 0.05f, -0.7f), new(0.1f, 0.43f, 0.74f), gold));
        lid.With<Body>(static body => (body.UsesGravity, body.SpinDrag) = (false, 4)).With<HingeJoint>(static hinge =>
        {
            hinge.Axis = Vector3.UnitX;
            hinge.Limits = new HingeLimits(0, 75);
            hinge.UseLimits = true;
        });
        var bubbles = Sea.Bubbles(0.4f, rise: 1.6f)!;
        bubbles.Transform.Position = foot with { Y = -0.2f };
        chest.Add<Aquarium_TankChest>(made =>
        {
            made.chestLid = lid.Body;
            made.hingeSpeed = -5;
            made.openedTime = 9;
            made.closedTime = 1.6f;
            made.timer = 4;
            made.bubbles = bubbles;
            made.bubbleRate = 22;
            made.bubbleChestAudioData = Sea.Sound("chest-creak", 0.25f);
        });
    }
}

using Skein.StateSync.Routers;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A container of printed tin in a colour that the host chooses; and the hook, string and slings that hold one.</summary>
static class TinBox
{
    public const string Name = "Box";

    /// <summary>The distance from a box's top to its hook.</summary>
    const float Slings = 3.8f;

    public static readonly Vector3 Size = new(6, 2, 3.6f);

    /// <summary>The layer for triggers on the boxes, which meet only each other: each hanging box has one.</summary>
    public static int CargoLayer => Layers.Find("Cargo Only");

    static Colour[] Paints => [new(0.9f, 0.36f, 0.26f), new(0.2f, 0.62f, 0.66f), new(0.32f, 0.48f, 0.8f), new(0.42f, 0.68f, 0.36f),
        new(0.66f, 0.46f, 0.78f), new(0.92f, 0.5f, 0.56f)];

    static Print Paw => Print.Picture("Cargo paw", static sheet =>
    {
        sheet.Oval(new(0, -0.28f), new(0.42f, 0.34f), Navy);
        foreach (var toe in (Vector2[])[new(-0.56f, 0.12f), new(-0.22f, 0.46f), new(0.22f, 0.46f), new(0.56f, 0.12f)])
            sheet.Oval(toe, new(0.16f, 0.21f), Navy);
    }).On(Faces.Front | Faces.Back);

    /// <param name="seed">The box's number among the boxes of the stage, which gives it its first colour.</param>
    public static Piece Make(Site site, Vector3 foot, int seed)
    {
        var tin = Stuff.Tin.Dyed(White.Toned(1.08f));
        var half = Size / 2;
        var box = site.Block(Name, foot, Size, tin);
        var plates = box.Block("Plates", 0.95f, 0.65f, half.Z + 0.09f, tin.Dyed(Colour.White).Printed(Paw)).Scenery();
        box.Add<ContainerTinter>(tinter =>
        {
            tinter.materialA = OwnMaterial(box);
            tinter.materialB = OwnMaterial(plates);
            tinter.colors = Paints;
            tinter.seedModifier = seed * seed * 7919;
        });
        site.VisualOnly(() =>
        {
            box.Row(11, new(-2.5f, -0.82f, 0), new(2.5f, -0.82f, 0), (at, _) =>
                box.Block("Rib", at, new(0.24f, 1.64f, Size.Z + 0.12f), tin));
            box.Row(7, new(0, -0.82f, -1.35f), new(0, -0.82f, 1.35f), (at, _) =>
                box.Block("Rib", at, new(Size.X + 0.1f, 1.64f, 0.22f), tin));
            box.Row(6, new(-2.1f, half.Y - 0.1f, 0), new(2.1f, half.Y - 0.1f, 0), (at, _) =>
                box.Block("Bead", at, new(0.42f, 0.115f, 2.7f), tin.Dyed(White.Toned(0.98f))));
            box.Mirror(x => box.Mirror(z => box.Block("Corner", (x * (half.X - 0.28f), x * (half.X + 0.04f)), half.Y + 0.02f,
                (z * (half.Z - 0.28f), z * (half.Z + 0.04f)), tin.Dyed(Pebble))));
        });
        return box;

        // Each box starts in a colour, for stages without a host that chooses one.
        Material OwnMaterial(Piece piece) => piece.Renderer().SharedMaterial =
            new Material(piece.Renderer().SharedMaterial!) { Colour = Colour.Lerp(Paints[(seed + 1) % Paints.Length], Colour.White, 0.3f) };
    }

    /// <summary>Hangs a box below a crane's tip, with the box's top at height 0.</summary>
    public static (Piece Box, Piece Hook) Hang(Stage stage, Piece tip, int seed)
    {
        var above = tip.Transform.Position;
        var hook = stage.Group("Hook", above with { Y = Slings });
        hook.Ball("Weight", new(0, 0.5f, 0), 0.25f, Stuff.Plastic.Dangerous()).Ungrabbable();
        hook.Tube("Hook", 0.075f, Stuff.Steel, new(0, 0.3f, 0), new(0.2f, 0.05f, 0), new(0.05f, -0.16f, 0), new(-0.18f, -0.08f, 0),
            new(-0.2f, 0.1f, 0)).Scenery();
        hook.With<RotatingRigidbodySyncRouter>(static router => router.DeltaThreshold = 0.01f).Loose(400).Fades()
            .Creaks("string-creak", every: 2.5f);
        hook.Body.InertiaScale = new Vector3(10);
        hook.Body.SpinDrag = 2;
        hook.Body.CentreOfMass = default;
        // A single joint acts as the rope: a chain of links would stretch under the box.
        hook.Add<ConfigurableJoint>(rope =>
        {
            rope.MoveX = rope.MoveY = rope.MoveZ = JointMotion.Limited;
            rope.Connected = tip.Body;
            rope.AutoAnchor = false;
            rope.ConnectedAnchor = default;
            rope.MoveLimit = new JointLimit(above.Y - Slings);
        });

        var box = Make(stage, above with { Y = -Size.Y }, seed).Walkable().Target(false);
        var eye = Vector3.UnitY * (Size.Y / 2 + Slings);
        box.With<RotatingRigidbodySyncRouter>(static router => (router.DeltaThreshold, router.RotationThreshold) = (0.01f, 0.001f))
            .BallJointed(eye, mass: 4000, to: hook).CarriesRiders();
        (box.Body.Drag, box.Body.SpinDrag) = (0.6f, 1.5f);
        box.Trigger("Cargo", Size.X / 2, Size.Y / 2, Size.Z / 2).Object.Layer = CargoLayer;
        var boom = stage.Cue(() => MachineSounds.Play("tin-boom", box.Transform.Position, 0.2f, Audio.StageSound.Dice.Range(0.85f, 1.15f)));
        box.Add<Booming>(booming => booming.Boom = boom);

        stage.VisualOnly(() =>
        {
            box.Mirror(x => box.Mirror(z =>
                box.Rod("Sling", (Size / 2 - new Vector3(0.14f, 0, 0.14f)) * new Vector3(x, 1, z), eye, 0.035f, Twine)));
            var cable = stage.Group("Cable");
            cable.Cylinder("String", default, 0.06f, 1, Stuff.Plastic.Dyed(Twine.Dye));
            cable.Add<Stretched>(line => (line.From, line.To) = (hook.Transform, tip.Transform));
        });
        return (box, hook);
    }

    static Stuff Twine => Stuff.Yarn.Dyed(Walnut);

    /// <summary>
    /// Plays a boom on all machines when the box hits something that is no bruiser and no toy. The host notices the impact.
    /// </summary>
    sealed class Booming : Component
    {
        const float Heavy = 150, Fast = 0.8f, Rest = 0.6f;

        double next;
        float speed;

        public Cue Boom { get; set; } = null!;

        protected override void OnStep() => speed = Get<Body>()!.Velocity.Length();

        protected override void OnContactBegan(Contact contact)
        {
            if (speed < Fast || Clock.Now < next || contact.OtherBody.Live() is { Kinematic: false, Mass: < Heavy }) return;
            next = Clock.Now + Rest;
            Boom.Fire();
        }
    }

    /// <summary>Stretches a mesh of one metre along y between the drawn places of two objects.</summary>
    sealed class Stretched : Component
    {
        public Transform From { get; set; } = null!;

        public Transform To { get; set; } = null!;

        protected override void OnLateFrame()
        {
            var (from, to) = (From.DrawnMatrix, To.DrawnPosition);
            var start = Vector3.Transform(Vector3.UnitY * 0.7f, from);
            Transform.SetPose(start, Maths.FromTo(Vector3.UnitY, to - start));
            Transform.LocalScale = new Vector3(1, Vector3.Distance(start, to), 1);
        }
    }
}

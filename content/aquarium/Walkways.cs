using static KZ.Content.Aquarium;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The aquarium's three decks and two bridges. They hold by suction cups, which come loose during the round.</summary>
sealed class Walkways
{
    const float Half = 3, StepTop = 0.4f;

    readonly Stage stage;
    readonly List<Folding> folding = [];

    public Walkways(Stage stage)
    {
        this.stage = stage;
        Middle = Deck(4, Butter, hinge: new(0, Top, Half), towards: -Vector3.UnitZ,
            (new(-2.4f, 0, -Half), 180), (new(2.4f, 0, -Half), 180), (new(-2.4f, 0, Half), 0), (new(2.4f, 0, Half), 0));
        Sides = stage.Mirror(side => Deck((side * 8, side * 11.5f), Mint, hinge: new(side * 11.5f, Top, 0), towards: Vector3.UnitX * -side,
            (new(0, 0, -Half), 180), (new(0, 0, Half), 0), (new(side * 1.75f, 0, 0), side * 90)));
        Bridges = stage.Mirror(Bridge);
        stage.VisualOnly(Trim);
    }

    public Piece Middle { get; }
    public Piece[] Sides { get; }
    public Piece[] Bridges { get; }

    /// <summary>The steps for swimmers; their own z points to the water.</summary>
    public List<Piece> Steps { get; } = [];

    static Stuff Cups => Stuff.China.Dyed(Frost);

    public void PopOff(Piece bridge)
    {
        if (!stage.CatchingUp) MachineSounds.Play("sucker-pop-2", bridge.Top, volume: 1, pitch: 0.55f);
        bridge.Drop();
        bridge.Body.Twist(Vector3.UnitX * 2.5f, PushKind.Velocity);
    }

    public void Rattle() => Array.ForEach([Middle, .. Sides], static deck => deck.Rattle());

    public void Fold()
    {
        foreach (var deck in folding)
        {
            if (!stage.CatchingUp) MachineSounds.Play("sucker-pop-3", deck.Transform.Position, volume: 1, pitch: 0.45f);
            deck.Enabled = Stage.HasAuthority;
        }
    }

    static Piece Inedible(Piece machine)
    {
        foreach (var piece in machine.Tree.Where(static piece => piece.Collider != null)) piece.Inedible();
        return machine;
    }

    static StuffSet Cup(float radius) => new StuffSet().Add(new StuffSet()
        .Add(Cups, MeshKit.Lathe([new(1, 0), new(0.96f, 0.08f), new(0.6f, 0.24f), new(0.26f, 0.34f), new(0.22f, 0.5f), new(0.32f, 0.62f),
            new(0, 0.7f)], 18)),
        scale: radius);

    /// <param name="steps">The place of each step at the deck's edge, and its direction in degrees from +z.</param>
    Piece Deck(Interval x, Colour dye, Vector3 hinge, Vector3 towards, params (Vector3 At, float Turn)[] steps)
    {
        var deck = stage.Floor("Deck", x, Half, Top, Stuff.Plastic.Dyed(dye).Printed(Print.Dots(dye.Toned(0.88f), 0.5f,
            0.4f).On(Faces.Top)));
        foreach (var (at, turn) in steps)
        {
            var step = deck.Group("Steps", at - Vector3.UnitY * deck.Transform.Position.Y, new(0, turn, 0)).Merged();
            var white = Stuff.Plastic.Dyed(White);
            var tread = white.Printed(Print.Stripes(Sky, 0.12f, slant: 90).On(Faces.Top));
            step.Block("Step", x: 0.9f, (-0.3f, StepTop), (0, 1.4f), tread).Walkable().Target(false).Keel(white, tipZ: -3);
            step.Block("Step", x: 0.88f, (0, (StepTop + Top) / 2), (0, 0.6f), tread).Walkable().Target(false);
            // The steps at the ends reach to the glass.
            var hasRoom = turn is 0 or 180;
            if (hasRoom) step.Slipway(new(0, StepTop - 0.03f, 1.35f), 1.8f, tread);
            // Solid below, or one would swim on there, unseen.
            step.Block("Footing", x: 0.9f, (-3.6f, -0.3f), (0, hasRoom ? 3.1f : 1.45f), white).Ungrabbable();
            Steps.Add(step);
        }
        deck.Keel(Stuff.Plastic.Dyed(dye));
        folding.Add(Inedible(deck.Kinematic(mass: 2000)).Add<Folding>(fold =>
        {
            fold.Hinge = hinge;
            fold.Axis = Vector3.Cross(Vector3.UnitY, towards);
            fold.Enabled = false;
        }));
        return deck;
    }

    Piece Bridge(float side)
    {
        var slats = Stuff.Plastic.Dyed(Apricot).Printed(Print.Stripes(Apricot.Toned(0.86f), 0.25f, share: 0.25f).On(Faces.Top));
        var bridge = stage.Floor("Bridge", (side * 4.02f, side * 7.98f), 1.2f, Top, slats, thick: 0.5f);
        Inedible(bridge.Kinematic(mass: 300)).Object.Floating(0.7f);
        // The bridge ignores the decks' colliders, or it would jam between them as it falls.
        foreach (var deck in (Piece[])[Middle, .. Sides])
            foreach (var collider in deck.Object.GetAllInChildren<Collider>(inactive: true)) Physics.Ignore(bridge.Collider!, collider);
        return bridge;
    }

    void Trim()
    {
        const float top = Site.EdgeHeight / 2;
        foreach (var bridge in Bridges)
        {
            bridge.Mirror(x => bridge.Mirror(z =>
            {
                bridge.Show("Cup", new(x * 1.98f, -0.1f, z * 1.72f), static () => Cup(0.45f)).Turned(0, 0, x * 90).Merged();
                bridge.Rod("Strap", new(x * 1.7f, -0.1f, z * 1.72f), new(x * 1.3f, 0, z * 1.15f), 0.07f, Cups);
            }));
        }
        foreach (var deck in Sides)
        {
            var side = MathF.Sign(deck.Top.X);
            deck.Mirror(z =>
            {
                deck.Rod("Arm", new(side * 1.7f, 0.2f, z * 2.3f), new(side * 2.85f, 0.1f, z * 2.3f), 0.14f, Stuff.Plastic.Dyed(White));
                deck.Show("Cup", new(side * 3.25f, 0.1f, z * 2.3f), static () => Cup(0.7f)).Turned(0, 0, side * 90).Merged();
            });
            deck.Cylinder("Hatch", new(side * 0.45f, top, 0), 1.1f, 0.03f,
                Stuff.Tin.Dyed(Sky).Printed(TankToys.Flakes(Cream).On(Faces.Top)));
            deck.Rod("Hinge", new(side * 1.55f, top + 0.02f, -0.4f), new(side * 1.55f, top + 0.02f, 0.4f), 0.06f, Stuff.Steel);
        }
        Middle.Cylinder("Stand", new(0, Bed + 1.2f - 0.4f, 0), 0.5f, -Bed - 1.3f, Stuff.Plastic.Dyed(White));
        Middle.Show("Cup", new(0, Bed - 0.2f, 0), static () => Cup(2.4f)).Merged();
        foreach (var floor in (Piece[])[Middle, .. Sides, .. Bridges])
            RipplingLight.Lay(floor.Transform, Vector3.UnitY * (floor.Bounds.Extents.Y + 0.035f), floor.Bounds.Size - new Vector3(0.15f),
                0.13f);
    }

    /// <summary>Once enabled, tips its deck about a hinge, and lets it slide into the gravel.</summary>
    sealed class Folding : Component
    {
        const float Steepest = 72, Tipping = 3.5f, Sinking = 1.2f, Deepest = 8;

        Vector3 rest;
        float seconds;

        public Vector3 Hinge { get; set; }
        public Vector3 Axis { get; set; }

        protected override void OnAttached() => rest = Transform.Position;

        protected override void OnStep()
        {
            seconds += Clock.Step;
            var turn = Maths.AxisAngle(Axis, Steepest * MathF.Pow(Math.Min(seconds / Tipping, 1), 2));
            var sunk = Math.Clamp((seconds - Tipping) * Sinking, 0, Deepest);
            var body = Get<Body>()!;
            body.TurnTo(turn);
            body.MoveTo(Hinge + Vector3.Transform(rest - Hinge, turn) - Vector3.UnitY * sunk);
        }
    }
}

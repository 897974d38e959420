using Wire;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The tubby plastic boat. It is one body, in whose frame z points to the bow and x to the side that the camera sees.</summary>
sealed class Boat
{
    /// <summary>The height of the main deck above the water, and the heights of the other decks above the main deck.</summary>
    public const float Freeboard = 1.2f, ForeDeck = 0.6f, UpperDeck = 3, Locker = 0.75f;

    const float Rail = 0.5f, Side = 4.4f;

    /// <summary>Half the width of a gap in the rail, and of the steps below it.</summary>
    const float Gate = 0.9f;

    /// <summary>
    /// The depth of the steps. If it is shorter, a bruiser takes a step and the next one for a wall, and does not hop up.
    /// </summary>
    const float Tread = 0.42f;

    /// <summary>
    /// The places where swimmers come aboard: the middle of each gap in the rail, and the degrees from the bow in which it faces.
    /// </summary>
    static (Vector3 At, float Heading)[] Landings =>
        [(new(Side, 0, -1), 90), (new(0, 0, -13.4f), 180), (new(0, ForeDeck, 14), 0)];

    ParticleSystem? steam;

    public Boat(Stage stage)
    {
        Stage = stage;
        Hull = stage.Group("Hull", Vector3.UnitY * Freeboard, new(0, -90, 0));
        Shell();
        Bulwark();
        Decks();
        var paths = Hull.Add<BoatPaths>();
        foreach (var (at, heading) in Landings) paths.Steps.AddRange(Landing(at, heading));
        var body = Hull.Target(false).Loose(20_000).CarriesRiders().Inedible().Body;
        body.Drag = 4;
        body.SpinDrag = 20;
        body.CentreOfMass = Vector3.Zero;
        body.NeverSleeps = true;
        // A faster turn would fling bruisers at the ends far out to sea when the leak jolts the boat.
        body.SpinLimit = 0.3f;
        // Without a session, as for the stage's pictures, nothing keeps the boat afloat.
        body.Kinematic = !NetworkServer.active && !NetworkClient.active;
        Cabins.Build(this);
        stage.VisualOnly(Trim);
    }

    public Stage Stage { get; }
    public Piece Hull { get; }

    public static Stuff Paint => Stuff.Plastic.Dyed(Coral).Scaled(2);
    public static Stuff Planking => Stuff.Planks.Dyed(Sand);

    /// <summary>Converts a point of the hull's frame into the world.</summary>
    public Vector3 At(float x, float y, float z) => Hull.Transform.PointToWorld(new(x, y, z));

    /// <summary>Spots on a deck, given by their x and z.</summary>
    public Spots On(float deck, params Vector2[] places) => new(places.Select(at => At(at.X, deck, at.Y)), Hull);

    /// <summary>Makes a group for a body of its own that is jointed to the hull.</summary>
    public Piece Aboard(string name, Vector3 at, float turn = 0) => Stage.Group(name, At(at.X, at.Y, at.Z), new(0, turn - 90, 0));

    /// <summary>Sounds the horn and lets the funnel puff. Call it in play.</summary>
    public void Toot()
    {
        MachineSounds.Play("boat-horn", Hull.Transform.Position, volume: 1);
        steam.Live()?.Emit(40);
    }

    /// <summary>The outline of the hull as seen from above, inset from its sides, from one z to the bow.</summary>
    static Vector2[] Plan(float inset, float from = -13.4f)
    {
        Vector2[] half = [new(Side, from), new(Side, 10.2f), new(3.5f, 12.7f), new(1.5f, 14)];
        half = [.. half.Select(at => at - new Vector2(inset, at.Y > 11 ? inset : at.Y < -13 ? -inset : 0))];
        return Outline.Rounded([.. half, .. half.Reverse().Select(static at => at with { X = -at.X })], from < -13 ? 1.1f : 0.1f);
    }

    Piece Layer(string name, Vector2[] plan, Interval y, float bevel, Stuff stuff) =>
        Hull.Shape(name, Vector3.UnitY * y.Middle, () => MeshKit.Extrude(plan, y.Length, bevel, bevel > 0.2f ? 4 : 1), stuff).Turned(90, 0, 0);

    void Shell()
    {
        var navy = Stuff.Plastic.Dyed(Navy).Scaled(2);
        Layer("Belly", Plan(0.05f), (-3, -0.2f), 0.9f, navy);
        // Swimmers slide off it to the side. Below a flat belly they would stay, unseen.
        Hull.Extrusion("Keel", new(0, -2.9f, -0.2f), [new(-3.3f, 0), new(0, -1.6f), new(3.3f, 0)], 24.4f, navy).Ungrabbable().Collider!.Friction = 0;
        Layer("Side", Plan(0), (-1.15f, -0.03f), 0.1f, Paint).Scenery();
        Layer("Strake", Plan(-0.05f), (-0.98f, -0.8f), 0.04f, Stuff.Plastic.Dyed(White)).Scenery();
        Layer("Main deck", Plan(0.02f), (-1.1f, 0), 0, Planking).Unseen();
        Layer("Planks", Plan(0.15f), (-0.2f, 0), 0, Planking).Scenery();
        Layer("Fore deck", Plan(0.15f, from: 6.7f), (0, ForeDeck), 0.04f, Planking);
    }

    /// <summary>Builds the rail. It steps up at the fore deck, and has a gap at each landing.</summary>
    void Bulwark()
    {
        var plan = Plan(0.13f);
        var line = plan.Zip([.. plan[1..], plan[0]]).SelectMany(static edge =>
        {
            var count = (int)(Vector2.Distance(edge.First, edge.Second) / 0.3f) + 1;
            return Enumerable.Range(0, count).Select(i => Vector2.Lerp(edge.First, edge.Second, i / (float)count));
        });
        Vector3[] fine = [.. line.Select(static at => new Vector3(at.X, RailTop(at), at.Y))];
        Vector3[] tops =
            [.. fine.Where((at, i) => Maths.Angle(at - fine[(i > 0 ? i : fine.Length) - 1], fine[(i + 1) % fine.Length] - at) > 0.5f)];
        foreach (var (one, next) in tops.Zip([.. tops[1..], tops[0]]))
        {
            var middle = (one + next) / 2;
            var way = (next - one) with { Y = 0 };
            Hull.Block("Rail", middle with { Y = -0.1f }, new Vector3(0.26f, middle.Y + 0.1f, way.Length() + 0.02f), Paint)
                .Turned(0, MathF.Atan2(way.X, way.Z) * Maths.ToDegrees, 0).Unseen();
        }
        Hull.Shape("Bulwark", default, () => MeshKit.Merge("Bulwark", [.. fine.Zip([.. fine[1..], fine[0]], Board)]), Paint).Scenery();
        Hull.Shape("Cap", -Vector3.UnitY * 0.15f, () => MeshKit.Tube(fine, 0.19f, 8, closed: true), Stuff.Plastic.Dyed(White)).Scenery();

        static MeshPart Board(Vector3 one, Vector3 next) =>
            new(MeshKit.Box(0.25f, Math.Min(one.Y, next.Y) + 0.05f, 0.32f, 0),
                ((one + next) / 2) with { Y = Math.Min(one.Y, next.Y) / 2 - 0.1f })
            {
                Angles = new(0, MathF.Atan2(next.X - one.X, next.Z - one.Z) * Maths.ToDegrees, 0),
            };
    }

    static float RailTop(Vector2 at)
    {
        var fromGate = Landings.Min(landing => Vector2.Distance(at, new(landing.At.X, landing.At.Z))) - Gate;
        return Math.Clamp((at.Y - 5.7f) * 0.6f, 0, ForeDeck) + Math.Clamp(fromGate, 0, Rail);
    }

    void Decks()
    {
        var step = Stuff.Plastic.Dyed(Butter);
        Hull.Block("Port deck", (-4.2f, -0.7f), (0, ForeDeck), (3.5f, 6.75f), Planking);
        Hull.Block("Half step", (-0.7f, 4.2f), (0, ForeDeck / 2), (6.3f, 6.75f), step);
        // As high as the cabin, or somebody could stand behind it where nobody sees them.
        Hull.Block("Port wall", (-4.2f, -3.8f), (0, UpperDeck - 0.2f), (-5.8f, 3.5f), Paint);
        Hull.Block("Locker", (-0.4f, 2.1f), (0, Locker), (-3.4f, 0.6f), Stuff.Plastic.Dyed(Teal).Printed(Print.Border(Mint).On(Faces.Top)));
        Hull.Block("Landing", (-0.4f, 2.1f), (0, UpperDeck), (-4.5f, -3.4f), Stuff.Plastic.Dyed(White));
        for (var i = 1; i <= 10; i++)
        {
            Interval run = (-8.3f + (i - 1) * 0.38f, -8.3f + i * 0.38f);
            Hull.Block("Step", (-0.4f, 2.1f), (0, i * 0.293f), run, i % 2 == 0 ? Stuff.Plastic.Dyed(Ochre) : step);
        }
    }

    /// <summary>Builds steps from the deck down to a wide one just above the water. Returns the floors of that way.</summary>
    IEnumerable<NavSource> Landing(Vector3 at, float heading)
    {
        var steps = Hull.Group("Bathing steps", at, new(0, heading, 0)).Merged();
        var tread = Stuff.Plastic.Dyed(Butter).Printed(Print.Stripes(Ochre, 0.12f).On(Faces.Top));
        var drop = at.Y + Freeboard - 0.4f;
        var turn = Maths.FromEuler(0, heading, 0);
        var count = (int)MathF.Ceiling(drop / 0.3f);
        List<NavSource> floors = [NavSource.Box(at + Vector3.Transform(new(0, -0.1f, -1), turn), new(2 * Gate, 0.2f, 2), turn)];
        for (var i = 1; i <= count; i++)
        {
            var step = steps.Block("Step", Gate, (-drop - 1.7f, -drop * i / count), (-0.3f, i * Tread + (i == count ? 0.35f : 0)), tread);
            floors.Add(NavSource.Of(step.Collider!, frame: Hull.Transform));
        }
        steps.Slipway(new(0, -drop - 0.04f, count * Tread + 0.3f), 2 * Gate, tread);
        return floors;
    }

    void Trim()
    {
        Hull.Mirror(side => Hull.Row(7, new(side * Side, -0.4f, -12), new(side * Side, -0.4f, 7.2f), (at, _) =>
            Hull.Shape("Fender", at, static () => MeshKit.Ring(0.3f, 0.13f, 16), Stuff.Rubber.Dyed(White)).Turned(0, 0, 90)));
        Hull.Mirror(side =>
        {
            var eye = new Vector3(side * Side, 0.25f, 9.1f);
            Hull.Egg("Eye", eye, new(0.12f, 0.68f, 0.58f), Stuff.China.Dyed(White));
            Hull.Egg("Pupil", eye + new Vector3(side * 0.08f, -0.08f, 0.1f), new(0.08f, 0.4f, 0.34f), Stuff.China.Dyed(Ink));
            Hull.Egg("Glint", eye + new Vector3(side * 0.14f, 0.1f, 0.22f), new(0.04f, 0.1f, 0.09f), Stuff.China.Dyed(White));
        });
        var funnel = Stuff.Plastic.Dyed(Butter);
        Hull.Cylinder("Funnel", new(-2, Cabins.Roof, 1.4f), 0.85f, 1.9f, funnel, top: 0.75f);
        Hull.Cylinder("Band", new(-2, Cabins.Roof + 1.1f, 1.4f), 0.84f, 0.4f, Paint);
        Hull.Cylinder("Soot", new(-2, Cabins.Roof + 1.85f, 1.4f), 0.6f, 0.08f, funnel.Dyed(Ink));
        steam = Hull.Group("Steam", new(-2, Cabins.Roof + 2, 1.4f), new(-90, 0, 0)).Add<ParticleSystem>(static puffs =>
        {
            puffs.Rate = 1.5f;
            puffs.Lifetime = (1.6f, 2.6f);
            puffs.Speed = (1, 2.4f);
            puffs.Size = (0.7f, 1.4f);
            puffs.SharedMaterial = ParticleMaterials.Puff;
            puffs.SizeOverLife = new Curve(new(0, 0.4f), new(0.4f, 1), new(1, 0));
        });
    }
}

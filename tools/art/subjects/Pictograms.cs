/*
 * Builds a small scene for each move and turns it into a square sticker. Draw looks the scene up
 * by name and runs it inside Studio.CutOut, which gathers what it makes and destroys it after the
 * picture. Scenes are in metres, with x to the right, y up and a smaller z nearer to the viewer.
 * Reach takes a point of the scene, while Arm and Leg take directions, so a pose such as Lunge
 * fits a cub at any place.
 */
using static KZ.Art.Cub;
using static KZ.Art.Props;
using static KZ.Content.CubBone;

namespace KZ.Art;

/// <summary>The moves, each as one sticker: a yellow hero and a blue other.</summary>
static class Pictograms
{
    /// <summary>Only the picture of the controls shows this one.</summary>
    public const string Jump = "saltar";

    const int Side = 320;

    /// <summary>
    /// The keys are the names that callers pass to Draw. The scenes are only stored here; nothing
    /// is built until one is drawn.
    /// </summary>
    static readonly Dictionary<string, Action> Moves = new()
    {
        ["trepar1"] = ReachForWall,
        ["trepar2"] = Hang,
        ["trepar3"] = Hoist,
        ["trepar4"] = KneeOnTop,
        ["agarrar"] = Grip,
        ["arrastrar"] = Drag,
        ["levantar"] = static () => Lift(0, Yellow, Blue, arrow: true),
        ["lanzar"] = Throw,
        ["correr"] = Run,
        ["sentarse"] = Sit,
        ["noqueado"] = LieFlat,
        ["despertar"] = Wake,
        ["golpe"] = Punch,
        ["patada"] = Kick,
        ["cabezazo"] = Headbutt,
        ["voladora"] = FlyingKick,
        ["gatear"] = Crawl,
        [Jump] = Leap,
    };

    /// <summary>
    /// Includes Jump, so whoever walks through the names gets that sticker as well.
    /// </summary>
    public static IEnumerable<string> Names => Moves.Keys;

    /// <summary>
    /// The view is 1216 by 1088 pixels before it is fitted into the square, and whatever stands
    /// outside its 3.8 by 3.4 metres is cut off. An unknown name throws before anything is built.
    /// The edge comes last and so keeps its width at any scale.
    /// </summary>
    public static Sheet Draw(string name) => Studio.CutOut(Moves[name], (new(0, 1.35f), new(3.8f, 3.4f)), 320, pitch: 9)
        .Fitted(Side, Side, 10, height01: 0, largest: 0.54f).Outlined(8, Studio.Cream);

    /// <summary>A cub holds another overhead.</summary>
    public static void Lift(float x, Colour lifter, Colour lifted, bool arrow = false)
    {
        // The places are counted from x, so that the pair can stand anywhere. The mittens are 0.54
        // to either side at about 1.5, just below the lifted cub's middle at 1.86.
        new Cub(lifter, x, 0.53f, 172).Cheeky().Nod(-4).Reach(Right, new(x - 0.54f, 1.5f, -0.1f)).Reach(Left, new(x + 0.54f, 1.54f, -0.1f))
            .Leg(Right, new(-0.5f, -1, -0.2f), new(-0.1f, -1, 0)).Leg(Left, new(0.5f, -1, -0.2f), new(0.1f, -1, 0));
        new Cub(lifted, x - 0.22f, 1.86f, 185, roll: -80, z: 0.05f).Startled().Sprawl();
        if (arrow) Arrow(new(x + 0.92f, 0.45f), new(x + 0.92f, 1));
    }

    /// <summary>The end of a swing, with the mitten on a point.</summary>
    public static Cub Puncher(Colour colour, float x, Vector3 target) => Lunge(new Cub(colour, x, 0.52f, 142, roll: -12).Fierce())
        .Nod(-4, -4).Reach(Left, target).Arm(Right, new(-1, -0.5f, -0.5f), new(0.3f, -0.2f, -1));

    /// <summary>
    /// Changes the cub it is given and returns it, so that the chain can go on. The left leg steps
    /// to the right of the picture and the right leg stays behind.
    /// </summary>
    static Cub Lunge(Cub cub) => cub.Leg(Left, new(0.8f, -0.8f, 0), new(0.1f, -1, 0)).Leg(Right, new(-0.65f, -1, -0.1f));

    static Cub Stride(Cub cub) => cub.Leg(Left, new(1, -0.35f, 0), new(0.5f, -1, 0), 1.25f).Leg(Right, new(-0.7f, -1, 0), new(-1, -0.1f, 0), 1.25f);

    /// <summary>Three building blocks, or the upper ones; the edge is at x = 0.2, 1.6 m up.</summary>
    static void Wall(int lowest = 0)
    {
        Colour[] paints = [new(0.5f, 0.7f, 0.86f), new(0.6f, 0.78f, 0.55f), new(0.72f, 0.6f, 0.86f)];
        // Blocks that are left out do not lower the others. The top one reaches 0.27 + 1.066 +
        // 0.265, about 1.6, and the near side is at 0.65 - 0.45 = 0.2; the climbing poses rely on
        // both numbers.
        for (var i = lowest; i < 3; i++) Put(MeshKit.Box(new(0.9f, 0.53f, 0.9f), 0.06f, 3), new(0.65f, 0.27f + i * 0.533f, 0), paints[i]);
    }

    static void ReachForWall()
    {
        Wall();
        // Both mittens stop short of the wall's side at 0.2 and below its edge at 1.6.
        Lunge(new Cub(Yellow, -0.55f, 0.54f, 125, roll: -4).Cheeky()).Nod(-18, 18).Reach(Right, new(0.02f, 0.92f, -0.52f)).Reach(Left, new(0.1f, 1.3f, 0.1f));
        Arrow(new(-0.75f, 1.8f), new(-0.35f, 1.98f), new(0.05f, 1.92f));
    }

    static void Hang()
    {
        Wall();
        // The mittens are now past 0.2 and above 1.6, which puts them on top of the edge.
        new Cub(Yellow, -0.17f, 0.86f, 125, roll: 12).Fierce().Nod(-20, 24, 8).Reach(Right, new(0.27f, 1.64f, -0.5f)).Reach(Left, new(0.3f, 1.7f, 0.2f))
            .Leg(Right, new(-0.1f, -1, 0), new(-0.5f, -1, 0)).Leg(Left, new(0.5f, -1, 0), new(0, -1, 0));
    }

    static void Hoist()
    {
        // The cub's middle is at 1.5 by now, so the lowest block is left out and the sticker has
        // more room for the cub.
        Wall(1);
        new Cub(Yellow, -0.08f, 1.5f, 125, roll: -28).Fierce().Nod(-10, 20).Reach(Right, new(0.42f, 1.68f, -0.46f)).Reach(Left, new(0.8f, 1.7f, 0.1f))
            .Leg(Right, new(-0.3f, -1, 0), new(-1, -0.7f, 0)).Leg(Left, new(0.4f, -1, 0), new(0, -1, 0));
        Arrow(new(-0.68f, 1.3f), new(-0.68f, 1.95f));
    }

    static void KneeOnTop()
    {
        // Only the top block is left, and the cub's middle at 1.98 is above it.
        Wall(2);
        new Cub(Yellow, 0.2f, 1.98f, 135, roll: -24).Glad().Nod(-14, 14).Arm(Right, new(-1, -0.4f, -0.5f), new(-1, 0.2f, -0.3f)).Arm(Left, new(1, 0, 0), new(1, 0.6f, 0))
            .Leg(Left, new(1, -0.1f, -0.2f), new(0.2f, -1, 0), 1.4f).Leg(Right, new(-0.3f, -1, -0.1f), stretch: 1.6f);
    }

    static void Grip()
    {
        // The targets lie on the near side of the other cub, whose middle is at 0.5; move both
        // together.
        Lunge(new Cub(Yellow, -0.55f, 0.53f, ToRight, roll: -5).Cheeky()).Reach(Right, new(0.26f, 0.66f, -0.33f)).Reach(Left, new(0.27f, 0.92f, -0.1f));
        new Cub(Blue, 0.5f, 0.56f, 200, roll: -10).Startled().Arm(Left, new(1, 0.1f, -0.2f), new(0.6f, 1, 0)).Arm(Right, new(0, -1, 1))
            .Leg(Left, new(0.6f, -1, -0.4f));
    }

    static void Drag()
    {
        // Has to be posed before the yellow cub, which reads the place of its leg to know where to
        // grip.
        var other = new Cub(Blue, -0.42f, 0.3f, 170, roll: 84).Out().Arm(Left, new(-0.3f, 1, -0.2f), new(-1, 0.7f, 0)).Arm(Right, new(0.2f, -0.1f, -1))
            .Leg(Left, new(1, 0.35f, -0.1f), stretch: 1.3f).Leg(Right, new(1, -0.1f, -0.3f));
        // The offset brings the mitten a little towards the viewer, so that it lies over the leg
        // and not inside it.
        Lunge(new Cub(Yellow, 0.68f, 0.53f, 150, roll: -16).Fierce()).Reach(Right, other[LeftLeg] + new Vector3(0.06f, 0.06f, -0.08f))
            .Arm(Left, new(1, -0.4f, 0), new(1, 0.5f, -0.3f));
        Arrow(new(-0.75f, 1.25f), new(-0.05f, 1.25f));
    }

    static void Throw()
    {
        Lunge(new Cub(Yellow, -0.7f, 0.52f, ToRight, roll: -14).Cheeky()).Nod(-14, 10).Arm(Right, new(1, 0.05f, -0.3f), stretch: 1.5f)
            .Arm(Left, new(1, 0.7f, 0), stretch: 1.6f);
        // In the air at 1.62, past the thrower's outstretched arms; the arrow below shows the way
        // it flies.
        new Cub(Blue, 0.5f, 1.62f, 195, roll: -58).Startled().Sprawl();
        Arrow(new(0.3f, 0.45f), new(0.7f, 0.8f), new(1.15f, 0.95f));
    }

    static void Run()
    {
        Stride(new Cub(Yellow, 0, 0.58f, 125, roll: -20).Cheeky()).Nod(-10, 14).Arm(Right, new(-1, -0.2f, -0.4f), new(-0.4f, -1, -0.2f))
            .Arm(Left, new(1, -0.4f, 0), new(1, 0.7f, 0), 1.3f);
        Streaks(-0.5f, 0.95f);
    }

    static void Sit()
    {
        // A body that rests on the ground has its middle at about 0.3, against 0.52 to 0.58 for
        // one that stands.
        new Cub(Yellow, 0, 0.3f, 145, roll: 5).Glad().Nod(-4, 12, 8).Arm(Right, new(-0.8f, -1, -0.2f)).Arm(Left, new(1, -0.5f, 0))
            .Leg(Right, new(0.35f, 0.05f, -1), stretch: 1.4f).Leg(Left, new(1, 0.05f, -0.35f), stretch: 1.4f);
    }

    static void LieFlat()
    {
        // A positive roll tips the head to the left, so 86 lays the cub down with its legs to the
        // right. The ring and the stars below are placed to the left, over the head.
        new Cub(Yellow, 0.25f, 0.28f, 150, roll: 86).Out().Nod(0, 20).Arm(Left, new(0.5f, 0.5f, 0.4f), new(1, 0, 0)).Arm(Right, new(-0.1f, -0.1f, -1))
            .Leg(Left, new(1, 0.45f, 0), new(1, -0.1f, 0)).Leg(Right, new(1, 0, -0.4f));
        Put(MeshKit.Ring(0.42f, 0.02f), new(-0.3f, 1.2f, 0), Coral, new(-14, 0, -8));
        Star(-0.72f, 1.16f, 0.15f, 15);
        Star(-0.25f, 1.02f, 0.18f, -10);
        Star(0.1f, 1.14f, 0.13f, 30);
    }

    static void Wake()
    {
        // A roll of 32 lies between flat at 86 and upright, and one star is still there.
        new Cub(Yellow, 0.05f, 0.3f, 148, roll: 32).Startled().Nod(8, 14, -10).Arm(Right, new(-0.7f, -1, -0.2f), new(0, -1, -0.3f))
            .Arm(Left, new(1, 0.4f, 0), new(0.1f, 1, 0)).Leg(Right, new(1, -0.1f, -0.6f), stretch: 1.3f).Leg(Left, new(1, 0.5f, 0), new(0.8f, -1, 0), 1.3f);
        Arrow(new(-0.92f, 0.55f), new(-0.88f, 1.05f), new(-0.5f, 1.35f));
        Star(0.25f, 1.25f, 0.13f, 20);
    }

    /// <summary>
    /// The one who is struck. Blows come from the left, so a negative roll tips the cub away from
    /// them.
    /// </summary>
    static Cub Reel(float x, float y, float roll) => new Cub(Blue, x, y, 215, roll).Hurt().Sprawl();

    static void Punch()
    {
        // The mitten ends at 0.2 and the bang is at 0.32, between it and the other cub at 0.6; the
        // three numbers belong together.
        Puncher(Yellow, -0.62f, new(0.2f, 0.92f, -0.5f));
        Reel(0.6f, 0.57f, -24);
        Bang(new(0.32f, 0.94f, -0.36f), 0.27f);
    }

    static void Kick()
    {
        // The roll leans the body back, away from the leg that strikes. The bang is at the height
        // of the foot, 0.62, where the punch has it at 0.94.
        new Cub(Yellow, -0.42f, 0.58f, ToRight, roll: 22).Fierce().Nod(8, 8).Leg(Left, new(1, 0.2f, -0.35f), stretch: 1.7f).Leg(Right, new(0, -1, 0))
            .Arm(Right, new(-1, -0.4f, -0.4f)).Arm(Left, new(1, 0.5f, 0), new(0.3f, 1, 0));
        new Cub(Blue, 0.8f, 0.68f, 215, roll: 12).Hurt().Sprawl();
        Bang(new(0.44f, 0.62f, -0.2f), 0.26f);
    }

    static void Headbutt()
    {
        // The strong lean to the right brings the head to the other cub, so the bang is at 1.24,
        // the highest of the blows.
        Lunge(new Cub(Yellow, -0.62f, 0.54f, ToRight, roll: -36).Fierce()).Nod(10, 14).Arm(Right, new(-1, 0, -0.4f)).Arm(Left, new(-1, 0.3f, 0.4f));
        Reel(0.56f, 0.56f, -16);
        Bang(new(0.19f, 1.24f, -0.4f), 0.26f);
    }

    static void FlyingKick()
    {
        // A middle at 0.95 lifts the cub off the ground, and the roll of 62 lays it back so that
        // both legs point at the other.
        new Cub(Yellow, -0.35f, 0.95f, 140, roll: 62).Fierce().Nod(18, 14).Leg(Right, new(1, 0, -0.2f), stretch: 1.7f).Leg(Left, new(1, 0.15f, 0), stretch: 1.7f)
            .Arm(Right, new(-0.6f, -1, -0.4f)).Arm(Left, new(0.1f, 1, 0));
        Reel(0.78f, 0.6f, -20);
        Bang(new(0.48f, 0.9f, -0.35f), 0.28f);
        Streaks(-0.3f, 0.26f, 190, 0.55f);
    }

    static void Crawl()
    {
        // Bow tips the body forward where roll would tip it sideways, and the nod of -58 raises
        // the head again.
        new Cub(Yellow, -0.3f, 0.48f, 112, bow: 74).Cheeky().Nod(-58, 0, 0).Arm(Right, new(0.5f, -1, -0.3f)).Arm(Left, new(0.9f, -1, 0))
            .Leg(Right, new(0.2f, -1, 0), new(-1, 0, 0)).Leg(Left, new(-0.6f, -1, 0), new(-1, 0.2f, 0));
        // Seven pieces, each as long as the step of 0.24, close up to a striped bar from -0.84 to
        // 0.84. The posts at 0.88 on either side meet its ends, and a z of 0.3 keeps it behind the
        // cub.
        for (var i = 0; i < 7; i++) Put(MeshKit.Cylinder(0.075f, 0.24f), new(-0.72f + i * 0.24f, 1.16f, 0.3f), i % 2 == 0 ? Coral : Studio.Cream, new(0, 0, 90));
        foreach (var x in new[] { -0.88f, 0.88f }) Put(MeshKit.Capsule(0.08f, 1.36f), new(x, 0.62f, 0.3f), Plum);
    }

    static void Leap()
    {
        // About 0.4 higher than a standing cub; the streaks below fill the gap to the ground.
        new Cub(Yellow, 0, 0.95f, 160, roll: -6).Glad().Sprawl();
        Streaks(0, 0.3f, -90, 0.25f);
    }
}

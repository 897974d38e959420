/*
 * Builds the exhibits on the west side. Bag hangs a jointed punch bag from a post, and has Board
 * make the labels and the graph line that the bag's component holds. Rug lays coloured stripes and
 * passes their edges and colours to the colour changer. The gamepad comes from ToyGamepad. Board
 * and Rug both lean on local functions that place a piece and return what the component needs.
 */
using KZ.UI;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The west side of the practice mat: a punch bag with its board, a giant gamepad, and a rug that dyes.</summary>
static class Showcase
{
    const float West = -15.5f;

    public static void Build(Stage stage, Piece level)
    {
        Bag(stage, level, new(West + 2, 0, 5));
        ToyGamepad.Build(stage, new(West, 0, -1));
        // Eleven stripes of 0.66 make 7.26 m, so the rug ends at -12.34. A wider stripe or one
        // more colour pushes it towards the bag and the gamepad.
        Rug(stage, level, left: -19.6f, stripe: 0.66f, along: (-8, -4));
    }

    static void Bag(Stage stage, Piece level, Vector3 foot)
    {
        var hook = foot + new Vector3(0, 3, 0);
        var post = foot + new Vector3(1.2f, 0, 2.2f);
        level.Cylinder("Foot", post, 0.55f, 0.15f, Stuff.Wood);
        level.Rod("Post", post, post with { Y = 3.1f }, 0.11f, Stuff.Wood);
        level.Rod("Arm", post with { Y = 3 }, hook, 0.09f, Stuff.Wood);

        var bag = stage.Cylinder("Punch bag", foot + new Vector3(0, 0.35f, 0), 0.36f, 1.3f,
            Stuff.Canvas.Dyed(Cherry).Printed(Print.Stripes(Cream, 0.3f, slant: 90)));
        // The hook in the bag's own space is both the end of the cord and the anchor of the joint,
        // so the bag swings about the point where the arm ends.
        var above = bag.Transform.PointToLocal(hook);
        bag.Rod("Cord", new(0, 0.6f, 0), above, 0.03f, Stuff.Yarn.Dyed(Cream)).Scenery();
        // A punch gives the bag 10 m/s and more, so the spring must be strong to have it back in time for the next.
        bag.BallJointed(above, new JointDrive(12000, 2400), mass: 40).Target().Body.Drag = 3;
        // The board is made inside this initialiser because it writes into the dummy's fields,
        // which then get their labels together with the figures.
        bag.Add<PunchBag>(dummy =>
        {
            dummy.health = 100;
            dummy.maxHealth = 100;
            dummy.healthRegeneration = 5;
            dummy.painThreshold = 10;
            dummy.knockoutThreshold = 25;
            dummy.damageMinimumVelocity = 2;
            Board(level, foot + new Vector3(-3.6f, 2, 2.6f), dummy);
        });
    }

    /// <summary>
    /// Builds the board in layers that come nearer along negative z: the frame, the slate's face
    /// level with the middle, the text 0.02 before it and the graph 0.03. Reordering these depths
    /// would hide the writing.
    /// </summary>
    static void Board(Piece level, Vector3 middle, PunchBag bag)
    {
        var board = level.Group("Board", middle);
        board.Block("Frame", 2.3f, 1.45f, (0.05f, 0.2f), Stuff.Wood);
        board.Block("Slate", 2.15f, 1.3f, (0, 0.1f), Stuff.Paper.Dyed(Ink));
        // The legs start at -middle.Y in the board's own space, which is the ground.
        board.Mirror(side => board.Rod("Leg", new(side * 2, -middle.Y, 0.25f), new(side * 2, 1, 0.25f), 0.09f, Stuff.Wood));

        var chalk = RectArea.Create("Figures");
        // At a scale of 0.01 the canvas counts in centimetres: the figure at -155 stands 1.55 m
        // left of the middle.
        chalk.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        (chalk.Position, chalk.LocalScale) = (middle - new Vector3(0, 0, 0.02f), new Vector3(0.01f));
        (bag.healthText, bag.averageText) = (Figure("Health", -155), Figure("Mean", -55));
        (bag.damagePerSecondText, bag.hitsPerSecondText) = (Figure("Damage/s", 50), Figure("Hits/s", 160));
        Write("Last hits", 160, 30, 20, Butter);
        bag.damageText1 = Hit(0);
        bag.damageText2 = Hit(1);
        bag.damageText3 = Hit(2);
        bag.damageText4 = Hit(3);
        bag.damageText5 = Hit(4);

        var graph = new GameObject("Graph").Transform;
        (graph.Position, graph.LocalScale) = (middle + new Vector3(-1.95f, -1.1f, -0.03f), new Vector3(1, 1.4f, 1));
        // The points are local, so the graph starts at its object's place, near the lower left of
        // the slate, and heights are stretched by that object's scale of 1.4.
        bag.line = graph.GameObject.Add<LineRenderer>(static line =>
        {
            line.Points = new Vector3[290];
            line.Local = true;
            line.Width = 0.025f;
            line.Colour = Mint;
        });

        // Writes a caption and, 34 units lower, a value that starts at 0. The value's label is
        // returned, since the caption does not change.
        Label Figure(string caption, float x)
        {
            Write(caption, x, 108, 20, Butter);
            return Write("0", x, 74, 38, Colour.White);
        }

        // The rows go down by 27 from 2 for the first to -106 for the fifth.
        Label Hit(int age) => Write("-", 160, 2 - age * 27, 26, Colour.White);

        Label Write(string text, float x, float y, float size, Colour colour)
        {
            var label = MenuKit.Label(chalk, text, size, Align.Centre, colour);
            label.Area!.Pin(new(0.5f), new(0.5f), new(x, y), new(130, 50));
            return label;
        }
    }

    static void Rug(Stage stage, Piece level, float left, float stripe, Interval along)
    {
        var it = stage.Group("Colour changer").Add<PrideColourChanger>();
        // The left edge of the next stripe, moved on by each call of Stripe, so the calls below
        // set the order of the colours on the rug.
        var x = left;
        (it.blackX, it.black) = Stripe(0.1f, 0.1f, 0.12f);
        (it.brownX, it.brown) = Stripe(0.47f, 0.3f, 0.16f);
        (it.redX, it.red) = Stripe(0.9f, 0.16f, 0.14f);
        (it.orangeX, it.orange) = Stripe(1, 0.55f, 0.1f);
        (it.yellowX, it.yellow) = Stripe(1, 0.87f, 0.15f);
        (it.greenX, it.green) = Stripe(0.15f, 0.65f, 0.25f);
        (it.blueX, it.blue) = Stripe(0.15f, 0.35f, 0.9f);
        (it.purpleX, it.purple) = Stripe(0.52f, 0.2f, 0.7f);
        (it.lightBlueX, it.lightBlue) = Stripe(0.45f, 0.82f, 0.96f);
        (it.whiteX, it.white) = Stripe(0.95f, 0.95f, 0.95f);
        (it.pinkX, it.pink) = Stripe(1, 0.62f, 0.75f);
        // Has to follow the last stripe, as x is the rug's right edge only then. The box is 4 m
        // high, to take in whoever stands on the rug.
        it.area = Bounds.Around([new(left, 0, along.From), new(x, 4, along.To)]);

        (float, Colour) Stripe(float red, float green, float blue)
        {
            // Kept before x moves on, because the changer is given the stripe's left edge. Black
            // gets -19.6 and brown -18.94. The knit is toned to 0.8, while the colour returned is
            // the full one.
            var from = x;
            var colour = new Colour(red, green, blue);
            level.Block("Stripe", (from, x += stripe), (0, 0.03f), along, Stuff.Knit.Dyed(colour.Toned(0.8f))).Scenery();
            return (from, colour);
        }
    }
}

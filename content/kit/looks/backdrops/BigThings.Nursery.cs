/*
 * Builds toys and nursery furniture, each as a new StuffSet that the caller places. Simple things
 * are chained from boxes, drums and balls, while repeated parts come from loops whose index is
 * split by division and remainder into row and side. Block and Ball are reused inside larger
 * things, so their size and origin matter to BlockTower, Train and ToyChest. InTurn picks dyes by
 * number, and neighbouring parts ask for successive numbers.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// Oversized things of house and garden, as a toy sees them, for backdrops and scenery. A number picks the colour or kind.
/// </summary>
/// <remarks>Each thing stands on the origin and faces -z. Furniture has its back at the origin, to stand against a wall.</remarks>
public static partial class BigThings
{
    /// <summary>Painted wood, with a grain that is seen from afar.</summary>
    public static Stuff Painted(Colour dye) => Stuff.Wood.Dyed(dye).Scaled(3);

    public static StuffSet Block(int number)
    {
        Vector2[] sign = (number % 3) switch
        {
            0 => Outline.Star(5, 0.85f, 0.42f),
            1 => Outline.Circle(0.6f),
            _ => [new(-0.65f, -0.55f), new(0.65f, -0.55f), new(0, 0.7f)],
        };
        return new StuffSet().Box(Stuff.Wood.Dyed(InTurn(number)).Scaled(2).Printed(Print.Shape(sign, Cream)), new(0, 1.4f, 0), new(2.8f));
    }

    /// <summary>
    /// Three successive numbers show all three signs when counting from 0 up. The third block rests
    /// at 2.8, the height of one block, and bridges the gap between the lower two.
    /// </summary>
    public static StuffSet BlockTower(int number) => new StuffSet()
        .Add(Block(number), new(-1.6f, 0, 0), new(0, 8, 0)).Add(Block(number + 1), new(1.6f, 0, 0), new(0, -6, 0))
        .Add(Block(number + 2), new(0, 2.8f, 0), new(0, 20, 0))
        .Add(Painted(InTurn(number + 4)), MeshKit.Cone(1.7f, 0, 2.8f, 0.1f, 16), new(0, 7, 0));

    /// <summary>
    /// The crayon is built upright, then the outer set lays it down along x. The sleeve is 0.04
    /// wider than the wax, so it covers it, and the lift of 0.5 keeps it above the ground.
    /// </summary>
    public static StuffSet Crayon(int number) => new StuffSet().Add(new StuffSet()
        .Add(Stuff.China.Dyed(InTurn(number))
        .Scaled(3), MeshKit.Lathe([new(0, -3), new(0.42f, -3), new(0.42f, 2.2f), new(0.1f, 3.4f), new(0, 3.4f)], 10))
        .Add(Stuff.China.Dyed(Colour.Lerp(InTurn(number), White, 0.5f)).Scaled(3), MeshKit.Cylinder(0.46f, 4, 0, 10), new(0, -0.5f, 0)),
        new(0, 0.5f, 0), new(0, 0, 90));

    public static StuffSet Ball(Colour dye) => new StuffSet()
        .Add(Stuff.China.Dyed(dye).Scaled(3)
        .Printed(Print.Stripes(White, 2.4f)), MeshKit.Sphere(2.4f, 24), new(0, 2.4f, 0), new(35, 0, 20));

    public static StuffSet Books(int number)
    {
        var books = new StuffSet();
        for (var i = 0; i < 2 + number % 3; i++)
        {
            var cover = Stuff.Canvas.Dyed(InTurn(number + i)).Scaled(3);
            // The pages begin where the spine ends, at x -2.6, and are shorter than the covers,
            // which therefore jut out.
            var book = new StuffSet().Box(Painted(White), new(0.1f, 0.6f, 0), new(5.4f, 0.9f, 7))
                .Box(cover, new(-2.8f, 0.6f, 0), new(0.4f, 1.2f, 7.5f))
                .Box(cover, new(0, 0.1f, 0), new(6, 0.2f, 7.5f)).Box(cover, new(0, 1.1f, 0), new(6, 0.2f, 7.5f));
            // Books are 1.2 thick, hence the step. The turns look random but are fixed: 0, 12, 24
            // and 1 degrees.
            books.Add(book, new(0, i * 1.2f, 0), new(0, i * 47 % 35, 0), 1 - i * 0.06f);
        }
        return books;
    }

    public static StuffSet RingTower()
    {
        var tower = new StuffSet().Ball(Painted(Beech), new(0, 8.4f, 0), 1.1f);
        // Rings rise by 1.5 but are 1.7 thick, so each sinks a little into the one below. The
        // first lies at 0.85, its own tube radius, and so touches the ground.
        for (var i = 0; i < 5; i++) tower.Add(Stuff.China.Dyed(InTurn(i))
            .Scaled(3), MeshKit.Ring(2.6f - i * 0.4f, 0.85f, 20), new(0, 0.85f + i * 1.5f, 0));
        return tower;
    }

    public static StuffSet Drum() => new StuffSet()
        .Drum(Stuff.Tin.Dyed(Cream).Scaled(3).Printed(Print.Stripes(Coral, 1, slant: 30).On(Faces.Sides)), new(0, 2.2f, 0), 3.6f, 4.4f)
        .Rod(Painted(Beech), 0.2f, new(-3, 4.6f, -2), new(2, 4.8f, 1)).Ball(Painted(Coral), new(2, 4.9f, 1), 0.55f, 10);

    /// <summary>An engine and two wagons along x, 20 m in all.</summary>
    public static StuffSet Train()
    {
        // The engine heads towards -x. Loads stand at 1.8, the top of the wagon floors, so they
        // must move with the floors in the loop below.
        var train = new StuffSet().Drum(Painted(Teal), new(-7.6f, 3, 0), 1.3f, 3.6f, new(0, 0, 90))
            .Box(Painted(Coral), new(-5, 3.5f, 0), new(2.2f, 3.6f, 2.8f)).Box(Painted(Butter), new(-5, 5.5f, 0), new(3, 0.5f, 3.3f))
            .Add(Painted(Butter), MeshKit.Cone(0.4f, 0.75f, 1.7f, 0.1f, 12), new(-8.4f, 4.9f, 0))
            .Add(Block(1), new(0, 1.8f, 0), scale: 0.85f).Drum(Painted(Lilac), new(6.7f, 2.9f, 0), 1.1f, 4.4f, new(0, 0, 90));
        for (var car = -1; car <= 1; car++)
        {
            train.Box(Painted(Beech), new(car * 6.7f, 1.4f, 0), new(5.9f, 0.8f, 2.8f));
            // Division picks the axle and remainder the side: 0 and 1 are the pair at -1.7 along
            // x, 2 and 3 the pair at 1.7. Radius and height are both 1, so the wheels touch the
            // ground.
            for (var i = 0; i < 4; i++)
                train.Drum(Painted(Cherry), new(car * 6.7f + (i / 2 - 0.5f) * 3.4f, 1, (i % 2 - 0.5f) * 3.4f), 1, 0.5f, new(90, 0, 0), 12);
        }
        return train;
    }

    public static StuffSet Cot()
    {
        var wood = Painted(White);
        var cot = new StuffSet().Box(Stuff.Canvas.Dyed(White).Scaled(3)
            .Printed(Print.Gingham(Rose, 1.4f)), new(0, 7, -7), new(30, 3.4f, 11.5f));
        // Thirteen uprights run from x -15.6 to 15.6, so the end test must include 12. The first
        // and last are corner posts from the ground to 20; the others are thin bars from 5 to 18.
        for (var i = 0; i <= 12; i++)
        {
            var post = i % 12 == 0;
            for (var z = -1; z >= -13; z -= 12)
            {
                cot.Drum(wood, new(i * 2.6f - 15.6f, post ? 10 : 11.5f, z), post ? 0.8f : 0.35f, post ? 20 : 13, sides: 8);
                if (post) cot.Ball(Painted(Butter), new(i * 2.6f - 15.6f, 20.6f, z), 1.2f, 12);
            }
        }
        // The rails lie at 5 and 18, just where the bars end, in both the front and the back row.
        for (var i = 0; i < 4; i++) cot.Box(wood, new(0, 5 + i % 2 * 13, -1 - i / 2 * 12), new(31, 1.2f, 0.9f));
        return cot;
    }

    public static StuffSet Drawers(Colour dye)
    {
        var chest = new StuffSet().Box(Painted(Cream), new(0, 10, -4.5f), new(20, 16, 8))
            .Box(Painted(Beech), new(0, 18.4f, -4.5f), new(21.5f, 0.9f, 9));
        for (var side = -1; side <= 1; side += 2)
        {
            chest.Ball(Painted(Beech), new(side * 8, 1.1f, -7), 1.3f, 10);
            // Knobs use the same 5 + i * 5 as the drawer fronts below; change both together. At z
            // -9.4 they are partly sunk into the fronts, which end at -8.9.
            for (var i = 0; i < 3; i++) chest.Ball(Painted(Beech), new(side * 4.5f, 5 + i * 5, -9.4f), 0.75f, 10);
        }
        for (var i = 0; i < 3; i++) chest.Box(Painted(dye), new(0, 5 + i * 5, -8.5f), new(18, 4.3f, 0.8f));
        return chest;
    }

    /// <summary>
    /// The lid's tilt lifts its front edge, and the ball, which reaches about 10.1, shows above the
    /// chest's rim at 9.
    /// </summary>
    public static StuffSet ToyChest(Colour dye) => new StuffSet()
        .Box(Painted(dye).Printed(Print.Shape(Outline.Star(5, 0.85f, 0.42f), Cream).On(Faces.Sides)), new(0, 4.5f, -6), new(18, 9, 10))
        .Box(Painted(Cream), new(0, 10.6f, -6), new(19, 1, 11), new(14, 0, 0)).Add(Ball(Butter), new(-4, 6, -7.5f), scale: 0.85f);

    /// <summary>Little flags that hang in bows along a wall.</summary>
    public static StuffSet Bunting(float half)
    {
        var bunting = new StuffSet();
        var flag = MeshKit.Extrude([new(-1.3f, 0), new(0, -3), new(1.3f, 0)], 0.1f, 0);
        // Flags start at -half and stop before half: a half of 8 gives five, from -8 to 4.8, and 0
        // gives none.
        for (var i = 0; i * 3.2f < half * 2; i++)
        {
            // Ten flags make one bow. The value runs from -1 through 0 at the sixth flag to 0.8,
            // then starts again; its square lifts the ends by up to 3, and its sign tilts the
            // flags along the curve.
            var bow = i % 10 / 5f - 1;
            bunting.Add(Stuff.Canvas.Dyed(InTurn(i)).Scaled(3), flag, new(i * 3.2f - half, bow * bow * 3, -2.2f), new(0, 0, bow * 20));
        }
        return bunting;
    }

    /// <summary>
    /// A window with curtains, whose sill lies at the origin. Its panes are painted like the sky and do not glow, so they are dark by
    /// night.
    /// </summary>
    public static StuffSet Window(Colour curtains)
    {
        var frame = Painted(White);
        var window = new StuffSet().Add(Stuff.China.Dyed(new(0.75f, 0.9f, 1.1f)).Scaled(3), MeshKit.Box(22, 24, 0.3f, 0), new(0, 12, -0.5f))
            .Box(frame, new(0, 0, -1.2f), new(26, 1, 3.4f));
        for (var i = -1; i <= 1; i++)
            window.Box(frame, new(i * 11, 12, -0.7f), new(1, 24, 1)).Box(frame, new(0, 12.4f + i * 11.6f, -0.7f), new(22, 0.9f, 0.9f));
        for (var i = 0; i < 8; i++)
        {
            var fold = Stuff.Canvas.Dyed(curtains.Toned(i / 2 % 2 == 0 ? 1 : 0.9f)).Scaled(3);
            // The remainder picks the side and the division the fold, from 13.5 inwards in steps
            // of 1.3. Index 5 is thus the third fold on the right, at 10.9. Tones alternate by
            // fold, so both curtains match.
            window.Add(fold, MeshKit.Capsule(0.9f, 25, 8), new((i % 2 * 2 - 1) * (13.5f - i / 2 * 1.3f), 13.3f, -1.7f));
        }
        return window;
    }
}

/*
 * Builds the oversized props of the bathroom backdrop from simple solids, in metres, with the
 * floor at height 0 and the front towards -z. Each method returns a new set that the caller
 * places; a number passed in varies colour, size or arrangement. The tub is made to stand at a
 * wall, so all of it lies at negative z, and it reuses the foam.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

public static partial class BigThings
{
    /// <summary>A rubber duck, 3.4 m tall.</summary>
    public static StuffSet Duck()
    {
        var yellow = Glazed(new(0.88f, 0.76f, 0.36f));
        var duck = new StuffSet().Egg(yellow, new(0, 1, 0.2f), new(1.45f, 1.1f, 1.9f))
            .Egg(yellow, new(0, 1.8f, 1.8f), new(0.6f, 0.3f, 0.8f), new(-45, 0, 0), 10)
            .Ball(yellow, new(0, 2.55f, -0.8f), 0.95f, 16).Egg(Glazed(Coral), new(0, 2.35f, -1.8f), new(0.55f, 0.18f, 0.55f), sides: 10);
        // Mirrors a wing and an eye across the middle. The eye's centre lies 0.91 from the head's,
        // just inside its radius of 0.95, so the eye bulges out.
        for (var side = -1; side <= 1; side += 2)
            duck.Egg(yellow, new(side * 1.2f, 1.2f, 0.4f), new(0.4f, 0.6f, 1.1f), new(-12, 0, 0), 10)
                .Ball(Glazed(Ink), new(side * 0.5f, 2.85f, -1.5f), 0.15f, 8);
        return duck;
    }

    public static StuffSet Foam(int number)
    {
        var foam = new StuffSet();
        var dice = new Dice(number);
        for (var i = 0; i < 8; i++)
        {
            var place = dice.InCircle() * 2.8f;
            var radius = dice.Range(0.6f, 1.1f);
            // Heaps the foam up in the middle: a ball at the centre doubles its radius, while one
            // 2.4 m out keeps it. Centres lie at only 0.35 of the radius, so the balls sink into
            // the floor and show as domes.
            radius *= 2 - place.Length() / 2.4f;
            foam.Ball(Stuff.Cotton.Dyed(new(0.72f, 0.77f, 0.83f)).Scaled(2), new(place.X, radius * 0.35f, place.Y), radius, 12);
        }
        return foam;
    }

    /// <summary>A cake of soap or a sponge.</summary>
    public static StuffSet Soap(int number) => new StuffSet().Add(
        number % 2 == 0 ? Glazed(Pink).Printed(Print.Border(Rose, 0.15f, 0.7f).On(Faces.Top)) : Stuff.Sand.Dyed(Butter).Scaled(5)
            .Printed(Print.Dots(Ochre, 0.9f)),
        MeshKit.Box(new Vector3(5, 1.8f, 3.2f), 0.7f, 3), new(0, 0.9f, 0));

    /// <summary>
    /// The bristles start at 0.55, below the handle's top at 0.75, so that no gap shows between
    /// them.
    /// </summary>
    public static StuffSet Toothbrush(int number) => new StuffSet()
        .Rod(Glazed(InTurn(number)), 0.35f, new(-4.5f, 0.4f, 0), new(4.5f, 0.4f, 0))
        .Box(Stuff.Cotton, new(3.6f, 1.1f, 0), new(2, 1.1f, 0.7f));

    public static StuffSet Bottle(int number)
    {
        // Gives heights of 6, 7.5 or 9. The parts above the foot are placed from this height, so
        // label and cap follow it.
        var height = 6 + number % 3 * 1.5f;
        return new StuffSet()
            .Add(Glazed(InTurn(number)),
                MeshKit.Lathe([new(1.7f, 0), new(2, 0.4f), new(2, height - 1.6f), new(1.6f, height - 0.6f), new(0.7f, height)], 16))
            .Drum(Glazed(White).Printed(Print.Dots(Sky, 1.1f, 0.55f)), new(0, height * 0.42f, 0), 2.06f, height * 0.4f, sides: 16)
            .Drum(Glazed(White), new(0, height + 0.6f, 0), 0.95f, 1.4f, sides: 12);
    }

    public static StuffSet Towels(int number)
    {
        var towels = new StuffSet();
        for (var i = 0; i < 3; i++)
        {
            var terry = Stuff.Plush.Dyed(InTurn(number + i)).Scaled(5).Printed(Print.Stripes(White, 1.6f, share: 0.2f));
            // Layers are 2.1 thick but only 1.9 apart, so they overlap and leave no gap. Each is
            // 0.6 narrower than the one below and turned 7 degrees further, from -5 to 9.
            towels.Box(terry, new(0, 1 + i * 1.9f, 0), new(10 - i * 0.6f, 2.1f, 7.5f), new(0, i * 7 - 5, 0));
        }
        return towels;
    }

    /// <summary>A tub on four feet, 44 m long, running over with foam.</summary>
    public static StuffSet Tub()
    {
        var tub = new StuffSet().Add(Glazed(White), MeshKit.Box(new Vector3(42, 12, 15), 4.5f, 3), new(0, 8, -9));
        // The outline is flat, so its Y becomes depth, moved back by 9 to match the body. The
        // rim's radius of 1.3 makes it stand out 0.8 beyond the sides.
        Vector3[] rim = [.. Outline.Rounded(Outline.Rectangle(41, 14), 4.5f).Select(static at => new Vector3(at.X, 13, at.Y - 9))];
        tub.Add(Glazed(White), MeshKit.Tube(rim, 1.3f, 10, closed: true))
            .Rod(Stuff.Steel, 0.8f, MeshKit.Smooth([new(-19, 13, -9), new(-19, 19, -9), new(-16.5f, 20.5f, -9), new(-14.5f, 18.5f, -9)],
                3));
        // The remainder picks left or right and the whole division front or back, so the feet
        // stand at x -14.5 and 14.5, z -5 and -13. The four heaps of foam form a row from x -10 to
        // 14 instead, on the body's top at 14.
        for (var i = 0; i < 4; i++)
            tub.Ball(Stuff.Steel.Dyed(Ochre), new((i % 2 - 0.5f) * 29, 1.7f, -5 - i / 2 * 8), 1.9f, 12)
                .Add(Foam(i), new(i * 8 - 10, 14, -11), scale: 1.5f);
        return tub;
    }
}

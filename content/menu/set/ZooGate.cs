/*
 * Builds the arch, the beam, both pillars with their doors, the bunting, and last the booth in a
 * group of its own. Lintel, PillarsAt and Block fix where the parts meet. The arch takes its curve
 * from WordMark, so a change to the title's bow reshapes the stones and the rays behind them.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Garden;

namespace KZ.Content;

/// <summary>The zoo's gate at the origin: an arch of building blocks that bears the title, its doors, and the ticket booth.</summary>
static class ZooGate
{
    public const float Lintel = 2.4f;

    /// <summary>
    /// PillarsAt runs from the middle of the gate to the middle of a pillar; ArchReach is in
    /// degrees to each side of the top.
    /// </summary>
    const float PillarsAt = 3.75f, Block = 1.16f, ArchWidth = 0.56f, ArchReach = 35;

    public static void Build(Site set)
    {
        Arch(set);
        // Each end goes 0.05 past the pillar's inner side, which is at 3.75 - 0.58 = 3.17, so that
        // beam and pillar join.
        set.Block("Lintel", PillarsAt - Block / 2 + 0.05f, (Lintel - 0.34f, Lintel), (-0.85f, 0.25f), Stuff.Wood);
        set.Mirror(side =>
        {
            // The left pillar takes the numbers 0 to 2 from below and the right one 5 to 3, so
            // none repeats. The turns of 5 degrees alternate and are mirrored between the pillars.
            for (var i = 0; i < 3; i++)
                PictureBlock(set, new(side * PillarsAt, i * Block, 0), Block, (i % 2 * 2 - 1) * side * 5, side < 0 ? i : 5 - i);
            set.Block("Capital", new(side * PillarsAt, Block * 3, 0), new Vector3(1.5f, 0.22f, 1.35f), Wood(Cream));
            Door(set.Group("Door", new(side * (PillarsAt - Block / 2), 0, 0.4f), new(0, side * 62, 0)).Merged(), side);
        });
        Bunting(set, new(-3.1f, Lintel - 0.14f, -0.9f), new(3.1f, Lintel - 0.14f, -0.9f), 0.06f, 0.4f);
        TicketBooth(set.Group("Booth", new(5.6f, 0, -1.3f), new(0, 27, 0)).Merged());
    }

    /// <summary>Adds a building block with a star, a paw or a heart in a pale field on each side.</summary>
    public static void PictureBlock(Site set, Vector3 foot, float size, float turn, int number)
    {
        var picture = Print.Picture($"Picture block {number}", face => Sign(face.Box(default, new(1.5f), White, round: 0.2f), number));
        set.Block("Block", foot, new Vector3(size), Stuff.Wood.Dyed(InTurn(number)).Printed(picture.On(Faces.Sides))).Turned(0, turn, 0);
    }

    static void Sign(Drawing face, int number)
    {
        var ink = InTurn(number);
        // Numbers 0, 1 and 2 give a paw, a heart and a star, and then the order repeats.
        switch ((number + 1) % 3)
        {
            case 0:
                face.Fill(Outline.Rounded(Outline.Star(5, 0.66f, 0.33f), 0.06f, 2), ink);
                break;
            case 1:
                face.Oval(new(0, -0.2f), new(0.33f, 0.27f), ink);
                for (var toe = 0; toe < 4; toe++)
                    face.Oval(new(MathF.Sin((toe - 1.5f) * 0.6f) * 0.54f, MathF.Cos((toe - 1.5f) * 0.6f) * 0.54f - 0.2f),
                        new(0.13f, 0.16f), ink);
                break;
            default:
                face.Disc(new(-0.24f, 0.2f), 0.29f, ink).Disc(new(0.24f, 0.2f), 0.29f, ink)
                    .Fill([new(0, -0.52f), new(0.46f, 0.01f), new(0, 0.2f), new(-0.46f, 0.01f)], ink);
                break;
        }
    }

    static void Arch(Site set)
    {
        // Eleven stones over 70 degrees take 6.36 each. The odd number puts one stone at the very
        // top and the same colour at both ends.
        const int Stones = 11;
        const float Step = ArchReach * 2 / Stones, Inner = WordMark.BowRadius - ArchWidth;
        var hub = new Vector3(0, Lintel + WordMark.BowTop - WordMark.BowRadius, 0.1f);
        for (var i = 0; i < Stones; i++)
        {
            float from = i * Step - ArchReach, to = from + Step;
            Vector2[] wedge = [Round(from, Inner), Round(to, Inner), Round(to, WordMark.BowRadius), Round(from, WordMark.BowRadius)];
            set.Extrusion("Stone", hub, Outline.Rounded(wedge, 0.08f, 2), 1, Wood(i % 2 == 0 ? Cream : Beech));
        }
        // The arch behind the word "Zoo" is filled with rays.
        const int Rays = 13;
        // Lies 0.1 below the beam's upper side, so the rays start hidden in the wood.
        var centre = new Vector2(0, Lintel - hub.Y - 0.1f);
        for (var i = 0; i < Rays; i++)
            set.Extrusion("Ray", hub, [centre, RayEnd(i + 1), RayEnd(i)], 0.04f, Felt(Teal.Toned(i % 2 == 0 ? 1.05f : 1.25f)));

        // Ends 1 to 12 spread from -31 to 31 degrees and reach 0.2 into the stones, which hide
        // them. The first and the last lie level with the centre, at the pillars. Neighbouring
        // rays share an end, so the fan has no gaps.
        Vector2 RayEnd(int ray) => ray is 0 or Rays
            ? centre with { X = ray == 0 ? -PillarsAt : PillarsAt }
            : Round(Maths.Lerp(-31, 31, (ray - 1f) / (Rays - 2)), Inner + 0.2f);

        // Counts degrees from straight up towards the right: 0 gives (0, radius) and 90 gives
        // (radius, 0).
        static Vector2 Round(float degrees, float radius) =>
            new Vector2(MathF.Sin(degrees * Maths.ToRadians), MathF.Cos(degrees * Maths.ToRadians)) * radius;
    }

    /// <summary>Builds an open door of round bars.</summary>
    static void Door(Site door, float side)
    {
        // The bars go from the hinge towards the middle of the gate and grow from 1.2 to 1.65. A
        // knob is placed from the middle of its bar, so half the length plus 0.05 sets it on the
        // tip.
        door.Row(6, new(-side * 0.1f, 0.1f, 0), new(-side * 1.9f, 0.1f, 0), (foot, bar) =>
            door.Cylinder("Bar", foot, 0.05f, 1.2f + bar * 0.09f, Wood(Cream))
                .Ball("Knob", new(0, 0.65f + bar * 0.045f, 0), 0.11f, Wood(Butter)));
        foreach (var height in (float[])[0.23f, 0.98f])
            door.Block("Rail", new(-side, height, 0), new Vector3(2.1f, 0.14f, 0.13f), Wood(Rose));
    }

    static void TicketBooth(Site booth)
    {
        const float Half = 0.95f, Deep = 0.8f, Counter = 1.05f, Eaves = 2.5f, Stripe = Half * 2.4f / 7;
        booth.Block("Foot", Half + 0.08f, (0, 0.14f), Deep + 0.08f, Wood(Beech));
        booth.Block("Back", Half, (0, Eaves), (Deep - 0.1f, Deep), Wood(Walnut));
        // Ends at the counter, which leaves a window up to the eaves for the giraffe's neck.
        booth.Block("Front", Half, (0, Counter), (-Deep, 0.1f - Deep), Wood(Cream).Printed(Print.Stripes(Rose, Half * 2 / 7)));
        booth.Block("Counter", Half + 0.1f, (Counter - 0.07f, Counter + 0.06f), (-Deep - 0.3f, 0.3f - Deep), Wood(Beech));
        booth.Row(7, new(-3 * Stripe, Eaves + 0.17f, -0.1f), new(3 * Stripe, Eaves + 0.17f, -0.1f), (foot, i) =>
        {
            var cloth = Stuff.Canvas.Scaled(0.4f).Dyed(i % 2 == 0 ? Rose : Cream);
            // Belongs to the booth and not to the awning, whose tilt of -15 degrees it would
            // otherwise share.
            booth.Egg("Flounce", new(foot.X, Eaves - 0.12f, -Deep - 0.36f), new(Stripe / 2, 0.2f, 0.04f), cloth);
            return booth.Block("Awning", foot, new Vector3(Stripe, 0.1f, 2 * Deep + 0.6f), cloth).Turned(-15, 0, 0);
        });
        booth.Mirror(side =>
        {
            booth.Block("Side", (side * (Half - 0.09f), side * (Half + 0.01f)), (0, Eaves + 0.05f), Deep, Wood(Slate));
            booth.Cylinder("Post", new(side * Half, 0, -Deep), 0.09f, Eaves, Wood(Cream));
        });

        // The strip of tickets runs over the counter and curls on the floor.
        var paper = Stuff.Paper.Dyed(Butter);
        booth.Cylinder("Roll", new(-0.62f, 1.15f, -0.8f), 0.18f, 0.26f, paper).Turned(0, 0, 90);
        var way = MeshKit.Smooth(
            [new(-0.62f, 1.3f, -0.9f), new(-0.62f, 1.1f, -1.15f), new(-0.62f, 0.5f, -1.17f), new(-0.66f, 0.06f, -1.35f),
            new(-0.8f, 0.04f, -1.9f)], 3);
        for (var i = 1; i < way.Length; i++)
        {
            var step = way[i] - way[i - 1];
            // Sits at the middle of its step and covers 94 per cent of it, which leaves a gap
            // between tickets. The pitch comes from y and z alone, as the strip hardly moves
            // sideways.
            booth.Block("Ticket", way[i] - step / 2, new Vector3(0.26f, 0.015f, step.Length() * 0.94f), paper)
                .Turned(MathF.Atan2(step.Y, -step.Z) * Maths.ToDegrees, 0, 0);
        }
        Plush.Attendant(booth);
    }
}

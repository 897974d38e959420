using static KZ.Content.Paints;

namespace KZ.Content;

/// <summary>The zoo's gate at the origin: an arch of building blocks that bears the title, its doors, and the ticket booth.</summary>
static class ZooGate
{
    public const float Lintel = 2.4f;

    const float PillarsAt = 3.75f, Block = 1.16f, ArchWidth = 0.56f, ArchReach = 35;

    public static Vector3 Booth => new(5.6f, 0, -1.3f);
    public static Vector3 BoothAngles => new(0, 27, 0);

    public static void Add(ToySet set)
    {
        Arch(set);
        set.Box(new(0, Lintel - 0.17f, -0.3f), new(PillarsAt * 2 - Block + 0.1f, 0.34f, 1.1f), Beech, 0.08f);
        for (var side = -1; side <= 1; side += 2)
        {
            Pillar(set, side);
            Door(set, side);
        }
        Garden.Bunting(set, new(-3.1f, Lintel - 0.14f, -0.9f), new(3.1f, Lintel - 0.14f, -0.9f), 0.06f, 0.4f);
        set.Add(TicketBooth(), Booth, angles: BoothAngles);
    }

    /// <summary>A toy box's block, with a picture in a pale field on its front and its sides.</summary>
    public static void PictureBlock(ToySet set, Vector3 foot, float size, float turn, int number)
    {
        var colour = Bright(number);
        var block = new ToySet().Box(default, Vector3.One, colour, 0.07f, foot: 0.18f);
        for (var face = -1; face <= 1; face++)
        {
            var outwards = Vector3.Transform(-Vector3.UnitZ, Maths.FromEuler(0, face * 90, 0));
            block.Add(MeshKit.Extrude(Outline.Rounded(Outline.Rectangle(0.74f, 0.74f), 0.1f, 3), 0.02f, 0), outwards * 0.5f, Cream,
                new(0, face * 90, 0));
            block.Add(Sign(number + face + 1), outwards * 0.51f, colour, new(0, face * 90, 0), 0.27f);
        }
        set.Add(block.Join("Block"), foot + new Vector3(0, size / 2, 0), angles: new(0, turn, 0), scale: size);
    }

    /// <summary>A star, a paw or a heart, 2 wide and nearly flat.</summary>
    public static Mesh Sign(int number)
    {
        if (number % 3 == 0) return MeshKit.Extrude(Outline.Rounded(Outline.Star(5, 1.2f, 0.6f), 0.12f, 2), 0.16f, 0);
        if (number % 3 == 1) return Paw();
        Vector2[] half = [new(0, -0.95f), new(0.95f, 0.1f), new(0.95f, 0.65f), new(0.5f, 0.95f), new(0, 0.55f)];
        return MeshKit.Extrude(Outline.Rounded([.. half, .. half[1..^1].Reverse().Select(static at => at with { X = -at.X })], 0.3f, 2),
            0.16f, 0);
    }

    static Mesh Paw()
    {
        var paw = new ToySet().Egg(new(0, -0.38f, 0), new(0.62f, 0.5f, 0.1f), Ink, sides: 12);
        for (var toe = 0; toe < 4; toe++)
        {
            var (sine, cosine) = MathF.SinCos((toe - 1.5f) * 0.6f);
            paw.Egg(new(sine, cosine - 0.38f, 0), new(0.24f, 0.3f, 0.08f), Ink, new(0, 0, -sine * 40), 8);
        }
        return paw.Join("Paw");
    }

    static void Pillar(ToySet set, int side)
    {
        for (var i = 0; i < 3; i++)
            PictureBlock(set, new(side * PillarsAt, i * Block, 0), Block, (i % 2 * 2 - 1) * side * 5, side < 0 ? i : 5 - i);
        set.Box(new(side * PillarsAt, Block * 3 + 0.11f, 0), new(1.5f, 0.22f, 1.35f), Cream, 0.07f);
    }

    static void Arch(ToySet set)
    {
        const int Stones = 11;
        const float Step = ArchReach * 2 / Stones, Inner = WordMark.BowRadius - ArchWidth;
        var hub = new Vector3(0, Lintel + WordMark.BowTop - WordMark.BowRadius, 0.1f);
        for (var i = 0; i < Stones; i++)
        {
            float from = i * Step - ArchReach, to = from + Step;
            Vector2[] wedge = [Round(from, Inner), Round(to, Inner), Round(to, WordMark.BowRadius), Round(from, WordMark.BowRadius)];
            set.Add(MeshKit.Extrude(Outline.Rounded(wedge, 0.08f, 2), 1, 0.06f), hub, i % 2 == 0 ? Cream : Beech);
        }
        // Rays fill the arch behind the Zoo.
        const int Rays = 13;
        var centre = new Vector2(0, Lintel - hub.Y - 0.1f);
        for (var i = 0; i < Rays; i++)
            set.Add(MeshKit.Extrude([centre, RayEnd(i + 1), RayEnd(i)], 0.1f, 0), hub, Teal.Shade(i % 2 == 0 ? 1.05f : 1.25f));

        Vector2 RayEnd(int ray) => ray is 0 or Rays
            ? centre with { X = ray == 0 ? -PillarsAt : PillarsAt }
            : Round(Maths.Lerp(-31, 31, (ray - 1f) / (Rays - 2)), Inner + 0.2f);

        static Vector2 Round(float degrees, float radius) =>
            new Vector2(MathF.Sin(degrees * Maths.ToRadians), MathF.Cos(degrees * Maths.ToRadians)) * radius;
    }

    /// <summary>A door of round bars, flung open.</summary>
    static void Door(ToySet set, int side)
    {
        var door = new ToySet();
        for (var bar = 0; bar < 6; bar++)
        {
            var height = 1.2f + bar * 0.09f;
            door.Add(MeshKit.Cylinder(0.05f, height, 0, 8), new(-side * (0.1f + bar * 0.36f), 0.1f + height / 2, 0), Cream);
            door.Egg(new(-side * (0.1f + bar * 0.36f), 0.15f + height, 0), new(0.11f), Butter, sides: 10);
        }
        foreach (var height in (ReadOnlySpan<float>)[0.3f, 1.05f]) door.Box(new(-side, height, 0), new(2.1f, 0.14f, 0.13f), Rose, 0.04f);
        set.Add(door.Join("Door"), new(side * (PillarsAt - Block / 2), 0, 0.4f), angles: new(0, side * 62, 0));
    }

    static Mesh TicketBooth()
    {
        const float Wide = 1.9f, Deep = 1.6f, Counter = 1.05f, Eaves = 2.5f;
        const int Stripes = 7;
        var booth = new ToySet()
            .Box(new(0, Eaves / 2, Deep / 2 - 0.05f), new(Wide, Eaves, 0.1f), Walnut.Shade(0.8f))
            .Box(new(0, Counter, -Deep / 2), new(Wide + 0.2f, 0.13f, 0.6f), Beech, 0.05f)
            .Box(new(0, 0.07f, 0), new(Wide + 0.16f, 0.14f, Deep + 0.16f), Beech, 0.05f);
        for (var i = 0; i < Stripes; i++)
        {
            var x = ((i + 0.5f) / Stripes - 0.5f) * Wide;
            booth.Box(new(x, Counter / 2, -Deep / 2 + 0.05f), new(Wide / Stripes, Counter, 0.1f), i % 2 == 0 ? Rose : Cream, 0.025f,
                foot: 0.2f);
            var awning = i % 2 == 0 ? Rose : Cream;
            booth.Box(new(x * 1.2f, Eaves + 0.22f, -0.1f), new(Wide * 1.2f / Stripes, 0.1f, Deep + 0.6f), awning, 0.03f, new(-15, 0, 0));
            booth.Egg(new(x * 1.2f, Eaves - 0.12f, -Deep / 2 - 0.36f), new(Wide * 0.6f / Stripes, 0.2f, 0.04f), awning, sides: 12);
        }
        for (var side = -1; side <= 1; side += 2)
        {
            booth.Box(new(side * (Wide / 2 - 0.04f), (Eaves + 0.05f) / 2, 0), new(0.1f, Eaves + 0.05f, Deep), Slate, 0.04f, foot: 0.2f);
            booth.Add(MeshKit.Cylinder(0.09f, Eaves, 0, 10), new(side * Wide / 2, Eaves / 2, -Deep / 2), Cream);
        }
        // A strip of tickets runs over the counter and curls on the floor.
        Vector3[] strip = [new(-0.62f, 1.3f, -0.9f), new(-0.62f, 1.1f, -1.15f), new(-0.62f, 0.5f, -1.17f), new(-0.66f, 0.06f, -1.35f),
            new(-0.8f, 0.04f, -1.9f)];
        var way = MeshKit.Smooth(strip, 3);
        for (var i = 1; i < way.Length; i++)
        {
            var step = way[i] - way[i - 1];
            var pitch = MathF.Atan2(step.Y, -step.Z) * Maths.ToDegrees;
            booth.Box(way[i] - step / 2, new(0.26f, 0.015f, step.Length() * 0.94f), Butter, 0, new(pitch, 0, 0));
        }
        return booth.Add(MeshKit.Cylinder(0.18f, 0.26f, 0.02f, 14), new(-0.62f, 1.28f, -0.8f), Butter, new(0, 0, 90)).Join("Booth");
    }
}

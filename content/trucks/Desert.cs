using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The play mat, all of one felt: a road, a dirt track, cacti, boulders and table mountains.</summary>
static class Desert
{
    /// <summary>The place of the dirt track.</summary>
    public const float Track = 15;

    const float Length = 40, Width = 220, Cell = 5, RoadHalf = 5.6f;

    public static readonly Colour Dust = new(0.98f, 0.8f, 0.66f, 0.55f);

    static readonly Colour Ground = new(0.70f, 0.59f, 0.50f), Asphalt = new(0.36f, 0.35f, 0.43f);

    public static Stuff Felt => Stuff.Felt.Scaled(2) with { Name = "PlayMat" };

    /// <summary>A stretch of mat that fits behind any other. Each slopes a little, and so overlaps the next like a roof tile.</summary>
    public static Mesh Stretch(int number)
    {
        var mat = new StuffSet();
        var dice = new Dice(number + 3);
        mat.Add(Felt.Dyed(Ground), Sheet(), new(0, -0.07f, 0));
        Strip(Asphalt, 0, Length, 0, RoadHalf * 2, top: -0.01f);
        Strip(Sand, 0, Length, Track, 4.2f, top: -0.03f);
        for (var i = 0; i < 6; i++) Strip(Cream, -17 + i * 6.5f, 3.4f, 0, 0.36f, top: 0.015f);
        for (var side = -1; side <= 1; side += 2)
        {
            Strip(Butter, 0, Length, side * (RoadHalf - 0.7f), 0.2f, top: 0.015f);
            for (var i = 0; i < 7; i++) Patch(At(side * dice.Range(7.5f, 12)), dice.Range(0.4f, 0.9f), i % 2 == 0 ? Apricot : Honey);
            for (var i = 0; i < 5; i++) mat.Add(Stones(dice), At(side * dice.Range(7.5f, 12)), scale: dice.Range(0.5f, 0.9f));
            for (var i = 0; i < 6; i++) mat.Add(Tuft(), At(side * dice.Range(6.5f, 12)), new(0, dice.Range(0f, 90), 0));
            for (var i = 0; i < 3; i++) mat.Add(Dune(dice), At(side * dice.Range(27f + i * 16, 32 + i * 20)), new(0, dice.Range(-12f, 12), 0));
            // Nothing tall stands between the cameras and the road.
            for (var i = 0; i < 8; i++) mat.Add(Cactus(dice), At(side * dice.Range(23f, 55)), Turn(), dice.Range(1f, 1.6f));
            for (var i = 0; i < 5; i++) mat.Add(Stones(dice), At(side * dice.Range(20f, 50)), Turn(), dice.Range(1.5f, 3));
            mat.Add(Mesa(dice), At(side * dice.Range(36f, 50)), Turn(), dice.Range(0.6f, 0.9f));
            mat.Add(Mesa(dice), At(side * dice.Range(62f, 95)), Turn(), dice.Range(1.2f, 1.7f));
        }
        for (var i = 0; i < 2; i++) mat.Add(Cactus(dice), new(dice.Range(2f, 16) * (i * 2 - 1), 0, dice.Range(9f, 11.5f)), Turn(), 0.8f);
        return new StuffSet().Add(mat, angles: new(0, 0, 0.025f)).Join("Desert").Mesh;

        Vector3 At(float z) => new(dice.Range(-17f, 17), -0.05f, z);
        Vector3 Turn() => new(0, dice.Range(-50f, 10), 0);

        void Strip(Colour dye, float x, float length, float z, float width, float top) =>
            mat.Add(Felt.Dyed(dye), MeshKit.Box(length, 0.2f, width, 0), new(x, top - 0.1f, z));

        void Patch(Vector3 at, float size, Colour dye) => mat.Egg(Felt.Dyed(dye), at, new(size * 4, 0.04f, size), sides: 10);
    }

    /// <summary>A grid of vertices fine enough for bumps.</summary>
    static Mesh Sheet()
    {
        const int columns = (int)(Length / Cell), rows = (int)(Width / Cell);
        var sheet = new MeshBuilder();
        for (var row = 0; row <= rows; row++)
        {
            for (var column = 0; column <= columns; column++)
            {
                var made = sheet.Vertex(new(column * Cell - Length / 2, 0, row * Cell - Width / 2), Vector3.UnitY);
                if (row > 0 && column > 0) sheet.Quad(made - columns - 2, made - 1, made, made - columns - 1);
            }
        }
        return sheet.Build("Sheet");
    }

    /// <summary>The table mountains on the horizon. They never come nearer, and are silhouettes in the haze.</summary>
    public static StuffSet Skyline()
    {
        var skyline = new StuffSet();
        var dice = new Dice(2);
        for (var angle = 0f; angle < 360; angle += dice.Range(8f, 17))
        {
            var (radius, height) = (dice.Range(9f, 20), dice.Range(2.5f, 8));
            Vector2[] steps = [new(radius, -2), new(radius * 0.9f, height), new(radius * 0.75f, height), new(radius * 0.67f, height * 1.9f),
                new(radius * 0.55f, height * 1.9f), new(radius * 0.5f, height * 2.6f), new(0, height * 2.6f)];
            skyline.Add(Felt.Dyed(Brick), MeshKit.Lathe(steps, 10), Seats.PointAt(angle, dice.Range(158f, 175)));
        }
        return skyline;
    }

    static StuffSet Cactus(Dice dice)
    {
        var green = Felt.Dyed(dice.Chance(0.5f) ? Moss : Pine.Toned(1.2f));
        var height = dice.Range(3f, 4.2f);
        var cactus = new StuffSet().Add(green, MeshKit.Tube([new(0, -1, 0), new(0, height, 0)], 0.5f, 8))
            .Egg(Felt.Dyed(Ground.Toned(0.8f)), new(0.6f, 0, 0.7f), new(1.3f, 0.04f, 1.2f), sides: 8);
        for (var side = -1; side <= 1; side += 2)
        {
            var y = height * dice.Range(0.3f, 0.6f);
            cactus.Add(green, MeshKit.Tube(MeshKit.Smooth([new(0, y, 0), new(side * 0.9f, y + 0.1f, 0), new(side * 1.2f, y + 0.6f, 0),
                new(side * 1.2f, y + 1.3f, 0)], 2), 0.32f, 6));
        }
        return dice.Chance(0.5f) ? cactus.Egg(Felt.Dyed(Pink), new(0.1f, height + 0.5f, 0), new(0.3f, 0.18f, 0.3f), sides: 8) : cactus;
    }

    static StuffSet Stones(Dice dice) => new StuffSet()
        .Egg(Felt.Dyed(dice.Chance(0.5f) ? Brick : Cocoa), default, new(0.8f, 0.55f, 0.6f), sides: 8)
        .Egg(Felt.Dyed(Apricot), new(0.9f, 0, -0.3f), new(0.4f, 0.3f, 0.35f), sides: 8);

    /// <summary>A cushion of another cloth, sunk into the mat.</summary>
    static StuffSet Dune(Dice dice) => new StuffSet()
        .Egg(Felt.Dyed(Colour.Lerp(Ground, dice.Pick([Sand, Rose, Lilac]), 0.55f)), default,
            new(dice.Range(11f, 17), dice.Range(1.4f, 3), dice.Range(5f, 8)), sides: 12);

    static StuffSet Tuft()
    {
        var tuft = new StuffSet();
        for (var i = -1; i <= 1; i++) tuft.Egg(Felt.Dyed(Sage), new(i * 0.2f, 0.2f, 0), new(0.1f, 0.45f, 0.1f), new(0, 0, -i * 30),
            sides: 6);
        return tuft;
    }

    /// <summary>A pile of cushions, each smaller than the one below.</summary>
    static StuffSet Mesa(Dice dice)
    {
        var mesa = new StuffSet();
        var y = -2f;
        var radius = dice.Range(7f, 10);
        foreach (var dye in (Colour[])[Brick, Apricot, Coral, Cream, Brick])
        {
            var height = y < 0 ? 4.5f : dice.Range(1.2f, 2.6f);
            mesa.Add(Felt.Dyed(dye), MeshKit.Cone(radius, radius * 0.88f, height, 0.4f, 11),
                new(dice.Range(-0.4f, 0.4f), y + height / 2, 0));
            y += height;
            radius = radius * dice.Range(0.74f, 0.88f);
        }
        return mesa;
    }
}

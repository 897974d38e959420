using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The tower round the lifts, in sections that can race past them, and the town at its foot.</summary>
static class LiftShaft
{
    const int Sections = 5;
    const float Height = 12, Half = 7.2f, Back = 3.6f;

    /// <summary>The colour of the girders, dark so that the lifts stand out before them.</summary>
    static readonly Colour Girder = new(0.20f, 0.25f, 0.42f);

    /// <summary>
    /// Builds the sections. Their heights are multiples of 3, because the director waits for the first section to rest at one.
    /// </summary>
    public static Elevators_Chunk[] Build(Stage stage)
    {
        var sections = stage.Row(Sections, Vector3.UnitY * Height / 2, Vector3.UnitY * Height * (Sections - 0.5f),
            (at, _) => stage.Group("Shaft section", at));
        stage.VisualOnly(() =>
        {
            var frame = Frame();
            foreach (var (i, section) in sections.Index())
            {
                section.Show("Frame", default, () => frame).Merged();
                Flats(section, i);
                section.Shadowless();
            }

            // The tower stands still below the sections. It is wider there, so that they vanish into it.
            stage.Block("Plinth", x: 12, y: (Elevators.Ground, 6), z: (Back - 0.6f, 9), House(Slate));
            Town(stage);
        });
        return Array.ConvertAll(sections, static section => section.Add<Elevators_Chunk>(static chunk => chunk.startHeight = Sections * Height));
    }

    static StuffSet Frame()
    {
        var frame = new StuffSet();
        var up = Vector3.UnitY * Height / 2;
        frame.Add(Strips.Lattice(Girder, new Vector3(-Half, 0, Back + 0.3f) - up, new Vector3(Half, 0, Back + 0.3f) + up, cell: 6.5f, width: 0.3f, dull: true));
        foreach (var x in (float[])[-Half, 0, Half]) frame.Strip(Girder, new Vector3(x, 0, Back) - up, new Vector3(x, 0, Back) + up, 0.7f, dull: true);
        foreach (var y in (float[])[-Height / 2, 0])
        {
            frame.Strip(Girder.Toned(1.2f), new(-Half, y, Back - 0.2f), new(Half, y, Back - 0.2f), 0.5f, dull: true);
            foreach (var x in (float[])[-Half, 0, Half])
                frame.Drum(Stuff.Steel, new(x, y, Back - 0.35f), 0.32f, 0.25f, new(90, 0, 0), sides: 6);
        }

        foreach (var x in (float[])[-2.9f - LiftFittings.RailAt, 2.9f + LiftFittings.RailAt])
        {
            frame.Box(Stuff.Steel, new(x, 0, 0), new(0.24f, Height, 0.2f));
            foreach (var y in (float[])[-Height / 2, 0]) frame.Strip(Girder, new(x, y, 0.6f), new(x, y, Back), 0.3f, dull: true);
        }

        return frame;
    }

    /// <summary>Bolts lit rooms to both sides of a section, each with a tenant at the window.</summary>
    static void Flats(Piece section, int number)
    {
        const float wide = 1.9f, high = 1.6f, front = Back - 0.6f;
        List<Seat> seats = [];
        for (var i = 0; i < 6; i++)
        {
            var side = i % 2 * 2 - 1;
            var flat = section.Group("Flat", new(side * (Half + wide + 0.3f), i / 2 * 4 - 4 + side * 0.4f, front)).Merged();
            var walls = Stuff.Plastic.Dyed(Colour.Lerp(InTurn(number + i * 5 / 2), Girder, 0.85f));
            flat.Block("Paper", wide - 0.1f, high - 0.1f, (1.6f, 3.5f), Stuff.Cotton.Scaled(0.1f).Dyed(Colour.Lerp(i % 3 == 0 ? Apricot : Butter, Walnut, 0.68f)).Glowing(0.3f));
            flat.Mirror(edge =>
            {
                flat.Block("Wall", (edge * (wide - 0.6f), edge * wide), high - 0.01f, (0.01f, 3.6f), walls);
                flat.Block("Floor", wide + 0.1f, (edge * (high - 0.55f), edge * high), (-0.1f, 3.7f), walls);
            });
            flat.Block("Sill", wide - 0.4f, (0.45f - high, 0.6f - high), (-0.35f, 0), Stuff.Plastic.Dyed(Slate));
            var sash = flat.Group("Window", new(0, high - 0.55f, -0.05f))
                .With<Elevators_Window>(static window => (window.chanceToOpen, window.openAngle) = (30, 35));
            sash.Block("Pane", wide - 0.6f, (1.1f - 2 * high, 0), 0.02f, Stuff.Glass.Dyed(Butter.WithAlpha(0.12f)));
            sash.Mirror(edge => sash.Block("Bar", (edge * (wide - 0.7f), edge * (wide - 0.58f)), (1.1f - 2 * high, 0), 0.05f, Stuff.Plastic.Dyed(Slate)));
            sash.Block("Bar", wide - 0.6f, (1.1f - 2 * high, 1.22f - 2 * high), 0.05f, Stuff.Plastic.Dyed(Slate));
            var seat = flat.Transform.PointToWorld(new(-side * 0.3f, 0.5f - high, 0.7f));
            seats.Add(new Seat(seat, 1.45f, seat + new Vector3(-side * 0.5f, 0, -1)));
        }

        Onlookers.Crowd(seats, shade: Navy, (Animal)number, (Animal)(number + 2), (Animal)((number + 5) % 8)).Transform.SetParent(section.Transform);
    }

    static Stuff House(Colour paint) => Stuff.Tin.Dyed(paint).Scaled(3).Printed(Print.Dots(Navy, 2, 0.4f).On(Faces.Sides));

    /// <summary>
    /// Builds blocks of flats, with low ones before an avenue that can be seen far below the lifts, and a paper moon over them.
    /// </summary>
    static void Town(Stage stage)
    {
        const float block = 15, clear = 14, avenue = 60;
        var town = new BackdropSet(Elevators.Ground, clear);
        town.Ground.Add(Stuff.Felt.Dyed(Navy.Toned(0.8f)).Scaled(5), MeshKit.Box(900, 2, 900, 0), new(0, -1, 0))
            .Add(Stuff.Felt.Dyed(Slate).Scaled(5), MeshKit.Box(400, 0.1f, 14, 0), new(0, 0, avenue));
        for (var row = 0; row < 13; row++)
        {
            for (var column = -8; column <= 8; column++)
            {
                var number = row * 7 + (column + 8) * 5;
                var z = row < 2 ? 22 + row * block : avenue + 2 + (row - 1) * block;
                var angle = MathF.Atan2(column * block, z) * Maths.ToDegrees;
                var height = row < 2 ? 9 - number % 4 : 9 + number * 11 % 23 + row;
                town.Put(Tower(number, height), angle, new Vector2(column * block, z).Length() - clear, 5, -angle);
            }
        }

        for (var x = -120; x <= 120; x += 12)
            town.Ground.Ball(Stuff.Paper.Dyed(Butter).Glowing(2.2f), new(x, 3, avenue + 7.5f), 0.5f, 8);
        town.Show("Town");
        Traffic(stage, avenue - 3, 1);
        Traffic(stage, avenue + 3, -1);
        stage.Ball("Moon", new(-13, 13, 78), 6, Stuff.Paper.Dyed(Butter).Scaled(5).Glowing(1.5f)).Shadowless();
    }

    /// <summary>Builds a lane of toy cars with their lights on. They are equally far apart, so that the loop is not noticed.</summary>
    static void Traffic(Stage stage, float z, float way)
    {
        const float apart = 17, speed = 9;
        var home = new Vector3(0, Elevators.Ground, z);
        stage.Show("Traffic", home, () =>
        {
            var lane = new StuffSet();
            for (var i = -7; i <= 7; i++)
            {
                lane.Box(Stuff.Plastic.Dyed(InTurn(i * 5 + (int)z)).Glowing(0.45f), new(i * apart, 1, 0), new(4.6f, 1.3f, 2.4f))
                    .Box(Stuff.Plastic.Dyed(Cream).Glowing(0.45f), new(i * apart - way * 0.4f, 2, 0), new(2.2f, 1, 2.1f))
                    .Egg(Stuff.Paper.Dyed(Butter).Glowing(1.4f), new(i * apart + way * 3.6f, 0.2f, 0), new(1.5f, 0.12f, 0.9f), sides: 12);
            }
            return lane;
        }).Shadowless().Animated((lane, time) => lane.Position = home + Vector3.UnitX * (time * speed * way % apart));
    }

    /// <summary>A block of flats with some of its windows lit.</summary>
    static StuffSet Tower(int number, float height)
    {
        var paint = Colour.Lerp(InTurn(number), Slate, 0.5f);
        var dice = new Dice(number);
        var tower = new StuffSet().Add(Stuff.Tin.Dyed(paint).Scaled(3), MeshKit.Box(6, height, 6, 0), new(0, height / 2, 0))
            .Add(Stuff.Tin.Dyed(Cherry).Scaled(3), MeshKit.Cone(4.6f, 0, 2.5f, 0, 4), new(0, height + 1.25f, 0), new(0, 45, 0));
        for (var i = 0; i < (int)(height / 2.6f) * 4; i++)
        {
            // The boxes run through the house and show as windows on two sides.
            if (dice.Chance(0.4f))
            {
                tower.Add(Stuff.China.Dyed(Butter).Glowing(1.3f), MeshKit.Box(1, 1.2f, 6.1f, 0),
                    Seats.PointAt(i % 4 * 90, 1.3f, 1.6f + i / 4 * 2.6f), new(0, i % 2 * 90 + 90, 0));
            }
        }

        return tower;
    }
}

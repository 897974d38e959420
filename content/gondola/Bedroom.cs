using static KZ.Content.BigThings;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The scenery round the baskets: the rest of the mobile, the cot far below, and the open window through which the wind comes.
/// </summary>
static class Bedroom
{
    const float Floor = -22, Bed = Gondola.Mattress, WallAt = 62;

    public static void Build(Stage stage, WindZone wind)
    {
        Seat[] seats = [new(new(-19, Bed, 30), 9), new(new(-7, Bed, 34), 8), new(new(22, Bed, 31), 8), new(new(27, Bed, 10), 7)];
        stage.Onlookers(seats, Animal.Elephant, Animal.Bear, Animal.Giraffe, Animal.Penguin);
        stage.VisualOnly(() =>
        {
            Room();
            Cot().Show("Cot", castsShadows: false);
            stage.Mirror(side => Curtain(stage, side, wind));
            Carousel(stage, wind);
            Down(stage);
        });
    }

    static void Room()
    {
        var paper = Stuff.Cotton.Dyed(new(0.80f, 0.74f, 0.60f)).Scaled(0.1f).Printed(Print.Dots(White, 6, 0.22f));
        var room = new BackdropSet(Floor, WallAt - 44)
            .Room(Stuff.Planks.Dyed(Beech).Scaled(5), Painted(White).Printed(Print.Stripes(Mint, 2)), paper, Painted(White), 14);
        room.Strew(12, 26, 38, 2.4f, Block).AtWall(OpenWindow(), 0, 0, up: 16);
        foreach (var wall in (int[])[1, 3])
            room.AtWall(new StuffSet().Add(Drawers(InTurn(wall)), scale: 1.5f), wall, (wall - 2) * 34).AtWall(Bunting(WallAt), wall, 0, up: 36);
        room.Show("Bedroom");
    }

    /// <summary>A window with its sill at the origin. The day outside is a bright picture.</summary>
    static StuffSet OpenWindow()
    {
        const float half = 24, high = 46;
        var frame = Painted(White);
        var day = Stuff.Cotton.Scaled(0.1f).Glowing(0.55f);
        var window = new StuffSet().Add(day.Dyed(new(0.36f, 0.60f, 0.90f)), MeshKit.Box(2 * half, high, 0.2f, 0), new(0, high / 2, -0.3f))
            .Box(frame, new(0, 0, -2), new(2 * half + 8, 1.4f, 6));
        for (var i = 0; i < 6; i++)
        {
            window.Egg(day.Dyed(i % 2 == 0 ? Moss : Sage), new(i * 7.4f - 18.5f, 1.5f, -0.5f - i % 2 * 0.2f), new(5.4f, 2.5f + i * 5 % 3, 0.2f));
            window.Add(Cloud(day.Dyed(White)), new(i * 7.4f - 18, 9 + i * 7 % 4 * 4, -0.4f), scale: 1.3f + i % 2 * 0.5f);
        }

        var casement = new StuffSet().Add(Stuff.Glass, MeshKit.Box(16, high, 0.2f, 0), new(8, high / 2, 0));
        for (var i = 0; i < 4; i++) casement.Box(frame, new(8, 1.2f + i * 14.5f, 0), new(16, 1.1f, 0.9f));
        for (var i = 0; i < 2; i++) casement.Box(frame, new(i * 16, high / 2, 0), new(1.2f, high, 1));
        foreach (var side in (int[])[-1, 1])
        {
            window.Box(frame, new(side * half, high / 2, -0.7f), new(1.8f, high, 1.6f))
                .Add(casement, new(side * (half - 1), 0, -1.5f), new(0, 90 + side * 32, 0));
        }

        return window;
    }

    static StuffSet Cloud(Stuff stuff) => new StuffSet().Egg(stuff, default, new(1.7f, 0.55f, 0.24f))
        .Egg(stuff, new(-0.45f, 0.45f, 0), new(0.8f, 0.75f, 0.28f)).Egg(stuff, new(0.6f, 0.3f, 0), new(0.65f, 0.55f, 0.26f));

    static StuffSet Cot()
    {
        const float half = 36, front = -16, back = 42, rail = Bed + 10;
        var wood = Painted(White);
        var middle = (front + back) / 2;
        var cot = new StuffSet()
            .Box(Stuff.Canvas.Dyed(White).Scaled(4).Printed(Print.Stripes(Frost, 1.2f)), new(0, Bed - 3, middle), new(2 * half, 6, back - front))
            .Add(Stuff.Canvas.Dyed(White).Scaled(3).Printed(Print.Dots(Pink, 2.4f)), MeshKit.Box(new(13, 4.6f, 26), 2.2f, 4),
                new(-27, Bed + 1.5f, middle - 2));
        cot.Add(Quilt(), new(8, Bed, middle - 1));

        Vector3[] posts = [new(-half, 0, front), new(half, 0, front), new(half, 0, back), new(-half, 0, back)];
        foreach (var (i, post) in posts.Index())
        {
            var next = posts[(i + 1) % 4];
            cot.Rod(wood, 1.2f, post with { Y = Floor }, post with { Y = rail + 1 }).Ball(Painted(Butter), post with { Y = rail + 3 }, 1.9f)
                .Rod(wood, 0.8f, post with { Y = rail }, next with { Y = rail });
            foreach (var bar in Spots.Row(17, post, next).Points)
                cot.Add(wood, MeshKit.Tube([bar with { Y = Bed - 3 }, bar with { Y = rail }], 0.45f, 7));
        }

        return cot;
    }

    /// <summary>A patchwork quilt in the blues of the sky, over which the baskets are the only warm colours.</summary>
    static StuffSet Quilt()
    {
        const float patch = 7.6f;
        var quilt = new StuffSet();
        for (var i = 0; i < 7 * 7; i++)
        {
            var plush = Stuff.Plush.Dyed(Colour.Lerp(Slate.Toned(0.86f), Sky, i * 5 % 7 / 8f)).Scaled(2);
            quilt.Box(plush, new((i / 7 - 3) * patch, 0, (i % 7 - 3) * patch), new(patch + 0.1f, 1.2f, patch + 0.1f));
        }

        var wool = Stuff.Cotton.Dyed(Colour.Lerp(Frost, White, 0.45f)).Scaled(3);
        Vector2[] clouds = [new(-17, -12), new(-3, -19), new(-21, 3), new(5, -6), new(8, 4), new(3, 15), new(-17, 17), new(19, 19)];
        foreach (var (i, at) in clouds.Index()) quilt.Add(Cloud(wool), new(at.X, 0.5f, at.Y), new(90, 0, 0), 3.4f + i % 3 * 0.7f);
        return quilt.Add(Sun(), new(-8, 0.7f, 5));
    }

    /// <summary>A flat felt sun that smiles up at whoever falls.</summary>
    static StuffSet Sun()
    {
        var felt = Stuff.Felt.Scaled(3);
        var sun = new StuffSet().Add(felt.Dyed(Honey), MeshKit.Extrude(Outline.Star(12, 6, 4.6f), 0.4f, 0.1f), angles: new(90, 0, 0))
            .Drum(felt.Dyed(Butter), default, 4, 0.8f, sides: 32)
            .Rod(felt.Dyed(Walnut), 0.16f, MeshKit.Smooth([new(-1.2f, 0.4f, -0.8f), new(0, 0.4f, -1.6f), new(1.2f, 0.4f, -0.8f)], 5));
        for (var side = -1; side <= 1; side += 2)
        {
            sun.Egg(felt.Dyed(Walnut), new(side * 1.3f, 0.4f, 0.7f), new(0.36f, 0.15f, 0.5f))
                .Egg(felt.Dyed(Apricot), new(side * 2.4f, 0.4f, -0.5f), new(0.7f, 0.1f, 0.5f));
        }

        return sun;
    }

    /// <summary>Hangs a curtain, each fold of which swings into the room with a gust.</summary>
    static void Curtain(Stage stage, float side, WindZone wind)
    {
        for (var i = 0; i < 5; i++)
        {
            var phase = i * 0.9f + side;
            var lift = 0f;
            stage.Group("Fold", new(side * (26 + i * 2.3f), 42, WallAt - 4)).Animated((fold, time) =>
            {
                lift = Maths.Lerp(lift, wind.Strength, 3 * Clock.Delta);
                fold.LocalEulerAngles = new Vector3(lift * (1.4f + 0.3f * MathF.Sin(time * 2.6f + phase)), 0, -lift * 0.5f);
            }).Rod("Cloth", default, new(0, -46, 0), 1.6f, Stuff.Canvas.Dyed(Rose.Toned(1.1f - i % 2 * 0.1f)).Scaled(4)).Shadowless();
        }
    }

    /// <summary>
    /// Hangs clouds and planets on threads. They sway behind the baskets and turn below them, where falling bruisers pass.
    /// </summary>
    static void Carousel(Stage stage, WindZone wind)
    {
        var turning = stage.Group("Carousel", new(0, 0, 19)).Animated(static (hub, time) => hub.LocalEulerAngles = new Vector3(0, time * 3, 0));
        turning.Ring(9, default, 14, (at, i) => Hanger(turning, at with { Y = 12 + i * 5 % 9 }, i, wind));
        stage.Mirror(side =>
        {
            Hanger(stage, new(side * 11.5f, 14 + side, 1), side > 0 ? 1 : 2, wind);
            stage.Group("Pennant", new(side * 8.2f, Gondola.Height + 4.7f, 0)).With<FlutteringRibbon>(static ribbon => ribbon.Length = 2)
                .Object.Get<LineRenderer>()!.Colour = Rose;
        });
    }

    static Piece Hanger(Site site, Vector3 at, int number, WindZone wind)
    {
        var hanger = site.Group("Hanger", at);
        hanger.Rod("Thread", default, new(0, 50, 0), 0.022f, Stuff.Yarn.Dyed(White));
        var spin = 0f;
        var turn = number * 40f;
        var figure = hanger.Show("Figure", default, () => number % 2 == 0 ? Cloud(Stuff.Cotton.Dyed(White.Toned(1.08f))) : Planet(number));
        figure.Animated((place, _) =>
        {
            spin = Maths.Lerp(spin, wind.Strength * 7, 2 * Clock.Delta);
            place.LocalEulerAngles = new Vector3(0, turn = (turn + spin * Clock.Delta) % 360, 0);
        });
        return hanger.Shadowless();
    }

    static StuffSet Planet(int number)
    {
        var paper = Stuff.Paper.Dyed(InTurn(number / 2 + 1));
        var planet = new StuffSet().Ball(paper.Printed(Print.Stripes(Cream, 0.3f, slant: 90, share: 0.3f)), default, 1);
        return number % 4 == 1 ? planet.Add(paper.Dyed(Apricot), MeshKit.Cylinder(1.75f, 0.04f), angles: new(18, 0, 12)) : planet;
    }

    /// <summary>Lets down from the quilt drift in the air. Each gust sweeps it along.</summary>
    static void Down(Stage stage) => stage.Group("Down", new(4, 17, 5)).Add<ParticleSystem>(static down =>
    {
        down.Rate = 12;
        down.Limit = 70;
        down.Lifetime = (4, 5);
        down.Speed = 0;
        down.Size = (0.07f, 0.14f);
        down.Prewarm = true;
        down.Shape = EmissionShape.Box(new(30, 16, 16));
        down.Windage = 0.35f;
        down.SharedMaterial = ParticleMaterials.Dot;
        down.SizeOverLife = new Curve(new(0, 0), new(0.2f, 1), new(0.8f, 1), new(1, 0));
    });
}

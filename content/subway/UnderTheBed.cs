/*
 * Dresses the space beyond the platforms. Build seats the onlookers, then makes all else inside
 * VisualOnly, so nothing there may matter to play. Most of it stands still; the exception is the
 * viaduct, where a spawner keeps sending out small trains that Passing moves and destroys. The
 * measures hang together: the legs, slats, mattress and blanket all depend on Slats, and the tape
 * and the dust on Drifts from Subway.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Subway;

namespace KZ.Content;

/// <summary>The scenery round the station: the bed's legs and blanket, dust, a sock, a slipper, and a viaduct.</summary>
static class UnderTheBed
{
    /// <summary>
    /// Wide is half a width, since a block with a single number for x reaches equally far to both
    /// sides. Hem is the z of the rear blanket, and Slats the height of the slats' underside.
    /// </summary>
    const float Wide = 62, Hem = 33, ViaductZ = 24, ViaductTop = 3.3f, Slats = 24;

    public static void Build(Stage stage)
    {
        Seat[] seats = [new(new(-17.5f, Floor, 13), 5.5f), new(new(16.5f, Floor, 18), 5), new(new(0, 2.43f, 12.4f), 1.9f)];
        stage.Onlookers(seats, Animal.Bear, Animal.Hippo, Animal.Penguin);
        stage.VisualOnly(() =>
        {
            Boards(stage);
            Bed(stage);
            Fluff(stage, new Dice(4));
            Sock(stage.Group("Sock", new(-16, Floor, -1), new(0, 8, 0)).Merged());
            Slipper(stage.Group("Slipper", new(17.3f, Floor, 7), new(0, 8, 0)).Merged());
            Viaduct(stage);
            // Runs from the start, unlike the cleaner's motor, which waits for Play.
            stage.Group("Sleeper", new(0, 9, 0)).LoopedSound("snoring-loop", 0.15f, running: true);
        });
    }

    static void Boards(Stage stage)
    {
        // The width of the missing board: the floor stops at z = -10.4 and goes on at -15.9.
        const float gap = 5.5f;
        var boards = Stuff.Planks.Dyed(Cocoa.Toned(1.1f)).Scaled(3);
        var shade = boards.Dyed(Walnut.Toned(0.4f));
        Interval height = (Floor - Site.EdgeHeight, Floor);
        stage.Block("Boards", Wide, height, (Brink, Hem + 2), boards).Shadowless();
        stage.Block("Boards", Wide, height, (-50, Brink - gap), boards).Shadowless();
        // Juts out from the foot of the cut edge, below the level of the floor.
        stage.Block("Tongue", Wide, (height.From, height.From + Site.SillHeight), (Brink - Site.SillDepth, Brink), shade).Shadowless();
        stage.Block("Edge", Wide, (height.From, Floor - 0.15f), (Brink - 0.02f, Brink + 0.1f), shade).Shadowless();
        // A dark bottom for the gap. Its top at -6 is below the kill floor at -4, so nobody lands
        // on it alive.
        stage.Block("Dark", Wide, (-7, -6), (-50, Brink + 24), Stuff.Cardboard.Dyed(Ink.Toned(0.1f))).Shadowless();
        var tape = Stuff.Paper.Dangerous();
        // The tape rises 0.01 above the boards, or the two surfaces would flicker.
        stage.Block("Tape", Drifts, (Floor - 0.05f, Floor + 0.01f), (Brink + 0.05f, Brink + 0.5f), tape).Shadowless();
        // Starts where the front strip ends, so the strips do not overlap. Its outer edge at 13
        // leaves 1 before the deadly dust.
        stage.Mirror(side =>
            stage.Block("Tape", (side * (Drifts - 0.45f), side * Drifts), (Floor - 0.05f, Floor + 0.01f), (Brink + 0.5f, Portal), tape)
            .Shadowless());
    }

    /// <summary>Builds the bed, whose blanket hangs down in folds at the back and at both ends. The moon shines under its hem.</summary>
    static void Bed(Stage stage)
    {
        var quilt = Stuff.Knit.Scaled(3).Glowing(0.22f);
        // Folds are 4 apart but 5.2 thick, so they overlap and leave no slit. Adding 99 keeps the
        // number positive, here from 84 to 114, since a negative one would give a negative
        // remainder in Fold.
        for (var x = -Wide; x <= Wide; x += 4) Fold(new(x, 0, Hem + MathF.Sin(x * 0.7f)), (int)(x / 4) + 99);
        stage.Mirror(side =>
        {
            for (var z = -23; z < Hem; z += 4) Fold(new(side * (42 + MathF.Sin(z * 0.7f)), 0, z), z / 4 + 99);
            // Each pair is a radius and a height above the floor. The last height, 25.1, brings
            // the top to 24, where the slats begin.
            stage.Lathe("Leg", new(side * 21, Floor, 20), Stuff.Wood.Dyed(Honey).Scaled(3), new(0, 0), new(1.3f, 0), new(2.1f, 1.2f),
                new(1.3f, 2.4f),
                new(1.4f, 3), new(2.3f, 7), new(1.6f, 10), new(2.3f, 11), new(2.3f, Slats - Floor)).Shadowless();
        });
        // Stands behind the rear folds and shows through the slit that they leave above the floor.
        stage.Block("Moonlight", Wide, (Floor, 1), (Hem + 3, Hem + 4), Stuff.Paper.Dyed(Slate).Glowing(1.6f)).Shadowless();
        stage.Block("Mattress", Wide, (Slats + 1, Slats + 2), 50, Stuff.Canvas.Scaled(4).Printed(Print.Stripes(Slate, 2))).Shadowless();
        // The slats fill the heights from 24 to 25, and the mattress lies on them from 25 to 26.
        stage.Row(9, new(-40, Slats, 0), new(40, Slats, 0),
            (at, _) => stage.Block("Slat", at, new Vector3(4, 1, 100), Stuff.Wood.Scaled(3)).Shadowless());

        // The remainder by 3 lifts the hem by 0, 0.25 or 0.5, so that it looks uneven. Number 84
        // gives a hem at -0.2 and the colour Navy. At this height the tops reach past the
        // mattress's underside.
        void Fold(Vector3 at, int number) => stage.Cylinder("Blanket", at with { Y = Floor + 0.9f + number % 3 * 0.25f }, 2.6f, Slats + 2,
            quilt.Dyed(number % 2 == 0 ? Navy : Slate).Printed(Print.Shape(Outline.Star(5, 0.4f, 0.19f), Butter).Repeated(3.2f)))
                .Shadowless();
    }

    /// <summary>Adds drifts of dust that hide whoever strays into them, and motes in the beam.</summary>
    static void Fluff(Stage stage, Dice dice)
    {
        for (var i = 0; i < 64; i++)
        {
            // Size, offset and tone are drawn in turn from one Dice, so an extra draw would change
            // the pieces after it.
            var size = dice.Range(0.7f, 1.25f);
            // Even numbers go left and odd ones right. Adding the size to Drifts keeps the inner
            // edge of a piece at 13 or beyond, off the ground between the tapes.
            var at = new Vector3((i % 2 * 2 - 1) * (Drifts + size + dice.Range(0f, 0.6f)), Floor + size * 0.3f, Brink + 1 + i * 0.31f);
            stage.Egg("Fluff", at, new(size, size * 0.7f, size), Stuff.Cotton.Dyed(Pebble.Toned(dice.Range(0.85f, 1.15f)))).Shadowless();
        }
        stage.Group("Motes", new(0, 3, 0)).Add<ParticleSystem>(static motes =>
        {
            motes.SharedMaterial = ParticleMaterials.Glow;
            motes.Colour = Cream.Toned(0.7f);
            motes.Shape = EmissionShape.Box(new(24, 7, 22));
            motes.Rate = 26;
            motes.Lifetime = (5, 7);
            motes.Speed = (-0.25f, 0.25f);
            motes.Size = (0.08f, 0.17f);
            // Fills the air at once; with lives of 5 to 7 seconds it would otherwise start out
            // empty.
            motes.Prewarm = true;
            (motes.Gravity, motes.SizeOverLife) = (0.002f, new Curve(new(0, 0), new(0.3f, 1), new(0.7f, 1), new(1, 0)));
        });
    }

    static void Sock(Piece sock)
    {
        var wool = Stuff.Knit.Dyed(Cream).Scaled(1.5f);
        sock.Tube("Leg", 1.3f, wool.Printed(Print.Stripes(Cherry, 0.6f, slant: 90)), new(0, 1.1f, 7.5f), new(0.5f, 1.3f, 4),
            new(0, 1.2f, 0.5f),
            new(-1.6f, 1, -2), new(-4, 0.9f, -3));
        // Heel and toe are a little thicker than the leg's 1.3, so that they enclose the wool and
        // do not flicker with it.
        sock.Ball("Heel", new(0.15f, 1.2f, 0), 1.4f, wool.Dyed(Teal));
        sock.Ball("Toe", new(-4, 0.9f, -3), 1.38f, wool.Dyed(Teal));
    }

    /// <summary>Adds a slipper that looks like a rabbit.</summary>
    static void Slipper(Piece slipper)
    {
        var plush = Stuff.Plush.Dyed(Pink).Scaled(1.5f);
        slipper.Egg("Sole", new(0, 0.5f, 2), new(2.4f, 0.7f, 6.5f), plush.Dyed(Rose));
        slipper.Egg("Toe", new(0, 1, -1), new(2.4f, 2.1f, 3.4f), plush);
        slipper.Ball("Nose", new(0, 1.7f, -4.2f), 0.45f, plush.Dyed(Cherry));
        slipper.Mirror(side =>
        {
            slipper.Ball("Eye", new(side * 0.95f, 2.3f, -3.2f), 0.28f, Stuff.China.Dyed(Ink));
            slipper.Egg("Ear", new(side * 1.2f, 3.9f, -0.6f), new(0.65f, 1.8f, 0.35f), plush).Turned(20, 0, side * -20);
        });
    }

    static void Viaduct(Stage stage)
    {
        stage.Block("Viaduct", 46, (ViaductTop - 0.4f, ViaductTop), (ViaductZ - 0.8f, ViaductZ + 0.8f), Stuff.Wood.Scaled(2)).Shadowless();
        // A pier is 4 high, from the floor at -1.1 to the underside of the deck at 2.9.
        stage.Row(11, new(-40, Floor, ViaductZ), new(40, Floor, ViaductZ), (at, i) =>
            stage.Block("Pier", at, new Vector3(1.5f, ViaductTop - 0.4f - Floor, 1.5f), Stuff.Wood.Dyed(InTurn(i)).Scaled(2)).Shadowless());

        var cars = new StuffSet();
        for (var i = 0; i < 4; i++)
        {
            // The first car is at the origin and the rest follow towards -z, since the train runs
            // along its own +z. A step of 3.1 leaves 0.2 between cars.
            cars.Box(Stuff.Tin.Dyed(InTurn(i)).Glowing(0.3f), new(0, 0.6f, i * -3.1f), new(1.1f, 1.1f, 2.9f));
            for (var pane = -1; pane <= 1; pane++)
                cars.Box(Stuff.China.Dyed(Butter).Glowing(3), new(0, 0.75f, i * -3.1f + pane * 0.85f), new(1.14f, 0.42f, 0.5f));
        }
        // Joined once, outside the template, so that the small trains share one mesh.
        var look = cars.Join("Small train");
        var template = new Template("Small train", () => new GameObject("Small train")
            .Add<MeshRenderer>(train => ((train.Mesh, train.SharedMaterials), train.CastsShadows) = (look, false)).GameObject
            .Add<Passing>().GameObject);
        // The turn by 90 degrees points forward along +x, the way in which Passing moves and
        // checks.
        stage.Group("Viaduct's end", new(-44, ViaductTop, ViaductZ), new(0, 90, 0))
            .Add<SpawnTrain>(spawner =>
            {
                spawner.spawnObject = template;
                spawner.delayMin = 7;
                spawner.delayMax = 13;
            });
    }

    /// <summary>Lets a toy train run from behind the blanket at one end of the bed to behind that at the other.</summary>
    sealed class Passing : Component
    {
        /// <summary>
        /// The tail is 10.75 behind the origin, so at 56 it is at 45.25, past the blanket at about
        /// 42, and the train does not vanish in view.
        /// </summary>
        const float Speed = 9, Gone = 56;

        protected override void OnFrame()
        {
            Transform.Position += Transform.Forward * (Speed * Clock.Delta);
            if (Transform.Position.X > Gone) GameObject.Destroy();
        }
    }
}

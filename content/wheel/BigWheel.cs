/*
 * Sets up a stage around a Ferris wheel, a pier and a gramophone, together with its light, sound,
 * toys and gulls. Row hands Build to the stage's entry, and Build creates the wheel, pier and
 * gramophone first, because the paths, starting places, hills and malfunctions are all taken from
 * them. While the stage runs, LinkWhileSlow opens and closes the paths between pier and carriages
 * by the wheel's speed. In the final escalation the pier and then the gramophone are dropped group
 * by group. The toys are made by small factory methods that are passed on as delegates.
 */
using KZ.Content.Music;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The stage Wheel: a Ferris wheel with burgers for carriages, at a pier in a paddling pool. It runs out of control, and then it comes
/// apart.
/// </summary>
public static class BigWheel
{
    public const string Key = "Wheel";

    /// <summary>The height of the water.</summary>
    public const float Surface = -2.5f;

    /// <summary>The speed in degrees a second up to which one can step into a carriage.</summary>
    public const float BoardingSpeed = 25;

    /// <summary>
    /// Every read makes a new row. Build is only passed along here, not called.
    /// </summary>
    public static StageRow Row => new(Key, Build)
    {
        Sound = new(Tunes.Waltz.In(Tonic.C, tempo: 150).On(Instrument.MusicBox),
            Ambience.Silence.With(Bed.Water, 0.6f).With(Bed.Crowd, 0.25f).With(Sprinkle.Crickets, 5, 0.5f)),
        View = new StageView(new Vector3(4.5f, 3.8f, -16.5f), new Vector3(0.4f, 0.15f, -5.8f), 56),
    };

    /// <summary>The light of a blue dusk, in which the pier is lit by the fair's own lamp.</summary>
    static LightPreset Evening => LightPreset.Dusk with
    {
        SunStrength = 1.1f,
        SunElevation = 30,
        SunAzimuth = -38,
        AmbientSky = new(0.42f, 0.48f, 0.76f),
        AmbientSides = new(0.40f, 0.42f, 0.64f),
        AmbientGround = new(0.38f, 0.34f, 0.46f),
        Fog = new(0.20f, 0.24f, 0.48f),
        FogDistance = 115,
        BlurFrom = 50,
    };

    static void Build(Stage stage)
    {
        stage.Light(Evening).CameraOffsets(new(0, 7.5f, -20), new(11, 8, -17), new(-11, 8, -17));
        stage.Middle = new Vector3(0, 5, -3);
        stage.Framing(static view => (view.m_MinimumDistance, view.m_MaximumDistance) = (20, 50));
        stage.KillFloor("Pool", below: Surface - 0.6f);
        // The lowest y, -0.5, lies above the water at -2.5, which keeps the pool out of the
        // bounds.
        stage.NavigationBounds(x: 11.5f, y: (-0.5f, 2.5f), z: (-11, -1));

        var wheel = new BurgerWheel(stage);
        var pier = new Pier(stage);
        var record = new Gramophone(stage);
        // Needs the finished wheel, as each carriage brings a navigation of its own that is joined
        // with the stage's.
        var crossings = StagePaths.Crossings([stage.Navigation, .. wheel.Carriages.Select(static carriage => carriage.Navigation)]);
        stage.HostScript(() => LinkWhileSlow(wheel.Rotator, crossings));

        stage.Starts([.. pier.Starts]);
        stage.Hills([record.Pieces[1].Spot(), .. pier.Hills]);
        Playthings(stage);
        Flock(stage);
        Malfunctions.Add(stage, wheel, record);
        // The pier's groups are spread into the list, but the gramophone's pieces go in as one
        // group at its end, so they fall together and last. Each group is first warned, then
        // dropped.
        stage.InTurn(100, Escalation.Final, every: 2, [.. pier.FromOutsideIn, record.Pieces],
            static pieces => Array.ForEach(pieces, Pier.Warn), static pieces => Array.ForEach(pieces, static piece => piece.Drop()));

        Fairground.Build(stage, Weather.Add());
    }

    /// <summary>
    /// Runs without end as a script of the stage; the yield is what gives control back between
    /// checks. The crossings can lag behind a change of speed by one wait of 0.2.
    /// </summary>
    static IEnumerator<Wait> LinkWhileSlow(WheelRotator rotator, NavCrossings crossings)
    {
        while (true)
        {
            // The absolute value makes both directions of turning count alike. At exactly 25 the
            // crossings are already off.
            crossings.Enabled = MathF.Abs(rotator.speed) < BoardingSpeed;
            yield return 0.2f;
        }
    }

    /// <summary>Adds the gulls. They sit on the poles of the bunting, and keep to the pier's side of the wheel.</summary>
    static void Flock(Stage stage)
    {
        // The side is a factor of x alone, so one list serves both halves of the stage: six points
        // here become twelve in the flight.
        var flight = stage.Mirror<Vector3[]>(side =>
        [
            new(side * 2.8f, 3.2f, -4.5f), new(side * 8, 3.2f, -4.5f), new(side * 3.6f, 3.2f, -9), new(side * 8, 3.2f, -9),
            new(side * 10.8f, 6, -3.8f), new(side * 11.2f, 4.8f, -9.4f),
        ]);
        var perches = stage.Mirror(side =>
            Gulls.Roost(stage, new(side * 12.6f, 4.9f, -2.5f), 2).Concat(Gulls.Roost(stage, new(side * 13, 3.7f, -10.5f), 1)));
        Gulls.MoveIn(stage, [.. flight[0], .. flight[1]], [.. perches[0], .. perches[1]],
            [new(-13.5f, 2.8f, -6.5f), new(13.5f, 2.8f, -6.5f), new(-6, 2.8f, -13), new(6, 2.8f, -13)],
            Bounds.Between(new(-16, Surface + 1, -15), new(16, 12, Pier.Back)));
    }

    static void Playthings(Stage stage)
    {
        GameObject[] toys =
        [
            stage.Toy(Ketchup, at: new(-3.4f, 0, -5.2f)),
            stage.Toy(Gherkin, at: new(3.6f, 0, -5)),
            stage.Toy(Gherkin, at: new(1.4f, Gramophone.Top, -8.2f)),
            stage.Toy(Mallet, at: new(-7.4f, 0, -5.3f), turn: 25),
            stage.Toy(Toys.BeachBall, at: new(7.5f, 0, -7)),
        ];
        // This limit is -5.5, well under the kill floor at -3.1, so a toy sinks out of sight below
        // the water before it goes.
        foreach (var toy in toys) toy.DespawnsBelow(Surface - 3);
    }

    static GameObject Ketchup() => Piece.Make("Ketchup", static bottle =>
    {
        // The profile lists radius and height, and starts and ends at radius 0 so that the bottle
        // is closed. Moved down by 0.4, it reaches from -0.4 to 0.38, which puts the piece's
        // origin near its middle.
        bottle.Lathe("Bottle", new(0, -0.4f, 0), Stuff.Plastic.Dyed(Cherry), new(0, 0), new(0.22f, 0), new(0.26f, 0.06f), new(0.26f, 0.55f),
            new(0.13f, 0.78f), new(0, 0.78f));
        // The label's radius is 0.006 more than the bottle's; at an equal radius the two surfaces
        // would flicker through each other.
        bottle.Cylinder("Label", new(0, -0.26f, 0), 0.266f, 0.3f, Stuff.Paper.Dyed(Cream).Printed(Print.Dots(Cherry, 0.3f, 0.5f)))
            .Scenery();
        bottle.Cylinder("Nozzle", new(0, 0.37f, 0), 0.14f, 0.3f, Stuff.Plastic.Dyed(White), top: 0.04f);
        bottle.Toy(10);
    });

    static GameObject Gherkin() => Piece.Make("Gherkin slice", static slice =>
    {
        var seeds = Print.Picture("Gherkin", static face =>
        {
            face.Disc(default, 0.84f, new(0.66f, 0.72f, 0.4f));
            foreach (var seed in Outline.Circle(0.42f, 6)) face.Disc(seed, 0.11f, Cream);
        });
        // The picture goes on the two flat faces only, so the rim keeps the plain dye as its rind.
        slice.Cylinder("Slice", new(0, -0.08f, 0), 0.42f, 0.16f, Stuff.Plastic.Dyed(Pine).Printed(seeds.On(Faces.Top | Faces.Bottom)));
        slice.Toy(7);
    });

    static GameObject Mallet() => Piece.Make("Mallet", static mallet =>
    {
        mallet.Cylinder("Head", new(0.45f, -0.33f, 0), 0.22f, 0.66f, Stuff.Wood.Dyed(Teal).Printed(Print.Stripes(Cream, 0.11f, slant: 90)
            .On(Faces.Sides))).Turned(90, 0, 0);
        // The handle ends at x 0.4, inside the head, which spans 0.23 to 0.67, so no gap shows
        // between them.
        mallet.Rod("Handle", new(0.4f, 0, 0), new(-0.75f, 0, 0), 0.07f, Stuff.Wood);
        mallet.Toy(14);
    });
}

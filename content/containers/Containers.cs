/*
 * Describes the stage to the game through Row, and builds it in Build when the row's delegate is
 * called. Quays, footbridge and cranes come first, because the later steps need their pieces:
 * Places puts starts, hills, paths and toys on them, and the timed events take them down. What the
 * crane builders return as driven, west and east serves as ground to stand on. Most positions are
 * offsets from Berth, mirrored to both sides.
 */
using KZ.Content.Music;
using KZ.Gamemodes;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The stage Containers: a harbour dug in the sandpit. Tin boxes hang from three cranes. A player can drive one of them, and take the floor
/// away.
/// </summary>
public static class Containers
{
    public const string Key = "Containers";

    /// <summary>The height of the moat before the flood.</summary>
    public const float Surface = -4;

    /// <summary>The middle of the gap between the quays, where the driven box hangs.</summary>
    public const float Berth = 13.5f;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.KingOfTheHill | GameModeEnum.CaptureTheFlag;

    /// <summary>
    /// Each read makes a new row. Build is only handed over as a delegate, so reading the row
    /// builds nothing.
    /// </summary>
    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        Sound = new(Tunes.Calypso.In(Tonic.A), Ambience.Harbour),
        View = new StageView(new Vector3(21, 4.6f, -13), new Vector3(12.8f, 0, -0.4f), 46),
    };

    static LightPreset HardNoon =>
        LightPreset.Noon with { SunStrength = 1.45f, SunElevation = 62, SunAzimuth = 35, Clouds = 0.2f, Fog = new(0.93f, 0.91f, 0.84f), BlurFrom = 52 };

    static void Build(Stage stage)
    {
        stage.Light(HardNoon).CameraOffsets(new(0, 11.5f, -20), new(12, 12, -16), new(-12, 12, -16));
        stage.Middle = new Vector3(9.5f, 0, -1);
        // The framing size is scaled from its present value, so this must run once for a view: a
        // second run would make the factor 1.21.
        stage.Framing(static view =>
        {
            view.m_MaximumDistance = 44;
            view.m_GroupFramingSize *= 1.1f;
        });
        stage.Fader.alphaOculto = 0.2f;
        stage.NavigationBounds(x: (-4, 27), y: (-0.5f, 3), z: (-3, 9));

        var quays = new Quays(stage);
        var bridge = new Footbridge(stage);
        var driven = DrivenCrane.Build(stage);
        Piece west = TowerCrane.Build(stage, "Crane West", 5.5f), east = TowerCrane.Build(stage, "Crane East", 21.5f);
        // Only the two tower cranes are handed over to be pushed. The driven one is left out, as
        // its movement belongs to CraneController.
        new GameObject("Twists").Add<Logic_Containers>(twists =>
        {
            (twists.crainARigidbody, twists.crainBRigidbody) = (west.Body, east.Body);
            twists.stateChangeDelayMin = 3;
            twists.stateChangeDelayMax = 7;
            twists.forceMin = 3_000;
            twists.forceMax = 6_000;
        });

        Places(stage, quays, driven, west, east);
        Flock(stage);
        stage.At(40, Escalation.Major, warn: null, bridge.Collapse);
        // The quays go block by block between 55 and 95 percent, in the order of FromOutsideIn.
        // Crack is the warning for a block, and Drop then takes it away.
        stage.OneByOne(percent: (55, 95), Escalation.Major, quays.FromOutsideIn, Quays.Crack, static block => block.Drop(), lead: 2);
        Moat.Add(stage);
        Sandpit.Build(stage);
    }

    static void Places(Stage stage, Quays quays, Piece driven, Piece west, Piece east)
    {
        // X is the distance from Berth and Y the depth along z. The first entry gives x = 13.5 - 6
        // = 7.5 on one side and 19.5 on the other, both at z = -0.2.
        stage.Mirror(side => stage.Starts(
            [.. ((Vector2[])[new(6, -0.2f), new(8.9f, -0.2f), new(6.3f, 2.9f), new(8.9f, 3.6f)])
                .Select(at => quays.Spot(Berth + side * at.X, at.Y))]));
        // The stage has nothing to climb, so the bases are far apart.
        stage.Bases(new(Berth - 12.5f, 0, 0), new(Berth + 11, 0, 0));
        stage.AddPoints(SpawnPoints.FirstHill | SpawnPoints.NextHill, quays.Spot(Berth - 7.6f, 1.4f), quays.Spot(Berth + 7.6f, 1.4f),
            driven.Spot());

        // Crossings link only the nearest edges of two meshes by themselves, and both quays are one mesh, so these links are laid by hand.
        stage.Mirror(side => stage.Navigation.Link(new(Berth + side * 4, 0, 0), new(Berth + side * 2.4f, 0, 0)).OpenWithin = (2.3f, 0.5f));
        StagePaths.Crossings(stage.Navigation, driven.Navigation, west.Navigation, east.Navigation);

        GameObject[] toys =
        [
            stage.Toy(Shell, west), stage.Toy(Rake, west), stage.Toy(SandMould, east), stage.Toy(Shell, east),
            stage.Toy(Shell, at: new(24.4f, 0, 1), turn: 40), stage.Toy(SandMould, at: new(1.6f, 0, 4.2f)),
        ];
        // The limit is -4 - 3 = -7, well below the surface of the moat, so a toy isn't removed the
        // moment it touches the water.
        foreach (var toy in toys) toy.DespawnsBelow(Surface - 3);
    }

    /// <summary>Adds the gulls. They sit on two posts behind the mole, and keep over the quays, clear of the ropes.</summary>
    static void Flock(Stage stage)
    {
        // Mirror returns one array for each side, and MoveIn gets both joined into one. The first
        // point lies at x = 8.5 and at 18.5.
        var flight = stage.Mirror<Vector3[]>(side =>
        [
            new(Berth + side * 5, 3.2f, 0), new(Berth + side * 9.2f, 3.2f, 0), new(Berth + side * 3.2f, 3.6f, 4.5f),
            new(Berth + side * 8.5f, 3.2f, 4.5f), new(Berth + side * 2.1f, 4.8f, 8.6f),
        ]);
        var perches = stage.Mirror(side =>
        {
            var top = new Vector3(Berth + side * 2.1f, 3.6f, 10.8f);
            stage.Rod("Post", top with { Y = Sandpit.Bottom }, top - Vector3.UnitY * 0.3f, 0.16f, Stuff.Wood.Dyed(Cocoa)).Scenery();
            return Gulls.Roost(stage, top, 3);
        });
        Gulls.MoveIn(stage, [.. flight[0], .. flight[1]], [.. perches[0], .. perches[1]],
            [new(Berth - 2.2f, 2.8f, -4.6f), new(29, 2.8f, 2), new(3, 2.8f, 9), new(24, 2.8f, 9)],
            Bounds.Between(new(-6, Surface + 2, -10), new(32, 16, 12)));
    }

    static GameObject Shell() => Piece.Make("Shell", static shell =>
    {
        shell.Egg("Shell", default, new(0.42f, 0.14f, 0.38f), Stuff.China).Unseen();
        for (var rib = -3; rib <= 3; rib++)
        {
            // Seven ribs fan out from -57 to 57 degrees, 19 apart, and get flatter outwards, from
            // 0.14 in the middle to 0.14 - 3 * 0.015 = 0.095. The test for zero also works for
            // negative ribs, where % gives -1 or 0, so the colours alternate throughout.
            shell.Egg("Rib", Seats.PointAt(rib * 19, 0.36f) - Vector3.UnitZ * 0.33f, new(0.1f, 0.14f - Math.Abs(rib) * 0.015f, 0.36f),
                Stuff.China.Dyed(rib % 2 == 0 ? Pink : White)).Turned(0, rib * 19, 0).Scenery();
        }
        shell.Toy(8);
    });

    static GameObject SandMould() => Piece.Make("Sand mould", static mould =>
    {
        mould.Extrusion("Star", default, Outline.Rounded(Outline.Star(5, 0.55f, 0.3f), 0.08f), 0.26f, Stuff.Plastic.Dyed(Teal))
            .Turned(90, 0, 0);
        mould.Toy(7);
    });

    static GameObject Rake() => Piece.Make("Rake", static rake =>
    {
        var plastic = Stuff.Plastic.Dyed(Coral);
        rake.Rod("Handle", new(-0.75f, 0, 0), new(0.5f, 0, 0), 0.07f, plastic);
        // This unseen block is what collides in place of the bar and tines, which are mere
        // scenery. The tines end at 0.55 + 0.26 = 0.81, inside its 0.85; longer ones would stick
        // out of it.
        rake.Block("Head", (0.5f, 0.85f), 0.07f, 0.36f, plastic).Unseen();
        rake.Rod("Bar", new(0.55f, 0, -0.3f), new(0.55f, 0, 0.3f), 0.07f, plastic).Scenery();
        rake.Row(4, new(0.55f, 0, -0.3f), new(0.55f, 0, 0.3f), (at, _) =>
            rake.Rod("Tine", at, at + Vector3.UnitX * 0.26f, 0.05f, plastic).Scenery());
        rake.Toy(9);
    });
}

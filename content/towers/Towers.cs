/*
 * Puts the stage together and sets its timetable. Row hands Build to the game, and Build makes the
 * two BrickTowers, then the FoldingStair between them, then the starts, links and events that
 * refer to their pieces, and last the Playroom. The towers and the Playroom draw on the same
 * stage.LayoutDice, so changing their order changes how the bricks look and lie. The heights here
 * are shared with the other classes, which derive their own measures from them.
 */
using KZ.Content.Music;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>The stage Towers: two towers of stacking bricks. The stair between them collapses, and then the bricks go one by one.</summary>
public static class Towers
{
    public const string Key = "Towers";

    /// <summary>The heights of the two tops, and of the nursery's floor.</summary>
    public const float Tall = 12, Low = 9, Ground = -12;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.KingOfTheHill;
    /// <summary>
    /// As the z of both towers' middles, half a brick's length puts the front edge of the tops at z
    /// 0, just behind the stair.
    /// </summary>
    const float Depth = BrickTower.Length / 2;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        ClockSeconds = 300,
        Sound = new(Tunes.Tiptoe.In(Tonic.D, tempo: 112).On(Instrument.Xylophone), Ambience.Silence.With(Bed.Room, 0.6f)
            .With(Sprinkle.Creaks, 4).With(Sprinkle.Clatter, 2, 0.5f).With(Sprinkle.Birds, 2, 0.4f)),
        View = new StageView(new Vector3(3, 19, -21), new Vector3(-3, Tall, 1.5f)),
    };

    static LightPreset Evening => LightPreset.Golden with
    {
        SunStrength = 2.1f,
        SunElevation = 42,
        SunAzimuth = -48,
        Clouds = 0,
        SunDisc = false,
        AmbientSky = new(0.50f, 0.57f, 0.80f),
        Fog = new(0.27f, 0.37f, 0.60f),
        FogDistance = 230,
        MistTop = 6,
        MistDepth = 60,
    };

    static void Build(Stage stage)
    {
        stage.Light(Evening).CameraOffsets(new(0, 10, -17), new(14, 11, -11), new(-7, 14, -14));
        stage.KillFloor("Carpet", below: 4);
        // The upper side of this slab is at Ground, where the stacks stand. It is unseen, as
        // Playroom draws the rug there.
        stage.Block("Floor", x: 85, y: (Ground - 2, Ground), z: 85, Stuff.Felt).Target(false).Unseen();
        // These bounds have to enclose both tops, which reach from -8 to 8 in x and from 0 to 7 in
        // z, and the stair in front of them.
        stage.NavigationBounds(x: 9, y: (Low - 0.5f, Tall + 2), z: (-3, 8));

        // Three bricks of the tall tower stick out. Their ends bridge the chasm, and are the way back up.
        var tall = new BrickTower(stage, new(-4.5f, Tall, Depth), [Dyes.Sage, Dyes.Cream, Dyes.Apricot], pushedOut: [0.6f, 1.2f, 1.95f]);
        var low = new BrickTower(stage, new(4.5f, Low, Depth), [Dyes.Sky, Dyes.Cream, Dyes.Rose], pushedOut: []);
        // This brick has its upper side at 12 - 3 = 9, level with the low top. It ends at x -4.5 +
        // 1.95 + 3.5 = 0.95, just short of the low top's edge at 1.
        tall.Neck[2].Walkable();
        // Without the kerb, a bruiser thrown from here would fly clean over the stair's railing.
        foreach (var brick in tall.Top[1..]) Dominoes.Lay(brick, new(0, 0.5f, 0.12f - Depth));
        var stair = new FoldingStair(stage);

        // The jump drops 3 metres, so it goes one way. The way back is the climb below, which
        // starts on the end of Neck[2] and rises past two more brick ends, at 10 and 11.
        stage.JumpLink(new(-1.5f, Tall, Depth), new(2.2f, Low, Depth), bothWays: false);
        stage.ClimbLink(new(0.75f, Low, Depth), new(-1.6f, Tall, Depth));
        Places(stage, tall, low, stair);
        Events(stage, tall, low, stair);
        Playroom.Build(stage);
    }

    static void Places(Stage stage, BrickTower tall, BrickTower low, FoldingStair stair)
    {
        stage.Middle = new Vector3(0, (Tall + Low) / 2, 2.5f);
        foreach (var tower in (BrickTower[])[tall, low])
        {
            // Each call adds two starts, on the outer bricks and shifted towards the middle one.
            // Two towers and two sides make eight.
            stage.Mirror(z => stage.Starts(
                tower.Top[0].Spot(0.6f, z * 1.7f) with { Facing = tower.Top[1].Top },
                tower.Top[2].Spot(-0.6f, z * 1.7f) with { Facing = tower.Top[1].Top }));
        }
        // A hill on the landing relies on FoldingStair, which switches its trigger off in
        // KingOfTheHill.
        stage.AddPoints(SpawnPoints.FirstHill | SpawnPoints.NextHill, tall.Top[1].Spot(), low.Top[1].Spot(), stair.Landing.Spot(z: 0.1f));
        stage.Toy(Toys.SmallDie, at: new(4.5f, Low, 5.9f), turn: 25);
        stage.Toy(Toys.Domino, at: new(-4.5f, Tall, 6), turn: -20);
        stage.Toy(Toys.Domino, at: new(-4.4f, Tall, 1.3f), turn: 35);
    }

    static void Events(Stage stage, BrickTower tall, BrickTower low, FoldingStair stair)
    {
        // No warning is given here because FoldingStair announces each flight itself. If somebody
        // has stepped on the stair before, it is already coming down.
        stage.At(30, Escalation.Major, warn: null, stair.Begin);
        // The middle brick of the tall tower goes after its neighbours. That of the low tower is
        // left out, since it is the last to go, at 100.
        Piece[] bricks = [tall.Top[0], tall.Top[2], tall.Top[1], low.Top[2], low.Top[0]];
        stage.OneByOne(percent: (45, 90), Escalation.Major, bricks, Shaky.Warn, brick => BrickTower.ShootOut(stage, brick));
        stage.At(100, Escalation.Final, () => Shaky.Warn(low.Top[1]), () => BrickTower.ShootOut(stage, low.Top[1]));
        stage.InTurn(100, Escalation.Final, every: 2, [tall, low], static tower => tower.Rattle(), static tower => tower.Topple(), lead: 3);
    }
}

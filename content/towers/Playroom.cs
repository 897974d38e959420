/*
 * Surrounds the two towers of play with a setting. Build first puts up the swaying towers and the
 * onlookers, then hands the nursery, rug, litter and darts to VisualOnly. The far towers take
 * their layers, sizes and wood from BrickTower. Their two loose bricks draw on stage.LayoutDice,
 * while the stacked layers and the litter roll dice with fixed seeds and so leave that sequence
 * alone. Heights count from Towers.Ground, except those of the darts.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Towers;

namespace KZ.Content;

/// <summary>
/// The scenery round the towers: further towers that sway and shed bricks, paper darts, and bricks that have fallen before.
/// </summary>
static class Playroom
{
    public static void Build(Stage stage)
    {
        // With Ground at -12, 17 layers end at 5 and the 19 of the next tower at 7, so both stay
        // below the low top at 9.
        FarTower(stage, new(-29, Ground, 28), layers: 17, turn: 24);
        FarTower(stage, new(29, Ground, 30), layers: 19, turn: -18);
        Seat[] seats =
            [new(new(1, Ground, 38), 11), new(new(15, Ground, 37), 10), new(new(-30, Ground, 8), 10), new(new(31, Ground, 8), 10)];
        stage.Onlookers(seats, Animal.Giraffe, Animal.Bear, Animal.Elephant, Animal.Lion);
        stage.VisualOnly(() =>
        {
            Backdrops.Nursery(Ground, clear: 41, boards: Walnut);
            Rug().Show("Rug", castsShadows: false);
            Litter(stage, new Dice(7));
            for (var i = 0; i < 3; i++) Dart(stage, i);
        });
    }

    /// <summary>Builds a distant tower that sways. Sooner or later the two bricks on its top fall off.</summary>
    static void FarTower(Stage stage, Vector3 foot, int layers, float turn)
    {
        var tower = stage.Group("Far tower", foot, new(0, turn, 0));
        // This one unseen block stands in for the layers that Stack draws, so both must have the
        // same height.
        tower.Block("Stack", default, new Vector3(BrickTower.Length, layers, BrickTower.Length), Stuff.Wood).Unseen();
        stage.VisualOnly(() => BrickTower.Stack(tower, default, layers, topAlongX: true, new Dice(layers)));
        // Both loose bricks refer to this one component, so it is added before them.
        var frame = tower.Add<Wheel>();
        // A higher tower sways more slowly: 14 / 17 is about 0.82 radians per unit of time, 14 /
        // 19 about 0.74.
        var pace = 14f / layers;
        tower.Ungrabbable().Driven((body, time) =>
            body.TurnTo(Maths.FromEuler(MathF.Sin(time * pace * 0.7f), turn, MathF.Sin(time * pace) * 1.6f)));
        stage.Mirror(side =>
        {
            // The top layer runs along x, so these two lie across it, at -2.35 and 2.35 with the
            // middle place empty. The point is taken through the tower's transform because the
            // bricks are blocks of the stage, not children of the tower.
            var at = tower.Transform.PointToWorld(new(side * BrickTower.Pitch, layers, 0));
            var brick = stage.Block("Far brick", at, BrickTower.Size(alongX: false), BrickTower.Wood(stage.LayoutDice)).Turned(0, turn, 0)
                .Ungrabbable().Shadowless().Nailed(mass: 300, to: tower);
            // The bricks of BrickTower wait for ShootOut to break them, but these get a range of
            // times instead. Each lists just its own joint, so one can fall without the other.
            brick.Add<RandomBreak>(timed =>
            {
                timed.minBreakTime = 12;
                timed.maxBreakTime = 150;
                timed.timeWeightingCurve = new Curve(new(0, 0), new(1, 1, In: 2));
                timed.ConnectedJoints = [brick.Joint];
                timed.Wheel = frame;
                timed.IsBackFacing = true;
                timed.ImpulseMagnitude = 12;
                timed._applyRandomTorqueOnBreak = true;
            });
        });
    }

    /// <summary>A rug with a ring of stars, cool and plain below the warm bricks.</summary>
    static StuffSet Rug()
    {
        var felt = Stuff.Felt.Scaled(4);
        var rug = new StuffSet();
        (float Radius, Colour Dye)[] rounds = [(36, Honey), (34.5f, Navy), (24, Honey), (23, Teal)];
        // The discs must go from large to small, as each lies 0.05 higher and covers the middle of
        // the one before. What stays visible is a honey rim 1.5 wide, a navy band, a thin honey
        // ring and a teal centre.
        foreach (var (i, (radius, dye)) in rounds.Index())
            rug.Add(felt.Dyed(dye), MeshKit.Cylinder(radius, 0.1f, 0, 64), new(0, Ground + 0.06f + i * 0.05f, 3));
        var star = MeshKit.Extrude(Outline.Star(5, 2.6f, 1.3f), 0.12f, 0);
        // Steps of 24 degrees give 15 stars. Their radius of 29.2 is the middle of the navy band,
        // which runs from 24 to 34.5.
        for (var angle = 0; angle < 360; angle += 24)
            rug.Add(felt.Dyed(Butter), star, Seats.PointAt(angle, 29.2f, Ground + 0.2f) + Vector3.UnitZ * 3, new(90, angle, 0));
        return rug;
    }

    static void Litter(Stage stage, Dice dice)
    {
        for (var i = 0; i < 16; i++)
        {
            // Sixteen steps of 22.5 degrees close the circle, and a shift of 6 at most keeps
            // neighbours at least 10.5 degrees apart. Even numbers form the inner ring of blocks,
            // odd ones the outer ring of bricks.
            var at = Seats.PointAt(i * 22.5f + dice.Range(-6f, 6f), i % 2 == 0 ? 16 : 26, Ground);
            if (i % 2 == 0) stage.Show("Block", at, () => BigThings.Block(i / 2)).Turned(0, dice.Range(0f, 90f), 0).Scaled(0.6f).Merged();
            else stage.Block("Brick", at, BrickTower.Size(alongX: true), BrickTower.Wood(dice)).Turned(0, dice.Range(0f, 180f), 0);
        }
    }

    /// <summary>Adds a paper dart that circles below the tops, where falling bruisers pass it.</summary>
    static void Dart(Stage stage, int number)
    {
        // The darts circle at heights 6, 3.5 and 1. Only the orbit turns, and carries the dart
        // that hangs 11.5 or more from its axis.
        var orbit = stage.Group("Orbit", new(0, 6 - number * 2.5f, 3))
            .Animated((turning, time) => turning.LocalEulerAngles = new Vector3(0, number * 130 - time * 16, 0));
        var dart = orbit.Group("Dart", new(11.5f + number, 0, 0), new(0, 0, 18)).Merged();
        var paper = Stuff.Paper.Dyed(number == 1 ? Butter : White);
        // Min and Max list the corners of both wings in the same sense. Side -1 gives x 0, -0.75,
        // 0 and side 1 gives 0, 0, 0.75; plain mirroring would reverse one outline.
        dart.Mirror(side => dart.Extrusion("Wing", default, [new(0, 1.2f), new(Math.Min(side, 0) * 0.75f, -0.9f),
            new(Math.Max(side, 0) * 0.75f, -0.9f)], 0.02f, paper).Turned(90, 0, 0).Turned(0, 0, side * 16).Shadowless());
    }
}

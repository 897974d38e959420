/*
 * Builds the part of the dam that stays put, before Dam.Build adds sluices and spillways. Build
 * lays floors, walls and stairs, mirrored for the two ends. Masonry makes each mass of brick as
 * one unseen box, then draws bricks in its place inside VisualOnly, with lengths from Bond and
 * colours from Brick.
 */
using static KZ.Content.Dam;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The fixed parts of the dam: apron, wall, crest, stairs and the towers at its ends.</summary>
static class DamWall
{
    /// <summary>The height of the crest's underside.</summary>
    public const float Ceiling = 2.6f;

    const float Course = 0.65f, Pitch = 0.5f, BrickLength = 3 * Pitch, TowerTop = 5.85f, TowerWidth = 3;

    /// <summary>The material of dry floor, which is warm and matt, unlike the water.</summary>
    public static Stuff Paving => Stuff.Tile.Dyed(new(0.76f, 0.62f, 0.45f)).Scaled(1.25f) with { Clatter = Clatter.Plastic };

    public static void Build(Stage stage)
    {
        stage.Floor("Apron", x: HalfWidth, z: (Dam.Edge, Face), top: 0, Paving, sills: Edge.Front | Edge.Left | Edge.Right);
        Masonry(stage, "Footing", x: HalfWidth - 0.5f, y: (-1.2f - 6 * Course, -1.2f), z: (Dam.Edge + 1, Back)).Ungrabbable();
        stage.Block("Stream bed", x: 40, y: (-9, -6.5f), z: (-100, Back), Stuff.Sand).Target(false).Unseen();
        stage.Mirror(side =>
        {
            // The gaps left, from -1.5 to 1.5 and from 7.5 to 10.5 on each side, are centred on 0,
            // 9 and -9, where Dam.Build puts its sluices.
            foreach (var (from, to) in ((float, float)[])[(1.5f, 7.5f), (10.5f, HalfWidth)])
            {
                Masonry(stage, "Wall", x: (side * from, side * to), y: (0, Ceiling), z: (Face, Back));
                stage.Floor("Crest", x: (side * from, side * to), z: (Face, Back), top: Crest, Paving, thick: Crest - Ceiling);
            }
            stage.Stairs("Steps", new(side * 13, 0, 0), new(side * 13, Crest, Face), 2, Stuff.Plastic.Dyed(Cream), steps: 10);
            Masonry(stage, "Tower", x: (side * HalfWidth, side * (HalfWidth + TowerWidth)), y: (-5.2f, TowerTop), z: (0, Back + 1),
                studs: true).Ungrabbable();
        });
        Masonry(stage, "Parapet", x: HalfWidth, y: (Crest, Crest + 0.6f), z: (Back - Pitch, Back), studs: true);
    }

    public static Stuff Brick(Dice dice) => Stuff.Plastic.Dyed(dice.Range(0, 10) switch
    {
        < 4 => Coral.Toned(dice.Range(0.86f, 0.98f)),
        < 6 => Cream,
        < 8 => Apricot,
        < 9 => Slate,
        _ => Butter,
    }) with
    { Bevel = 0.045f };

    /// <summary>Builds masonry that collides as one box but shows courses of bricks.</summary>
    public static Piece Masonry(Stage stage, string name, Interval x, Interval y, Interval z, bool studs = false)
    {
        var solid = stage.Block(name, x, y, z, Stuff.Plastic).Unseen();
        stage.VisualOnly(() =>
        {
            // The seed comes from the place, so the same masonry gets the same colours each time:
            // the parapet gives 0 * 31 + 3.3 * 7, cut to 23.
            var dice = new Dice((int)(x.Middle * 31 + y.Middle * 7));
            // Courses are stretched or squeezed to fill the height exactly: 2.6 gives four of
            // 0.65, and the parapet's 0.6 gives one. The minimum of one keeps very low masonry
            // from showing no bricks.
            var courses = Math.Max((int)MathF.Round(y.Length / Course), 1);
            for (var course = 0; course < courses; course++)
            {
                var foot = y.From + y.Length * course / courses;
                var height = y.Length / courses;
                foreach (var along in Bond(x, course))
                {
                    // Wide or shallow masonry shows single bricks through its whole depth. A
                    // tower, exactly 3 wide and 9 deep, is split along z as well.
                    foreach (var across in x.Length > TowerWidth || z.Length < 2 ? [z] : Bond(z, course))
                        stage.Block("Brick", along, (foot, foot + height), across,
                            Brick(dice).Studded(studs && course == courses - 1 ? Pitch : 0));
                }
            }
        });
        return solid;
    }

    /// <summary>The bricks of one course. Every other course begins with a short brick.</summary>
    static IEnumerable<Interval> Bond(Interval span, int course)
    {
        var (start, end) = (span.Middle - span.Length / 2, span.Middle + span.Length / 2);
        // For a span from 14 to 17, even courses break at 15.5; odd ones start at 13.5, are
        // clipped to 14, and break at 15 and 16.5. The 0.01 stops rounding from adding a sliver at
        // the end.
        for (var at = start - course % 2 * Pitch; at < end - 0.01f; at += BrickLength)
            yield return new Interval(Math.Max(at, start), Math.Min(at + BrickLength, end));
    }
}

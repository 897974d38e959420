/*
 * Lays out the sandbox's ground and hands its spawn points to the debug map. Build makes the
 * light, the kill floor, the mat and the bench, then lets Heights fill the north side, Things the
 * east and Showcase the west. Places comes after them and fills the map's player and enemy spawns.
 * Signs and the backdrop are visual only, so nothing in play may rest on them.
 */
using KZ.UI;
using KZ.DebugTools;
using KZ.Game;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The sandbox's ground: a cutting mat with a metre grid on a workbench. The middle is empty; things to try stand round it.
/// </summary>
static class PracticeMat
{
    /// <summary>
    /// Bench is -0.3 because the mat is 0.3 thick with its top at 0, so it lies right on the bench.
    /// </summary>
    const float Half = 20, North = 13.5f, East = 14, Bench = -0.3f;

    public static void Build(Stage stage, KZDebugMap map)
    {
        stage.Light(LightPreset.Noon with { FogDistance = 260 });
        stage.KillFloor("Kill Volume", below: -12);
        var level = stage.Group("Level");
        var grid = Print.Checks(Pine.Toned(1.45f), 1).On(Faces.Top);
        level.Floor("Mat", Half, Half, 0, Stuff.Rubber.Dyed(Pine.Toned(1.3f)).Printed(grid), thick: 0.3f);
        level.Floor("Bench", Half + 14, (-Half, Half + 14), Bench, Stuff.Planks.Scaled(3), thick: 2.5f, sills: Edge.None);
        Heights(stage, level);
        Things(stage, level);
        Showcase.Build(stage, level);
        Places(stage, map);
        stage.VisualOnly(() =>
        {
            Backdrops.Nursery(floor: -30, clear: 52);
            // Jars and books take turns at z = 29, beyond the mat's edge at 20 but still on the
            // bench, which ends at 34.
            level.Row(6, new(-27, Bench, 29), new(27, Bench, 29), (at, i) =>
                level.Show("Clutter", at, () => i % 2 == 0 ? BigThings.Jar(i) : BigThings.Books(i)));
        });
    }

    /// <summary>Builds the north side: steps, ramps, ledges and walls, each labelled with its height or slope.</summary>
    static void Heights(Stage stage, Piece level)
    {
        // The left edge of the next exhibit. Box and the ramp loop move it on, so the order of the
        // calls is the order from west to east. It goes from -19 past the steps (-9), the ramps
        // (0.2), the ledges (10.6) and the walls to 16.2. The last exhibit then ends at 17.8, so
        // about 2 m of the mat are left for more.
        var x = -19f;
        foreach (var height in (float[])[0.2f, 0.3f, 0.4f, 0.5f, 0.6f]) Box("Step", $"{height}", 1.8f, height, Butter);
        foreach (var degrees in (float[])[15, 25, 30, 45])
        {
            // The rise is fixed at 1.4 m and the run follows from the slope: 1.4 m at 45°, but
            // about 5.2 m at 15°, which ends near z = 18.7 and still on the mat.
            var top = new Vector3(x + 1, 1.4f, North + 1.4f / MathF.Tan(degrees * Maths.ToRadians));
            var ramp = level.Ramp("Ramp", top with { Y = 0, Z = North }, top, 1.9f, Stuff.Wood.Dyed(degrees <= 25 ? Mint : Coral));
            if (degrees > 25) ramp.AsSlide();
            Sign(stage, $"{degrees}°", new(x + 1, 2, North + 1));
            x += 2.3f;
        }
        foreach (var height in (float[])[1, 1.5f, 2, 3])
        {
            // The link goes before the Box call, which moves x on. It leads from the ground 0.5 m
            // in front to a point 0.6 m in from the ledge's front edge, halfway along its 2.4 m.
            stage.ClimbLink(new(x + 1.2f, 0, North - 0.5f), new(x + 1.2f, height, North + 0.6f));
            Box("Ledge", $"{height} m", 2.4f, height, Sky);
        }
        Box("Wall", "Can\nClimb", 2.6f, 4, Sage).Renderer().GameObject.Tag = "Can Climb";
        Box("Wall", "Cant\nClimb", 2.6f, 4, Rose).Ungrabbable().Renderer().GameObject.Tag = "Cant Climb";
        level.Block("LEDGE_COLLIDER", (x, x + 1.6f), (1.7f, 1.9f), (North, North + 0.5f), Stuff.Wood.Dyed(Lilac)).Renderer();
        level.Rod("Post", new(x + 0.8f, 0, North + 0.6f), new(x + 0.8f, 3, North + 0.6f), 0.12f, Stuff.Steel);
        level.Ball("GRAB_TARGET", new(x + 0.8f, 3, North + 0.4f), 0.3f, Stuff.Plastic).Target().Renderer();

        // Places a box at x, labels it and moves x on by its width and a gap of 0.2. A low box has
        // its sign floating 0.6 above it, so a 0.5 step is labelled at 1.1. From 1 m up, the sign
        // hangs on the front at half height, 0.03 clear of the wood.
        Piece Box(string name, string measure, float width, float height, Colour dye)
        {
            var box = level.Block(name, (x, x + width), (0, height), (North, North + 2.5f), Stuff.Wood.Dyed(dye)).Unmerged();
            Sign(stage, measure, height < 1 ? new(x + width / 2, height + 0.6f, North + 1) : new(x + width / 2, height / 2, North - 0.03f));
            x += width + 0.2f;
            return box;
        }
    }

    /// <summary>Builds the east side: things to throw and break, water, and a moving floor.</summary>
    static void Things(Stage stage, Piece level)
    {
        Func<GameObject>[] toys =
            [Toys.Crate, static () => Toys.Ball(), Toys.Skittle, Toys.Cushion, Toys.BeachBall, Toys.Crayon, Toys.Ruler, Toys.Die];
        // Fills two columns 3.6 m apart, with rows 2 m apart going south. The division is between
        // integers: toy 5 gets 5 / 2 * 2 = 4, so it stands at z = 6.5 in the second column.
        foreach (var (i, toy) in toys.Index()) stage.Toy(toy, new Vector3(East + i % 2 * 3.6f, 0, 10.5f - i / 2 * 2));

        Breakables.Pane("Pane", new(3, 2)).Transform.SetPose(new(East + 1, 1.02f, 0.5f), Maths.FromEuler(0, 90, 0));

        // These are the inner measures of the tub. The walls stand outside them, and the two along
        // z run 0.3 further at each end to close the corners.
        Interval across = (East, East + 5), along = (-8, -3), height = (0, 1.7f);
        var tin = Stuff.Tin.Dyed(Slate);
        foreach (var x in (float[])[across.From - 0.3f, across.To]) level.Block("Tub", (x, x + 0.3f), height, (-8.3f, -2.7f), tin);
        foreach (var z in (float[])[along.From - 0.3f, along.To]) level.Block("Tub", across, height, (z, z + 0.3f), tin);
        level.Stairs("Tub steps", new(East + 2.5f, 0, -12), new(East + 2.5f, height.To, -8.3f), 2, Stuff.Wood);
        Water.Fill("Tub water", new(across.Middle, 1.5f, along.Middle), new(across.Length, 1.5f, along.Length), WaterLook.Bath);

        var cart = stage.Group("Moving platform", new(East + 2, 0.3f, -16));
        cart.Floor("Deck", 1.5f, 1.5f, 0, Stuff.Tin.Dyed(Ochre), thick: 0.25f, sills: Edge.None);
        // The place follows from the time alone: x swings between 14 and 18 about every 9 s. At
        // time 0 it equals the place where the cart was built, so there is no jump at the start.
        cart.Driven(static (body, time) => body.MoveTo(new(East + 2 + 2 * MathF.Sin(time * 0.7f), 0.3f, -16)));
    }

    static void Places(Stage stage, KZDebugMap map)
    {
        var spawns = stage.Group("Spawns");
        stage.Middle = Vector3.UnitZ;
        map.playerSpawn = stage.Starts(new Spots([Vector3.Zero], spawns))[0].Transform;
        Spots around = new([new(6, 0, 0), new(0, 0, 6), new(-6, 0, 0), new(0, 0, -6)], spawns);
        map.aiSpawns = [.. stage.Enemies(around).Select(static point => point.Transform)];

        var throwPoints = stage.Group("AIThrowPoints");
        // Nine points, 4 m apart, 0.8 m inside the south edge. Each bears the label as both its
        // name and its tag.
        throwPoints.Row(9, new(-16, 1, 0.8f - Half), new(16, 1, 0.8f - Half), (at, _) =>
            throwPoints.Group(KZPuntosLanzamiento.Etiqueta, at).With<KZGizmos>().Object.Tag = KZPuntosLanzamiento.Etiqueta);
        // Needs map.aiSpawns, so it has to stay below the line that fills it.
        foreach (var spawn in map.aiSpawns) spawn.GameObject.Add<KZGizmos>().colour = Coral;
    }

    /// <summary>
    /// The area is laid out in hundredths of a metre: 300 by 240 at a scale of 0.01 makes a sign of
    /// 3 by 2.4 m.
    /// </summary>
    static void Sign(Stage stage, string text, Vector3 at) => stage.VisualOnly(() =>
    {
        var area = RectArea.Create("Measure");
        area.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        area.Size = new Vector2(300, 240);
        area.Position = at;
        area.LocalScale = new Vector3(0.01f);
        MenuKit.Label(area, text, 84, Align.Centre, Ink).Area!.Stretch();
    });
}

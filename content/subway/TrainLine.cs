/*
 * Sets up one track in its constructor: a pool with its spawner, the solid tube, the paths across,
 * and the TrackSignal that closes those paths when a train of this pool comes. Trains start at
 * Depot, far behind the tube, and run towards -z to the Terminus trigger in Subway. Only Track and
 * Lamps are made for the picture alone, so play must not depend on them.
 */
using KZ.Game;
using Skein.Pooling;
using static KZ.Content.Dyes;
using static KZ.Content.Subway;

namespace KZ.Content;

/// <summary>One track with its tube, its trains and its signal.</summary>
sealed class TrainLine
{
    /// <summary>The distance of a track from the middle.</summary>
    public const float Offset = (Island + Kerb) / 2;

    const float Depot = 90, TubeRadius = 2.15f, TubeHeight = 0.35f, Toehold = 0.45f;

    public TrainLine(Stage stage, float side, Colour paint)
    {
        var x = side * Offset;
        var pool = Pools.Synced<Train>(side < 0 ? "Left trains" : "Right trains", 2, () => ElectricTrain.Make(paint));
        Spawner = pool.Spawning(new(x, 0, Depot), 12, 20);
        // The tube that is seen is visual only, so an unseen lid and two walls do the blocking.
        // They leave 1.65 on each side of the middle and a height of 1.9, enough for a train with
        // 1.3 and 1.6.
        stage.Block("Tube", (x - TubeRadius, x + TubeRadius), (1.9f, 2.5f), (Portal, Portal + 6), Stuff.Cardboard).Unseen().Ungrabbable();
        stage.Mirror(wall =>
            stage.Block("Tube", (x + wall * 1.65f, x + wall * TubeRadius), (Floor, 1.9f), (Portal, Portal + 6), Stuff.Cardboard)
            .Unseen().Ungrabbable());

        // One box serves both the lasting mark and the hole that opens for a train: its centre is
        // at z = 0.3, and it is 3 wide and 21.4 long.
        var (middle, size) = (new Vector3(x, Floor, (Brink + Portal) / 2), new Vector3(Kerb - Island, 0.6f, Portal - Brink));
        stage.Navigation.Mark(middle, size, NavArea.Avoided);
        // Must start disabled, because TrackSignal starts with Shows false and changes things only
        // when that differs.
        var closed = stage.Group("Closed track", middle).Add<NavHole>(hole => (hole.Size, hole.Enabled) = (size, false));
        // Links end 0.45 inside the platforms, at 2.05 and 5.95 from the middle, and not right on
        // the edge.
        float inner = side * (Island - Toehold), outer = side * (Kerb + Toehold);
        NavLink[] jumps = [.. ((float[])[-6, -2]).Select(z => Shortcut(stage, stage.JumpLink(new(inner, 0, z), new(outer, 0, z))))];
        foreach (var z in (float[])[-7, -4, 0, 4])
        {
            // The climbs are not handed to the signal, which switches only the jumps.
            Shortcut(stage, stage.ClimbLink(new(side * (Island + 0.6f), Floor, z), new(inner, 0, z)));
            Shortcut(stage, stage.ClimbLink(new(side * (Kerb - 0.6f), Floor, z), new(outer, 0, z)));
        }

        // These points make computer bruisers drop their victims on the track, and not carry them all the way to the gap.
        foreach (var z in (float[])[-4, 0, 4]) stage.Group("Throw point", new(x, Floor + 1, z)).Object.Tag = KZPuntosLanzamiento.Etiqueta;

        var signal = stage.Group("Signal", new(x, TubeHeight + TubeRadius + 1.5f, Portal + 0.3f)).Add<TrackSignal>(made =>
        {
            // The list is read once, here, so the pool must already hold its trains.
            made.Trains = [.. pool._Pool.Select(static train => train.Get<Train>()!)];
            made.Closed = closed;
            made.Jumps = jumps;
        });
        stage.VisualOnly(() =>
        {
            Track(stage, x);
            Lamps(stage, signal);
        });
    }

    /// <summary>
    /// Subway switches SpawnStarter off after building both lines, and later on again for one line
    /// at a time.
    /// </summary>
    public PoolSpawner Spawner { get; }

    /// <summary>Puts a train on the right track, for a picture.</summary>
    public static void Pose(float z) => Find.All<Train>(inactive: true)[^1].Transform.Position = new Vector3(Offset, 0, z);

    static void Track(Stage stage, float x)
    {
        const float near = -30, length = 26, wall = 0.22f;
        stage.Row(36, new(x, Floor - 0.08f, near), new(x, Floor - 0.08f, Portal + 3),
            (at, _) => stage.Block("Sleeper", at, new Vector3(2.5f, 0.12f, 0.4f), Stuff.Plastic.Dyed(Ink.Toned(1.7f))));
        stage.Mirror(side =>
            stage.Block("Rail", (x + side * 0.78f, x + side * 0.92f), (Floor - 0.3f, Floor + 0.08f), (near, Portal + 6), Stuff.Steel));
        var tube = Stuff.Cardboard.Printed(Print.Stripes(Cocoa, 1.6f, slant: 62, share: 0.04f));
        var mouth = new Vector3(x, TubeHeight, Portal - 0.3f);
        // The profile runs up the inside to the mouth, over the rim and back along the outside, so
        // the cardboard has two faces. The turn lays its axis along +z.
        stage.Lathe("Tube", mouth, tube, new(TubeRadius - wall, length), new(TubeRadius - wall, 0), new(TubeRadius, 0),
            new(TubeRadius, length))
            .Turned(90, 0, 0);
        stage.Lathe("Tape", mouth - Vector3.UnitZ * 0.02f, Stuff.Paper.Dangerous(), new(TubeRadius - wall - 0.02f, 0.4f),
            new(TubeRadius - wall - 0.02f, 0), new(TubeRadius + 0.02f, 0), new(TubeRadius + 0.02f, 0.4f)).Turned(90, 0, 0);
        // Closes the view into the tube 5 behind the mouth. Its radius of 2.05 lies between the
        // inner 1.93 and the outer 2.15, so the rim is buried in the wall and no gap shows.
        stage.Cylinder("Dark", mouth + Vector3.UnitZ * 5, TubeRadius - 0.1f, 0.1f, Stuff.Felt.Dyed(Ink.Toned(0.15f))).Turned(90, 0, 0);
    }

    /// <summary>Adds the lamps: green over the tube, or red with a lamp that floods the track, and rails that glow.</summary>
    static void Lamps(Stage stage, TrackSignal signal)
    {
        var at = signal.Transform.Position;
        // The foot is at 2.4, a little below the top of the tube at 2.5, so the mast does not
        // float.
        stage.Rod("Mast", at, at - Vector3.UnitY * 1.6f, 0.09f, Stuff.Steel);
        stage.Block("Housing", at - new Vector3(0, 0.5f, 0), new Vector3(1.9f, 1, 0.4f), Stuff.Tin.Dyed(Ink) with { Bevel = 0.2f });
        // Blink is a child of stop, so it vanishes with the red state, wherever its own blinking
        // has got to.
        Piece clear = stage.Group("Clear"), stop = stage.Group("Stop"), blink = stop.Group("Blink");
        clear.Ball("Lamp", at + new Vector3(-0.45f, 0, -0.15f), 0.3f, Stuff.China.Dyed(Moss).Glowing(2));
        blink.Ball("Lamp", at + new Vector3(0.45f, 0, -0.15f), 0.42f, Stuff.China.Dyed(new(0.95f, 0.22f, 0.16f)).Glowing(6));
        blink.Group("Flood", new(at.X, 1.6f, -2)).Add<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Point;
            lamp.Colour = new(1, 0.25f, 0.15f);
            lamp.Intensity = 14;
            lamp.Range = 13;
        });
        // Slightly wider and higher than the steel rail, so that it covers the rail while it is
        // shown.
        stop.Mirror(side => stop.Block("Singing rail", (at.X + side * 0.76f, at.X + side * 0.94f), (Floor, Floor + 0.1f), (-20, Portal + 4),
            Stuff.China.Dyed(Coral).Glowing(3.5f)).Shadowless());
        signal.Clear = clear.Object;
        signal.Danger = stop.Object;
        signal.Blink = blink.Object;
        // Matches the signal's first state, in which no train is coming.
        stop.Object.SetActive(false);
    }
}

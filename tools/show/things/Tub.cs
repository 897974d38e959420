using KZ.Content;
using Skein.Pooling;

namespace KZ.Show;

/// <summary>A small stage for show scenes, tests and measurements: a sunken bath in a tiled yard, a swinging door and a pool of toys.</summary>
public static class Tub
{
    public const string Key = "Tub";

    /// <summary>The extents of the bath from its middle. The water lies at height 0, and the yard <see cref="Rim"/> above it.</summary>
    public const float HalfWidth = 6, HalfLength = 4.5f, Depth = 3, Rim = 0.5f;

    /// <summary>The middle of the wide part of the yard, on its floor.</summary>
    public static Vector3 Yard => new(22, Rim, 0);

    public static Pool Toybox => Find.First<Pool>()!;
    public static Body Door => Find.ByName("Door")!.Get<Body>()!;

    /// <param name="more">Adds to the stage's recipe.</param>
    public static void Register(Action<Stage>? more = null) => new StageRow(Key, stage =>
    {
        var door = stage.Block("Door", new Vector3(-10, Rim + 0.1f, 7), new Vector3(1.6f, 2, 0.15f), Stuff.Wood.Dyed(Dyes.Coral));
        door.Loose(30, synced: false).Body.SpinDrag = 3;
        door.With<HingeJoint>(static hinge => (hinge.Anchor, hinge.Axis) = (new Vector3(-0.8f, 0, 0), Vector3.UnitY)).Object.Add<RelayedPose>();

        BuildBasin(stage);
        Water.Fill("Water", Vector3.Zero, new Vector3(HalfWidth * 2 + 1, Depth + 0.5f, HalfLength * 2 + 1));
        Pools.Synced("Toybox", 3, Toys.Skittle).Spawning(new Vector3(-10, 2, 0), -1, -1, new Vector3(2, 0, 4));
        stage.Starts(Spots.Ring(8, Yard, 7));
        stage.KillFloor("Drain", below: -8);
        more?.Invoke(stage);
    }).Register();

    /// <summary>Planks of 3 by 2.2 m that carry two bruisers.</summary>
    public static Body Raft(this Stage stage, Vector3 at) => Afloat(stage.Block("Raft", at, new Vector3(3, 0.35f, 2.2f), Stuff.Planks), 300, Clatter.Wood);

    /// <summary>Ice that stands half a metre out of the water.</summary>
    public static Body Floe(this Stage stage, Vector3 at) => Afloat(stage.Block("Floe", at, new Vector3(3.5f, 1, 3.5f), Stuff.Ice), 1000, Clatter.Ice);

    public static Body Tin(this Stage stage, Vector3 at) =>
        Afloat(stage.Cylinder("Tin", at, 0.3f, 0.7f, Stuff.Tin.Dyed(Dyes.Cherry)), 30, Clatter.Tin);

    static Body Afloat(Piece piece, float mass, Clatter stuff) => piece.Loose(mass).Object.Floating(stuff).Get<Body>()!;

    static void BuildBasin(Stage stage)
    {
        const float west = -14, east = 36, reach = 14;
        var (yard, lining) = (Stuff.Tile.Dyed(Dyes.Cream), Stuff.Tile.Dyed(Dyes.White));
        Interval wall = (-Depth - 1, Rim);
        stage.Block("Rim", (west, -HalfWidth), wall, reach, yard).Target(false);
        stage.Block("Rim", (HalfWidth, east), wall, reach, yard).Target(false);
        stage.Block("Rim", HalfWidth, wall, (HalfLength, reach), yard).Target(false);
        stage.Block("Rim", HalfWidth, wall, (-reach, -HalfLength), yard).Target(false);
        stage.Block("Bottom", HalfWidth, (-Depth - 1, -Depth), HalfLength, lining).Target(false);
        for (var step = 0; step < 4; step++)
            stage.Block("Step", (step * 0.8f - HalfWidth, step * 0.8f - HalfWidth + 0.8f), (-Depth, 0.15f - step * 0.35f), (1.9f, HalfLength), lining);
    }
}

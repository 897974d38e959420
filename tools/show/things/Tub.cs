using KZ.Content;
using KZ.Game.PlayArea;
using Skein.Pooling;

namespace KZ.Show;

/// <summary>A small stage for show scenes, tests and measurements: a sunken bath in a tiled yard, a swinging door and a pool of toys.</summary>
public static class Tub
{
    public const string Key = "Tub";

    /// <summary>The water lies at height 0 and reaches so far to each side; the yard lies <see cref="Rim"/> above it.</summary>
    public const float HalfWidth = 6, HalfLength = 4.5f, Depth = 3, Rim = 0.5f;

    /// <summary>The middle of the wide part of the yard, on its floor.</summary>
    public static Vector3 Yard => new(22, Rim, 0);

    public static Pool Toybox => Find.First<Pool>()!;
    public static Body Door => Find.ByName("Door")!.Get<Body>()!;

    /// <param name="more">Adds to the scene's recipe.</param>
    public static void Register(Hour? hour = null, Action? more = null) => new StageRow(Key, () =>
    {
        BuildDoor();
        BuildBasin();
        Water.Fill("Water", Vector3.Zero, new Vector3(HalfWidth * 2 + 1, Depth + 0.5f, HalfLength * 2 + 1));
        Pools.Synced("Toybox", 3, Toys.Skittle).Spawning(new Vector3(-10, 2, 0), -1, -1, new Vector3(2, 0, 4));
        more?.Invoke();

        foreach (var type in new[] { SpawnPoints.Start, SpawnPoints.Respawn }) SpawnPoints.Ring(type, 8, Yard, new Vector2(7));
        new GameObject("Air").Add<PlayAreaCube>(static area => area._range = new Vector3(60, 20, 60));
        GameCamera.AddView(Vector3.Zero, new Vector3(0, 10, -18));
        new GameObject("Interactions").Add<InteractableObjectManager>();
        StageThings.AddToStage();
        if (!Application.Headless) (hour ?? Hour.Noon).Build();
    }).Register();

    /// <summary>Planks of 3 by 2.2 m that carry two bruisers.</summary>
    public static Body Raft(Vector3 at) => Loose("Raft", at, new Vector3(3, 0.35f, 2.2f), Stuff.Planks, 300);

    public static Body Tin(Vector3 at) => Loose("Tin", at, new Vector3(0.5f, 0.7f, 0.5f), Stuff.Tin.Dyed(Dyes.Cherry), 30);

    static Body Loose(string name, Vector3 at, Vector3 size, Stuff stuff, float mass)
    {
        var body = Block(name, at, size, stuff).Add<Body>(made => made.Mass = mass);
        body.GameObject.Add<Skein.StateSync.Routers.RigidbodySyncRouter>();
        body.GameObject.Floating(stuff.Clatter);
        return body;
    }

    static void BuildDoor()
    {
        var door = Block("Door", new Vector3(-10, Rim + 1.1f, 7), new Vector3(1.6f, 2, 0.15f), Stuff.Wood.Dyed(Dyes.Coral));
        door.Add<Body>(static body => (body.Mass, body.SpinDrag) = (30, 3));
        door.Add<HingeJoint>(static hinge => (hinge.Anchor, hinge.Axis) = (new Vector3(-0.8f, 0, 0), Vector3.UnitY));
        door.Relayed();
    }

    static void BuildBasin()
    {
        const float west = -14, east = 36, reach = 14;
        Wall(west, -HalfWidth, -reach, reach);
        Wall(HalfWidth, east, -reach, reach);
        Wall(-HalfWidth, HalfWidth, HalfLength, reach);
        Wall(-HalfWidth, HalfWidth, -reach, -HalfLength);
        var floor = Stuff.Tile.Dyed(Dyes.White);
        Block("Bottom", new Vector3(0, -Depth - 0.5f, 0), new Vector3(HalfWidth * 2, 1, HalfLength * 2), floor);
        for (var step = 0; step < 4; step++)
            Block("Step", new Vector3(-5.6f + step * 0.8f, -1.5f + 0.15f - step * 0.35f, 3.2f), new Vector3(0.8f, 3, 2.6f), floor);

        static void Wall(float fromX, float toX, float fromZ, float toZ) => Block("Rim",
            new Vector3(fromX + toX, Rim - Depth - 1, fromZ + toZ) / 2, new Vector3(toX - fromX, Rim + Depth + 1, toZ - fromZ), Stuff.Tile.Dyed(Dyes.Cream));
    }

    static GameObject Block(string name, Vector3 centre, Vector3 size, Stuff stuff)
    {
        var block = new GameObject(name);
        block.Transform.Position = centre;
        block.Add<BoxCollider>(box => box.Size = size);
        block.Add<InteractableObject>(record => record.interactableObjectData.targetForActors = name != "Bottom" && size.X < 10);
        if (!Application.Headless) new StuffSet().Box(stuff, default, size).Show(name, block.Transform);
        return block;
    }
}

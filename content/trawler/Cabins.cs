using KZ.Game;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The boat's two cabins. Their doors open only in waves. In other modes a bruiser who gets squeezed in is out.</summary>
static class Cabins
{
    /// <summary>The top of the upper cabin, in the hull's frame.</summary>
    public const float Roof = 5.55f;

    const float Wall = 0.12f, DoorHeight = 2.2f, Ceiling = Boat.UpperDeck - 0.2f;

    static Stuff Panel => Stuff.Plastic.Dyed(White).Scaled(2);

    public static void Build(Boat boat)
    {
        Lower(boat, boat.Hull);
        Upper(boat, boat.Hull);
    }

    static void Lower(Boat boat, Piece hull)
    {
        Interval high = (0, Ceiling), across = (-3.8f, -0.4f), front = (-0.4f - Wall, -0.4f);
        Solid(hull, (-3.8f, -3.8f + Wall), high, (-5.8f, 3.6f));
        Porthole(Solid(hull, across, high, (-5.8f, -5.8f + Wall)), new(-0.3f, 0.3f, -Wall / 2), alongX: false);
        Porthole(Solid(hull, across, high, (3.6f - Wall, 3.6f)), new(0, 0.5f, Wall / 2), alongX: false);
        var wall = Solid(hull, front, high, (-5.8f, 0.9f)).Fades();
        foreach (var z in (float[])[0.2f, 2]) Porthole(wall, new(Wall / 2, 0.45f, z), alongX: true);
        Solid(hull, front, high, (3.1f, 3.6f));
        Solid(hull, front, (DoorHeight, Ceiling), (0.9f, 3.1f)).Fades();
        hull.Block("Upper deck", (-4.2f, -0.1f), (Ceiling, Boat.UpperDeck), (-6, 3.7f), Stuff.Planks.Dyed(Mint)).Target(false).Fades();
        hull.Rail("Railing", 0.7f, Stuff.Plastic.Dyed(Coral),
            new(-1.2f, Boat.UpperDeck, -5.9f), new(-4.1f, Boat.UpperDeck, -5.9f), new(-4.1f, Boat.UpperDeck, -0.2f));
        hull.KillVolume(KZTrawlerOleadas.LowerVolume, (-3.2f, -1.1f), (0.3f, 2), (-5.2f, 3));

        var trigger = (x: new Interval(-2, 1), y: new Interval(0.1f, DoorHeight), z: new Interval(0.6f, 3.4f));
        Door(boat, KZTrawlerOleadas.DoubleDoor + "_L", new(-0.46f, 0, 0.92f), turn: 0, width: 1.06f, trigger);
        Door(boat, KZTrawlerOleadas.DoubleDoor + "_R", new(-0.46f, 0, 3.08f), turn: 180, width: 1.06f, trigger);
    }

    static void Upper(Boat boat, Piece hull)
    {
        const float floor = Boat.UpperDeck, eaves = Roof - 0.15f;
        Interval high = (floor, eaves), along = (-0.1f, 3.2f), aft = (-0.1f - Wall, -0.1f);
        Solid(hull, (-3.5f, -3.5f + Wall), high, along);
        Window(Solid(hull, (-3.5f, -0.4f), high, (3.2f - Wall, 3.2f)), new(2.2f, 1, Wall + 0.06f));
        Window(Solid(hull, (-0.5f, -0.5f + Wall), high, along).Fades(), new(Wall + 0.06f, 1, 2.4f));
        Solid(hull, (-3.5f, -1.85f), high, aft);
        Solid(hull, (-1.85f, -0.4f), (floor + DoorHeight, eaves), aft);
        hull.Block("Roof", (-3.8f, -0.1f), (eaves, Roof), (-0.45f, 3.55f), Boat.Paint).Target(false).Fades();
        hull.KillVolume(KZTrawlerOleadas.UpperVolume, (-2.9f, -1.1f), (floor + 0.5f, floor + 1.8f), (0.6f, 2.6f));
        Door(boat, KZTrawlerOleadas.CabinDoor, new(-1.83f, floor, -0.16f), turn: 90, width: 1.3f,
            (new(-2.6f, -0.3f), new(floor + 0.1f, floor + DoorHeight), new(-1.6f, 1.5f)));
    }

    static Piece Solid(Piece hull, Interval x, Interval y, Interval z) => hull.Block("Cabin", x, y, z, Panel).Target(false);

    static void Porthole(Piece wall, Vector3 at, bool alongX)
    {
        var angles = alongX ? new Vector3(0, 0, 90) : new(90, 0, 0);
        wall.Shape("Porthole", at, static () => MeshKit.Ring(0.42f, 0.09f, 20), Stuff.Plastic.Dyed(Ochre)).Turned(angles).Scenery();
        wall.Cylinder("Pane", at - Vector3.UnitY * 0.03f, 0.42f, 0.06f, Stuff.China.Dyed(Slate)).Turned(angles).Scenery();
    }

    static void Window(Piece wall, Vector3 size) =>
        wall.Block("Window", new(0, -0.2f, 0), size, Stuff.China.Dyed(Slate).Printed(Print.Stripes(White, 0.4f, share: 0.1f))).Scenery();

    /// <summary>Adds a door that extends from its hinge along its own z, with a latch at its free edge.</summary>
    static void Door(Boat boat, string name, Vector3 hinge, float turn, float width, (Interval X, Interval Y, Interval Z) near)
    {
        var door = boat.Aboard(name, hinge, turn);
        var leaf = door.Block("Leaf", x: 0.04f, (0.06f, DoorHeight - 0.04f), (0, width), Stuff.Plastic.Dyed(Teal));
        leaf.Cylinder("Pane", new(0, 0.4f, 0), 0.27f, 0.11f, Stuff.China.Dyed(Frost)).Turned(0, 0, 90).Scenery();
        door.Target(false).Hinged(Vector3.UnitY, Vector3.UnitY, mass: 20, to: boat.Hull).Inedible();
        var latch = door.Add<ConfigurableJoint>(made =>
        {
            made.MoveX = made.MoveY = made.MoveZ = JointMotion.Locked;
            (made.Anchor, made.Connected) = (new Vector3(0, 1, width), boat.Hull.Body);
        });
        door.Add<DoorCreak>(creak => (creak.Frame, creak.Enabled) = (boat.Hull.Transform, !Application.Headless));
        boat.Hull.Trigger("Doorway", near.X, near.Y, near.Z).With<TrawlerDoors>(made => (made.joint, made.target) = (latch, door.Body))
            .Object.Layer = Layers.Find("Actor Only");
    }

    /// <summary>Plays the creak of a door as it swings open. It watches the pose that is seen, so nothing is synced.</summary>
    sealed class DoorCreak : Component
    {
        Vector3 shut;
        bool isOpen;

        public Transform Frame { get; set; } = null!;

        protected override void OnLoaded() => shut = Frame.DirectionToLocal(Transform.Forward);

        protected override void OnFrame()
        {
            var wasOpen = isOpen;
            isOpen = Maths.Angle(Frame.DirectionToLocal(Transform.Forward), shut) > (isOpen ? 8 : 15);
            if (isOpen && !wasOpen) MachineSounds.Play("door-swing", Transform.Position);
        }
    }
}

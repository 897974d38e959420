/*
 * Builds one sluice of the dam and stages its leak and its burst. The constructor makes the room,
 * the swinging door, a fence, two spawn points and a run of water that is idle at first; Entrance
 * hands the door and the points on to the waves. Until the burst, SluiceDoor opens the door for
 * whoever presses the plate inside. Leak plays the warning, and Burst starts the water, topples
 * the fence and, with authority, opens the door and rebuilds the navigation. Setting HasBurst ends
 * SluiceDoor's control of the door.
 */
using KZ.Stages.Dam;
using static KZ.Content.Dam;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A door in the wall and the room behind it, from which enemies come. Late in a brawl, water bursts out of it.</summary>
sealed class Sluice
{
    /// <summary>The seconds from the first leak to the burst.</summary>
    public const float Leaking = 2.5f;

    /// <summary>
    /// BackWall puts 3 m of room behind the jambs: Face + 0.3 + 2 * 1.5 is Face + 3.3.
    /// </summary>
    const float HalfRoom = 1.5f, HalfDoor = 1, DoorHeight = 2.5f, Jamb = 0.3f, BackWall = Face + Jamb + 2 * HalfRoom, Force = 14;

    readonly Stage stage;
    readonly Piece leaf, fence;
    readonly KZPuertaBatiente door;
    readonly RunningWater water;
    ParticleSystem? leak;

    public Sluice(Stage stage, string name, float x)
    {
        this.stage = stage;
        Interval room = (x - HalfRoom, x + HalfRoom);
        var floor = stage.Floor("Room", room, z: (Face, Back), top: 0, DamWall.Paving, sills: Edge.None);
        stage.Floor("Crest", room, z: (Face, Back), top: Crest, DamWall.Paving, thick: Crest - DamWall.Ceiling).Fades();
        DamWall.Masonry(stage, "Back wall", room, y: (0, DamWall.Ceiling), z: (BackWall, Back));
        stage.Mirror(side => DamWall.Masonry(stage, "Jamb", (x + side * HalfDoor, x + side * HalfRoom), (0, DamWall.Ceiling),
            (Face, Face + Jamb)));

        // The door swings away from the middle of the stage.
        var hinge = x < 0 ? -1 : 1;
        // The hinge sits on the outer side of the doorway and the leaf reaches back towards the
        // middle. For x = 4 the hinge is at 5 and the leaf runs to 3; for x = -4 they are at -5
        // and -3. The sign on the angle below mirrors the swing in the same way.
        leaf = Leaf(stage.Group(name, new(x + hinge * HalfDoor, 0, Face + 0.1f)), -hinge);
        door = leaf.Add<KZPuertaBatiente>(made => made.angulo *= hinge);
        leaf.Add<SluiceDoor>(made => made.Plate = new Bounds(new(x, 1, Face + 1.2f), new(HalfRoom, 1, 1)));
        stage.Cylinder("Plate", new(x, 0, Face + 1.2f), 0.7f, 0.03f, Stuff.Plastic.Dyed(Butter).Glowing(0.5f)).Scenery();

        var points = stage.Enemies(stage.Mirror(side => floor.Spot(side * 0.6f, 0.2f) with { Facing = new Vector3(x + side * 0.6f, 0, 0) }));
        Entrance = new() { nombre = name, puerta = door, apariciones = [.. points.Select(static point => point.Transform)] };
        // Each pair is a z and a height: the water slopes from 1.3 at the back wall down to the
        // floor 1.5 m nearer the stage. It stays off until Burst calls Start.
        water = new RunningWater(stage, "Gush", (x - HalfDoor, x + HalfDoor), running: false).Over(0, (Dam.Edge, BackWall))
            .Show(0, new(BackWall, 1.3f), new(BackWall - 0.6f, 0.9f), new(BackWall - 1.1f, 0.15f), new(BackWall - 1.5f, 0));
        water.Force = Force;
        fence = Fence(stage, x, 2 * HalfDoor + 0.2f);
        // The field stays null wherever this callback is not run, so Leak has to allow for a
        // missing particle system.
        stage.VisualOnly(() => leak = Jets(x));
    }

    public DamOleadasManager.Entrada Entrance { get; }

    /// <summary>Warns of the burst: the door rattles, and water spurts through its cracks. Call it in play.</summary>
    public void Leak()
    {
        leaf.Rattle();
        fence.Rattle();
        leak.Live()?.Play();
        MachineSounds.Play("steam-hiss", leaf.Transform.Position, 0.5f, 0.6f);
    }

    /// <summary>Opens the door for good. The water takes the fence in its way along. Call it in play.</summary>
    public void Burst()
    {
        // A stage that is catching up replays the burst without its sound, but still needs the
        // state set below.
        if (!stage.CatchingUp) MachineSounds.Play("splash-big", leaf.Transform.Position, 1, 0.8f);
        door.duracion = 0.35f;
        // From here on SluiceDoor's step returns before its closing branch, so a shutting time
        // still pending from the plate cannot close the door on the water.
        leaf.Object.Get<SluiceDoor>()!.HasBurst = true;
        water.Start();
        Topple(fence);
        // The steps above run with or without authority. Those below need it, and the rebuild
        // comes last so that it takes in the water just closed to paths.
        if (!Stage.HasAuthority) return;
        door.Abrir();
        water.KeepPathsOut();
        stage.Navigation.Rebuild();
    }

    /// <param name="way">The direction along x from the hinge to the latch.</param>
    static Piece Leaf(Piece hinge, float way)
    {
        // The leaf covers 0.04 to 1.96 of the 2 m doorway, which leaves a gap of 0.04 at either
        // side. With way = -1 both ends are negative and come in falling order.
        hinge.Block("Leaf", x: (way * 0.04f, way * (2 * HalfDoor - 0.04f)), y: (0.04f, DoorHeight), z: 0.08f,
            Stuff.Plastic.Dyed(Teal).Printed(Print.Border(Mint, 0.08f, 0.16f)));
        hinge.VisualOnly(() =>
        {
            var porthole = new Vector3(way * HalfDoor, 1.65f, 0);
            hinge.Shape("Porthole", porthole, static () => MeshKit.Ring(0.42f, 0.13f), Stuff.Plastic.Dyed(Butter)).Turned(90, 0, 0);
            hinge.Egg("Pane", porthole, new(0.4f, 0.4f, 0.12f), Stuff.China.Dyed(Navy));
            hinge.Egg("Knob", new(way * 1.65f, 0.95f, 0), new(0.12f, 0.12f, 0.24f), Stuff.Plastic.Dyed(Butter));
            foreach (var y in (float[])[0.3f, 1.8f]) hinge.Cylinder("Hinge", new(0, y, -0.05f), 0.12f, 0.45f, Stuff.Steel);
        });
        return hinge.Kinematic(synced: false).Fades();
    }

    /// <summary>
    /// Makes drops over the whole doorway, about 325 in one run of 2.5 s at 130 a second. They have
    /// no speed of their own: the velocity over life carries them along negative z, out of the
    /// room, slowing from 5 to 3. The run ends by itself, as it does not loop.
    /// </summary>
    static ParticleSystem Jets(float x)
    {
        var cracks = new GameObject("Leak");
        cracks.Transform.Position = new Vector3(x, 1.2f, Face);
        return cracks.Add<ParticleSystem>(static drops =>
        {
            drops.PlayAtStart = false;
            drops.Loop = false;
            drops.Duration = Leaking;
            drops.Rate = 130;
            drops.Lifetime = (0.3f, 0.6f);
            drops.Shape = EmissionShape.Box(new(2 * HalfDoor, 2.3f, 0.1f));
            drops.Speed = 0;
            drops.Size = (0.1f, 0.22f);
            drops.Gravity = 0.5f;
            drops.VelocityOverLife.Z = Curve.Linear(0, -5, 1, -3);
            drops.TrailTime = 0.05f;
            drops.Colour = new Colour(0.75f, 0.93f, 1);
            drops.SharedMaterial = ParticleMaterials.Dot;
        });
    }
}

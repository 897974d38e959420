/*
 * Builds workshop stations, one static method each, out of pieces and the components that drive
 * them. Pieces made through the site or the station are relative to its middle, while those made
 * through the stage need the middle added. Visit gives most stations a walking pilot whose stops
 * are laid out so that it works the props: it steps on pads, climbs the ramp or crosses the fire.
 */
using KZ.Content;
using KZ.Game.Tool;
using KZ.Stages.Chute;
using KZ.Utils;

namespace KZ.Show;

// The stations of the small props.
public sealed partial class Workshop
{
    /// <summary>
    /// Sets alight whatever enters the trigger on the same object.
    /// </summary>
    sealed class Flames : Component
    {
        /// <summary>
        /// Colliders without a live Flamable are passed over by the null-conditional assignment.
        /// </summary>
        protected override void OnTriggerEntered(Collider other) => other.Get<Flamable>().Live()?.burning = true;
    }

    /// <summary>A platform that rises by itself, a lift whose lever rocks, and a pad that throws.</summary>
    static void Lifts(Station at)
    {
        var stage = at.Stage;
        var middle = at.Middle;
        stage.Block("Platform", middle + new Vector3(-3, 0.03f, 1), new(2, 0.15f, 2), Stuff.Tin.Dyed(Dyes.Teal)).Driven()
            .Add<MovePlatform>(static platform =>
            {
                platform.delay = 9;
                platform.targetPosition = 2;
                platform.speed = 0.5f;
            });
        // One stop with a rest of 1000 s keeps the pilot standing on the platform, so that it is
        // carried along.
        at.Visit((-3, 1, 1000));

        var lever = at.Site.Group("Lever", new(1.3f, 0.1f, 2.4f));
        lever.Rod("Stick", default, new(0, 0.9f, 0), 0.06f, Stuff.Wood).Scenery();
        lever.Ball("Knob", new(0, 1, 0), 0.16f, Stuff.Plastic.Dyed(Dyes.Cherry)).Scenery();
        // Rocks 30° to either side, a full swing in 2π, about 6.3 s. The winch below is given this
        // transform as its lever, so no pilot has to work it.
        lever.Driven(static (body, time) => body.TurnTo(Maths.FromEuler(-30 * MathF.Sin(time), 0, 0)), synced: false);
        var lift = stage.Block("Lift", middle + new Vector3(-0.2f, 0.03f, 2), new(2, 0.15f, 2), Stuff.Wood.Dyed(Dyes.Ochre)).Driven();
        lift.Add<scaffoldLift>(winch =>
        {
            winch.lift = lift.Body;
            winch.lever = lever.Transform;
            winch.startPos = 2;
            winch.endPos = 0.13f;
            winch.speed = 1;
            winch.triggerAngle = 0.13f;
        });
        // Shares the lift's x and z, so it starts on the lift as its load.
        stage.Toy(Toys.Die, middle + new Vector3(-0.2f, 0.2f, 2));

        stage.Cylinder("Launch pad", middle + new Vector3(2.6f, 0.33f, -0.8f), 0.9f, 0.12f, Stuff.Rubber.Dyed(Dyes.Coral))
            .Sliding(Vector3.UnitY, travel: 0.3f, mass: 40).Add<Launchpad>(static pad => (pad.activeForce, pad.idleForce) = (16_000, 100));
        // Ends 0.4 high at x 1.6, just short of the pad's rim at 2.6 - 0.9 = 1.7, so the pilot
        // steps over onto the pad instead of walking into its side.
        at.Site.Ramp("Run-up", from: new(-0.6f, 0.02f, -0.8f), to: new(1.6f, 0.4f, -0.8f), width: 1.6f, Stuff.Cardboard, thick: 0.1f);
        // The second stop lies on the ramp's line, z -0.8, so the way to the third leads straight
        // up it and onto the pad.
        at.Visit((-1.5f, -2.5f, 0), (-1.3f, -0.8f, 1), (2.4f, -0.8f, 2), (2.6f, -2.8f, 0));
    }

    /// <summary>Arrows fly at a board; the pilot spurs and brakes a roller, and wakes a block that hangs in the air.</summary>
    static void Range(Station at)
    {
        var stage = at.Stage;
        var site = at.Site;
        var middle = at.Middle;
        site.Block("Board", foot: new(3.6f, 0, 2.3f), size: new(0.4f, 2.6f, 2), Stuff.Cardboard.Printed(Print.Stripes(Dyes.Coral)));
        site.Cylinder("Cannon", new(-3.6f, 1.2f, 2.3f), 0.4f, 1, Stuff.Tin.Dyed(Dyes.Navy)).Turned(0, 0, -70).Scenery();
        site.Block("Mount", foot: new(-3.7f, 0, 2.3f), size: new(0.6f, 1.3f, 0.6f), Stuff.Wood);
        // Turning -70° about Z tips the muzzle's up axis to about (0.94, 0.34), towards the board
        // and slightly upwards.
        site.Group("Muzzle", new(-2.8f, 2, 2.3f), new(0, 0, -70)).Add<SpawnBump>(static bow =>
        {
            bow.spawnObject = new Template("Arrow", MakeArrow);
            bow.delayMin = 0.6f;
            bow.delayMax = 1.4f;
            // Scatters arrows over z 1.7 to 2.9, inside the board's 1.3 to 3.3. The muzzle is
            // turned about Z alone, so this axis stays the stage's own.
            bow.offsetMin = new(0, 0, -0.6f);
            bow.offsetMax = new(0, 0, 0.6f);
        });

        var roller = stage.Cylinder("Roller", middle + new Vector3(-1.5f, 0, 0.4f), 0.45f, 1.4f, Stuff.Dough.Printed(Print.Checks(Dyes.Cocoa, 0.3f)))
            .Hinged(default, Vector3.UnitY, mass: 20);
        roller.Transform.Position += Vector3.UnitY * 0.1f;
        // A small steady torque about the hinge's axis acts on the roller even when nobody uses
        // the pads.
        roller.Body.ConstantTorque = new Vector3(0, 0.05f, 0);
        // The motor sits on the pad's trigger and must exist before the next pad, whose switch
        // takes it as its target.
        var motor = at.Pad(-2.6f, -1.8f, Dyes.Moss).Add<HotdogMotor>(motor => motor.targetRigidbody = roller.Body);
        at.Pad(0, -1.8f, Dyes.Coral).Add<HotdogSwitch>().targetScript = motor;

        // Kinematic, so it hangs in the air; the waker below is placed around it.
        stage.Block("Block", middle + new Vector3(2.6f, 2.4f, 0), new(0.6f), Stuff.Wood.Dyed(Dyes.Slate)).Kinematic(10).With<StopShardShadows>().Renderer();
        var waker = site.Trigger("Waker", (2.2f, 3), (2.3f, 3.1f), 0.4f).With<WakeInVolume>().Kinematic(synced: false);
        // Stays off until the pad turns it on, or the volume would be at work from the start.
        waker.Object.SetActive(false);
        // Naming the empty responders picks the overload that returns the trigger event; without
        // them the call would give the bare piece. The pad fires on every step, but activating the
        // waker again changes nothing.
        at.Pad(2.6f, -1.8f, Dyes.Sky, responders: [])._event.Add(() => waker.Object.SetActive(true));
        at.Visit((-2.6f, -1.8f, 1), (0, -1.8f, 0), (2.6f, -1.8f, 1));
    }

    /// <summary>
    /// Built along its own Y axis, with the cup at the positive end and the feather at the other,
    /// so whoever spawns it must point that axis at the target.
    /// </summary>
    static GameObject MakeArrow() => Piece.Make("Arrow", static arrow =>
    {
        arrow.Rod("Shaft", new(0, -0.45f, 0), new(0, 0.4f, 0), 0.035f, Stuff.Wood).Scenery();
        arrow.Cylinder("Cup", new(0, 0.36f, 0), 0.05f, 0.14f, Stuff.Rubber.Dyed(Dyes.Cherry), top: 0.12f).Scenery();
        arrow.Block("Feather", new Vector3(0, -0.45f, 0), new(0.24f, 0.25f, 0.02f), Stuff.Paper.Dyed(Dyes.Butter)).Scenery();
        arrow.Add<CapsuleCollider>(static shaft =>
        {
            shaft.Radius = 0.06f;
            shaft.Height = 0.9f;
            // A trigger reports what it meets without being knocked back by it.
            shaft.Trigger = true;
        });
        arrow.Add<Body>().Mass = 2;
        // With a life of 6 s and at least 0.6 s between shots, about ten arrows exist at once.
        arrow.With<Arrow>(static flight => flight.velocity = 13).With<DespawnTimer>(static life => life.delay = 6);
    });

    /// <summary>A fire inside a fence: a bruiser that walks through the flames runs in panic, and a camera watches.</summary>
    static void Fire(Station at)
    {
        var site = at.Site;
        // The first corner is repeated at the end to close the fence.
        site.Rail("Fence", 1, Stuff.Wood.Dyed(Dyes.Cream), new(-3, 0, -3), new(3, 0, -3), new(3, 0, 2.2f), new(-3, 0, 2.2f), new(-3, 0, -3));
        // Pad returns the trigger above the patch, so both volumes react to whoever enters there.
        var hearth = at.Pad(1, 0, Dyes.Cherry).With<Flames>().With<TransitionVolume>();
        // Placed from the trigger's middle at 0.95, which puts the flames at 0.15, just over the
        // patch. The turn of -90° about X points the emitter's Z axis upwards.
        hearth.Group("Flames", new(0, -0.8f, 0), new(-90, 0, 0)).Add<ParticleSystem>(static fire =>
        {
            fire.SharedMaterial = ParticleMaterials.Puff;
            fire.Rate = 40;
            fire.Size = (0.3f, 0.6f);
            fire.Speed = (1, 1.8f);
            fire.Shape = EmissionShape.Cone(6, 0.4f);
            fire.Colour = new(1, 0.4f, 0.1f);
            fire.OtherColour = new(1, 0.85f, 0.3f);
            fire.SizeOverLife = Curve.Linear(0, 1, 1, 0);
        });
        // The stops lie on either side of the hearth at the same z, so each leg crosses the
        // flames.
        at.Visit((-2, 0, 3), (2, 0, 0));

        site.Rod("Mast", new(3.6f, 0, 2.9f), new(3.6f, 2.2f, 2.9f), 0.07f, Stuff.Steel).Scenery();
        var eye = at.Stage.Cylinder("Security camera", at.Middle + new Vector3(3.6f, 2.1f, 2.9f), 0.2f, 0.7f, Stuff.Plastic.Dyed(Dyes.White));
        eye.Cylinder("Lens", new(0, 0.35f, 0), 0.12f, 0.2f, Stuff.Plastic.Dyed(Dyes.Ink), top: 0.2f).Scenery();
        // The joint leaves the camera free to turn about its mount, and the spin drag damps its
        // swinging.
        eye.BallJointed(default, mass: 8).With<SecurityCamera>().Body.SpinDrag = 3;
    }

    /// <summary>Decorations, and at the end of the row components that only carry settings.</summary>
    static void Shelf(Station at)
    {
        var site = at.Site;
        site.Block("Shelf", x: 4, y: (0, 0.8f), z: (0.6f, 2), Stuff.Wood.Dyed(Dyes.Cream));
        Show(-3.3f).With<RotateOverTime>(static turning => turning.rotationSpeed = new(0, 90, 0));
        Show(-2.2f).With<RotateTyre>(static tyre => tyre.speed = 200);
        Show(-1.1f).With<PositionalJitter>(static moth => moth.Range = new(0.3f));
        // Hangs at x 0, in the gap that the samples leave.
        site.Egg("Balloon", new(0, 1.5f, 1.3f), new(0.25f, 0.32f, 0.25f), Stuff.Plastic.Dyed(Colour.White)).Scenery()
            .With<RandomColor>().With<Inflate>(static balloon => (balloon.startDelay, balloon.endDelay) = (8, 16)).Renderer();
        Show(1.1f).Turned(0, 0, 20).With<FlipOnLoad>(static flip => flip.orientation = [new(-1, 1, 1)])
            .With<RotatePanelOnStart>(static panel => panel.run = true);
        // The two choices overlap at x 2.2. Unmerged keeps each an object of its own that can be
        // switched off alone.
        site.Add<Random_Picker>(static picker => picker.teclasDepuracion = true).objectsToTurnOff =
            [Show(2.2f).Unmerged().Object, site.Ball("Other", new(2.2f, 1.3f, 1.3f), 0.3f, Stuff.Yarn).Scenery().Unmerged().Object];
        // With hands back the piece, so all these components end up on one sample; Add below gives
        // the component instead, whose renderer field can then be set.
        var gauge = Show(3.3f).With<MeshBoundsChanger>().With<Vx3D>().With<ExplosionVolume>().With<DemoEnabled>().With<PipePressureGuageController>();
        gauge.With<PipePressureEscalations>().Add<UnseenMeshSettings>().RendererWithMesh = gauge.Renderer();

        site.Group("Fog", new(-2.4f, 0.7f, -1.4f)).With<ParticleSystem>(static fog => fog.SharedMaterial = ParticleMaterials.Puff)
            .Add<KZNieblaInterior>(static fog => (fog.tamano, fog.color) = (new(2, 1, 1.5f), Dyes.White.WithAlpha(0.6f)));
        site.Cylinder("Chimney", new(3.2f, 0, -1.4f), 0.2f, 0.8f, Stuff.Tin);
        site.Group("Jet", new(3.2f, 0.8f, -1.4f))
            .With<ParticleSystem>(static jet =>
            {
                jet.SharedMaterial = ParticleMaterials.Puff;
                // Without looping the system runs for 0.6 s, about 24 puffs at 40 a second, and
                // then needs starting again.
                jet.Loop = false;
                jet.Duration = 0.6f;
                jet.Rate = 40;
                jet.Size = 0.4f;
            })
            .Add<PipeGasJet>(static jet =>
            {
                jet.minFireDelay = 1;
                jet.maxFireDelay = 2;
                jet.startTimer = 0;
                jet.axis = Vector3.UnitY;
            });

        var sun = at.Stage.Ball("Sun", at.Middle + new Vector3(0, 3.4f, 2.8f), 0.4f, Stuff.Paper.Dyed(Dyes.Butter).Glowing()).Kinematic(2);
        sun.With<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Point;
            // Starts dark; at 0 the lamp gives no light until something raises it.
            lamp.Intensity = 0;
            lamp.Range = 6;
        }).Add<Sun>().sunTarget = at.Point(0, 1, 0);
        // The second stop is inside the fog, and the third stays 1.4 short of the chimney.
        at.Visit((0, -1, 1), (-2.4f, -1.4f, 1), (1.8f, -1.4f, 1));

        // Samples hover 0.3 above the shelf's top at 0.8, with room to turn. Adding 4 keeps the
        // dye's index from going negative: x -3.3 gives 0 and 3.3 gives 7.
        Piece Show(float x) => site.Block("Sample", foot: new(x, 1.1f, 1.3f), size: new(0.5f), Stuff.Wood.Dyed(Dyes.InTurn((int)(x + 4)))).Scenery();
    }
}

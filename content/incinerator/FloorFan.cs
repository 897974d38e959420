/*
 * Sets up a fan in the floor that blows bruisers up and pulls them down by turns, and shows its
 * state on all machines. FanForce does the pushing with a hidden rotor. On the host, Tell polls
 * its state and fires one of four lasting cues, which set the shared way and blowing and switch
 * the hum. Draw builds the visible parts, and its animation reads those two variables each frame.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Incinerator;

namespace KZ.Content;

/// <summary>
/// The bakery's cooling rack. The fan under it lifts bruisers to the oven's roof, and holds them down with every second spin.
/// </summary>
static class FloorFan
{
    public static void Build(Stage stage, Vector3 at)
    {
        var bay = stage.Group("Fan", at);
        bay.Floor("Grate", BayHalf, BayHalf, 0, Stuff.Steel, thick: 0.2f).Unseen();
        var rotor = bay.Ball("Rotor", new(0, -0.7f, 0), 0.15f, Stuff.Steel).Turned(-90, 0, 0).Unseen().Ungrabbable().Loose(20, synced: false).Body;
        // Nothing sees or touches the rotor, so each machine turns its own.
        rotor.UsesGravity = false;
        rotor.GameObject.Layer = Layers.Find("Debris");
        var fan = bay.Trigger("Draught", BayHalf, (0, 4.5f), BayHalf).Add<FanForce>(made =>
        {
            made.fanRigidbody = rotor;
            made.activeTime = 8;
            made.restartDelay = 4;
            made.powerReduction = 4;
        });

        // On a machine that joins later the fan would be out of step, so all machines show the host's phase.
        var way = 1;
        // Together with a way of 1 this equals phase 0, so the picture is right before any cue has
        // fired.
        var blowing = false;
        var hum = bay.LoopedSound("steam-loop", 0.25f);
        // Phases 0 and 1 are rest and blow upwards, 2 and 3 rest and blow downwards. The cues
        // last, so that a machine joining later gets the current phase too.
        var phases = Enumerable.Range(0, 4).Select(phase => stage.Cue(() =>
        {
            way = phase < 2 ? 1 : -1;
            blowing = phase % 2 == 1;
            hum.pitch = way > 0 ? 0.45f : 0.3f;
            if (blowing) hum.Play();
            else hum.Stop();
        }, lasts: true)).ToArray();
        stage.HostScript(Tell);
        stage.VisualOnly(Draw);

        IEnumerator<Wait> Tell()
        {
            while (true)
            {
                while (fan.fanState != FanForce.FanState.Accelerating) yield return Wait.NextFrame;
                // Read at the start of the spin and kept, because the phase fired after the spin
                // depends on the direction that has just ended: a pull (3) leads to 0, a push (1)
                // to 2.
                var pulls = fan.forceType == FanForce.ForceType.Pull;
                phases[pulls ? 3 : 1].Fire();
                while (fan.fanState == FanForce.FanState.Accelerating) yield return Wait.NextFrame;
                // The blades flap while the fan rests, and the lamp shows what comes next.
                phases[pulls ? 0 : 2].Fire();
            }
        }

        void Draw()
        {
            // At -0.04 with a radius of 0.04 the wires just touch the height of the unseen grate
            // that bruisers stand on.
            bay.Row(9, new(-1.12f, -0.04f, 0), new(1.12f, -0.04f, 0), (bar, _) =>
                bay.Rod("Wire", bar - Vector3.UnitZ * 1.15f, bar + Vector3.UnitZ * 1.15f, 0.04f, Stuff.Steel));
            bay.Block("Well", BayHalf, (-1.2f, -1), BayHalf, Stuff.Tin.Dyed(Navy));
            var wheel = bay.Group("Blades", new(0, -0.4f, 0));
            wheel.Ring(4, default, 0.6f, (blade, i) =>
                wheel.Egg("Blade", blade, new(0.36f, 0.03f, 0.52f), Stuff.Plastic.Dyed(InTurn(i)).Glowing(0.4f)).Turned(0, 0, 20));

            var sign = bay.Group("Lamp", new(0, 1.9f, BayHalf - 0.04f));
            sign.Extrusion("Plate", default, Outline.Circle(0.62f), 0.04f, Stuff.Tin.Dyed(Navy));
            Vector2[] arrow = [new(-0.15f, -0.42f), new(0.15f, -0.42f), new(0.15f, 0), new(0.38f, 0), new(0, 0.46f), new(-0.38f, 0), new(-0.15f, 0)];
            // Side 1 is the green arrow, left pointing up; side -1 is the red one, turned by 180
            // degrees.
            var arrows = sign.Mirror(side => sign.Extrusion("Arrow", new(0, 0, -0.04f), arrow, 0.03f,
                Stuff.Plastic.Dyed(side > 0 ? new(0.3f, 0.9f, 0.4f) : new(1, 0.25f, 0.2f)).Glowing(1.4f)).Turned(0, 0, 90 - side * 90).Unmerged().Object);
            // Upward flour starts at the grate, downward flour 4 above it.
            var flour = bay.Mirror(side => bay.Group("Flour", new(0, 2 - side * 2, 0), new(-side * 90, 0, 0)).Add<ParticleSystem>(static system =>
            {
                system.Shape = EmissionShape.Box(new(2.2f, 2.2f, 0));
                system.Speed = (4, 7);
                system.Lifetime = 0.7f;
                system.Size = (0.05f, 0.1f);
                system.TrailTime = 0.08f;
                system.Colour = Colour.White.WithAlpha(0.7f);
                system.SharedMaterial = ParticleMaterials.Dot;
            }));
            var speed = 0f;
            var angle = 0f;
            wheel.Animated((place, seconds) =>
            {
                // Speeds are in degrees per second. Going from 30 to 900 takes about 0.44 seconds,
                // and a change of sign passes through zero, so the blades slow down before they
                // reverse.
                speed = Maths.MoveTowards(speed, way * (blowing ? 900 : 30), 2000 * Clock.Delta);
                place.LocalRotation = Maths.FromEuler(0, angle = (angle + speed * Clock.Delta) % 360, 0);
                for (var i = 0; i < 2; i++)
                {
                    // Index 0 stands for side -1 and index 1 for side 1, so both arrays rely on
                    // Mirror handling side -1 first. The arrow that matches way is steady while
                    // the fan blows and blinks while it rests.
                    var mine = i * 2 - 1 == way;
                    arrows[i].SetActive(mine && (blowing || seconds % 0.6f < 0.3f));
                    flour[i].Rate = mine && blowing ? 45 : 0;
                }
            });
        }
    }
}

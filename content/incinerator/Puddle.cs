/*
 * Builds the puddle, whose danger is a single trigger collider that is switched on and off. Pulse,
 * a host script, fires two cues in turn: one warns and then enables the trigger, the other
 * disables it and ends the flicker. Draw's animation reads the trigger and the flag flickering
 * instead of being told of changes. Spark makes the shocks that the pool holds, and Bolt draws a
 * line along the path of each.
 */
using KZ.Content.Sounds;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// A puddle of milk under a frayed string of lights. Every ten seconds the lights flicker, and then the milk gives electric shocks.
/// </summary>
static class Puddle
{
    /// <summary>
    /// Every is the whole cycle and must stay longer than Flicker and Live together, or the quiet
    /// wait in Pulse would not be positive.
    /// </summary>
    const float Every = 10, Flicker = 1, Live = 3, HalfX = 1.5f, HalfZ = 0.8f;

    static readonly Colour Arc = new(0.7f, 0.92f, 1);

    public static void Build(Stage stage, Vector3 at)
    {
        var site = stage.Group("Puddle", at);
        var volume = site.Trigger("Live milk", HalfX, (0.05f, 0.7f), HalfZ);
        var trigger = volume.Object.Get<Collider>()!;
        // Off from the start, so the milk is harmless until the first warning has passed.
        trigger.Enabled = false;
        var pool = volume.Add<ElectricShockPool>(static made => made.resetDelay = 1);
        // Mirror serves here to make a pair of shocks; the side is ignored. The pool comes first
        // because each shock keeps a reference to it.
        pool.electricShocks = site.Mirror(_ => Spark(site, pool));
        var leader = stage.Group("Stray spark").With<Body>(static body => (body.UsesGravity, body.Drag) = (false, 14)).With<ElectricShockLeader>();
        site.Mirror(side => site.Rod("Pole", new(side * 2, 0, -1.35f), new(side * 2, 1.3f, -1.35f), 0.06f, Stuff.Wood));

        // Shared by the cues and Draw. It stays true through the live phase too, until off clears
        // it.
        var flickering = false;
        var off = stage.Cue(() => trigger.Enabled = flickering = false);
        // The warning comes first and the trigger follows after Flicker, so nobody is shocked
        // without a second's notice.
        var on = stage.Warned(lead: Flicker, then: () => trigger.Enabled = true, warn: () =>
        {
            flickering = true;
            MachineSounds.Play("spark-buzz", at, 0.4f);
        });
        stage.HostScript(Pulse);
        stage.VisualOnly(Draw);

        IEnumerator<Wait> Pulse()
        {
            while (true)
            {
                // 10 - 1 - 3 = 6 quiet seconds. In a cycle the lights start to flicker at 6, the
                // milk is live from 7, and off fires at 10.
                yield return Every - Flicker - Live;
                on.Fire();
                // Firing does not wait for the warning, so its lead is counted here along with the
                // live time.
                yield return Flicker + Live;
                off.Fire();
            }
        }

        void Draw()
        {
            // The sines vary the outline between 0.95 and 1.21 times the half sizes, so the drawn
            // edge only roughly follows the box of the trigger.
            Vector2[] blot = [.. Outline.Circle(1, 28).Select(static (point, i) =>
                point * new Vector2(HalfX, HalfZ) * (1.08f + 0.08f * MathF.Sin(i * 1.12f) + 0.05f * MathF.Sin(i * 0.45f)))];
            site.Extrusion("Milk", default, blot, 0.03f, Stuff.China.Glowing(0.25f)).Turned(90, 0, 0);
            var lit = site.Group("Live");
            // A little thicker than the milk, so that it covers it when shown.
            lit.Extrusion("Glow", default, blot, 0.045f, Stuff.China.Dyed(new(0.45f, 0.8f, 1)).Glowing(1.6f)).Turned(90, 0, 0).Shadowless();
            lit.Group("Light", new(0, 0.8f, 0)).Add<Light>(static light =>
            {
                light.Kind = LightKind.Point;
                light.Colour = new(0.4f, 0.75f, 1);
                light.Intensity = 3;
                light.Range = 5;
            });

            var flex = Stuff.Rubber.Dyed(Pine);
            site.Tube("Flex", 0.025f, flex, new(-2, 1.3f, -1.35f), new(-1, 0.85f, -1.3f), new(-0.4f, 0.3f, -0.9f), new(-0.1f, 0.05f, -0.4f));
            site.Tube("Flex", 0.025f, flex, new(2, 1.3f, -1.35f), new(1.1f, 0.8f, -1.3f), new(0.6f, 0.25f, -0.95f), new(0.3f, 0.05f, -0.5f));
            var bulbs = site.Group("Bulbs");
            Vector3[] sockets = [new(-1.6f, 1, -1.35f), new(-1, 0.75f, -1.3f), new(-0.55f, 0.35f, -1.05f), new(1.6f, 0.98f, -1.35f),
                new(1.1f, 0.7f, -1.3f), new(0.7f, 0.28f, -1.05f)];
            foreach (var (i, socket) in sockets.Index())
            {
                site.Egg("Bulb", socket, new(0.07f, 0.1f, 0.07f), Stuff.China.Dyed(InTurn(i)));
                // The glowing shell is slightly larger than the bulb and hides it. Switching off
                // the group bulbs leaves the dull bulbs in sight.
                bulbs.Egg("Glow", socket, new(0.09f, 0.12f, 0.09f), Stuff.China.Dyed(InTurn(i)).Glowing());
            }
            var glint = site.Ball("Glint", default, 0.05f, Stuff.Plastic.Dyed(Arc).Glowing(6)).Shadowless().Unmerged().Transform;
            site.Animated((_, seconds) =>
            {
                // Two sines of unlike speed give uneven flashes.
                var flash = MathF.Sin(seconds * 47) * MathF.Sin(seconds * 29) > 0.1f;
                // Steady while the milk is live, flashing during the warning, and otherwise off.
                lit.Object.SetActive(trigger.Enabled || flickering && flash);
                bulbs.Object.SetActive(!flickering || flash);
                var stray = leader.Transform.DrawnPosition;
                // The sines fold any position of the stray spark into the puddle: at most 1.5 *
                // 0.8 = 1.2 to the side and 0.8 * 0.6 = 0.48 in depth.
                glint.LocalPosition = new(MathF.Sin(stray.X) * HalfX * 0.8f, 0.07f, MathF.Sin(stray.Z) * HalfZ * 0.6f);
            });
            foreach (var spark in pool.electricShocks) Bolt(site.Group("Bolt"), spark);
        }
    }

    static ElectricShock Spark(Site site, ElectricShockPool pool)
    {
        var spark = site.Group("Spark").With<Body>(static body => body.Kinematic = true);
        // A headless host gets neither the trail nor, below, the sound; the shock itself is the
        // same.
        if (!Application.Headless)
        {
            spark.Add<ParticleSystem>(static trail =>
            {
                trail.PlayAtStart = false;
                trail.Rate = 14;
                trail.Lifetime = 0.25f;
                trail.Size = (0.2f, 0.45f);
                trail.Colour = Arc;
                trail.SharedMaterial = ParticleMaterials.Star;
            });
        }
        return spark.Add<ElectricShock>(made =>
        {
            made.minJumps = 3;
            made.maxJumps = 6;
            made.jumpRange = 2;
            made.searchRange = 2.5f;
            made.knockback = 15;
            made.endKnockback = 40;
            made.damage = 12;
            made.targetLayerMask = Layers.Mask("Actor", "Default");
            (made.electricShockPool, made.zapSound) = (pool, Application.Headless ? null : SoundContent.Clip("spark-zap"));
        });
    }

    /// <summary>Draws a jagged line through all points of a burst, for its first moments.</summary>
    static void Bolt(Piece bolt, ElectricShock spark)
    {
        var line = bolt.Add<LineRenderer>(static made =>
        {
            made.Points = new Vector3[21];
            made.Width = 0.09f;
            made.Colour = Arc * 2;
        });
        var dice = Dice.Own(nameof(Bolt));
        var age = 0f;
        bolt.Animated((_, _) =>
        {
            var way = spark.Way;
            // Counts the time since the path got its second point. A shorter path sets it back to
            // 0, so the next burst is drawn afresh.
            age = way.Count > 1 ? age + Clock.Delta : 0;
            // Leaving here also guards the loop: an age above 0 means that the path has at least
            // two points.
            if (!(line.Enabled = age is > 0 and < 0.4f)) return;

            for (var i = 0; i < line.Points.Length; i++)
            {
                // Spreads the 21 points evenly over the path's stretches. With 4 path points,
                // point 10 gets 10 * 3 / 20 = 1.5, halfway between way[1] and way[2].
                var along = i * (way.Count - 1f) / (line.Points.Length - 1);
                // The last point falls exactly on the end of the path. Without the cap, way[from +
                // 1] would lie past the end of the list.
                var from = Math.Min((int)along, way.Count - 2);
                // The offset is drawn anew each frame, which makes the bolt quiver.
                line.Points[i] = Vector3.Lerp(way[from], way[from + 1], along - from) + dice.InSphere() * 0.16f;
            }
        });
    }
}

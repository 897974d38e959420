/*
 * Exercises particle systems through their public settings, mostly by running simulated time and
 * then reading Count, Playing, Emitting or Bounds. Make builds an object with a configured system,
 * and Seconds and Steps move the engine on. Where a single particle is emitted, the centre of the
 * bounds serves as its position.
 */
namespace Tests.engine.particles;

public class ParticleTests : EngineTest
{
    static ParticleSystem Make(Action<ParticleSystem> fill) => new GameObject("Effect").Add(fill);

    [Fact]
    public void A_loop_keeps_as_many_alive_as_its_rate_and_lifetime_say()
    {
        // The steady number is rate times lifetime: 50 × 0.5 = 25.
        var steady = Make(static system => (system.Rate, system.Lifetime) = (50, 0.5f));
        var warm = Make(static system =>
        {
            system.Rate = 50;
            system.Lifetime = 0.5f;
            system.Prewarm = true;
        });
        var capped = Make(static system =>
        {
            system.Rate = 500;
            system.Lifetime = 1;
            system.Limit = 40;
        });
        // Read before any time has passed, so these particles can come from the prewarming alone.
        Assert.InRange(warm.Count, 23, 27);

        Seconds(2);

        Assert.InRange(steady.Count, 24, 26);
        Assert.InRange(warm.Count, 24, 26);
        Assert.Equal(40, capped.Count);

        steady.Rate = 100;
        Seconds(1);
        Assert.InRange(steady.Count, 49, 51);

        steady.Stop();
        Assert.True(steady is { Playing: true, Emitting: false });
        // Stopping ends emission but not the particles in flight. The last of them live 0.5 s, so
        // after 0.6 s the system has also stopped playing.
        Seconds(0.6);
        Assert.True(steady is { Playing: false, Count: 0 });
    }

    [Fact]
    public void One_round_ends_by_itself_in_scaled_time()
    {
        var burst = Make(static system =>
        {
            system.Loop = false;
            system.Duration = 1;
            system.Rate = 20;
            system.Lifetime = 0.5f;
        });
        Clock.Scale = 0;
        Seconds(3);
        Assert.Equal(0, burst.Count);

        Clock.Scale = 0.5f;
        // At half speed 1.9 s count as 0.95, just short of the duration of 1. The next 0.4 s lead
        // to 1.15, where late particles still live, and the last second to 1.65, past the final
        // death at about 1.5.
        Seconds(1.9);
        Assert.True(burst.Emitting);
        Seconds(0.4);
        Assert.True(burst is { Emitting: false, Playing: true });
        Seconds(1);
        Assert.False(burst.Playing);
    }

    [Fact]
    public void Particles_stay_in_the_world_or_go_with_their_object()
    {
        var behind = Make(static system =>
        {
            system.Rate = 0;
            system.Speed = 0;
            system.Lifetime = 9;
        });
        var along = Make(static system =>
        {
            // Without rate and speed, the one emitted particle can be shifted only by its object.
            system.Rate = 0;
            system.Speed = 0;
            system.Lifetime = 9;
            system.Local = true;
        });
        behind.Emit(1);
        along.Emit(1);
        Steps(1);
        behind.Transform.Position = along.Transform.Position = new Vector3(10, 0, 0);
        Steps(1);

        Assert.Equal(0, behind.Bounds.Centre.X, 3);
        Assert.Equal(10, along.Bounds.Centre.X, 3);
    }

    [Fact]
    public void A_single_particle_flies_with_its_given_velocity()
    {
        var system = Make(static system =>
        {
            system.Rate = 0;
            system.PlayAtStart = false;
            system.Gravity = 1;
        });
        system.Emit(new Particle(new Vector3(0, 5, 0), new Vector3(3, 0, 0), Colour.White, 0.1f, 2));
        // A position that is not a number must be turned away on entry, or it would spoil the
        // bounds read below.
        system.Emit(new Particle(new Vector3(float.NaN), default, Colour.White, 1, 2));
        Assert.Equal(1, system.Count);

        Seconds(0.5);

        Assert.Equal(1.5f, system.Bounds.Centre.X, 2);
        // A drop of 2.5 in half a second belongs to an acceleration of 20; the range leaves room
        // for stepwise integration.
        Assert.InRange(system.Bounds.Centre.Y, 5 - 2.7f, 5 - 2.4f);
        Seconds(1.6);
        Assert.Equal(0, system.Count);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(4, 1)]
    public void What_drifts_past_the_lens_does_not_hide_the_picture(float metres, int drawn)
    {
        var camera = new GameObject("Camera").Add<Camera>();
        var flakes = Make(static system => system.Rate = 0);
        flakes.Emit(new Particle(new Vector3(0, 0, metres), default, Colour.White, 0.1f, 2));
        var quads = new QuadStream();
        // Filled by hand, so the quads can be counted without drawing a frame.
        flakes.Fill(camera, quads);
        Assert.Equal(drawn, quads.Count);
    }

    [Fact]
    public void Emission_shapes_emit_forward_within_their_angle()
    {
        // A fixed seed makes the 200 draws the same in every run.
        var dice = new Dice(7);
        for (var i = 0; i < 200; i++)
        {
            var (start, way) = EmissionShape.Cone(30, 2).Draw(dice);
            Assert.InRange(Maths.Angle(way, Vector3.UnitZ), 0, 30.1f);
            Assert.InRange(start.Length(), 0, 2);
            (start, way) = EmissionShape.Box(new Vector3(2, 4, 6), Vector3.UnitY).Draw(dice);
            Assert.Equal(Vector3.UnitZ, way);
            // A box of 2 × 4 × 6 round (0, 1, 0) reaches from -1 to 3 in height.
            Assert.True(MathF.Abs(start.X) <= 1 && start.Y is >= -1 and <= 3 && MathF.Abs(start.Z) <= 3);
        }
    }

    [Fact]
    public void Switching_off_clears_and_switching_on_plays_again()
    {
        var system = Make(static system => system.Rate = 100);
        Seconds(0.5);
        system.GameObject.SetActive(false);
        Assert.True(system is { Count: 0, Playing: false });
        system.GameObject.SetActive(true);
        Seconds(0.5);
        // At a rate of 100, half a second gives about 50, so more than 40 shows that emission
        // restarted without delay.
        Assert.True(system is { Emitting: true, Count: > 40 });
    }

    [Fact]
    public void Steady_systems_allocate_nothing()
    {
        Make(static system =>
        {
            system.Rate = 300;
            system.TrailTime = 0.2f;
            system.Limit = 600;
        });
        // Runs the system in before measuring, so that what is allocated while it fills up does
        // not count.
        Seconds(2);
        Assert.Equal(0, Allocated(static () => Steps(50)));
    }

    [Fact]
    public void Velocity_over_life_adds_to_a_particles_own()
    {
        // The added speed climbs from 0 to 8 over a life of 2 s. After 1 s it is 4, and the way
        // covered is half of 1 × 4, so 2 along x beside the particle's own 1 along y.
        var smoke = Make(static system => (system.Rate, system.VelocityOverLife) = (0, (Curve.Linear(0, 0, 1, 8), null, null)));
        smoke.Emit(new Particle(Vector3.Zero, Vector3.UnitY, Colour.White, 0.1f, Lifetime: 2));
        Seconds(1);
        Assert.InRange(Vector3.Distance(new Vector3(2, 1, 0), smoke.Bounds.Centre), 0, 0.06f);
    }
}

/*
 * Checks how push volumes, fans, bursts, draughts and belts move balls, boxes and bruisers. Air
 * makes the box of air around height High, Volume puts a push volume of the named law into it, and
 * Ball places a body relative to its middle. GainOfAStep reads what a single step adds, while the
 * other tests let time run and look at speed, position or state.
 */
using KZ.Stages.Vents;
using Tests.game.character;
using Tests.game.props;
using Voriz;

namespace Tests.game.stages;

/// <summary>Volumes, fans and belts.</summary>
public sealed class ForceTests : BruiserTest
{
    const float High = 20;

    /// <summary>A weightless ball of 2 kg, so far from the middle of the volumes.</summary>
    static Body Ball(float x = 0, float y = 0)
    {
        var ball = new GameObject("Ball");
        ball.Transform.Position = new(x, High + y, 0);
        ball.Add<SphereCollider>();
        return ball.Add<Body>(static body => (body.Mass, body.UsesGravity) = (2, false));
    }

    /// <summary>Four wide and six high.</summary>
    static GameObject Air() => Volumes.Box(new(0, High, 0), 4).GameObject;

    static PushVolume Volume(string law)
    {
        var (air, foot) = (Air(), new GameObject("Foot"));
        // The fan's strength is laid out between this foot, 2 below the middle, and the middle
        // itself.
        foot.Transform.Position = new(0, High - 2, 0);
        PushVolume volume = law switch
        {
            "plain" or "corners" => air.Add<PushVolume>(),
            "fan" => air.Add<VariablePushForce>(fan => (fan._forceCentre, fan._forceTip) = (foot, air)),
            _ => air.Add<GradientPushVolume>(water => water.InvertForce = law == "inverted"),
        };
        volume.pushDirection = new(0, 0, 2);
        volume.AnimatedElsewhere = false;
        volume.ApplyAtBounds = law == "corners";
        return volume;
    }

    /// <summary>
    /// Clears the speed first, so the result is the gain of this step alone, along the z axis in
    /// which Volume pushes.
    /// </summary>
    static float GainOfAStep(Body body)
    {
        body.Velocity = default;
        Steps(1);
        return body.Velocity.Z;
    }

    /// <summary>
    /// The top lies 3 above the middle. The plain law adds its whole 2 anywhere below that, even at
    /// x 50, and nothing at 3.1. The gradient gives 0.02 at the bottom and half at the middle, but
    /// still 0.005 just under the top. Inverted, it grows upwards: 1.5 is three quarters of the
    /// height, so 0.015. The fan gives 2 at its foot and 1.5 halfway to its tip, and ends at the
    /// sides, 2 from the middle.
    /// </summary>
    [Theory]
    [InlineData("plain", 50, -10, 2)]
    [InlineData("plain", 0, 3.1f, 0)]
    [InlineData("corners", 0, 0, 0.16f)]
    [InlineData("gradient", 0, -3, 0.02f)]
    [InlineData("gradient", 50, 0, 0.01f)]
    [InlineData("gradient", 0, 2.9f, 0.005f)]
    [InlineData("inverted", 0, 1.5f, 0.015f)]
    [InlineData("fan", 0, -2, 2)]
    [InlineData("fan", 0, -1, 1.5f)]
    [InlineData("fan", 0, 2, 0.1f)]
    [InlineData("fan", 2.1f, -2, 0)]
    public void Each_volume_pushes_by_its_law(string law, float x, float y, float gain)
    {
        Volume(law);
        var ball = Ball(x, y);
        ball.GameObject.Add<PushVolumeClient>();
        Assert.Equal(gain, GainOfAStep(ball), 0.0005f);
    }

    [Fact]
    public void A_wind_that_starts_inactive_eases_up_to_its_full_strength()
    {
        var wind = Volume("fan");
        (wind.isActive, wind.AnimatedElsewhere) = (false, true);
        Seconds(1);
        wind.Activate(Vector3.UnitZ);
        // Gives the easing time to finish, so that the step measured shows the settled strength.
        Seconds(5);
        var ball = Ball(y: -2);
        ball.GameObject.Add<PushVolumeClient>();
        Assert.Equal(2 * 0.71f, GainOfAStep(ball), 0.02f);
        wind.Deactivate();
        // Unlike the rise, the end isn't eased: the very next step adds nothing.
        Assert.Equal(0, GainOfAStep(ball));
    }

    [Fact]
    public void A_volume_for_bruisers_spares_the_dead_if_told_and_forgets_who_is_gone()
    {
        var volume = Volume("plain");
        volume.ActorVolume = true;
        volume.PushDeadBruisers = false;
        // Pushes upwards, so that the height of the hips tells who was pushed. The bruisers start
        // far below the box, where the plain law still reaches.
        volume.pushDirection = new(0, 0.6f, 0);
        Steps(1);
        Actor living = Bruiser(new(-2, 0, 0), settles: 0), dead = Bruiser(new(2, 0, 0), settles: 0);
        dead.actorState = Actor.ActorState.Dead;
        Seconds(2);
        Assert.True(living.bodyHandeler.Hips.Position.Y > 3);
        Assert.True(dead.bodyHandeler.Hips.Position.Y < 1);
        living.GameObject.Destroy();
        // The dead bruiser stays listed though it gets no push, so exactly one entry must be left.
        Assert.Same(dead, Assert.Single(volume.actorRBs).actorRef);
    }

    [Fact]
    public void A_prop_that_has_soaked_loses_its_lift_and_freezes()
    {
        Volume("gradient");
        var ball = Ball();
        var client = ball.GameObject.Add<PushVolumeClient>(static soaks =>
        {
            soaks.degradeAfterFirstForce = true;
            soaks.degradationDelayTime = 1;
            soaks.degradationDelayVariance = 0;
            soaks.degradationTime = 2;
        });
        // The lift waits 1 second and then fades over 2, so after 2 seconds half is left. It is
        // gone at 3, and at 3.2 the ball must be frozen.
        Seconds(2);
        Assert.Equal(0.5f, client.forceOverrideMultiplier, 0.05f);
        Assert.False(ball.Kinematic);
        Seconds(1.2);
        Assert.True(ball.Kinematic);
    }

    [Fact]
    public void A_fast_body_splashes_where_the_volume_does_not_push()
    {
        var (water, splash) = ((GradientPushVolume)Volume("gradient"), new GameObject("Splash"));
        splash.SetActive(false);
        water.shouldEnableSpashSystem = true;
        // The empty first place must be passed over to reach the splash behind it.
        water.splashParticlesInPool = [null, splash];
        water.Enabled = false;
        // Both balls come down onto the top, 3 above the middle: a speed of 0.9 is too slow for a
        // splash, and 3 is enough.
        Ball(1, 3.6f).Velocity = new(0, -0.9f, 0);
        Seconds(0.5);
        Assert.False(splash.Active);
        Ball(-1, 4).Velocity = new(0, -3, 0);
        Seconds(0.5);
        Assert.True(splash.Active && splash.Transform.Forward.Y > 0.99f);
    }

    [Fact]
    public void A_fan_blows_bodies_and_particles_up_rests_and_sucks_them_down()
    {
        var (rotor, ball, air) = (Ball(9), Ball(), Air());
        // Strong drag stops the ball soon after the fan does, so that the rest can be seen in its
        // speed.
        ball.Drag = 20;
        air.Transform.Forward = Vector3.UnitY;
        // The air is turned to face upwards, and a cube covers the same space whichever way it is
        // turned.
        air.Get<BoxCollider>()!.Size = new(6);
        var fan = air.Add<FanForce>(made =>
        {
            made.fanRigidbody = rotor;
            made.restartDelay = 1;
            made.activeTime = 1;
            made.windZone = air.Add<WindZone>();
        });
        var dust = new GameObject("Dust").Add<ParticleSystem>(static system => (system.Speed, system.Windage) = (0, 0.1f));
        // The checks fall at 4.9, 5.8, 6.8 and 7.8 seconds: before the first blow, during it, in
        // the rest and while sucking.
        Seconds(4.9);
        Assert.Equal(0, ball.Velocity.Y);
        Seconds(0.9);
        Assert.True(ball.Velocity.Y > 0.3f && dust.Bounds.Max.Y > 1);
        Seconds(1);
        Assert.Equal((FanForce.FanState.Stoped, 0), (fan.fanState, MathF.Round(ball.Velocity.Y, 2)));
        Seconds(1);
        Assert.True(ball.Velocity.Y < -0.3f);
        ball.GameObject.Destroy();
        Steps(2);
        Assert.Empty(fan.targetsInSphere);
    }

    [Fact]
    public void A_burst_drives_bodies_away_and_goes()
    {
        var (near, far, burst) = (Ball(2), Ball(-6), Air().Add<ForceVolume>(static volume => volume.maxLifetime = 0.1f));
        Seconds(0.2);
        // The far ball lies outside the box, which ends 2 from the middle, and must not move at
        // all. The variable still refers to the burst, which compares equal to null once
        // destroyed.
        Assert.True(near.Velocity.X > 9 && far.Velocity == default && burst == null);
    }

    [Fact]
    public void A_draught_drags_a_bruiser_along_and_a_belt_carries_against_its_direction()
    {
        Volumes.Box(default, 30).GameObject.Add<ConstantActorForce>(static draught =>
        {
            draught.ForcePerSecond = new(0, 0, -60);
            draught.ForceTarget = new(0, 0, -3);
            // Keeps the draught off the box, whose speed must come from the belt alone.
            draught.OnlyActors = true;
        });
        var belt = Block(new(5, 1, 0), new(6, 0.4f, 2));
        belt.Add<Body>(static body => body.Kinematic = true);
        belt.Add<ConvayorBelt>().direction = Vector3.UnitX;
        var box = Block(new(6, 1.5f, 0), new(0.5f)).Add<Body>();
        var bruiser = Bruiser(default, settles: 1.5);
        // At the target speed of 3 the bruiser gets 4.5 far in 1.5 seconds, which sets the outer
        // limit; the inner one leaves room for gathering speed.
        Assert.InRange(bruiser.bodyHandeler.Hips.Position.Z, -4.6f, -1.5f);
        Assert.InRange(Vector3.Distance(box.Velocity, -Vector3.UnitX), 0, 0.05f);
    }
}

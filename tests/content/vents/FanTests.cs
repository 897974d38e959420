/*
 * Tests the fan on a plain kit stage and the big rotor built from loose objects. PlayWithFan
 * starts a one-player match and hands back the controller, whose state, speed share, wind volume
 * and sound loop are then compared at fixed times. The network test compares the controller's
 * variables as bytes in hexadecimal.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Stages.Vents;
using KZ.UI.Menu;
using Tests.content.kit;
using Wire;
using static KZ.Stages.Vents.FanController;

namespace Tests.content.vents;

public sealed class FanTests : KitTest
{
    static FanController PlayWithFan()
    {
        Fan fan = null!;
        Play(stage =>
        {
            Plain(stage);
            fan = stage.Fan("Fan", new(20, -6, 0), 2, reach: 12);
        }, GameModeEnum.Libre, players: 1);
        return fan.Controller;
    }

    [Fact]
    public void A_fan_ramps_up_and_down_with_its_loop_stops_pushing_early_and_reverses()
    {
        var fan = PlayWithFan();
        var wind = fan._bruiserEffectorVolume!;
        foreach (var (state, thrust) in ((FanState, float)[])[(FanState.Clockwise, 0.55f), (FanState.Anticlockwise, -0.55f)])
        {
            Until(() => fan._currentFanState == state, 11);
            Assert.Equal(thrust, wind.targetPushForce.Y);
            // The waits add up from the change of state: 1 s is half way up a two-second ramp, 5 s
            // is full speed, 9 s is half way down and 9.7 s leaves 0.15. A further 0.2 s brings
            // the share to about 0.05, where wind and loop have ended while the state still
            // stands.
            foreach (var (after, share) in ((float, float)[])[(1, 0.5f), (4, 1), (4, 0.5f), (0.7f, 0.15f)])
            {
                Seconds(after);
                Assert.Equal(share, fan.FanSpeedTValue, 0.02f);
                Assert.Equal(share, fan.Loop!.Pitch, 0.02f);
                Assert.True(wind.isActive);
            }
            Seconds(0.2);
            Assert.True(!wind.isActive && fan.Loop == null && fan._currentFanState == state);
        }
    }

    [Fact]
    public void A_pause_mutes_the_loop_until_it_ends()
    {
        var fan = PlayWithFan();
        Until(() => fan.Loop != null, 11);
        foreach (var paused in (bool[])[true, false])
        {
            PauseManager.Instance!.SetPaused(paused);
            Seconds(1.5);
            Assert.Equal(paused, fan.Loop!.Mute);
        }
    }

    [Fact]
    public void A_fan_that_is_started_twice_by_its_animation_has_one_loop_and_takes_it_along()
    {
        var fan = PlayWithFan();
        var animator = fan.Get<FanAnimator>()!;
        // The one transition leads from ToClockwise to Anticlockwise, so the start ends in the
        // opposite direction, which the negative push confirms. Playing Clockwise afterwards
        // starts the fan a second time.
        animator.Transitions = [(FanAnimator.ToClockwise, FAN_START_TRIGGER, FanAnimator.Anticlockwise)];
        fan.StartClockwiseAnimation();
        Steps(2);
        Assert.True(fan._bruiserEffectorVolume is { isActive: true, targetPushForce.Y: < 0 });
        animator.Play(FanAnimator.Clockwise);
        Assert.Equal(1, Loops());
        fan.GameObject.Destroy();
        Assert.Equal(0, Loops());

        static int Loops() => Find.All<AudioSource>().Count(static source => source.Playing && source.Clip!.Name == "fan-loop");
    }

    [Fact]
    public void A_fan_sends_all_four_variables_at_first_and_then_a_mask_with_those_that_changed()
    {
        var fan = PlayWithFan();
        // Two values of one byte, then the floats 1 and 0 in little-endian order, with no mask in
        // front. The next write finds nothing changed and is a lone 00.
        Assert.Equal("0001" + "0000803F" + "00000000", Written(all: true));
        Assert.Equal("00", Written(all: false));
        fan.StartClockwiseAnimation();
        Assert.Equal("07" + "0100" + "00000000", Written(all: false));

        // Mask 0C has the bits 4 and 8, for the third and fourth variable, so two floats follow: 2
        // for the animator's speed and 0.5 for FanSpeedTValue.
        var reader = new NetworkReader(Convert.FromHexString("0C" + "00000040" + "0000003F"));
        fan.OnDeserialize(reader, initialState: false);
        Assert.Equal((2, 0.5f), (fan.Get<FanAnimator>()!.Speed, fan.FanSpeedTValue));

        string Written(bool all)
        {
            var writer = new NetworkWriter();
            fan.OnSerialize(writer, all);
            return Convert.ToHexString(writer.Written);
        }
    }

    [Fact]
    public void The_big_rotor_holds_still_at_a_new_direction_and_then_runs_through_zero()
    {
        var axle = new GameObject("Axle");
        var blade = new GameObject("Blade").Add<Body>().GameObject.Add<HingeJoint>(static hinge => hinge.Motor = new(90, 10));
        var body = axle.Add<Body>(static made => made.Kinematic = true);
        var rotor =
            axle.Add<VentsMechanics>(made =>
            {
                made.fanAxle = body;
                made.blades = [blade];
                made.state = VentsMechanics.State.Clockwise;
            });
        Seconds(4);
        Assert.Equal(100, rotor.speed, 3f);
        rotor.state = VentsMechanics.State.Anticlockwise;
        Steps(2);
        var held = body.Rotation;
        Seconds(1.9);
        Assert.Equal((held, 90), (body.Rotation, blade.Motor.Speed));
        Seconds(3.1);
        // Once the hold of about two seconds is over, three seconds take the speed from 100 to
        // -50, about 50 a second.
        Assert.Equal(-50, rotor.speed, 6f);
    }
}

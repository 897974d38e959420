/*
 * Checks the crane of the Containers stage, its seat, its hanging box and the bridge that the box
 * can bring down, as well as the flood and the camera. Most tests call Begin and then either Seat,
 * which walks a player into the cabin, or Aim, which moves the crane's target without a driver.
 * The camera test goes its own way: it starts on another stage and changes stages in one running
 * match, to see that nothing is carried over.
 */
using KZ.Content;
using KZ.Game;
using KZ.Game.Escalation;
using KZ.Gamemodes;
using KZ.NetworkedInput;
using Tests.game.props;
using Tests.game.rules;
using Voriz;

namespace Tests.content.containers;

public sealed class ContainersTests : MatchTest
{
    /// <summary>
    /// Looked up anew at each use, so it stays right after a change of stage.
    /// </summary>
    static CraneController Crane => Find.First<CraneController>()!;

    static Body Box => Find.All<ContainerTinter>()[0].Get<Body>()!;

    /// <summary>
    /// A span counts only while it has a joint, so the number sinks as spans come loose even though
    /// their bodies remain.
    /// </summary>
    static int Spans => Find.All<Body>().Count(static body => body.Name == "Bridge span" && body.Get<Joint>() != null);

    static Vector3 CameraOffset => Find.First<CMVcamTargeter>()!.Get<OffsetFollow>()!.Offset;

    [Fact]
    public void A_driver_stays_seated_for_a_minute_at_full_stick_and_the_aim_goes_where_the_stick_points()
    {
        Begin();
        var (driver, crane) = (Seat(0), Crane);
        // Fifteen turns of 200 steps make 3000. Turns 0 and 2 of each three push sideways, and the
        // middle one along the arm: turns 1, 4 and 10 give +X, which is outwards, and turns 7 and
        // 13 give -X, inwards.
        for (var turn = 0; turn < 15; turn++)
        {
            // Round and round, with the arm going out and in by turns.
            var way = (turn % 3) switch
            {
                0 => -Vector3.UnitZ,
                1 => Vector3.UnitX * (turn % 2 * 2 - 1) * (turn < 3 ? 1 : -1),
                _ =>
                -Vector3.UnitZ
            };
            var stick = Vector3.Zero;
            for (var step = 0; step < 200; step++)
            {
                var aim = crane.craneTarget!.Position;
                // The way is meant relative to the arm, so it is turned by the aim's bearing in
                // each step. An aim at (0, 0, -20) has a bearing of 90 degrees, which turns UnitX
                // into -UnitZ, still outwards.
                Steer(driver, stick = Vector3.Transform(way, Maths.FromEuler(0, MathF.Atan2(-aim.Z, aim.X) * Maths.ToDegrees, 0)));
                Steps(1);
                // Compares the aim's move in this single step with the stick, ten steps after the
                // way has changed.
                if (step == 10) Assert.InRange(Maths.Angle(crane.craneTarget.Position - aim, stick), 0, 5);
                Assert.InRange(Vector3.Distance(driver.bodyHandeler.LeftHand.Position, crane.leftStick!.Position), 0.35f, 0.5f);
            }
            Assert.Equal(Actor.ActorState.Drive, driver.actorState);
        }
    }

    [Fact]
    public void Each_way_out_frees_the_seat_after_its_delay_and_nobody_gets_in_before()
    {
        Begin();
        (string Way, Action<Actor> Leave)[] ways =
        [
            ("jump", static driver =>
            {
                // The key is let go again because the same player drives in the following turns.
                driver.inputHandler!.SetDigitalInput(InputState.INPUT_JUMP, true);
                Steps(3);
                driver.inputHandler.SetDigitalInput(InputState.INPUT_JUMP, false);
            }),
            ("pulled away", static driver =>
            {
                Crane.QuitarJuntas();
                driver.Put(new(5, 0, 0));
            }),
            ("torn out", static driver => driver.bodyHandeler.Hips.Impulse(Vector3.UnitY * 900)),
            ("knocked out", static driver => driver.actorState = Actor.ActorState.Unconscious),
            ("killed", static driver => driver.statusHandeler.TryKill(true)),
        ];
        foreach (var (turn, (way, leave)) in ways.Index())
        {
            // Turn 3 leaves player 0 unconscious, so player 1 has to be the driver who gets killed
            // in turn 4. That is also why the killing comes last.
            var driver = Seat(turn < 4 ? 0 : 1);
            leave(driver);
            Steps(4);
            // The way's name is the message, since five cases share this line.
            Assert.True(Crane.actor == null && !driver.controlHandeler.driving && Crane.seat!.Get<Joint>() == null, way);
            // Moves the old driver out of the seat's reach, a little farther each turn, so that he
            // cannot be the one who takes it again.
            driver.Put(new(5 + turn, 0, turn - 1));
            // The other player tries the seat while hasUser still holds, and must be refused.
            Crane.AttachToSeat(Bruiser(turn < 4 ? 1 : 0).bodyHandeler.Hips.PartCollider);
            Assert.Null(Crane.actor);
            // Until returns the seconds it waited. The four steps above have already passed, which
            // the lower bound allows for.
            Assert.InRange(Until(static () => !Crane.hasUser, 4), 2.8, 3.1);
            Assert.NotEqual(Actor.ActorState.Drive, driver.actorState);
        }
    }

    [Fact]
    public void A_driver_who_is_destroyed_in_the_seat_frees_it()
    {
        Begin();
        // Here no actor is left to report that he got out, yet the seat must come free after the
        // same delay.
        Seat(0).GameObject.Destroy();
        Assert.InRange(Until(static () => !Crane.hasUser, 5), 2.8, 3.2);
    }

    [Fact]
    public void A_box_that_is_dragged_over_the_mole_ten_times_still_hangs_at_its_height()
    {
        Begin();
        var box = Box;
        for (var pass = 0; pass < 10; pass++)
        {
            // Even passes aim at Z 17 and odd ones at -7, so the box crosses the mole once in
            // each. The wait is for the box and not the aim, because the box trails behind.
            Crane.craneTarget!.Position = new(Containers.Berth, 0, pass % 2 == 0 ? 17 : -7);
            // Until it is pulled back it may rest on a perch behind the mole, or on a quay.
            Until(() => pass % 2 == 0 ? box.Position.Z > 8 : box.Position.Z < 3, 10);
            Seconds(2);
        }
        Aim(-90, reach: 20);
        // Gives the swinging time to die down before the height is measured.
        Seconds(12);
        Assert.InRange(box.Position.Y, -1.05f, -0.9f);
    }

    [Fact]
    public void The_bridge_falls_for_a_box_and_not_for_a_bruiser()
    {
        Begin();
        // A bruiser stands on the bridge for two seconds first, to show that his weight does not
        // set it off.
        Bruiser(0).Put(new(13.5f, -1.2f, 4.3f));
        Seconds(2);
        Assert.False(Find.First<CranePlatformDestroyer>()!.hasTriggered);
        Aim(12, Containers.Berth);
        Until(static () => Find.First<CranePlatformDestroyer>()!.hasTriggered, 5);
        // The first span comes loose 1.2 seconds after the trigger and the other three follow 0.7
        // apart, so the last goes after about 3.3 seconds.
        for (var left = 3; left >= 0; left--) Assert.Equal(left == 3 ? 1.2 : 0.7, Until(() => Spans == left, 2), 0.1);
    }

    [Fact]
    public void The_flood_takes_the_driver_in_the_raised_seat_within_a_minute()
    {
        Begin();
        var driver = Seat(0);
        // The trigger is inactive until its time comes, so it is searched for among inactive
        // objects and raised by hand, which saves waiting for the clock.
        Find.All<EscalationTimeTrigger>(inactive: true)
            .Single(static escalation => escalation.escalationType == EscalationType.Final).OnActive.Raise();
        Assert.InRange(Until(() => driver.actorState == Actor.ActorState.Dead, 60), 30, 50);
    }

    [Fact]
    public void The_camera_keeps_the_chosen_angle_while_it_turns_with_the_deck_and_the_next_stages_have_their_own_again()
    {
        Play(Arena.Key, GameModeEnum.Melee, players: 2);
        UntilRound();
        // Taken on the first stage, before anything could change the three values, and compared as
        // a whole when the match returns there.
        var usual = (Physics.Gravity, CameraOffset, KZWavesHooks.AISpawnInterval);

        Change(BigWheel.Key);
        // Forces the last escalation and gives it half a second to act, so that a changed gravity
        // would be carried into the next stage.
        Find.First<EscalationSystem>()!.status = EscalationSystem.Escalation.final;
        Seconds(0.5);
        Change(Containers.Key);
        Assert.Equal(usual.Gravity, Physics.Gravity);
        CMVcamTargeter.RequestCycleAngle();
        Aim(-90, reach: 20);
        Seconds(6);
        Assert.InRange(Vector3.Distance(new Vector3(-16, 12, -12), CameraOffset), 0, 0.3f);

        Change(Dam.Key, GameModeEnum.Waves);
        Seconds(1);
        Change(Arena.Key);
        Assert.Equal(usual, (Physics.Gravity, CameraOffset, KZWavesHooks.AISpawnInterval));

        static void Change(string stage, GameModeEnum mode = GameModeEnum.Melee)
        {
            // A rotation of a single stage makes the next scene certain. The scene's name is
            // awaited before the round, since the old stage's round may still be running.
            Match.ChangeRotationConfig(KZ.Config.KZConfigLoader.CreateRotationConfig([stage], mode, 1, random: false, 300, 9), 0);
            Until(() => Scenes.Active.Name == stage);
            UntilRound();
        }
    }

    /// <param name="degrees">From the berth towards the mole.</param>
    static void Aim(float degrees, float reach) =>
        Crane.craneTarget!.Position = Vector3.Transform(Vector3.UnitX * reach, Maths.FromEuler(0, -degrees, 0));

    /// <summary>
    /// The stick's two axes are world X and Z, and the height is ignored. Seat sets it back to zero
    /// once the player sits.
    /// </summary>
    static void Steer(Actor driver, Vector3 way)
    {
        driver.inputHandler!.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, way.X);
        driver.inputHandler.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, way.Z);
    }

    /// <summary>Walks a player into the seat, and waits until it has settled there.</summary>
    static Actor Seat(int player)
    {
        var driver = Bruiser(player);
        driver.Put(new(3.2f, 0, 0));
        Steer(driver, -Vector3.UnitX);
        Until(static () => Crane.hasUser, 3);
        Steer(driver, Vector3.Zero);
        Seconds(2);
        // Comparing both at once shows that the right player sits there and that the crane has
        // become active, which hasUser alone does not tell.
        Assert.Equal((driver, CraneController.State.active), (Crane.actor, Crane.state));
        return driver;
    }

    static void Begin()
    {
        Play(Containers.Key, GameModeEnum.Libre, players: 2);
        LetGullsSleep();
        UntilRound();
        Seconds(0.5);
    }
}

using KZ.Game.Gameplay;
using Voriz;

namespace Tests.game.character;

public sealed class MovementTests : BruiserTest
{
    [Fact]
    public void Stands_still_until_it_sits_down()
    {
        var bruiser = Bruiser();
        var hips = bruiser.bodyHandeler.Hips;
        for (var second = 0; second < 60; second++)
        {
            Seconds(1);
            var sits = bruiser.actorState == Actor.ActorState.Idle;
            Assert.True(Apart(hips.Position, Vector3.Zero) < (sits ? 1 : 0.2f), $"wandered off after {second} s");
            Assert.True(sits || hips.Up.Y > 0.95f, $"leans after {second} s");
        }
        Assert.Equal(Actor.ActorState.Idle, bruiser.actorState);
        Assert.True(hips.Position.Y < 0.4f);
    }

    [Fact]
    public void Walks_sprints_and_jumps_as_the_game_was_tuned()
    {
        var bruiser = Bruiser();
        var body = bruiser.bodyHandeler;

        Tap(bruiser, "Jump");
        var (top, steps) = (0f, 0);
        while (++steps < 10 || !bruiser.controlHandeler.onGround)
        {
            Steps(1);
            top = Math.Max(top, body.Hips.Position.Y - 0.6f);
        }
        Assert.InRange(top, 0.65f, 1);
        Assert.InRange(steps * 0.02f, 0.6f, 0.8f);

        Steer(bruiser, 0, 1);
        Assert.InRange(Speed(), 2.7f, 3.7f);
        Assert.Equal(Actor.ActorState.Run, bruiser.actorState);
        Hold(bruiser, "Run");
        Assert.InRange(Speed(), 3.5f, 4.8f);
        Assert.True(body.Chest.Up.Y > 0.8f);

        float Speed()
        {
            Seconds(1);
            var from = body.Ball.Position;
            Seconds(1);
            return Apart(from, body.Ball.Position);
        }
    }

    [Fact]
    public void A_slow_press_jumps_as_high_as_a_quick_one_and_only_a_long_one_sits_down()
    {
        var bruiser = Bruiser(settles: 1);
        for (var press = 0; press < 3; press++)
        {
            Hold(bruiser, "Jump");
            Seconds(0.3);
            Release(bruiser, "Jump");
            var top = 0f;
            for (var i = 0; i < 60; i++)
            {
                Steps(1);
                top = Math.Max(top, bruiser.bodyHandeler.Hips.Position.Y - 0.6f);
            }
            Assert.True(top > 0.6f, $"jump {press} is {top:0.00} m high");
        }
        Hold(bruiser, "Jump");
        Seconds(0.7);
        Assert.Equal(Actor.ActorState.Idle, bruiser.actorState);
    }

    [Fact]
    public void Giants_stand_and_shrink_again_when_the_mode_ends()
    {
        GameplayModifiers.bodyScaleMul = 1.3f;
        var bruiser = Bruiser(settles: 1);
        Assert.Equal(new Vector3(1.3f), bruiser.Transform.LocalScale);
        Assert.True(bruiser.bodyHandeler.Hips.Position.Y > 0.7f && bruiser.bodyHandeler.Chest.Up.Y > 0.95f);
        GameplayModifiers.ResetModifiers();
        Assert.Equal(Vector3.One, bruiser.Transform.LocalScale);
    }

    [Fact]
    public void Stays_up_on_a_steep_slope()
    {
        var slope = Block(new(0, 3, 0), new(8, 1, 12));
        slope.Transform.Rotation = Maths.FromEuler(30, 0, 0);
        var bruiser = Bruiser(new(0, 3.62f, 0), settles: 1);
        var from = bruiser.bodyHandeler.Hips.Position;
        Seconds(3);
        Assert.Equal(Actor.ActorState.Stand, bruiser.actorState);
        Assert.True(bruiser.bodyHandeler.Chest.Up.Y > 0.95f);
        Assert.True(Apart(from, bruiser.bodyHandeler.Hips.Position) < 1);
    }

    [Fact]
    public void Walks_up_stairs_but_not_up_walls()
    {
        for (var i = 1; i <= 4; i++) Block(new(0, 0.15f * i, 1.7f + 0.75f * i), new(3, 0.3f * i, 0.75f));
        Block(new(5, 0.4f, 4), new(3, 0.8f, 4));
        var (climber, other) = (Bruiser(settles: 0.1), Bruiser(new(5, 0, 0)));
        Steer(climber, 0, 1);
        Steer(other, 0, 1);
        var highest = 0f;
        for (var i = 0; i < 300 && highest < 1.7f; i++)
        {
            Steps(1);
            highest = Math.Max(highest, climber.bodyHandeler.Hips.Position.Y);
            Assert.True(other.bodyHandeler.Ball.Position.Z < 2.1f, "it is up the wall");
        }
        Assert.True(highest >= 1.7f, $"only {highest - 0.6f} m high");
    }

    [Fact]
    public void Who_stumbles_on_a_steep_stair_gets_up_and_walks_on()
    {
        for (var i = 1; i <= 4; i++) Block(new(0, i * 0.3f - 2, i * 0.36f + 2), new(20, 4, 0.36f));
        // From here the bruiser falls across the second step, and only its belly touches that.
        var bruiser = Bruiser(new(0, 0, 0.666f), settles: 0.4);
        Steer(bruiser, 0, 1);
        Until(() => bruiser.bodyHandeler.Ball.Position.Z > 4, 4);
    }

    [Fact]
    public void A_moving_platform_carries_only_who_is_on_it()
    {
        var platform = Block(new(0, 0.1f, 0), new(4, 0.2f, 4));
        platform.Get<InteractableObject>()!.movingPlatform = true;
        var mover = platform.Add<Body>(static body => body.Kinematic = true);
        var bruiser = Bruiser(new(0, 0.2f, 0), settles: 1);
        var offset = bruiser.bodyHandeler.Hips.Position - mover.Position;
        for (var step = 0; step < 200; step++)
        {
            mover.MoveTo(mover.Position + new Vector3(0, 0, Math.Min(step / 50f, 1) * Clock.Step));
            Steps(1);
        }
        Assert.True(bruiser.controlHandeler.onMovingPlatform);
        Assert.InRange(Vector3.Distance(offset, bruiser.bodyHandeler.Hips.Position - mover.Position), 0, 1);
        foreach (var body in bruiser.GetAllInChildren<Body>()) body.Position += new Vector3(6, 0, 0);
        Seconds(0.4);
        Assert.False(bruiser.controlHandeler.onMovingPlatform);
    }

    [Fact]
    public void Hangs_on_a_ledge_and_climbs_it()
    {
        const float height = 1.6f;
        var bruiser = JumpAtLedge(height);
        Seconds(1);
        Assert.Equal(Actor.ActorState.Climb, bruiser.actorState);
        Seconds(1);
        Assert.True(bruiser.bodyHandeler.Ball.Position.Y > 0.4f, "it does not hang");

        // Up with the arms, then off with a second press.
        Hold(bruiser, "Jump");
        Seconds(0.5);
        Release(bruiser, "Jump");
        Tap(bruiser, "DoubleJump");
        Seconds(0.4);
        Release(bruiser, "LeftGrab", "RightGrab");
        Seconds(0.8);
        Steer(bruiser, 0, 0);
        Seconds(0.8);
        Assert.True(bruiser.bodyHandeler.Hips.Position.Y > height, "it is not up");
        Assert.True(bruiser.controlHandeler.onGround);
    }

    [Theory]
    [InlineData(1.2f, 0.1, "Jump", "LeftGrab", "RightGrab")]
    [InlineData(1.6f, 0.1, "LeftGrab", "RightGrab", "Jump")]
    [InlineData(1.6f, 0.32, "LeftGrab", "RightGrab", "Jump")]
    public void Who_holds_jump_at_a_ledge_and_then_lets_go_stands_on_it(float height, double between, params string[] order)
    {
        var bruiser = JumpAtLedge(height);
        Seconds(1.5);
        Hold(bruiser, "Jump");
        Seconds(0.8);
        foreach (var button in order)
        {
            Release(bruiser, button);
            Seconds(between);
        }
        Until(() => bruiser.controlHandeler.onGround && bruiser.bodyHandeler.Hips.Position.Y > height + 0.2f, 2);
    }

    [Fact]
    public void Who_lets_go_of_a_ledge_in_the_middle_of_a_pull_picks_things_up_as_before()
    {
        var bruiser = JumpAtLedge(1.6f);
        var body = bruiser.bodyHandeler;
        Seconds(2);
        Hold(bruiser, "Jump");
        Seconds(0.2);
        Assert.Equal(Actor.ActorState.Climb, bruiser.actorState);
        Release(bruiser, "LeftGrab", "RightGrab");
        Steps(2);
        Release(bruiser, "Jump");
        Steer(bruiser, 0, 0);
        Seconds(1);

        Crate(body.Ball.Position with { Y = 0.3f } - Vector3.UnitZ * 1.2f);
        Hold(bruiser, "LeftGrab", "RightGrab");
        Steer(bruiser, 0, -1);
        Until(() => body.leftGrabRigidbody != null && body.rightGrabRigidbody != null, 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_light_thing_is_climbed_on_only_while_something_else_holds_it(bool tied)
    {
        var crate = Crate(new(0, 9.8f, 0.7f), mass: 6);
        var rope = crate.GameObject.Add<FixedJoint>();
        var bruiser = Bruiser(new(0, 9, 0), settles: 0);
        var trapdoor = Block(new(0, 8.9f, 0), new(1, 0.2f, 1));
        trapdoor.Get<InteractableObject>()!.grabModifier = InteractableObject.Grab.Ignore;
        Hold(bruiser, "LeftGrab");
        Until(() => bruiser.bodyHandeler.leftGrabRigidbody == crate, 3);
        if (!tied) rope.Destroy();
        trapdoor.Destroy();
        Hold(bruiser, "Jump");
        Seconds(1);
        Assert.Equal(tied, bruiser.actorState == Actor.ActorState.Climb);
        Assert.Equal(tied, bruiser.bodyHandeler.Hips.Position.Y > 7);
    }

    [Fact]
    public void Two_who_hold_each_other_cannot_climb_into_the_sky()
    {
        var trapdoor = Block(new(0, 8.9f, 0), new(3, 0.2f, 3));
        Actor[] pair = [Bruiser(new(0, 9, -0.4f), settles: 0), Bruiser(new(0, 9, 0.4f), 180, settles: 1)];
        foreach (var one in pair) Hold(one, "LeftGrab", "RightGrab");
        Until(() => pair.All(static one => one.bodyHandeler.leftGrabJoint != null), 3);
        trapdoor.Destroy();
        foreach (var one in pair) Hold(one, "Jump");
        Seconds(1);
        Assert.True(pair[0].bodyHandeler.Hips.Position.Y < 7);
    }

    [Theory]
    [InlineData("a player", "a crate")]
    [InlineData("a player", "a sleeper")]
    [InlineData("the computer", "a sleeper")]
    public void Who_loses_the_ground_with_something_in_hand_falls_like_everybody_else(string who, string load)
    {
        var trapdoor = Block(new(0, 29.9f, 0), new(5, 0.2f, 5));
        trapdoor.Get<InteractableObject>()!.grabModifier = InteractableObject.Grab.Ignore;
        Actor? sleeper = null;
        if (load == "a crate") Crate(new(0, 30.3f, 1));
        else
        {
            sleeper = Bruiser(new(0, 30, 1), 180);
            sleeper.crewID = 2;
            sleeper.statusHandeler.SetMaxUnconsciousTime(20);
            sleeper.statusHandeler.AddDamage(InteractableObject.Damage.Punch, 60, null);
        }
        var bruiser = Bruiser(new(0, 30, -0.5f), settles: 1);
        var hands = bruiser.bodyHandeler;
        if (who == "the computer") bruiser.ControlledBy = Actor.ControlledTypes.AI;
        Hold(bruiser, "LeftGrab", "RightGrab");
        Steer(bruiser, 0, 1);
        Until(() => hands.leftGrabRigidbody != null || hands.rightGrabRigidbody != null, 6);
        Seconds(0.5);
        trapdoor.Destroy();
        Seconds(2.2);
        Assert.True(hands.leftGrabRigidbody != null || hands.rightGrabRigidbody != null, "it has let go");
        Assert.Equal(Actor.ActorState.Fall, bruiser.actorState);
    }

    [Fact]
    public void Who_drags_a_sleeper_walks_and_does_not_climb_it_at_every_hop()
    {
        var sleeper = Bruiser(new(0, 0, 1), 180);
        sleeper.statusHandeler.SetMaxUnconsciousTime(20);
        sleeper.statusHandeler.AddDamage(InteractableObject.Damage.Punch, 60, null);
        var bruiser = Bruiser(settles: 1);
        var hands = bruiser.bodyHandeler;
        Hold(bruiser, "LeftGrab", "RightGrab");
        Steer(bruiser, 0, 1);
        Until(() => hands.leftGrabInteractable?.actor == sleeper && hands.rightGrabInteractable?.actor == sleeper, 3);
        var states = new List<Actor.ActorState>();
        Actor.OnActorStateChangedServer += (actor, _, state) =>
        {
            if (actor == bruiser) states.Add(state);
        };
        for (var turn = 0; turn < 4; turn++)
        {
            Steer(bruiser, turn % 2 * 2 - 1, 0.3f);
            Seconds(1.5);
        }
        Assert.True(hands.CanHang(), "it has let go");
        Assert.True(states.Count < 4, string.Join(' ', states));
    }

    [Fact]
    public void One_button_climbs_a_wall_twice_as_high_as_a_bruiser()
    {
        Block(new(0, 1.5f, 5.9f), new(4, 3, 10));
        var bruiser = Bruiser(settles: 1.5);
        Steer(bruiser, 0, 1);
        Seconds(0.3);
        Hold(bruiser, "LeftGrab", "RightGrab");
        for (var press = 0; press < 4 && bruiser.bodyHandeler.Hips.Position.Y < 3.3f; press++)
        {
            Hold(bruiser, "Trepar");
            Seconds(0.3);
            Release(bruiser, "Trepar");
            Seconds(0.4);
        }
        Assert.True(bruiser.bodyHandeler.Hips.Position.Y > 3.3f, "it is not up");
    }

    /// <summary>Lets a bruiser jump at the side of a block and hold out its hands, for as long as a test wants.</summary>
    Actor JumpAtLedge(float height)
    {
        Block(new(0, height / 2, 5.9f), new(4, height, 10));
        var bruiser = Bruiser(settles: 1.5);
        Steer(bruiser, 0, 1);
        Tap(bruiser, "Jump");
        Hold(bruiser, "LeftGrab", "RightGrab");
        return bruiser;
    }
}

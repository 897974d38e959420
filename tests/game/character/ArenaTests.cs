using KZ.Tour;
using Voriz;

namespace Tests.game.character;

/// <summary>The arena as it ships, with people at fake devices.</summary>
public sealed class ArenaTests : GameTest
{
    public ArenaTests()
    {
        Physics.Parallel = false;
        Dice.Shared.Reseed(3);
    }

    static Actor Of(int controller) => Actor.CachedActors.Single(actor => actor.playerControllerId == controller);

    [Fact]
    public void Every_player_has_a_bruiser_of_their_own()
    {
        var keyboard = new Keyboard();
        var pads = Enumerable.Range(0, 8).Select(_ => new Gamepad()).ToArray();
        Pair([keyboard, .. pads]);
        Play(players: 8);
        Seconds(1);
        var first = Of(0);

        var from = first.bodyHandeler.Ball.Position;
        keyboard.Queue(Key.D);
        Seconds(0.7);
        Assert.True(first.bodyHandeler.Ball.Position.X - from.X > 1, "the keyboard moves nobody");
        keyboard.Queue();

        Assert.Equal(8, Actor.CachedActors.Count);
        Assert.Equal(8, Actor.CachedActors.Select(static actor => actor.InputPlayer).Distinct().Count());
        Seconds(0.2);
        Assert.Equal(8, Actor.CachedActors.Select(static actor => actor.primaryColor).Distinct().Count());
        Assert.Empty(Actor.LocalPlayers);

        var last = Of(7);
        from = last.bodyHandeler.Ball.Position;
        pads[6].Queue(new GamepadState { LeftStick = new Vector2(-1, 0) });
        Seconds(0.7);
        Assert.True(last.bodyHandeler.Ball.Position.X - from.X < -0.7f, "the pad moves nobody");
    }

    [Fact]
    public void A_fallen_bruiser_respawns()
    {
        InputDevices.Add(new Keyboard());
        Play();
        Seconds(3);
        var fallen = Actor.CachedActors[0];
        foreach (var body in fallen.bodyHandeler.GetAllRigidbodies()) body.Position += new Vector3(20, 0, 0);
        Seconds(2);
        Assert.Equal(Actor.ActorState.Dead, fallen.actorState);
        Seconds(3);
        var back = Assert.Single(Actor.CachedActors);
        Assert.NotSame(fallen, back);
        Assert.Equal(Actor.ActorState.Stand, back.actorState);
        Assert.Equal(fallen.primaryColor, back.primaryColor);
    }

    [Fact]
    public void Eight_brawl_for_a_minute_and_stay_whole()
    {
        Play(players: 8);
        Pilots.TakeOver();
        Seconds(0.2);
        var joints = new Dictionary<Actor, List<Joint>>();
        for (var step = 0; step < 3000; step++)
        {
            Steps(1);
            foreach (var actor in Actor.CachedActors)
            {
                if (!joints.TryGetValue(actor, out var own))
                    joints[actor] = own = actor.Transform.Find("colliders")!.GameObject.GetAllInChildren<Joint>();
                foreach (var joint in own)
                {
                    var torn = Vector3.Distance(
                        joint.Transform.PointToWorld(joint.Anchor), joint.Connected!.Transform.PointToWorld(joint.ConnectedAnchor));
                    Assert.True(torn < 0.15f, $"{joint.Name} is {torn:0.00} m from its joint after {step * 0.02f:0.0} s");
                }
                // Nobody is thrown out of the world, neither up nor through the floor.
                var at = actor.bodyHandeler.Hips.Position;
                Assert.True(at.Y < 8 && Math.Abs(at.X) < 30 && Math.Abs(at.Z) < 30, $"somebody is at {at} after {step * 0.02f:0.0} s");
                Assert.False(at.Y is < -0.3f and > -1 && Math.Abs(at.X) < 7 && Math.Abs(at.Z) < 5, "somebody is inside the floor");
            }
        }
        Assert.Equal(8, Actor.CachedActors.Count);
    }
}

/*
 * Drops computer rivals into a running match with the first two digit keys and checks how far from
 * the player they land and which colour they wear. The constructor pairs a keyboard and a mouse
 * with the game before a test starts to play. Drop then presses a key, lets the game run a few
 * steps and hands back the newest actor, on which the tests make their checks.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using Voriz;

namespace Tests.game.session;

public sealed class DroppedRivalTests : GameTest
{
    readonly Keyboard keyboard = new();
    readonly Mouse mouse = new();

    public DroppedRivalTests() => Pair(keyboard, mouse);

    // Each drop has a match of its own: the rivals fight, and may push the player off the deck.
    [Theory]
    [InlineData(Elevators.Key, Key.Digit1)]
    [InlineData(Elevators.Key, Key.Digit2)]
    [InlineData(Gondola.Key, Key.Digit1)]
    [InlineData(Gondola.Key, Key.Digit2)]
    [InlineData(BigWheel.Key, Key.Digit1)]
    [InlineData(BigWheel.Key, Key.Digit2)]
    [InlineData(Trucks.Key, Key.Digit1)]
    [InlineData(Trucks.Key, Key.Digit2)]
    [InlineData(CircusTrain.Key, Key.Digit1)]
    [InlineData(CircusTrain.Key, Key.Digit2)]
    [InlineData(Buoy.Key, Key.Digit1)]
    [InlineData(Buoy.Key, Key.Digit2)]
    public void A_rival_comes_down_beside_the_player_where_the_mouse_points_at_no_floor(string stage, Key key)
    {
        Play(stage, GameModeEnum.Melee, players: 1);
        mouse.Queue(new Vector2(0, Window.Height)); // the sky
        var player = Actor.CachedActors.Single();
        var rival = Drop(key);
        // Measured right after the drop, before the fight moves the two; height is left out, since
        // the rival comes from above.
        var away = player.bodyHandeler.Hips.Position - rival.bodyHandeler.Hips.Position;
        Assert.InRange((away with { Y = 0 }).Length(), 1.5f, 3.5f);
        Seconds(2);
        Assert.NotEqual(Actor.ActorState.Dead, rival.actorState);
    }

    [Fact]
    public void A_rival_never_wears_a_players_colour()
    {
        Play(players: 8);
        for (var i = 0; i < 4; i++)
        {
            // A digit key drops once a second, so the wait after this lets the next press count.
            var rival = Drop(Key.Digit1);
            Seconds(1);
            Assert.DoesNotContain(rival.primaryColor, KZNetUtils.GetAllBruisers().Select(static player => player.PrimaryColor));
        }
    }

    Actor Drop(Key key)
    {
        keyboard.Queue(key);
        Steps(1);
        keyboard.Queue();
        Steps(3);
        return Actor.CachedActors[^1];
    }
}

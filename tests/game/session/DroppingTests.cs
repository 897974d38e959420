/*
 * Checks what the digit keys drop into a local game, and what the spawn interface behind such
 * drops does when it is asked directly. The constructor pairs a keyboard and starts the match, so
 * a test begins with the player in place. Tap presses and releases a key over a few steps, while
 * Asker reaches the interface without any key. Results are read from the bodies and actors found
 * in the scene.
 */
using KZ.Networking.Components.Client;
using KZ.Networking.Hacks;
using KZ.Networking.Utils;
using Voriz;

namespace Tests.game.session;

public sealed class DroppingTests : GameTest
{
    readonly Keyboard keyboard = new();

    public DroppingTests()
    {
        Pair(keyboard);
        Play();
    }

    static KZClientItemSpawnInterface Asker => Find.First<KZClientItemSpawnInterface>()!;

    static List<Body> Named(string name) => Find.All<Body>().FindAll(body => body.Name.StartsWith(name));

    [Theory]
    [InlineData(Key.Digit4, "Skittle", 2)]
    [InlineData(Key.Digit7, "Ruler", 4)]
    [InlineData(Key.Digit9, "Die", 4)]
    public void A_digit_key_drops_its_toy_once_a_second(Key key, string toy, float height)
    {
        Tap(key);
        Assert.Equal(height, Assert.Single(Named(toy)).Position.Y, 0.2f);
        // This press comes four steps after the first, inside the second's wait, so one toy
        // remains the count. After a full second the third press makes it two.
        Tap(key);
        Assert.Single(Named(toy));
        Seconds(1);
        Tap(key);
        Assert.Equal(2, Named(toy).Count);
    }

    [Theory]
    [InlineData(Key.Digit1, false)]
    [InlineData(Key.Digit2, true)]
    public void The_first_two_digit_keys_drop_a_small_and_a_large_rival_who_fight(Key key, bool large)
    {
        var player = Actor.CachedActors.Single();
        Tap(key);
        var rival = Assert.Single(Actor.CachedActors, static actor => actor.ControlledBy == Actor.ControlledTypes.AI);
        Assert.Equal(large, rival.Transform.LocalScale.Y > player.Transform.LocalScale.Y);
        var health = player.statusHandeler.health;
        // Losing more than five points shows that the rival really attacks, not merely that it
        // stands there.
        Until(() => player.statusHandeler.health < health - 5, 30);
        Assert.NotEqual(player.primaryColor, rival.primaryColor);
    }

    [Fact]
    public void A_digit_key_drops_nothing_behind_the_pause()
    {
        KZ.UI.Menu.PauseManager.Instance!.SetPaused(true);
        keyboard.Queue(Key.Digit4);
        Frames(2);
        keyboard.Queue();
        // The key is held for frames, not steps, because the game is paused here.
        Frames(5);
        Assert.Empty(Named("Skittle"));
    }

    [Theory]
    [InlineData(7, true)]
    [InlineData(10, false)]
    public void A_die_from_four_metres_knocks_out_and_a_cushion_does_not_hurt(int id, bool knocksOut)
    {
        var victim = Actor.CachedActors[0];
        Seconds(1);
        var health = victim.statusHandeler.health;
        Asker.RequestObjectSpawn(id, victim.bodyHandeler.Head.Position with { Y = 4 }, rotate: false);
        Seconds(1);
        // Compares both ways: the die must knock out and the cushion must not. The message shows
        // the health left when it fails.
        Assert.True(knocksOut == (victim.actorState == Actor.ActorState.Unconscious), $"health {victim.statusHandeler.health}");
        Assert.Equal(knocksOut, victim.statusHandeler.health < health);
    }

    [Fact]
    public void A_dropped_computer_bruiser_belongs_to_no_crew_and_an_unknown_id_drops_nothing()
    {
        // Counted before the request, because an unknown id has no name to search for; an
        // unchanged number of bodies proves that nothing came.
        var bodies = Find.All<Body>().Count;
        Asker.RequestObjectSpawn(11, Vector3.UnitY, rotate: false);
        Steps(3);
        Assert.Equal(bodies, Find.All<Body>().Count);

        Asker.RequestAIActorSpawn(Vector3.UnitY);
        Seconds(2);
        var bot = Assert.Single(Actor.CachedActors, static actor => actor.ControlledBy == Actor.ControlledTypes.AI);
        Assert.Equal((-1, -1), (bot.crewID, bot.playerID));
        Assert.False(bot.IsLimp);
    }

    [Fact]
    public void A_bruiser_placed_by_hand_is_switched_on_again()
    {
        var placed = KZNetUtils.LoadPlayerPrefab()!.Instantiate(Vector3.UnitY)!;
        placed.Add<LocalSpawnOverride>();
        Seconds(0.5);
        Assert.True(placed.Get<Actor>()!.controlHandeler.ForceUpdate);
        placed.SetActive(false);
        // A little over a second is enough for the switched-off figure to be found and made active
        // again.
        Seconds(1.1);
        Assert.True(placed.Active);
    }

    void Tap(Key key)
    {
        keyboard.Queue(key);
        Steps(1);
        keyboard.Queue();
        Steps(3);
    }
}

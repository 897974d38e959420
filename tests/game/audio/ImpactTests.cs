/*
 * Checks sounds that come from things in a running match: impacts of a crate, looping scene clips,
 * the wind of a falling actor, and the routers that pass events from server to client. The
 * constructor starts a game, and the tests then move bodies or call components directly. What is
 * heard is found by searching the scene for playing sources whose clip name contains a given text.
 */
using Audio;
using KZ.Networking.Router;
using KZ.Networking.Utils;
using Voriz;
using Wire;
using static Audio.PhysicAudioEmitter;

namespace Tests.game.audio;

public sealed class ImpactTests : GameTest
{
    public ImpactTests() => Play();

    static List<AudioSource> Playing(string sound) =>
        Find.All<AudioSource>().FindAll(source => source.Playing && source.Clip!.Name.Contains(sound));

    /// <summary>
    /// Impact speed grows with the square root of the height, so the drop from 4 is about 2.2 times
    /// as fast as the one from 0.8.
    /// </summary>
    [Theory]
    [InlineData(0.04f, ImpactState.None)]
    [InlineData(0.8f, ImpactState.Soft)]
    [InlineData(4, ImpactState.Hard)]
    public void A_dropped_crate_sounds_by_its_speed_where_it_lands(float height, ImpactState heard)
    {
        var crate = Find.ByName("Crate")!;
        Seconds(2);
        crate.Get<Body>()!.Position = new Vector3(5, 0.3f + height, -4);
        crate.Get<Body>()!.Velocity = -0.01f * Vector3.UnitY;
        var emitter = crate.Get<PhysicAudioEmitter>()!;
        // Stops at the first step that reports an impact, before the state can change again. In
        // the None case all 50 steps pass without one.
        for (var step = 0; step < 50 && emitter.currentImpactState == ImpactState.None; step++) Steps(1);
        Assert.Equal(heard, emitter.currentImpactState);
        if (heard == ImpactState.None) return;
        // The state's name is part of the clip's name, so Soft looks for wood-soft. The source
        // must lie within 0.5 of the landing point, not where the crate was released.
        Assert.Contains(Playing($"wood-{heard}".ToLowerInvariant()), static source => Vector3.Distance(source.Transform.Position, new Vector3(5, 0, -4)) < 0.5f);
    }

    [Fact]
    public void Things_still_sound_when_the_stage_has_been_loaded_again()
    {
        var first = Find.ByName("Crate")!;
        KZ.Core.Global.Instance.WireManager!.Get<Skein.Components.Server.NetServerSceneManager>()!.ChangeScene(KZ.Content.Arena.Key);
        // Both conditions are needed: the old crate compares equal to null once it is destroyed,
        // and until then a search by name could still find it.
        Until(() => first == null && Find.ByName("Crate") != null);
        A_dropped_crate_sounds_by_its_speed_where_it_lands(4, ImpactState.Hard);
    }

    [Fact]
    public void A_very_fast_hit_still_ends()
    {
        Find.ByName("Crate")!.Get<PhysicAudioEmitter>()!.ImpactSoundCheck(200, Vector3.Zero);
        // A pitch near zero would stretch the clip almost without end and keep its source busy.
        Assert.True(Assert.Single(Playing("wood-hard")).Pitch > 0.1f);
    }

    [Fact]
    public void A_loop_that_is_played_twice_can_still_be_stopped()
    {
        var clip = KZ.Content.Sounds.SoundContent.Clip("glass-soft-1");
        var hum = new GameObject("Hum").Add<SceneAudioClip>(made => (made.clip, made.loop) = (clip, true));
        hum.Play();
        // The second Play must not start another source, because the single Stop below has to
        // silence everything the component began.
        hum.Play();
        Steps(2);
        Assert.Single(Playing("glass"));
        hum.Stop();
        Assert.Empty(Playing("glass"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_loop_that_was_cut_off_leaves_the_sound_alone_that_has_taken_its_slot(bool flat)
    {
        var hum = new GameObject("Hum").Add<SceneAudioClip>(made =>
        {
            made.clip = KZ.Content.Sounds.SoundContent.Clip("glass-soft-1");
            made.loop = true;
            made.play2D = flat;
        });
        hum.Play();
        // The loop is ended behind the component's back. Its freed slot goes to the wind, so the
        // later Stop must recognise that the slot no longer belongs to it.
        AudioController.Instance.StopClip(hum.clip);
        AudioController.Instance.Play2D(KZ.Content.Sounds.SoundContent.Clip("falling-wind-loop"), loop: true);
        hum.Stop();
        Steps(2);
        Assert.Single(Playing("falling-wind"));
    }

    [Fact]
    public void The_wind_swells_in_a_fall_and_stops_at_the_landing()
    {
        Seconds(1);
        // Every body of the actor is raised by the same 12, which keeps its pose. After 0.9 s it
        // is still falling, and 3 s later it has landed.
        foreach (var body in Actor.CachedActors[0].bodyHandeler.GetAllRigidbodies()) body.Position += 12 * Vector3.UnitY;
        Seconds(0.9);
        Assert.True(Assert.Single(Playing("falling-wind")).Volume > 0.02f);
        Seconds(3);
        Assert.Empty(Playing("falling-wind"));
    }

    [Fact]
    public void Routers_run_the_server_action_at_once_and_the_client_action_with_its_values()
    {
        var told = new List<string>();
        var thing = new Template("Routers", static () =>
        {
            var made = new GameObject("Routers");
            made.Add<NetworkIdentity>();
            // The router is added inside the listener's setup, so the listener has both its router
            // and its key 7 from the start.
            made.Add<RoutedEventListener>(listener => (listener._eventRouter, listener._triggerKey) = (made.Add<EventRouter>(), 7));
            made.Add<EventByteByteRouter>();
            return made;
        }).Instantiate()!;
        NetworkServer.Spawn(thing);
        thing.Get<RoutedEventListener>()!.OnTrigger.Add(() => told.Add("seven"));
        thing.Get<EventByteByteRouter>()!.Logic.AddClientTrigger(1, (first, second) => told.Add($"{first} {second}"));
        Steps(2);

        thing.Get<EventRouter>()!.Trigger(7);
        thing.Get<EventRouter>()!.Trigger(8);
        thing.Get<EventByteByteRouter>()!.Trigger(1, 3, 250);
        // The server action for 7 has run inside Trigger. The client actions have not, and key 8
        // has no listener.
        Assert.Equal(["seven"], told);
        Steps(2);
        // After two steps the client side follows: "seven" a second time, since this machine is
        // server and client in one, and then the two bytes in the order they were given.
        Assert.Equal(["seven", "seven", "3 250"], told);
    }
}

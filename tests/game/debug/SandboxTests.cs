/*
 * Runs the sandbox map in a headless game started with KZDebugMap.Option and steers its player
 * with queued keys. The map comes up without the base class booting a game, so the tests wait in
 * UntilReady before they touch Map or its player. Stage tests go through Open, which restarts the
 * engine with a stage key after the option. Results are read from positions, actor states and the
 * lists of actors and bodies.
 */
using KZ.App;
using KZ.Content;
using KZ.DebugTools;
using KZ.Game;
using KZ.UI.Menu;
using Voriz;

namespace Tests.game.debug;

public sealed class SandboxTests() : GameTest(GameStart.Options("-headless", KZDebugMap.Option), boot: false)
{
    public static IEnumerable<object[]> Keys => Stages.All.Select(static stage => new object[] { stage.Key });

    static KZDebugMap Map => KZDebugMap.Instance!;
    static Vector3 Place => Map.Player!.bodyHandeler.Hips.Position;

    /// <summary>
    /// The pattern is false while there is no instance as well, so this may be called before the
    /// map exists. It returns the seconds waited.
    /// </summary>
    static double UntilReady() => Until(static () => KZDebugMap.Instance is { Ready: true });

    [Fact]
    public void It_boots_by_itself_and_its_player_walks_off_the_edge_and_is_back()
    {
        var hands = new Hands();
        Assert.InRange(UntilReady(), 0, 2);
        var first = Map.Player!;
        hands.Type(Key.Escape);
        Assert.False(PauseManager.IsPaused);

        hands.Type(Key.F1);
        // After the first F1, S must not walk the player away, nor R replace him. The second F1
        // gives the keys back, and S then leads him over the edge.
        hands.Keyboard.Queue(Key.S, Key.R);
        Seconds(1);
        Assert.Equal((first, true), (Map.Player, MathF.Abs(Place.Z) < 0.3f));

        hands.Type(Key.F1);
        hands.Keyboard.Queue(Key.S);
        Until(() => first.actorState == Actor.ActorState.Dead);
        // S is let go first, or the next player would walk off as well.
        hands.Keyboard.Queue();
        Assert.Equal(Map.respawnDelay, Until(() => Map.Player != first), 0.1);
        Assert.Equal(Map.Player, Assert.Single(Actor.CachedActors));
    }

    [Fact]
    public void Sparring_partners_attack_and_go_without_a_trace()
    {
        var hands = new Hands();
        UntilReady();
        Seconds(1);
        // Counted once the player has settled. Inactive bodies are included, so partners that were
        // merely hidden would show in the last check.
        var bodies = Find.All<Body>(inactive: true).Count;
        Map.aiPerClick = 3;
        hands.Type(Key.F2);
        hands.Type(Key.F5);
        Assert.Equal(4, Map.AIActors.Count);
        Until(static () => Map.Player!.statusHandeler.health < 90);
        hands.Type(Key.F3);
        hands.Type(Key.R);
        Seconds(1);
        Assert.Equal((0, 1, bodies), (Map.AIActors.Count, Actor.CachedActors.Count, Find.All<Body>(inactive: true).Count));
    }

    [Fact]
    public void Two_taps_of_jump_take_the_player_up_a_ledge()
    {
        var hands = new Hands();
        UntilReady();
        Seconds(1);
        FeatureTest.Mover(Map.Player!, new Vector3(4, 0, 12));
        hands.Keyboard.Queue(Key.W, Key.Comma, Key.Period);
        // One try is two taps of 0.08 s, each followed by 0.08 s of rest, then 0.6 s for the
        // climb: 0.92 s in all. Each Queue states the whole set of held keys, so W and the two
        // grab keys are repeated, or they would be let go.
        for (var tries = 0; tries < 6 && Place.Y < 1.8f; tries++)
        {
            for (var tap = 0; tap < 2; tap++)
            {
                hands.Keyboard.Queue(Key.W, Key.Comma, Key.Period, Key.Space);
                Seconds(0.08);
                hands.Keyboard.Queue(Key.W, Key.Comma, Key.Period);
                Seconds(0.08);
            }
            Seconds(0.6);
        }
        Assert.InRange(Place.Y, 1.8f, 3.5f);
    }

    [Theory]
    [InlineData(false, "velCaminar=0.00m/s")]
    [InlineData(true, "velCaminar=[23]")]
    public void The_probe_reads_a_jump(bool walking, string pace)
    {
        UntilReady();
        Seconds(1);
        var line = "";
        Map.Player!.GameObject.Add<KZJumpProbe>(probe => probe.forward = walking).Finished += told => line = told;
        Until(() => line != "");
        // The rise of the hips must be 0.5 or more and the landing 0.4 or later, both below 1. In
        // pace, [23] is a character class: a walking speed that starts with 2 or 3.
        Assert.Matches($@"{pace}.* subidaCadera=0\.[5-9].*aterriza@0\.[4-9]", line);
    }

    [Fact]
    public void Its_bruisers_are_heard_although_its_server_has_no_client()
    {
        UntilReady();
        // A clip made here can be told from the game's own by identity, and as the only KO sound
        // it is the one that must be picked.
        var (effects, thud) = (Map.Player!.effectsHandeler, new AudioClip("Thud", new float[Sound.Rate]));
        Seconds(1);
        effects.SetSounds(EffectsHandeler.SoundType.KO, [thud]);
        effects.AudioEvent(EffectsHandeler.SoundType.KO, Place, 1, 1);
        Assert.Contains(Find.All<AudioSource>(), source => source.Playing && source.Clip == thud);
    }

    [Fact]
    public void A_chosen_pace_holds()
    {
        UntilReady();
        TimeManager.DeveloperScale = 0.05f;
        Frames(60);
        Assert.Equal(0.05f, Clock.Scale);
    }

    [Theory]
    [MemberData(nameof(Keys))]
    public void Every_stage_opens_with_the_player_on_its_ground(string key)
    {
        // The key is given in lower case, yet the scene and the loader must report it as the stage
        // list writes it, so the lookup has to ignore case.
        Open(key.ToLowerInvariant());
        Seconds(2);
        Assert.Equal((key, key), (Scenes.Active.Name, SceneLoader.CurrentKey));
        Until(static () => Map.Player!.controlHandeler.onGround && !Map.Player.IsLimp, 1);
    }

    [Fact]
    public void A_stages_machinery_runs()
    {
        Open(Incinerator.Key);
        Until(static () => Find.All<Belt>().TrueForAll(static belt => belt.Speed > 0) && Find.First<IncineratorBox>() != null);
    }

    [Fact]
    public void An_unknown_stage_gives_the_mat_and_says_why()
    {
        Expect("[KZ DebugMap]");
        Open("Moon");
        // The player must find ground to stand on although the stage does not exist; Status keeps
        // the reason.
        Until(static () => Map.Player!.controlHandeler.onGround, 2);
        Assert.StartsWith("No se pudo cargar la escena Moon", Map.Status);
    }

    void Open(string key)
    {
        // The options are built before the engine closes, and they hand the running game's user
        // folder on to the next one.
        var options = GameStart.Options("-headless", "-userfolder", Application.UserFolder, KZDebugMap.Option, key);
        Engine.Close();
        Engine.Start(options);
        UntilReady();
    }
}

/*
 * Checks how scenes are loaded, swapped, added and unloaded. The constructor registers three
 * recipes by key; a test asks for one with Scenes.Load, which gives back a handle at once, and
 * then takes Steps until the scene is built and in place. The outcome is read from Recorder.Lines,
 * from the handle and through Find.
 */
namespace Tests.engine;

public class SceneTests : EngineTest
{
    public SceneTests()
    {
        Recorder.Lines.Clear();
        Scenes.Register("first", static () => new GameObject("first").Add<Recorder>());
        Scenes.Register("second", static () =>
        {
            new GameObject("second").Add<Recorder>();
            new GameObject("other", new GameObject("under").Transform);
        });
        Scenes.Register("broken", static () =>
        {
            // Made before the throw, so a failed load has something to take back.
            new GameObject("half").Add<Recorder>();
            throw new InvalidOperationException("bad recipe");
        });
    }

    [Fact]
    public void A_scene_takes_the_place_of_another_in_order()
    {
        Scenes.Load("first");
        Steps(2);
        // Marked like this, the object outlives the swap; "later", made beside it without the
        // mark, goes with the old scene.
        new GameObject("kept").KeepAcrossScenes();
        new GameObject("later");
        Scenes.Unloaded += static scene => Recorder.Lines.Add($"unloaded {scene.Name}");
        Scenes.ActiveChanged += static (old, now) => Recorder.Lines.Add($"{old} to {now}");
        Scenes.Loaded += static (scene, mode) => Recorder.Lines.Add($"{mode} {scene}, active {Scenes.Active}");
        Recorder.Lines.Clear();

        var load = Scenes.Load("second");
        load.Completed += static load => Recorder.Lines.Add($"completed {load.Scene}");
        // Load only puts in the request: the recipe has not run yet, so nothing is written.
        Assert.False(load.Done);
        Assert.Empty(Recorder.Lines);
        Steps(3);

        // The new scene is built first, and the old one still gets a step and a frame. The old one
        // is then gone completely before the new one wakes, the events follow, and started comes
        // last. The three steps write more than these 14 lines; the rest isn't compared.
        Assert.Equal(
            ["second.loaded", "first.step", "first.frame", "first.late", "first.disabled", "first.destroyed", "unloaded first", "second.attached",
                "second.created", "second.enabled", "first to second", "Single second, active second", "completed second", "second.started"],
            Recorder.Lines.Take(14));
        Assert.True(Find.ByName("kept") != null);
        Assert.True(Find.ByName("later") == null);
    }

    [Fact]
    public void A_loaded_scene_waits_to_be_activated()
    {
        Scenes.Load("first");
        Steps(2);
        var load = Scenes.Load("second", activate: false);
        Steps(5);
        Assert.True(load.Waiting && !load.Done);
        // A built scene that is held back stands at 0.9, even after five steps, and needs just one
        // more once Activate is set.
        Assert.Equal(0.9f, load.Progress);
        Assert.Equal("first", Scenes.Active.Name);
        Assert.DoesNotContain("second.attached", Recorder.Lines);
        load.Activate = true;
        Steps(1);
        Assert.True(load.Done);
        Assert.Equal("second", Scenes.Active.Name);
    }

    [Theory]
    [InlineData("broken")]
    [InlineData("unknown")]
    public void A_scene_that_fails_leaves_the_old_one_running(string key)
    {
        Scenes.Load("first");
        Steps(2);
        // A bad recipe or an unknown key doesn't throw here; the failure shows in the handle after
        // the steps and as one complaint.
        var load = Scenes.Load(key);
        Recorder.Lines.Clear();
        Steps(2);
        Assert.True(load.Done && load.Failed);
        Assert.Equal("first", Scenes.Active.Name);
        Assert.Contains("first.frame", Recorder.Lines);
        Assert.Single(Find.All<Recorder>(inactive: true));
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_scene_takes_along_what_its_last_callbacks_make_and_holds_its_assets_until_then()
    {
        Mesh? floor = null;
        Assets.Register("floor", static () => new Mesh());
        // The last argument names the asset the scene needs. It is there when the recipe runs and
        // is destroyed once the scene has gone.
        Scenes.Register("needy", () => floor = Assets.Find<Mesh>("floor"), "floor");
        Scenes.Load("needy");
        Steps(2);
        Assert.True(floor != null);
        Scenes.Load("first", LoadMode.Additive);
        Steps(2);
        // Makes a new object while its own scene is being taken down. That object must go along,
        // without getting a frame, and not end up in the next scene.
        Find.First<Recorder>()!.WhenDestroyed = static _ => new GameObject("last words").Add<Recorder>();

        Scenes.Load("second");
        Steps(2);
        Assert.True(floor == null);
        Assert.Equal("second", Find.All<Recorder>(inactive: true).Single().GameObject.Name);
        Assert.DoesNotContain("last words.frame", Recorder.Lines);
    }

    [Fact]
    public void An_additive_scene_joins_and_goes_again()
    {
        Scenes.Load("first");
        Steps(2);
        var second = Scenes.Load("second", LoadMode.Additive);
        Steps(2);
        Assert.Equal("first", Scenes.Active.Name);
        Assert.Equal(2, Find.All<Recorder>().Count);
        // Takes effect at once: the count below is right without another step.
        Scenes.Unload(second.Scene!);
        Assert.Single(Find.All<Recorder>());
        Assert.True(Find.ByName("first") != null);
    }
}

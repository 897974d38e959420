/*
 * Checks how assets are loaded, shared, counted and released, first through Resources itself and
 * then through the caches and tasks that hold references to it. The constructor registers a good
 * asset, one that fails while a switch is set, and a cache that lists both. Loads advance with
 * frames, so the number of frames before a check decides which stage of a load it sees. Listeners
 * write to one list, which proves how often and in what state they were called.
 */
using KZ.Core;
using KZ.Data.Loading;
using static KZ.Data.Loading.AddressableDataCache;

namespace Tests.game.boot;

public class ResourcesTests : EngineTest
{
    readonly List<string> heard = [];
    /// <summary>
    /// Counts the builds of "good", so a shared load shows as 1 however many requests were made.
    /// </summary>
    int built;
    bool broken;

    public ResourcesTests()
    {
        Assets.Register("good", () => new TextAsset($"good {++built}"));
        Assets.Register("shaky", () => broken ? throw new IOException("The disk hiccups.") : new TextAsset("shaky"));
        // "Listed" points at the same asset as "Good" but has the load type None, so the cache
        // must not give it out even though the asset itself is in memory.
        Assets.Register("cache", static () => new AddressableDataCache(
            new AssetData("Good", new AssetReference("good")), new AssetData("Shaky", new AssetReference("shaky")),
            new AssetData("Listed", new AssetReference("good"), ResourceLoadType.None)));
        Expect("The disk hiccups.");
    }

    [Fact]
    public void Requests_for_one_key_share_one_load_and_the_last_release_frees_it()
    {
        var first = Listener("first");
        Resources.Load<TextAsset>("good", out _, first);
        // The same delegate is given twice: it adds a second reference but is called once, so
        // three requests leave two lines.
        Resources.Load<TextAsset>("good", out _, first);
        Resources.Load<TextAsset>("good", out _, Listener("second"));
        Frames(1);
        Assert.Equal(["first Succeeded, idle", "second Succeeded, idle"], heard);

        // A late listener gets the data at once, and no callback.
        var late = Resources.Load<TextAsset>("good", out var data, Listener("late"))!;
        Frames(1);
        Assert.Equal((AssetStatus.Succeeded, 2, 1), (late.Status, heard.Count, built));

        // Four requests, the late one included, hold four references. Three releases keep the
        // asset, the fourth frees it, and the fifth must do no harm.
        for (var i = 0; i < 3; i++) Resources.Release("good");
        Assert.True(EngineObject.Exists(data));
        Resources.Release("good");
        Resources.Release("good");
        Assert.False(EngineObject.Exists(data));
        Assert.Empty(Resources.DebugRawAssets);
    }

    [Fact]
    public void Releasing_a_load_before_its_end_reports_failure_once_and_leaves_the_loader_idle()
    {
        Resources.Load<TextAsset>("good", out _, Listener("only"));
        // No frame has passed, so the build has not begun: the listener hears the failure once and
        // built stays at 0.
        Resources.Release("good");
        Frames(2);
        Assert.Equal(["only Failed, idle"], heard);
        Assert.Equal(0, built);
    }

    [Fact]
    public void A_failed_asset_is_loaded_anew_by_the_next_request()
    {
        broken = true;
        var task = new LoadResourceTask<TextAsset>("shaky", startNow: true);
        Frames(1);
        Assert.Equal((AssetStatus.Failed, "shaky"), (task.Status, Resources.FailedKey));

        broken = false;
        task.Reset();
        // MoveNext is true while the load runs and false once it has ended, so the task can be
        // yielded on as an enumerator. The success also clears FailedKey.
        Assert.True(task.MoveNext());
        Frames(1);
        Assert.False(task.MoveNext());
        Assert.Equal(("shaky", null), (task.Result!.Text, Resources.FailedKey));
    }

    [Fact]
    public void An_invalid_reference_starts_nothing_and_its_holders_report_failure()
    {
        Assert.Null(Resources.Load<TextAsset>(new AssetReference("unknown"), null, out _, Listener("never")));
        var (cache, single) = (new ResourceCache("unknown"), new ResourceObject("unknown", new AssetReference("unknown")));
        cache.LoadData();
        single.LoadData();
        Assert.Equal((AssetStatus.Failed, AssetStatus.Failed, false), (cache.Status, single.Status, Resources.Loading));
        Assert.Empty(heard);
    }

    [Fact]
    public void A_cache_with_a_failed_entry_finishes_and_a_retry_loads_only_that_entry()
    {
        broken = true;
        var cache = new ResourceCache("cache");
        cache.LoadData(() => heard.Add("loaded"));
        // Given while the first load runs, this callback is dropped; the list below holds "loaded"
        // and "retried" only.
        cache.LoadData(() => heard.Add("given during the load"));
        Frames(2);
        Assert.Equal(("shaky", false), (cache.FailedKey, Resources.Loading));
        var good = cache.GetData<TextAsset>("gOOD");
        Assert.NotNull(good);
        Assert.Null(cache.GetData<TextAsset>("Listed"));

        broken = false;
        cache.LoadData(() => heard.Add("retried"));
        Frames(2);
        Assert.Equal(["loaded", "retried"], heard);
        Assert.NotNull(cache.GetData<TextAsset>("Shaky"));
        // Index 0 is the first entry. It must be the same object as before the retry, which proves
        // that the good entry was not loaded again.
        Assert.Same(good, cache.GetData<TextAsset>(0));

        cache.Unload();
        Assert.Empty(Resources.DebugRawAssets);
        // Compares with the operator, which counts a destroyed object as null; the variable itself
        // still holds a reference, so Assert.Null would not do.
        Assert.True(good == null);
    }

    [Fact]
    public void A_second_holder_reads_a_loaded_cache_at_once_and_keeps_it_when_the_first_lets_go_twice()
    {
        var first = new ResourceCache("cache");
        // Asking an unloaded cache for data gives null but starts the load, so the second holder
        // finds it finished two frames later.
        Assert.Null(first.GetData<TextAsset>("Good"));
        Frames(2);
        var second = new StringResourceCache("cache");
        Assert.NotNull(second.GetData<TextAsset>("Good"));
        first.Unload();
        // The second call must not release again, as the remaining reference belongs to the other
        // holder.
        first.Unload();
        Assert.True(second.GetData<TextAsset>("Good") != null);
    }

    [Fact]
    public void A_cache_that_is_unloaded_while_its_entries_load_releases_them_when_they_have_come()
    {
        Expect("Blocked unload as loading");
        var cache = new ResourceCache("cache");
        cache.LoadData();
        // After one frame the cache has come but its entries are still loading, so the unload is
        // put off. A count of 1 below proves that the entry was built and then let go.
        Frames(1);
        cache.Unload();
        Frames(2);
        Assert.Equal((1, false), (built, Resources.Loading));
        Assert.Null(Assets.Find<TextAsset>("good"));
    }

    /// <summary>
    /// Notes whether the loader is busy at the moment of the call: "idle" means that it finished
    /// its own books before telling listeners.
    /// </summary>
    Resources.OnLoaded Listener(string name) => (status, _, _) => heard.Add($"{name} {status}, {(Resources.Loading ? "busy" : "idle")}");
}

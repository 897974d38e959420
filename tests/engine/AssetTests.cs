/*
 * Checks how assets are registered, requested, shared and released. A request does not finish at
 * once: it stays at None until a step has run, and then holds a result or has failed. Holders of
 * the same asset get the same object, which is freed when the last of them releases it.
 */
namespace Tests.engine;

public class AssetTests : EngineTest
{
    class Thing : Asset
    {
        public bool Freed;
        protected override void OnDestroyed() => Freed = true;
    }

    [Fact]
    public void Holders_share_one_asset_until_the_last_has_gone()
    {
        var made = 0;
        // The number in the name counts the loads, so "thing 2" at the end proves a new load after
        // the first was freed.
        Assets.Register("thing", () => new Thing { Name = $"thing {++made}" }, "things");
        var first = Assets.Request<Thing>("thing");
        var told = new List<AssetStatus>();
        first.Completed += request => told.Add(request.Status);
        Assert.Equal(AssetStatus.None, first.Status);

        Steps(1);
        var second = Assets.RequestAll<Thing>("things").Single();
        Assert.Equal(AssetStatus.None, second.Status);
        Steps(1);
        // The request is already complete, so the handler must be called at once for the second
        // entry to be there.
        second.Completed += request => told.Add(request.Status);
        Assert.Equal([AssetStatus.Succeeded, AssetStatus.Succeeded], told);
        Assert.Same(first.Result, second.Result);

        var thing = first.Result!;
        first.Release();
        // A repeated release of one request must not use up the share of the other holder.
        first.Release();
        Assert.False(thing.Freed);
        second.Release();
        Assert.True(thing.Freed);

        var again = new AssetReference("thing").Request<Thing>();
        Steps(1);
        Assert.Equal("thing 2", again.Result!.Name);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_template_is_loaded_and_made_in_one_go()
    {
        Assets.Register("toy", static () => new GameObject("toy"));
        var toy = Assets.Instantiate("toy");
        var box = new GameObject("box");
        var late = Assets.Instantiate("toy", box.Transform);
        // The parent goes before the load has run, so the request still finishes but has no object
        // to give.
        box.Destroy();
        Assert.False(toy.Done);
        Steps(1);
        Assert.True(late.Done && late.Result == null);
        Assert.True(toy.Done && Find.ByName("toy") == toy.Result && toy.Result != null);
    }

    [Fact]
    public void An_asset_that_cannot_be_loaded_fails_with_one_log_line()
    {
        Assets.Register("thing", static () => new Thing());
        Assets.Register("broken", new Func<Thing>(static () => throw new InvalidOperationException()));
        var early = Assets.Request<Thing>("thing");
        early.Release();
        // The four cases are a request released before loading, an unknown name, a factory that
        // throws, and an asset of the wrong type.
        AssetRequest[] requests = [early, Assets.Request<Thing>("unknown"), Assets.Request<Thing>("broken"), Assets.Request<Mesh>("thing")];
        Steps(1);
        Assert.All(requests, static request => Assert.Equal(AssetStatus.Failed, request.Status));
        // Four requests fail but only three complain: giving a request up early is no error.
        Assert.Equal(3, Complaints.Count());
    }
}

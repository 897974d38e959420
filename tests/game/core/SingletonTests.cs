namespace Tests.game.core;

public class SingletonTests : EngineTest
{
    sealed class Only : BehaviourSingleton<Only>;

    [Fact]
    public void A_singleton_is_found_again_after_its_instance_was_destroyed()
    {
        Assert.False(Only.HasInstance);
        Assert.Empty(Complaints);
        Assert.Null(Only.Instance);
        Assert.Contains("GetSingleton<Only>() Failed: [0] - ", Complaints);

        var first = new GameObject("first").Add<Only>();
        Assert.Same(first, Only.Instance);
        var second = new GameObject("second").Add<Only>();
        Assert.Same(first, Only.Instance);
        first.GameObject.Destroy();
        Assert.Same(second, Only.Instance);
    }

    [Fact]
    public void A_singleton_with_two_instances_is_null_and_logs_both()
    {
        new GameObject("a").Add<Only>();
        new GameObject("b").Add<Only>();
        Assert.False(Only.HasInstance);
        Assert.Null(Only.Instance);
        Assert.Contains("GetSingleton<Only>() Failed: [2] - a, b", Complaints);
    }
}

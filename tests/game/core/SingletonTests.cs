namespace Tests.game.core;

public class SingletonTests : EngineTest
{
    sealed class Only : BehaviourSingleton<Only>;

    [Fact]
    public void One_is_found_and_another_after_its_end()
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
    public void Two_are_none()
    {
        new GameObject("a").Add<Only>();
        new GameObject("b").Add<Only>();
        Assert.False(Only.HasInstance);
        Assert.Null(Only.Instance);
        Assert.Contains("GetSingleton<Only>() Failed: [2] - a, b", Complaints);
    }
}

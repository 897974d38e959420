namespace Tests.game.core;

public class AnimValueTests : EngineTest
{
    [Theory]
    [InlineData(1f, 0f, new[] { 0, 1.5625f, 5, 8.4375f, 10 })]
    [InlineData(1f, 0.5f, new[] { 0, 0, 0, 1.5625f, 5, 8.4375f, 10 })]
    [InlineData(0f, 0f, new[] { 10f })]
    [InlineData(0f, 0.5f, new[] { 10f, 10, 10 })]
    public void It_follows_its_curve_and_completes_once(float duration, float delay, float[] expected)
    {
        var value = new AnimFloat();
        var completed = 0;
        value.OnComplete += () => completed++;
        value.AnimateTo(10, duration, delay);
        foreach (var point in expected)
        {
            Assert.True(value.animating);
            Assert.Equal(0, completed);
            Assert.Equal(point, value.Update(0.25f), 1e-5f);
        }
        value.Update(0.25f);
        Assert.False(value.animating);
        Assert.Equal(1, completed);
    }

    [Fact]
    public void Replaced_it_goes_on_from_where_it_stands()
    {
        var value = new AnimFloat();
        var interrupted = 0;
        value.OnInterrupted += () => interrupted++;
        value.AnimateTo(10, 1);
        for (var i = 0; i < 3; i++) value.Update(0.25f);
        value.AnimateTo(0, 1);
        Assert.Equal(1, interrupted);
        Assert.Equal(5, value.Update(0.25f), 1e-5f);
        value.Value = 3;
        Assert.Equal(3, value.Update(9));
        Assert.False(value.animating);
    }

    [Fact]
    public void A_value_set_on_completion_stays()
    {
        var value = new AnimFloat(5);
        value.OnComplete += () => value.Value = 7;
        Assert.Equal(7, value.Update(1));
        Assert.Equal(7, value.Value);
    }

    [Fact]
    public void The_queue_runs_each_callback_once_and_refuses_what_does_not_fit()
    {
        var queue = new AnimFuncQueue(2);
        var ran = "";
        queue.Queue(() => ran += "a", 0);
        queue.Queue(() => ran += "b", 0.5f);
        queue.Queue(() => ran += "lost", -1);
        Assert.Contains("AnimFuncQueue: Ran out of space!", Complaints);
        Assert.Equal("", ran);
        queue.Update(0.25f);
        Assert.Equal("a", ran);
        queue.Queue(data => ran += data, 0.1f, "c");
        queue.Update(0.25f);
        queue.Update(0.25f);
        Assert.Equal("abc", ran);
        queue.Queue(() => ran += "now", -1);
        Assert.Equal("abcnow", ran);
    }
}

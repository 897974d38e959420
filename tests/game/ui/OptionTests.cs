using KZ.UI;

namespace Tests.game.ui;

public sealed class OptionTests : EngineTest
{
    [Theory]
    [InlineData("number", 5, 1, 5)]
    [InlineData("number", 2, -1, 1)]
    [InlineData("ring", 4, 1, 1)]
    [InlineData("ring", 2, -1, 5)]
    [InlineData("slider", 3, 1, 5)]
    [InlineData("slider", 3, -1, 1)]
    [InlineData("pictures", 5, 1, 1)]
    [InlineData("pictures", 1, -1, 5)]
    public void A_step_stops_or_wraps_at_the_ends_of_the_range(string kind, int from, int step, int to)
    {
        var thing = new GameObject("Option");
        ButtonOptionHandler<int> option = kind switch
        {
            "slider" => thing.Add<IntSliderOptionHandler>(),
            "pictures" => thing.Add<ImageOptionButton>(),
            _ => thing.Add<IntOptionHandler>(option => (option.valueIncrement, option.loop) = (2, kind == "ring")),
        };
        option.Initialise(from, 1, 5);
        if (step > 0) option.IncrementValue();
        else option.DecrementValue();
        Assert.Equal(to, option.GetValue());
    }

    [Fact]
    public void A_marquee_rests_scrolls_to_its_end_and_starts_again()
    {
        var box = RectArea.Create("Box").Pin(Vector2.Zero, Vector2.Zero, Vector2.Zero, new Vector2(100, 40));
        var label = RectArea.Create("Label", box).Pin(Vector2.Zero, Vector2.Zero, Vector2.Zero, new Vector2(104, 40));
        label.GameObject.Add<Image>();
        label.GameObject.Add<AutoScrollUI>();
        foreach (var (seconds, x) in new[] { (1.9, 0f), (1.1, -2), (2, -4), (1.5, 0) })
        {
            Seconds(seconds);
            Assert.Equal(x, label.AnchoredPosition.X, 0.1f);
        }
    }
}

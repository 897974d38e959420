using KZ.Tour;

namespace Tests.game.net;

public sealed class PoseComparisonTests
{
    [Theory]
    [InlineData(0, false)]
    [InlineData(0.3f, true)]
    public void A_marble_that_rolls_beside_its_path_is_told_from_one_that_is_thrown_anew(float aside, bool differs)
    {
        var (here, there) = (new PoseRecording(), new PoseRecording());
        foreach (var side in (PoseRecording[])[here, there]) side.Names.AddRange(["Wheel", "Marble"]);
        for (var now = 0.0; now < 30; now += 1 / 60.0)
        {
            Add(here, now, lag: 0, aside: 0);
            Add(there, now, lag: 0.2, aside);
        }
        Assert.Equal(differs, new PoseComparison(here, there).Differences().Any(static one => one.Share > 1));

        // The marble is thrown anew every 3 s. A guest sees that at once, and its way late.
        static void Add(PoseRecording side, double now, double lag, float aside)
        {
            side.Times.Add(now);
            var wheel = new Vector3(MathF.Sin((float)(now - lag)), MathF.Cos((float)(now - lag)), 0) * 4;
            var marble = new Vector3((float)Math.Max(now % 3 - lag, 0) * 5, 0, aside);
            side.Frames.Add([(wheel, Quaternion.Identity), (marble, Quaternion.Identity)]);
        }
    }
}

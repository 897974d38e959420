using KZ.Tour;

namespace Tests.game.net;

public sealed class PoseComparisonTests
{
    [Theory]
    [InlineData(0, false)]
    [InlineData(0.3f, true)]
    public void A_marble_beside_its_path_is_told_from_one_thrown_anew_and_from_dough_that_misses_a_pose(float aside, bool differs)
    {
        var (here, there) = (new PoseRecording(), new PoseRecording());
        foreach (var side in (PoseRecording[])[here, there]) side.Names.AddRange(["Wheel", "Marble", "Dough"]);
        for (var now = 0.0; now < 30; now += 1 / 60.0)
        {
            Add(here, now, lag: 0, aside: 0);
            Add(there, now, lag: 0.2, aside);
        }
        Assert.Equal(differs, new PoseComparison(here, there).Differences().Any(static one => one.Share > 1));

        // The marble is thrown anew every 3 s. A guest sees that at once, and its way late.
        // The dough falls once and settles, but hangs just above the ground for half a second on the guest.
        static void Add(PoseRecording side, double now, double lag, float aside)
        {
            side.Times.Add(now);
            var wheel = new Vector3(MathF.Sin((float)(now - lag)), MathF.Cos((float)(now - lag)), 0) * 4;
            var marble = new Vector3((float)Math.Max(now % 3 - lag, 0) * 5, 0, aside);
            var fallen = Math.Max(now - lag - 10, 0);
            if (lag > 0 && fallen is > 0.9 and < 1.4) fallen = 0.9;
            var dough = new Vector3(0, (float)(Math.Min(fallen, 1) * -14 - Math.Clamp(fallen - 1, 0, 1) * 0.2), 0);
            side.Frames.Add([(wheel, Quaternion.Identity), (marble, Quaternion.Identity), (dough, Quaternion.Identity)]);
        }
    }
}

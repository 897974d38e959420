/*
 * Drives a one-second clip through a player and watches the time it is sampled at. Near allows
 * 0.03 for step length while the clip runs, but a finished clip is compared exactly, because it
 * must land on its very end.
 */
namespace Tests.engine;

public sealed class ClipPlayerTests : EngineTest
{
    [Fact]
    public void A_clip_runs_once_to_its_very_end_or_round_and_round_until_it_may_play_out()
    {
        var at = 0f;
        var clip = new AnimationClip("Swing", 1, time => at = time);
        var player = new GameObject("Player").Add<ClipPlayer>().Add(clip);
        Assert.False(player.Play("Jump"));
        Assert.True(player.Play("Swing"));
        Seconds(0.5);
        Assert.Equal((0.5f, true), (at, player.IsPlaying), new Near());
        Seconds(0.6);
        Assert.Equal((1f, false), (at, player.IsPlaying));

        clip.Looped = true;
        player.Play("Swing");
        Seconds(2.3);
        // After 2.3 seconds two full rounds are done and 0.3 remains. Played out from there, it
        // still runs at 0.9 and has ended by 1.1.
        Assert.Equal((0.3f, true), (at, player.IsPlaying), new Near());
        (clip.Looped, clip.NormalisedTime) = (false, clip.NormalisedTime % 1);
        Seconds(0.6);
        Assert.True(player.IsPlaying);
        Seconds(0.2);
        Assert.Equal((1f, false), (at, player.IsPlaying));
    }

    sealed class Near : IEqualityComparer<(float Time, bool Plays)>
    {
        public bool Equals((float Time, bool Plays) a, (float Time, bool Plays) b) => MathF.Abs(a.Time - b.Time) < 0.03f && a.Plays == b.Plays;
        /// <summary>
        /// Values that are equal within a tolerance must share a hash, which a constant guarantees.
        /// </summary>
        public int GetHashCode((float Time, bool Plays) value) => 0;
    }
}

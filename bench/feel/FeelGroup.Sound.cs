using static Bench.Feel.Player;

namespace Bench.Feel;

// What is heard from where the camera stands.
partial class FeelGroup
{
    void Loudness()
    {
        var hit = Loudest(0.9f, player => player.Tap(RightHand), 0.7f);
        var miss = Loudest(8, player => player.Tap(RightHand), 0.7f);
        var walk = Loudest(8, static player => player.Steer(-Vector3.UnitZ), 2);
        Figure("loudest 100 ms of a landed punch", hit, "dB");
        Figure("  over walking", hit - walk, "dB", least: 12);
        Figure("  over a miss", hit - miss, "dB", least: 6);
    }

    /// <summary>The median of the loudest tenth of a second, while one acts with another so far away.</summary>
    float Loudest(float distance, Action<Player> act, float seconds) => Median(yard.Repeat(15, () =>
    {
        var (player, _) = Face(distance, 20);
        // Not the tune.
        foreach (var source in Find.All<AudioSource>()) source.Stop();
        var powers = new List<float>();
        yard.Watch = () =>
        {
            yard.Ear.Position = player.Hips + new Vector3(0, 5, -9);
            powers.Add(Sound.LastFrame.ToArray().Average(static sample => sample * sample) * Sound.Gain * Sound.Gain);
        };
        act(player);
        yard.Seconds(seconds);
        return 10 * MathF.Log10(Enumerable.Range(0, powers.Count - 4).Max(start => powers.GetRange(start, 5).Average()));
    }));
}

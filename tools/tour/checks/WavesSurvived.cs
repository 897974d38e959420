using KZ.Game;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>How far the pilots get in waves: for each wave, how often it was survived and how often played.</summary>
sealed class WavesSurvived : Check
{
    const string Played = "played wave ", Survived = "survived wave ";

    public override bool Suits(MatchPlan plan) => plan.Mode == GameModeEnum.Waves;

    public override void BeforeMatch(Line line) => KZWavesHooks.OnWaveEnded += (index, survived) =>
    {
        line.Tally.Add($"{Played}{index + 1}");
        if (survived) line.Tally.Add($"{Survived}{index + 1}");
    };

    public override string Column(MatchPlan plan, Tally tally) => "waves survived: " + string.Join(", ",
        tally.Under(Played).OrderBy(static wave => wave.Name).Select(wave => $"{tally.Count(Survived + wave.Name)} of {wave.Count}"));
}

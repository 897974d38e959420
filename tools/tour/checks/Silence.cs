using Audio;

namespace KZ.Tour;

/// <summary>With the player's volume at 0 nothing is heard: every sound of a stage listens to a slider.</summary>
sealed class Silence : Check
{
    bool heard;

    public override void BeforeMatch(Line line)
    {
        GlobalManager.I!.FinishVolumeFade();
        VolumeLevels.kMasterVolume = 0;
    }

    public override void Step(Line line)
    {
        if (heard || !line.InRound) return;
        foreach (var sample in Sound.LastFrame) heard |= MathF.Abs(sample) > 1e-4f;
        if (!heard) return;
        var loud = Find.All<AudioSource>().Where(static source => source is { Playing: true, Volume: > 0 }).Select(static source => source.Name);
        line.Fail($"something is heard with the volume at 0: {string.Join(", ", loud.Distinct())}");
    }
}

using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>What the crowd and the band make of the show.</summary>
sealed class Applause : Component
{
    /// <summary>From the first beat of the drum roll to its cymbal.</summary>
    public const float RollSeconds = 3;

    /// <summary>None on a headless host.</summary>
    public List<Audience> Stands { get; } = [];

    public void Cheer()
    {
        Play("cheer", 0.3f);
        Stands.ForEach(static stand => stand.Cheer(2));
    }

    /// <summary>All hold their breath, and what is about to move trembles.</summary>
    public void DrumRoll(Piece trembling)
    {
        Play("drum-roll", 0.3f);
        Stands.ForEach(static stand => stand.Flinch());
        Later(trembling.Rattle, RollSeconds - Stage.Warning);
    }

    static void Play(string sound, float volume)
    {
        if (AudioController.HasInstance) AudioController.Instance.Play2D(SoundContent.Clip(sound), volume: volume);
    }
}

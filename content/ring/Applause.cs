using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>The reactions of crowd and band to the show.</summary>
sealed class Applause : Component
{
    /// <summary>The seconds from the start of the drum roll to its cymbal.</summary>
    public const float RollSeconds = 3;

    /// <summary>The crowds in the stands; none on a headless host.</summary>
    public List<Audience> Stands { get; } = [];

    public void Cheer()
    {
        Play("cheer", 0.3f);
        Stands.ForEach(static stand => stand.Cheer(2));
    }

    /// <summary>Plays a drum roll before a piece moves: the crowd holds its breath, and the piece trembles.</summary>
    public void DrumRoll(Piece trembling)
    {
        Play("drum-roll", 0.3f);
        Stands.ForEach(static stand => stand.Flinch());
        Later(trembling.Rattle, RollSeconds - Stage.WarningSeconds);
    }

    static void Play(string sound, float volume)
    {
        if (AudioController.HasInstance) AudioController.Instance.Play2D(SoundContent.Clip(sound), volume: volume);
    }
}

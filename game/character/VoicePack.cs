using VoiceType = Voriz.EffectsHandeler.VoiceType;

namespace Voriz;

/// <summary>The voice of a bruiser: clips for each kind of line, and how talkative it is.</summary>
public sealed class VoicePack(string name) : Asset
{
    readonly Dictionary<VoiceType, IReadOnlyList<AudioClip>> lines = [];

    public string Voice { get; } = name;

    /// <summary>Chances in 10,000 for a line in each frame: while holding on, idling, hurt, and when all is well.</summary>
    public float grabbing = 40, idle = 15, healthy = 400, lowHealth = 2;

    /// <summary>The clips of a kind of line; null when the voice cannot say it.</summary>
    public IReadOnlyList<AudioClip>? Lines(VoiceType type) => lines.GetValueOrDefault(type);

    public void SetLines(VoiceType type, IReadOnlyList<AudioClip> clips) => lines[type] = clips;
}

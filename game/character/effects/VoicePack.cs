using VoiceType = Voriz.EffectsHandeler.VoiceType;

namespace Voriz;

/// <summary>The voice of a bruiser: the clips of each kind of line, and how often it speaks.</summary>
/// <param name="read">Loads the clips of a line when it is first spoken.</param>
public sealed class VoicePack(string name, Func<VoiceType, IReadOnlyList<AudioClip>>? read = null) : Asset
{
    readonly Dictionary<VoiceType, IReadOnlyList<AudioClip>> lines = [];

    public string Voice { get; } = name;

    /// <summary>
    /// The chances, in 10,000, of a line in each sixtieth of a second: while the bruiser holds on, idles, is being hit, and is well.
    /// </summary>
    public float grabbing = 4, idle = 4, healthy = 10, lowHealth = 5;

    public IReadOnlyList<AudioClip>? budBud => Lines(VoiceType.BudBud);
    public IReadOnlyList<AudioClip>? deathDefault => Lines(VoiceType.DeathDefault);
    public IReadOnlyList<AudioClip>? deathFalling => Lines(VoiceType.DeathFalling);
    public IReadOnlyList<AudioClip>? exert => Lines(VoiceType.Exert);
    public IReadOnlyList<AudioClip>? knockout => Lines(VoiceType.Knockout);
    public IReadOnlyList<AudioClip>? laugh => Lines(VoiceType.Laugh);
    public IReadOnlyList<AudioClip>? meh => Lines(VoiceType.Meh);
    public IReadOnlyList<AudioClip>? mungy => Lines(VoiceType.Mungy);
    public IReadOnlyList<AudioClip>? nieNie => Lines(VoiceType.NieNie);
    public IReadOnlyList<AudioClip>? uu => Lines(VoiceType.UU);
    public IReadOnlyList<AudioClip>? victory => Lines(VoiceType.Victory);
    public IReadOnlyList<AudioClip>? vert => Lines(VoiceType.Vert);
    public IReadOnlyList<AudioClip>? da => Lines(VoiceType.Da);
    public IReadOnlyList<AudioClip>? dee => Lines(VoiceType.Dee);
    public IReadOnlyList<AudioClip>? doh => Lines(VoiceType.Doh);

    /// <summary>The clips of a kind of line. Null when the voice doesn't have that line.</summary>
    public IReadOnlyList<AudioClip>? Lines(VoiceType type) =>
        lines.TryGetValue(type, out var clips) || read is null ? clips : lines[type] = read(type);

    public void SetLines(VoiceType type, IReadOnlyList<AudioClip> clips) => lines[type] = clips;
}

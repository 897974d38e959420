namespace Voriz;

// The clips of a bruiser's body sounds, which its template sets.
partial class EffectsHandeler
{
    readonly IReadOnlyList<AudioClip>?[] sounds = new IReadOnlyList<AudioClip>?[(int)SoundType.Jump + 1];

    public IReadOnlyList<AudioClip>? lightImpactFootSound => sounds[(int)SoundType.LightImpactFoot];
    public IReadOnlyList<AudioClip>? heavyImpactFootSound => sounds[(int)SoundType.HeavyImpactFoot];
    public IReadOnlyList<AudioClip>? lightImpactLimbSound => sounds[(int)SoundType.LightImpactLimb];
    public IReadOnlyList<AudioClip>? heavyImpactLimbSound => sounds[(int)SoundType.HeavyImpactLimb];
    public IReadOnlyList<AudioClip>? lightImpactBodySound => sounds[(int)SoundType.LightImpactBody];
    public IReadOnlyList<AudioClip>? heavyImpactBodySound => sounds[(int)SoundType.HeavyImpactBody];
    public IReadOnlyList<AudioClip>? lightImpactHeadSound => sounds[(int)SoundType.LightImpactHead];
    public IReadOnlyList<AudioClip>? heavyImpactHeadSound => sounds[(int)SoundType.HeavyImpactHead];
    public IReadOnlyList<AudioClip>? hitGroundSound => sounds[(int)SoundType.HitGround];
    public IReadOnlyList<AudioClip>? grabEnterSound => sounds[(int)SoundType.GrabEnter];
    public IReadOnlyList<AudioClip>? grabExitSound => sounds[(int)SoundType.GrabExit];
    public IReadOnlyList<AudioClip>? dragSound => sounds[(int)SoundType.Drag];
    public IReadOnlyList<AudioClip>? armSwingSound => sounds[(int)SoundType.ArmSwing];
    public IReadOnlyList<AudioClip>? koSound => sounds[(int)SoundType.KO];
    public IReadOnlyList<AudioClip>? deathSound => sounds[(int)SoundType.Death];
    public AudioClip? jumpSound => sounds[(int)SoundType.Jump] is [var only, ..] ? only : null;

    /// <summary>Sets the clips of a kind of sound. Each time one of them is chosen at random.</summary>
    public void SetSounds(SoundType type, IReadOnlyList<AudioClip> clips) => sounds[(int)type] = clips;
}

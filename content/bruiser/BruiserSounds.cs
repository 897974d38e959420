using KZ.Content.Sounds;
using Voriz;
using static Voriz.EffectsHandeler;

namespace KZ.Content;

/// <summary>The sounds and voices of bruisers.</summary>
static class BruiserSounds
{
    static readonly (SoundType, string)[] Body =
    [
        (SoundType.LightImpactFoot, "foot-light"), (SoundType.HeavyImpactFoot, "foot-heavy"),
        (SoundType.LightImpactLimb, "limb-light"), (SoundType.HeavyImpactLimb, "limb-heavy"),
        (SoundType.LightImpactBody, "body-light"), (SoundType.HeavyImpactBody, "body-heavy"),
        (SoundType.LightImpactHead, "head-light"), (SoundType.HeavyImpactHead, "head-heavy"),
        (SoundType.Drag, "drag"), (SoundType.GrabEnter, "grab"), (SoundType.GrabExit, "let-go"), (SoundType.HitGround, "landing"),
        (SoundType.ArmSwing, "swing"), (SoundType.KO, "knock-out"), (SoundType.Death, "death"),
    ];

    public static void Register()
    {
        foreach (var voice in Enum.GetNames<Actor.Voice>()) BuiltIn.Register($"Voices/{voice}", () => Speak(voice));
    }

    public static void Give(Actor actor, EffectsHandeler effects)
    {
        foreach (var (type, name) in Body) effects.SetSounds(type, SoundContent.Clips(name));
        effects.SetSounds(SoundType.Jump, [SoundContent.Clip("jump")!]);
        actor.voicePack = Packs();
    }

    /// <summary>The packs of all voices, in the order of <see cref="Actor.Voice"/>.</summary>
    public static VoicePack[] Packs() => [.. Enum.GetValues<Actor.Voice>().Select(static voice => BuiltIn.Get<VoicePack>($"Voices/{voice}")!)];

    static VoicePack Speak(string voice) => new(voice, line => SoundContent.Clips($"{SoundContent.VoiceFolder}{voice}/{FileOf(line)}"))
    {
        grabbing = 40,
        idle = 15,
        healthy = 400,
        lowHealth = 2,
    };

    static string FileOf(VoiceType line) => line switch
    {
        VoiceType.DeathDefault => "death-default",
        VoiceType.DeathFalling => "death-falling",
        _ => line.ToString().ToLowerInvariant(),
    };
}

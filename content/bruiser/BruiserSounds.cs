using KZ.Content.Sounds;
using Voriz;
using static Voriz.EffectsHandeler;

namespace KZ.Content;

/// <summary>What bruisers sound like.</summary>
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

    static readonly (VoiceType, string)[] Lines =
    [
        (VoiceType.DeathDefault, "death-default"), (VoiceType.DeathFalling, "death-falling"), (VoiceType.Knockout, "knockout"),
        (VoiceType.Laugh, "laugh"), (VoiceType.NieNie, "nienie"), (VoiceType.UU, "uu"), (VoiceType.Mungy, "mungy"),
        (VoiceType.BudBud, "budbud"), (VoiceType.Meh, "meh"), (VoiceType.Vert, "vert"), (VoiceType.Da, "da"), (VoiceType.Dee, "dee"),
        (VoiceType.Doh, "doh"),
    ];

    /// <summary>Enters the voices; until there are more, all speak with the first two.</summary>
    public static void Register()
    {
        foreach (var voice in Enum.GetValues<Actor.Voice>())
            BuiltIn.Register($"Voices/{voice}", () => Speak(voice.ToString(), (int)voice % 2 == 0 ? "squeaky" : "grumbly"));
    }

    public static void Give(Actor actor, EffectsHandeler effects)
    {
        foreach (var (type, name) in Body) effects.SetSounds(type, SoundContent.Clips(name));
        effects.SetSounds(SoundType.Jump, [SoundContent.Clip("jump")!]);
        actor.voicePack = [.. Enum.GetValues<Actor.Voice>().Select(static voice => BuiltIn.Get<VoicePack>($"Voices/{voice}")!)];
    }

    static VoicePack Speak(string name, string folder)
    {
        var pack = new VoicePack(name);
        foreach (var (type, line) in Lines) pack.SetLines(type, SoundContent.Clips($"{folder}/{line}"));
        return pack;
    }
}

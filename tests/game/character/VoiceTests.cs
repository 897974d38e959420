using Voriz;
using Sounds = Voriz.EffectsHandeler.SoundType;
using Lines = Voriz.EffectsHandeler.VoiceType;

namespace Tests.game.character;

/// <summary>What one hears of a bruiser.</summary>
public sealed class VoiceTests : BruiserTest
{
    static AudioClip Clip(string name) => new(name, new float[Sound.Rate * 2]);

    static int Playing(AudioClip clip) => Find.All<AudioSource>().Count(source => source.Playing && source.Clip == clip);

    [Fact]
    public void Small_noises_leave_a_silence_that_only_bigger_ones_break()
    {
        var effects = Bruiser(settles: 1).effectsHandeler;
        var clips = Enum.GetValues<Sounds>().ToDictionary(static type => type, static type => Clip(type.ToString()));
        foreach (var (type, clip) in clips) effects.SetSounds(type, [clip]);

        Assert.Equal(1, Heard(Sounds.LightImpactFoot));
        Assert.Equal(1, Heard(Sounds.LightImpactFoot));
        Assert.Equal((0, 1, 1, 0), (Heard(Sounds.HeavyImpactBody), Heard(Sounds.KO), Heard(Sounds.Death), Heard(Sounds.Hurt)));
        Seconds(0.24);
        Assert.Equal((0, 1), (Heard(Sounds.LightImpactHead), Heard(Sounds.HeavyImpactBody)));

        int Heard(Sounds type)
        {
            effects.AudioEvent(type, Vector3.Zero, 1, 1);
            return Playing(clips[type]);
        }
    }

    [Fact]
    public void A_bruiser_says_one_thing_at_a_time_and_a_missing_line_does_not_silence_it()
    {
        var bruiser = Bruiser(settles: 0.2);
        var (laugh, cry) = (Clip("laugh"), Clip("cry"));
        var pack = new VoicePack("test");
        pack.SetLines(Lines.Laugh, [laugh]);
        pack.SetLines(Lines.Knockout, [cry]);
        // A number that no voice has may come with a costume.
        bruiser.voice = (Actor.Voice)99;
        bruiser.voicePack = [.. Enumerable.Repeat(pack, 16)];

        var effects = bruiser.effectsHandeler;
        effects.UnlockVoiceBox();
        effects.VoiceBox(Lines.Victory, false);
        effects.VoiceBox(Lines.Laugh, false);
        effects.VoiceBox(Lines.Knockout, false);
        Assert.Equal((1, 0), (Playing(laugh), Playing(cry)));
        effects.VoiceBox(Lines.Knockout, true);
        Assert.Equal(1, Playing(cry));
        Seconds(2.5);
        effects.VoiceBox(Lines.Laugh, false);
        Assert.Equal(1, Playing(laugh));
    }
}

/*
 * Listens to bruisers by counting the audio sources that play a given clip, or by watching the
 * `talking` flag frame by frame. Most tests fill a `VoicePack` with lines of known length, give it
 * to the bruiser, trigger speech and then advance time. Clips from `Clip` outlast the short waits,
 * so a count shows what has started and not yet ended; the much shorter ones let a bruiser finish
 * before it is prompted again.
 */
using Voriz;
using Sounds = Voriz.EffectsHandeler.SoundType;
using Lines = Voriz.EffectsHandeler.VoiceType;

namespace Tests.game.character;

/// <summary>A bruiser's voice.</summary>
public sealed class VoiceTests : BruiserTest
{
    static AudioClip Clip(string name) => new(name, new float[Sound.Rate * 2]);

    /// <summary>
    /// Counts over all sources in the scene, so it cannot tell which bruiser is speaking.
    /// </summary>
    static int Playing(AudioClip clip) => Find.All<AudioSource>().Count(source => source.Playing && source.Clip == clip);

    [Fact]
    public void Body_sounds_are_rate_limited_by_kind()
    {
        var effects = Bruiser(settles: 1).effectsHandeler;
        var clips = Enum.GetValues<Sounds>().ToDictionary(static type => type, static type => Clip(type.ToString()));
        foreach (var (type, clip) in clips) effects.SetSounds(type, [clip]);

        Assert.Equal(1, Heard(Sounds.LightImpactFoot));
        // Still 1, although the first clip has not ended: the repeat was refused. The heavy body
        // impact below is held back too, while KO and Death get through.
        Assert.Equal(1, Heard(Sounds.LightImpactFoot));
        Assert.Equal((0, 1, 1, 0), (Heard(Sounds.HeavyImpactBody), Heard(Sounds.KO), Heard(Sounds.Death), Heard(Sounds.Hurt)));
        Seconds(0.24);
        // Tuple items are evaluated from left to right, so the head sound is requested, and
        // refused, before the body sound plays. Swapping them would change what is tested.
        Assert.Equal((0, 1), (Heard(Sounds.LightImpactHead), Heard(Sounds.HeavyImpactBody)));

        int Heard(Sounds type)
        {
            effects.AudioEvent(type, Vector3.Zero, 1, 1);
            return Playing(clips[type]);
        }
    }

    [Fact]
    public void A_voice_tag_is_where_the_speaker_is_and_not_where_it_spawned()
    {
        var bruiser = Bruiser(settles: 0.5);
        // Walking away first separates the speaker from its spawn point; standing still, a tag
        // left at the spawn would pass as well.
        Steer(bruiser, 1, 0);
        Seconds(2);
        bruiser.Laugh();
        var tagged = VoiceTag.GetClosestVoiceTag(Vector3.Zero, out _)!;
        Assert.InRange(Apart(tagged.Transform.Position, bruiser.bodyHandeler.Chest.Position), 0, 1);
        Seconds(0.2);
        Assert.True(VoiceTag.GetClosestVoiceTag(Vector3.Zero, out _) == null);
    }

    [Fact]
    public void Nobody_talks_more_on_a_faster_screen()
    {
        var bruiser = Bruiser(settles: 1);
        var pack = new VoicePack("test") { lowHealth = 100 };
        pack.SetLines(Lines.Laugh, [new("laugh", new float[Sound.Rate / 100])]);
        bruiser.voicePack = [.. Enumerable.Repeat(pack, 16)];
        // An idle bruiser would sit down and fall silent.
        Hold(bruiser, "Lift");
        var (slow, fast) = (LinesIn(60, 30), LinesIn(60, 144));
        // A fixed chance per frame would fail this: 60 s have 1800 frames at 30 and 8640 at 144,
        // about 4.8 times as many. The factor of two leaves room for chance.
        Assert.InRange(fast, slow / 2, slow * 2);

        int LinesIn(int seconds, int rate)
        {
            var count = 0;
            for (var frame = 0; frame < seconds * rate; frame++)
            {
                var talked = bruiser.effectsHandeler.talking;
                Frames(1, 1.0 / rate);
                // Counts only the change from silent to talking, so a line that lasts several
                // frames is one line.
                if (!talked && bruiser.effectsHandeler.talking) count++;
            }
            return count;
        }
    }

    [Fact]
    public void Who_is_hit_cries_out_as_often_on_a_faster_screen()
    {
        var bruiser = Bruiser(settles: 1);
        var pack = new VoicePack("test") { healthy = 10_000, lowHealth = -1, idle = -1, grabbing = -1 };
        pack.SetLines(Lines.Doh, [new("cry", new float[Sound.Rate / 100])]);
        // The same pack fills all 16 places, so it does not matter which of them is used.
        bruiser.voicePack = [.. Enumerable.Repeat(pack, 16)];
        for (var hit = 0; hit < 8; hit++)
        {
            bruiser.statusHandeler.AddDamage(InteractableObject.Damage.Punch, 6, null);
            // The cry has to start within this single short frame after each hit. Eight hits of 6
            // take at most 48 health, and the half second afterwards lets the brief clip end.
            Frames(1, 1 / 144.0);
            Assert.True(bruiser.effectsHandeler.talking, $"silent at hit {hit}");
            Seconds(0.5);
        }
    }

    [Fact]
    public void Holding_somebodys_hand_quietly_plays_the_greeting()
    {
        var (one, other) = (Bruiser(new(0, 0, -0.5f), settles: 0), Bruiser(new(0, 0, 0.5f), 180));
        var hello = Clip("hello");
        var pack = new VoicePack("test") { grabbing = -1, lowHealth = -1 };
        pack.SetLines(Lines.BudBud, [hello]);
        one.voicePack = other.voicePack = [.. Enumerable.Repeat(pack, 16)];
        one.effectsHandeler.UnlockVoiceBox();
        other.effectsHandeler.UnlockVoiceBox();

        var held = other.bodyHandeler.RightHand;
        var joint = one.bodyHandeler.LeftHand.PartTransform.GameObject.Add<FixedJoint>(joint => joint.Connected = held.PartRigidbody);
        one.bodyHandeler.Grab(MovementHandeler.Side.Left).Hold(joint, held.PartRigidbody, held.PartInteractable!);
        Seconds(0.2);
        Assert.Equal(1, Playing(hello));
        Seconds(0.6);
        // The first greeting lasts 2 s and is still sounding at 0.8 s, so 2 means that a second
        // has joined it.
        Assert.Equal(2, Playing(hello));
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
        // Victory has no line in the pack; the request must leave the voice free for the laugh
        // that follows.
        effects.VoiceBox(Lines.Victory, false);
        effects.VoiceBox(Lines.Laugh, false);
        effects.VoiceBox(Lines.Knockout, false);
        Assert.Equal((1, 0), (Playing(laugh), Playing(cry)));
        // The last argument lets this line through while the laugh is still going; the same
        // request with false was just refused.
        effects.VoiceBox(Lines.Knockout, true);
        Assert.Equal(1, Playing(cry));
        // Longer than the 2 s clips, so the laugh counted afterwards is a new one.
        Seconds(2.5);
        effects.VoiceBox(Lines.Laugh, false);
        Assert.Equal(1, Playing(laugh));
    }
}

/*
 * Lists how each harbour sound is built up from tones, noises, slaps and struck partials, but
 * renders nothing yet: that waits until a recipe's own variants are walked. The main program finds
 * the list by reflection, through the public name All. A recipe's name also seeds its random
 * numbers, so a new name changes the sound as well as the file.
 */
using static KZ.Sounds.Factory;

namespace KZ.Sounds;

/// <summary>Plastic cranes, tin boxes, and sand.</summary>
static class Harbour
{
    /// <summary>
    /// Loops take this as an argument because they count their length as seconds times rate: 2 s
    /// gives 44100 samples. An effect asks the sketch for its rate, so string-creak can have it set
    /// afterwards.
    /// </summary>
    const int Rate = 22050;

    /// <summary>
    /// Steps times step length must fill a loop, as 20 clicks of 0.1 s fill 2 s, or the beat
    /// stumbles at the seam. Likewise 520, 60 and 1560 Hz all make whole cycles in 2 s.
    /// </summary>
    public static IEnumerable<Recipe> All =>
    [
        // Three cranes play these two all the time, slowed to a half and to a fifth: so they are made soft, quick and high.
        Recipe.Loop("crane-ratchet", 2, Rate, static s =>
            Times(s, 20, 0.1f, static (s, at) => s.Struck(at, s.Vary(2300), 0.005f, 0.8f, 1, 2.3f)), louder: -32),
        Recipe.Loop("crane-whirr", 2, Rate, static s => s.Add(0, 2, static (_, t) =>
            MathF.Sin(t * 520 * MathF.Tau) * (0.7f + 0.3f * MathF.Sin(t * 60 * MathF.Tau)) + 0.4f * MathF.Sin(t * 1560 * MathF.Tau)), louder: -14),
        Loop("crane-putter-loop", static s =>
            Times(s, 12, 1 / 6f, static (s, at) => s.Tone(at, 0.09f, s.Vary(150), 80, 0.8f).Noise(at, 0.06f, 300, 1200, 0.3f))),
        Once("seat-click", static s =>
            s.Slap(0, 0.012f, 1, 900, 2600).Slap(0.07f, 0.02f, 1, 620, 1900).Struck(0.08f, 1320, 0.1f, 0.4f, 1, 2.7f)),
        Once("tin-boom", static s =>
            s.Slap(0, 0.04f, 0.8f, 180, 640).Struck(0, 92, 0.35f, 1, 1, 1.03f, 1.58f, 2.31f, 3.4f, 5.1f).Drive(1.5f)),
        Recipe.Effect("string-creak", static s =>
            Times(s, 16, 0.022f, static (s, at) => s.Slap(at, 0.008f, 0.3f + at, s.Vary(760 + at * 900))), 2, louder: -10) with { Rate = Rate },
        Once("bridge-groan", static s =>
            Times(s.Tone(0, 1.2f, 120, 78, 0.6f, Shape.Saw, attack: 0.1f, hold: 0.85f, wobble: 1.5f, wobbles: 17),
            24, 0.048f, static (s, at) => s.Slap(at, 0.014f, 0.5f, s.Vary(330), 980))),
        Once("bridge-crash", static s => Times(s.Noise(0, 0.3f, 400, 5000, 0.8f), 9, 0.11f, static (s, at) =>
            s.Slap(at + s.Vary(0.03f, 1), 0.035f, 1 - at * 0.7f, s.Vary(380, 0.4f), s.Vary(1200, 0.3f))).Drive(1.8f)),
        Once("sand-trickle", static s => Times(s.Noise(0, 2.4f, 1800, 7000, 0.4f, attack: 0.8f, hold: 1.1f), 10, 0.2f, static (s, at) =>
            s.Noise(at + s.Vary(0.05f, 1), 0.08f, 200, 900, 0.4f + at * 0.3f))),
        Loop("bucket-pour-loop", static s => Times(Bed(s, 300, 3800, 0.8f), 18, 1 / 9f, static (s, at) =>
            s.Tone(at, 0.08f, s.Vary(260, 0.4f), s.Vary(620, 0.4f), 0.35f))),
    ];
}

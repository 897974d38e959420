/*
 * Lists the sounds of cable cars, snow and running water as recipes, which the main program finds
 * by reflection and renders later. Each lambda gets a fresh sketch and layers sounds on it by
 * start time in seconds, so calls in one chain may overlap or leave pauses. The snore, for one,
 * growls until 0.6 s and whistles from 0.75 s.
 */
using static KZ.Sounds.Factory;

namespace KZ.Sounds;

/// <summary>The cable cars over the snow, and the dam in the garden.</summary>
static class Outdoors
{
    /// <summary>
    /// The stream's 26 drops, 1/13 s apart, span 2 s; change count and spacing together to keep
    /// that span. The flood has no beat, just a low and a high bed laid over each other.
    /// </summary>
    public static IEnumerable<Recipe> All =>
    [
        Once("pulley-squeak", static s => s.Tone(0, 0.13f, 1250, 1650, 0.3f, Shape.Triangle, attack: 0.03f, hold: 0.05f, wobble: 0.6f, wobbles: 45)
            .Struck(0.16f, 520, 0.02f, 0.25f, 1, 2.4f)),
        Once("cable-bell", static s => Times(s, 2, 0.24f, static (s, at) => s.Struck(at, 990, 0.26f, 0.8f, 1, 2.01f, 2.74f, 4.2f))),
        Once("tin-groan", static s => s.Tone(0, 0.9f, 190, 120, 0.6f, Shape.Saw, attack: 0.15f, hold: 0.45f, wobble: 1.6f, wobbles: 23)
            .Tone(0.1f, 0.7f, 560, 410, 0.2f, Shape.Triangle, attack: 0.2f, hold: 0.3f, wobble: 1, wobbles: 17)),
        Once("fall-whistle", static s => s.Tone(0, 1.5f, 1900, 380, 0.6f, attack: 0.08f, hold: 1.1f, wobble: 0.25f, wobbles: 7)),
        Once("snow-gust", static s => s.Whoosh(0, 2.1f, 250, 1500, 1).Tone(0.2f, 1.7f, 480, 760, 0.14f, attack: 0.7f, hold: 0.4f, wobble: 1.2f, wobbles: 4)),
        Once("snore", static s => s.Tone(0, 0.6f, 85, 120, 0.7f, Shape.Saw, attack: 0.2f, hold: 0.25f, wobble: 4, wobbles: 26)
            .Noise(0, 0.6f, 200, 900, 0.3f, attack: 0.25f).Tone(0.75f, 0.5f, 1300, 750, 0.2f, attack: 0.08f, hold: 0.2f)),
        Loop("stream-loop", static s => Times(Bed(s, 500, 4200, 0.6f), 26, 1 / 13f, static (s, at) =>
            s.Tone(at + s.Vary(0.03f, 1), 0.06f, s.Vary(520, 0.4f), s.Vary(1100, 0.4f), s.Vary(0.22f, 0.6f)))),
        Loop("flood-loop", static s => Bed(Bed(s, 60, 420, 1), 600, 3000, 0.35f)),
    ];
}

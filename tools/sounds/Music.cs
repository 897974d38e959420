/*
 * Turns tunes and stage soundtracks into recipes that ignore the seeded sketch and skip the usual
 * levelling, so the files hold what the tunes render. The main program keeps this list out of the
 * effects and writes it only for --music.
 */
using KZ.Content.Music;

namespace KZ.Sounds;

/// <summary>Every score as it is usually played, and every stage's soundtrack.</summary>
static class Music
{
    /// <summary>
    /// Each public property of Tunes must hold a Tune, or the cast throws.
    /// </summary>
    public static IEnumerable<Recipe> All =>
    [
        .. typeof(Tunes).GetProperties().Select(static score => (Tune)score.GetValue(null)!).SelectMany(static tune => Layers(tune.Score.Name, tune)),
        .. Content.Stages.All.Where(static stage => stage.Sound is not null).SelectMany(static stage => Of(stage.Key, stage.Sound!)),
    ];

    /// <summary>
    /// A stage without an ambience still gets that file, rendered from silence.
    /// </summary>
    static IEnumerable<Recipe> Of(string stage, Soundtrack sound) =>
    [
        .. Layers(stage, sound.Tune),
        new($"{stage}-ambience", 1, Tune.Rate, _ => (sound.Ambience ?? Ambience.Silence).Render()),
        new($"{stage}-warp-up", 1, Tune.Rate, _ => sound.Stinger(rising: true)),
        new($"{stage}-warp-down", 1, Tune.Rate, _ => sound.Stinger(rising: false)),
    ];

    static IEnumerable<Recipe> Layers(string name, Tune tune) =>
        Enum.GetValues<Layer>().Select(layer => new Recipe($"{name}-{layer}", 1, Tune.Rate, _ => tune.Render(layer)));
}

using Audio;
using Voriz;

namespace KZ.Content;

/// <summary>
/// Plays the splash of whatever falls into a liquid, by its speed, and the strokes of swimmers. Each machine plays its own.
/// </summary>
sealed class WaterSounds : Component
{
    /// <summary>The product of speed and width from which a splash is a big one.</summary>
    const float BigFrom = 4;

    public AudioClip[] Small = [], Big = [], Stroke = [];

    protected override void OnCreated()
    {
        var liquid = Get<Liquid>()!;
        liquid.Splashed += Splash;
        liquid.Stirred += Paddle;
    }

    void Splash(Liquid.Disturbance splash)
    {
        var clips = splash.Speed * splash.By.width >= BigFrom ? Big : Small;
        StageSound.PlayEffect(StageSound.AnyOf(clips), splash.Point, Math.Min(splash.Speed / 13, 0.7f), StageSound.Dice.Range(0.9f, 1.1f));
    }

    void Paddle(Liquid.Disturbance stir)
    {
        if (stir.By.GetInParents<Actor>().Live()?.actorState != Actor.ActorState.Swim) return;
        StageSound.PlayEffect(StageSound.AnyOf(Stroke), stir.Point, Math.Min(stir.Speed * 0.3f, 0.35f), StageSound.Dice.Range(0.85f, 1.15f));
    }
}

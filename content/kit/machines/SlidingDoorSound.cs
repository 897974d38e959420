using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>Plays the sound of a sliding door when a leaf sets off. It watches the leaf's place, which every machine knows.</summary>
sealed class SlidingDoorSound : Component
{
    /// <summary>
    /// The speed in metres a second at which the leaf counts as moving, and the seconds of rest before it is heard again.
    /// </summary>
    const float Moving = 0.4f, Rest = 0.25f;

    Vector3 place;
    float stillFor;

    protected override void OnStarted() => place = Transform.Position;

    protected override void OnStep()
    {
        var moves = Vector3.Distance(place, Transform.Position) > Moving * Clock.Step;
        if (moves && stillFor > Rest)
            StageSound.PlayEffect(SoundContent.Clip("door-slide"), place, 0.2f, StageSound.Dice.Range(0.95f, 1.05f));
        place = Transform.Position;
        stillFor = moves ? 0 : stillFor + Clock.Step;
    }
}

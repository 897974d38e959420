using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>Lets a door's leaf be heard when it sets off. It goes by where the leaf is, which every machine knows.</summary>
sealed class Whirring : Component
{
    /// <summary>Metres a second from which it counts as moving, and seconds of rest before it is heard again.</summary>
    const float Moving = 0.4f, Rest = 0.25f;

    Vector3 place;
    float stillFor;

    protected override void OnStarted() => place = Transform.Position;

    protected override void OnStep()
    {
        var moves = Vector3.Distance(place, Transform.Position) > Moving * Clock.Step;
        if (moves && stillFor > Rest)
            StageSound.PlayEffect(SoundContent.Clip("door-slide"), place, 0.2f, StageSound.Dice.Range(0.95f, 1.05f));
        (place, stillFor) = (Transform.Position, moves ? 0 : stillFor + Clock.Step);
    }
}

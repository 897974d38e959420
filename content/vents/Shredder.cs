using Audio;
using KZ.Content.Sounds;
using Voriz;

namespace KZ.Content;

/// <summary>On the volume over the pinwheels: whoever goes in comes out as confetti in their own colour, with a rattle.</summary>
sealed class Shredder : Component
{
    const int Scraps = 70;

    ParticleSystem? confetti;

    protected override void OnCreated() => Actor.OnActorDestroyed += Shred;

    protected override void OnDestroyed() => Actor.OnActorDestroyed -= Shred;

    /// <summary>The volume removes its victim at once, so a remote machine never sees it enter; all of them see it go.</summary>
    void Shred(Actor bruiser)
    {
        if (Application.Headless || bruiser.bodyHandeler.Chest.Position is not { Y: < Vents.Hub + 3.5f } place) return;
        place.Y = Vents.Hub + 0.8f;
        StageSound.PlayEffect(SoundContent.Clip("fan-rattle"), place, 0.8f, StageSound.Dice.Range(0.9f, 1.15f));
        if (confetti == null) confetti = MakeConfetti();
        (confetti.Colour, confetti.OtherColour) = (bruiser.primaryColor, Colour.Lerp(bruiser.primaryColor, Colour.White, 0.5f));
        confetti.Emit(place, Scraps);
    }

    ParticleSystem MakeConfetti()
    {
        var mouth = new GameObject("Confetti", Transform);
        mouth.Transform.Rotation = Maths.FromEuler(-90, 0, 0);
        return mouth.Add<ParticleSystem>(static system =>
        {
            (system.SharedMaterial, system.Rate, system.Limit, system.Windage) = (ParticleMaterials.Paper, 0, 4 * Scraps, 0.4f);
            (system.Shape, system.Speed, system.Gravity, system.Lifetime) = (EmissionShape.Cone(32, 0.5f), (5, 14), 0.3f, (1.6f, 2.4f));
            (system.Size, system.Rotation, system.Spin) = ((0.14f, 0.26f), (0, 360), (-500, 500));
            system.SpeedOverLife = Curve.Linear(0, 1, 1, 0.3f);
        });
    }
}

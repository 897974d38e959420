using Audio;
using KZ.Content.Sounds;
using Voriz;

namespace KZ.Content;

/// <summary>Shows what becomes of bruisers that a hidden kill volume removes: scraps in their colour fly out, with a sound.</summary>
sealed class Scraps : Component
{
    const int Handful = 70;

    ParticleSystem paper = null!;

    /// <summary>The height below which a vanished bruiser counts as taken by the volume.</summary>
    public float Below { get; set; }

    /// <summary>The box out of which the scraps fly, at the point nearest to the victim.</summary>
    public Bounds Mouth { get; set; }

    public FloatRange Size { get; set; } = (0.14f, 0.26f);
    public FloatRange Speed { get; set; } = (5, 14);
    public string Sound { get; set; } = "";

    protected override void OnCreated()
    {
        if (Application.Headless) return;
        paper = Fountain();
        Actor.OnActorDestroyed += Show;
    }

    protected override void OnDestroyed() => Actor.OnActorDestroyed -= Show;

    /// <summary>
    /// Shows the scraps of a bruiser that has vanished. The volume removes its victim at once, so a remote machine never sees it enter.
    /// </summary>
    void Show(Actor bruiser)
    {
        var place = bruiser.bodyHandeler.Chest.Position;
        if (place.Y > Below) return;
        place = Vector3.Clamp(place, Mouth.Min, Mouth.Max);
        StageSound.PlayEffect(SoundContent.Clip(Sound), place, 0.8f, StageSound.Dice.Range(0.9f, 1.15f));
        (paper.Colour, paper.OtherColour) = (bruiser.primaryColor, Colour.Lerp(bruiser.primaryColor, Colour.White, 0.5f));
        paper.Emit(place, Handful);
    }

    ParticleSystem Fountain()
    {
        var mouth = new GameObject("Confetti", Transform);
        mouth.Transform.Rotation = Maths.FromEuler(-90, 0, 0);
        return mouth.Add<ParticleSystem>(system =>
        {
            system.SharedMaterial = ParticleMaterials.Paper;
            system.Rate = 0;
            system.Limit = 4 * Handful;
            system.Windage = 0.4f;
            system.Shape = EmissionShape.Cone(32, 0.5f);
            system.Speed = Speed;
            system.Gravity = 0.3f;
            system.Lifetime = (1.6f, 2.4f);
            system.Size = Size;
            system.Rotation = (0, 360);
            system.Spin = (-500, 500);
            system.SpeedOverLife = Curve.Linear(0, 1, 1, 0.3f);
        });
    }
}

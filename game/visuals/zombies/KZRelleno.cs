using Voriz;

namespace KZ.Zombis;

/// <summary>The particles of stuffing that burst from the seams of a dismembered bruiser.</summary>
public static class KZRelleno
{
    const int TuftsASeam = 10;

    public static readonly Colour Peluche = new(0.96f, 0.91f, 0.8f), Verde = new(0.55f, 0.76f, 0.36f);

    static ParticleSystem? _ps;
    static Dice? dice;

    /// <summary>The particle system; null before the first use.</summary>
    public static ParticleSystem? Sistema => _ps;

    /// <summary>The number of tufts emitted so far.</summary>
    public static int Emitidas { get; private set; }

    /// <summary>Creates the particle system, which persists across scenes and emits only on request.</summary>
    public static void Crear()
    {
        var carrier = new GameObject("KZ Relleno de peluche");
        carrier.KeepAcrossScenes();
        _ps = carrier.Add<ParticleSystem>(static system =>
        {
            system.Loop = false;
            system.PlayAtStart = false;
            system.Duration = 1;
            system.Rate = 0;
            system.Lifetime = (0.9f, 1.6f);
            system.Size = (0.04f, 0.1f);
            system.Gravity = 1.1f;
            system.Limit = 600;
            system.SizeOverLife = Curve.Linear(0, 1, 1, 0);
            system.SharedMaterial = new Material(ParticleMaterials.Puff) { Name = "KZ Relleno" };
        });
        _ps.Play();
    }

    /// <summary>Emits tufts from head, arms and legs.</summary>
    public static void Soltar(BodyHandeler b, float fuerza)
    {
        if (_ps == null) Crear();
        dice ??= Dice.Own(nameof(KZRelleno));
        BodyPart[] seams = [b.Head, b.LeftArm, b.RightArm, b.LeftForarm, b.RightForarm, b.LeftThigh, b.RightThigh, b.LeftLeg, b.RightLeg];
        foreach (var seam in seams.Where(static part => part is { Found: true }))
            for (var i = 0; i < TuftsASeam; i++, Emitidas++)
            {
                var place = seam.Position + dice.InSphere() * 0.05f;
                var velocity = dice.InSphere() * fuerza * 0.6f + Vector3.UnitY * dice.Range(1f, 3f);
                var colour = Colour.Lerp(Peluche, Verde, dice.Chance(0.35f) ? dice.Range(0.6f, 1) : dice.Range(0, 0.15f));
                _ps!.Emit(new Particle(place, velocity, colour, _ps.Size.Draw(dice), _ps.Lifetime.Draw(dice)));
            }
    }

    internal static void ResetStatics()
    {
        _ps = null;
        dice = null;
        Emitidas = 0;
    }
}

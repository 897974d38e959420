using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The effects of a throw into the ring: the pad jumps, and confetti flies.</summary>
sealed class Springboard : Component
{
    readonly List<GameObject> confetti = [];
    Transform pad = null!;
    float age = 9;

    public static Springboard Add(Piece frame)
    {
        var star = Print.Shape(Outline.Star(5, 0.8f, 0.4f), Cherry).On(Faces.Top);
        var board = frame.Add<Springboard>();
        frame.Cylinder("Rim", new(0, -0.05f, 0), 0.98f, 0.07f, Stuff.Tin.Dyed(Teal));
        board.pad = frame.Cylinder("Pad", new(0, -0.05f, 0), 0.85f, 0.1f, Stuff.Rubber.Dyed(Butter).Printed(star)).Unmerged().Transform;
        foreach (var dye in (Colour[])[Coral, Butter, Sky])
        {
            var burst = frame.Group("Confetti", angles: new(-100, 0, 0)).With<ParticleSystem>(paper =>
            {
                paper.Loop = false;
                paper.Duration = 0.15f;
                paper.Rate = 260;
                paper.Lifetime = (1.2f, 2);
                paper.Size = (0.1f, 0.18f);
                paper.Shape = EmissionShape.Cone(28, 0.8f);
                paper.Speed = (4, 10);
                paper.Gravity = 0.3f;
                paper.Spin = (-500, 500);
                paper.SpeedOverLife = Curve.Linear(0, 1, 1, 0.1f);
                paper.Colour = dye.Toned(1.2f);
                paper.SharedMaterial = ParticleMaterials.Paper;
            }).With<ParticleAutoDisable>().Object;
            burst.SetActive(false);
            board.confetti.Add(burst);
        }
        return board;
    }

    public void Fire()
    {
        age = 0;
        confetti.ForEach(static burst => burst.SetActive(true));
    }

    protected override void OnFrame()
    {
        if (age > 2) return;
        age += Clock.Delta;
        pad.LocalPosition = Vector3.UnitY * (0.6f * MathF.Exp(-5 * age) * MathF.Abs(MathF.Sin(age * 16)));
    }
}

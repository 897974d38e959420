using Audio;
using KZ.Content.Sounds;
using KZ.Environment.Breakable;

namespace KZ.Content;

/// <summary>The look of a link of yarn: each hit twangs and sheds fluff, and it wears thin as its health falls.</summary>
sealed class Fraying : Component
{
    const int Strands = 3;
    const float MetresPerTurn = 0.6f;

    ObjectHealth health = null!;
    Transform yarn = null!;
    ParticleSystem fluff = null!;

    public static void Add(GameObject link, float length, float radius, Colour colour)
    {
        var yarn = new GameObject("Yarn", link.Transform).Add<MeshRenderer>();
        yarn.Mesh = Made.Once($"Yarn {length:F2} {radius} {colour}", () => Twine(length, radius, colour));
        yarn.SharedMaterial = Made.Once("Yarn", static () => Material.Lit(Colour.White, "Yarn"));
        var fluff = new GameObject("Fluff", link.Transform).Add<ParticleSystem>(tufts =>
        {
            (tufts.Rate, tufts.Limit, tufts.Lifetime, tufts.Speed, tufts.Size) = (0, 30, (0.6f, 1.1f), (1, 2.4f), (0.05f, 0.11f));
            (tufts.Shape, tufts.Gravity, tufts.SpeedOverLife) = (EmissionShape.Cone(180, radius), 0.08f, Curve.Linear(0, 1, 1, 0.2f));
            (tufts.Colour, tufts.SharedMaterial) = (Colour.Lerp(colour, Colour.White, 0.3f), ParticleMaterials.Puff);
        });
        link.Add<Fraying>(fraying => (fraying.yarn, fraying.fluff) = (yarn.Transform, fluff));
    }

    protected override void OnAttached()
    {
        health = Get<ObjectHealth>()!;
        health.OnHit += () => Shed("twang", 7);
        health.OnBroken += () => Shed("snap", 20);
    }

    protected override void OnStarted() => Thin();

    void Shed(string sound, int tufts)
    {
        Thin();
        if (health.BrokeUnseen) return;
        fluff.Emit(tufts);
        StageSound.PlayEffect(StageSound.AnyOf([.. SoundContent.Clips(sound)]), Transform.Position, 0.8f, 1.4f - 0.5f * health.Left);
    }

    void Thin()
    {
        var girth = Maths.Lerp(0.45f, 1, health.Left);
        yarn.LocalScale = new Vector3(girth, 1, girth);
    }

    /// <summary>Whole turns, so that the strands of one link run on into the next.</summary>
    static Mesh Twine(float length, float radius, Colour colour)
    {
        var turns = Math.Max(1, (int)MathF.Round(length / MetresPerTurn));
        var path = new Vector3[turns * 10 + 1];
        var strands = new MeshPart[Strands];
        for (var strand = 0; strand < Strands; strand++)
        {
            for (var i = 0; i < path.Length; i++)
            {
                var share = i / (path.Length - 1f);
                var (sine, cosine) = MathF.SinCos(MathF.Tau * (share * turns + strand / (float)Strands));
                path[i] = new Vector3(sine * radius / 2, (share - 0.5f) * length, cosine * radius / 2);
            }
            strands[strand] = new MeshPart(MeshKit.Tube(path, radius * 0.55f, 7), default, Colour.Lerp(colour, Colour.White, strand * 0.09f));
        }
        return MeshKit.Merge("Yarn", strands);
    }
}

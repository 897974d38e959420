using Audio;
using KZ.Content.Sounds;
using KZ.Environment.Breakable;

namespace KZ.Content;

/// <summary>The look of a cable's link: each hit twangs and sheds fluff, and the yarn grows thin as its health falls.</summary>
sealed class Fraying : Component
{
    ObjectHealth health = null!;
    Transform yarn = null!;
    ParticleSystem fluff = null!;

    public static void Add(GameObject link, float length, float radius, Colour colour)
    {
        var wool = Stuff.Yarn.Dyed(colour);
        var end = Vector3.UnitY * length / 2;
        var yarn = new GameObject("Yarn", link.Transform).Add<MeshRenderer>();
        yarn.Mesh = SharedAssets.GetOrAdd($"Yarn {length:F2} {radius} {colour}", () => wool.Dress(MeshKit.Tube([-end, end], radius)));
        yarn.SharedMaterial = wool.Material;
        var fluff = Fluff(link.Transform, colour, radius);
        link.Add<Fraying>(fraying => (fraying.yarn, fraying.fluff) = (yarn.Transform, fluff));
    }

    /// <summary>The particles of fluff that yarn of a colour sheds.</summary>
    public static ParticleSystem Fluff(Transform parent, Colour colour, float radius) =>
        new GameObject("Fluff", parent).Add<ParticleSystem>(tufts =>
        {
            tufts.Rate = 0;
            tufts.Limit = 30;
            tufts.Lifetime = (0.6f, 1.1f);
            tufts.Speed = (1, 2.4f);
            tufts.Size = (0.05f, 0.11f);
            tufts.Shape = EmissionShape.Cone(180, radius);
            tufts.Gravity = 0.08f;
            tufts.SpeedOverLife = Curve.Linear(0, 1, 1, 0.2f);
            tufts.Colour = Colour.Lerp(colour, Colour.White, 0.3f);
            tufts.SharedMaterial = ParticleMaterials.Puff;
        });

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
        StageSound.PlayEffect(StageSound.AnyOf([.. SoundContent.Clips(sound)]), Transform.Position, 0.3f, 1.4f - 0.5f * health.Left);
    }

    void Thin()
    {
        var girth = Maths.Lerp(0.45f, 1, health.Left);
        yarn.LocalScale = new Vector3(girth, 1, girth);
    }
}

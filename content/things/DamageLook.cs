using Audio;
using KZ.Content.Sounds;
using KZ.Environment.Breakable;

namespace KZ.Content;

/// <summary>
/// Shows the damage of a thing with <see cref="ObjectHealth"/>: a flash and a puff at each hit, and cracks below half its health.
/// </summary>
sealed class DamageLook : Component
{
    const float FlashSeconds = 0.16f, CrackWidth = 0.009f, CrackLift = 0.003f;

    static readonly Property Glow = "_EmissionColor";

    readonly PropertyBlock flash = new();
    ObjectHealth health = null!;
    MeshRenderer? look, cracks;
    ParticleSystem puffs = null!;
    float flashLeft;

    protected override void OnAttached()
    {
        health = Get<ObjectHealth>()!;
        look = GetInChildren<MeshRenderer>();
        health.OnHit += ShowHit;
        health.OnBroken += () => Puff(health.BrokeUnseen ? 0 : 14);
        // The puffs are an object of their own, since the thing is switched off when it breaks.
        puffs = new GameObject(Name + " puffs").Add<ParticleSystem>(static dust =>
        {
            dust.Rate = 0;
            dust.Limit = 24;
            dust.Lifetime = (0.3f, 0.55f);
            dust.Speed = (1.6f, 3);
            dust.Size = (0.16f, 0.3f);
            dust.Shape = EmissionShape.Cone(180, 0.2f);
            dust.SpeedOverLife = Curve.Linear(0, 1, 1, 0);
            dust.SizeOverLife = Curve.Linear(0, 1, 1, 0);
            dust.Colour = new Colour(0.96f, 0.92f, 0.84f);
            dust.SharedMaterial = ParticleMaterials.Puff;
        });
        if (Get<Fracture>().Live()?.Cut.Live() is not { } cut) return;
        cracks = new GameObject("Cracks", Transform).Add<MeshRenderer>();
        cracks.Mesh = SharedAssets.GetOrAdd($"Cracks {cut.GetHashCode()}", () => Lines(cut.Seams));
        cracks.SharedMaterial = SharedAssets.GetOrAdd("Cracks", static () => Material.Lit(new Colour(0.2f, 0.13f, 0.1f), "Cracks"));
        cracks.CastsShadows = false;
        cracks.Enabled = false;
    }

    protected override void OnFrame()
    {
        if (cracks != null) cracks.Enabled = health.Left < 0.5f;
        if (flashLeft <= 0 || look == null) return;
        flashLeft -= Clock.Delta;
        flash.SetColour(Glow, (Colour.White * (0.8f * flashLeft / FlashSeconds)).WithAlpha(1));
        look.SetBlock(flashLeft > 0 ? flash : null);
    }

    protected override void OnDestroyed() => puffs.Live()?.GameObject.Destroy();

    void ShowHit()
    {
        flashLeft = FlashSeconds;
        Puff(6);
        // The sound gets deeper with the damage.
        StageSound.PlayEffect(StageSound.AnyOf([.. SoundContent.Clips("crack")]), Transform.Position, 0.7f, 0.85f + 0.4f * health.Left);
    }

    void Puff(int count) => puffs.Emit(Transform.DrawnPosition, count);

    static Mesh Lines(ConvexCell.Seam[] seams)
    {
        var lines = new MeshBuilder();
        foreach (var (from, to, normal) in seams)
        {
            Vector3 side = Maths.Direction(Vector3.Cross(to - from, normal)) * CrackWidth, lift = normal * CrackLift;
            lines.Quad(Corner(from - side), Corner(from + side), Corner(to + side), Corner(to - side));

            int Corner(Vector3 place) => lines.Vertex(place + lift, normal);
        }
        return lines.Build("Cracks");
    }
}

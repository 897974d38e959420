using Voriz;

namespace KZ.Content;

/// <summary>Shows from afar who is hit and who is knocked out: stars fly off a hit bruiser, and circle over an unconscious one.</summary>
sealed class SeeingStars : Component
{
    /// <summary>The loss of health for each star, and the least loss that shows any.</summary>
    const float HealthPerStar = 2.5f, LeastLoss = 4;

    const float Above = 0.6f, Turns = 200, PopTime = 0.25f;

    static readonly Colour Gold = new(1, 0.8f, 0.16f);

    Actor actor = null!;
    ParticleSystem sparks = null!;
    MeshRenderer wreath = null!;
    float health, size;

    protected override void OnStarted()
    {
        actor = Get<Actor>()!;
        health = actor.statusHandeler.health;
        sparks = new GameObject("stars", Transform).Add<ParticleSystem>(static system =>
        {
            system.Rate = 0;
            system.Lifetime = (0.35f, 0.6f);
            system.Speed = (1.5f, 3.5f);
            system.Size = (0.2f, 0.36f);
            (system.Colour, system.OtherColour) = (Gold, Colour.White);
            system.Shape = EmissionShape.Cone(80, 0.15f);
            system.Gravity = 0.3f;
            system.Spin = (-400, 400);
            system.SizeOverLife = new Curve(new CurveKey(0, 0.4f, 0, 5), new CurveKey(0.2f, 1), new CurveKey(1, 0, -1.6f));
            system.SharedMaterial = ParticleMaterials.Star;
        });
        sparks.Transform.Forward = Vector3.UnitY;
        wreath = new GameObject("wreath", Transform).Add<MeshRenderer>(static renderer =>
        {
            renderer.Mesh = SharedAssets.GetOrAdd("Wreath of stars", Wreath);
            renderer.SharedMaterial = SharedAssets.GetOrAdd("Stars", static () => Material.Lit(Gold, "Stars"));
            renderer.CastsShadows = renderer.ReceivesShadows = false;
        });
        wreath.GameObject.SetActive(false);
    }

    protected override void OnLateFrame()
    {
        var head = actor.bodyHandeler.Head.PartTransform.DrawnPosition;
        var loss = health - actor.statusHandeler.health;
        health = actor.statusHandeler.health;
        if (loss >= LeastLoss) sparks.Emit(actor.statusHandeler.LastHitPoint ?? head, (int)(loss / HealthPerStar));

        var isOut = actor.actorState == Actor.ActorState.Unconscious;
        size = Maths.MoveTowards(size, isOut ? 1 : 0, Clock.Delta / PopTime);
        if (wreath.GameObject.ActiveSelf != size > 0) wreath.GameObject.SetActive(size > 0);
        if (size <= 0) return;
        wreath.Transform.Position = head + new Vector3(0, Above, 0);
        wreath.Transform.Rotation = Maths.FromEuler(0, (float)(Clock.Now * Turns % 360), 0) * Maths.FromEuler(12, 0, 0);
        wreath.Transform.LocalScale = new Vector3(size);
    }

    /// <summary>A ring of four thick, upright stars.</summary>
    static Mesh Wreath()
    {
        var star = MeshKit.Extrude(Outline.Rounded(Outline.Star(5, 0.15f, 0.078f), 0.02f), 0.07f, 0.016f);
        var parts = new MeshPart[4];
        for (var i = 0; i < parts.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.Tau * i / parts.Length);
            parts[i] = new MeshPart(star, new Vector3(sine * 0.33f, 0, cosine * 0.33f), Colour.White)
            {
                Angles = new Vector3(0, 360f * i / parts.Length, 0),
            };
        }
        return MeshKit.Merge("Wreath of stars", parts);
    }
}

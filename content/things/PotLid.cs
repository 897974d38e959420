/*
 * Builds the template of the shield and gives it its look, sound and particles. Build puts the
 * physics, the KZEscudoCapitan component and this one on a single object, and adds the visible
 * parts only where there are graphics. In play the component just reacts: OnCreated hooks Swing
 * and Clang to the shield's events, so shield must be set by then, and OnFrame glints while
 * Portador is null. The meshes are modelled lying flat, and Turned stands them up last, so that
 * their z becomes up.
 */
using Audio;
using KZ.Content.Sounds;
using KZ.Objetos;
using Skein.StateSync.Routers;

namespace KZ.Content;

/// <summary>The look and sound of the shield: a dented enamel pot lid that glints where it lies, and clangs.</summary>
sealed class PotLid : Component
{
    const float Radius = 0.3f, GlintPause = 2.2f;

    static readonly Colour
        Enamel = new(0.96f, 0.91f, 0.78f), Rim = new(0.16f, 0.27f, 0.42f), Paw = new(0.86f, 0.38f, 0.32f), Wood = new(0.72f, 0.52f, 0.32f),
        Spark = new(1, 0.93f, 0.6f);

    KZEscudoCapitan shield = null!;
    /// <summary>
    /// Both stay null on a headless machine, so every use checks for that.
    /// </summary>
    ParticleSystem? sparks, swoosh;
    AudioClip[] whoosh = [], clang = [];
    double nextGlint;

    public static void Register() =>
        BuiltIn.Register(KZEscudoCapitan.TemplateKey, static () => new Template(KZEscudoCapitan.TemplateKey, Build));

    static GameObject Build()
    {
        var lid = new GameObject(KZEscudoCapitan.TemplateKey);
        lid.Add<MeshCollider>(static disc => (disc.Mesh, disc.Convex) = (SharedAssets.GetOrAdd("Pot lid/Shape", Shape), true));
        lid.Add<InteractableObject>(static record => record.damageModifier = InteractableObject.Damage.Object);
        lid.Add<Body>(static body =>
        {
            body.Mass = 4;
            body.SpinLimit = 20;
            body.SpinDrag = 1.5f;
        });
        lid.Add<RigidbodySyncRouter>(static router => router.DeltaThreshold = 0.01f);
        // The lid floats like a little boat.
        lid.Sounding(Clatter.Tin).Floating(2);
        var look = lid.Add<PotLid>();
        look.shield = lid.Add<KZEscudoCapitan>();
        look.whoosh = [.. SoundContent.Clips("shield-whoosh")];
        look.clang = [.. SoundContent.Clips("shield-clang")];
        // The collider, body, router and clips are in place by now, so a headless machine
        // simulates the same lid without drawing it.
        if (Application.Headless) return lid;

        var renderer = lid.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (SharedAssets.GetOrAdd("Pot lid/Look", Look), SharedAssets.GetOrAdd("Pot lid/Enamel", Glaze));
        renderer.ShadesGround = true;
        look.sparks = Particles(lid, ParticleMaterials.Star, static stars =>
        {
            stars.Shape = EmissionShape.Cone(180, Radius);
            stars.Speed = (2, 4);
            stars.Lifetime = (0.2f, 0.4f);
            stars.Size = (0.1f, 0.2f);
            stars.Spin = (-400, 400);
            stars.Colour = Spark;
        });
        look.swoosh = Particles(lid, ParticleMaterials.Puff, static puffs =>
        {
            puffs.Shape = EmissionShape.Cone(180, Radius * 0.6f);
            puffs.Speed = 0.3f;
            puffs.Lifetime = (0.2f, 0.35f);
            puffs.Size = (0.14f, 0.28f);
            puffs.Colour = Colour.White.WithAlpha(0.75f);
        });
        return lid;
    }

    static ParticleSystem Particles(GameObject lid, Material material, Action<ParticleSystem> fill) =>
        new GameObject("Particles", lid.Transform).Add<ParticleSystem>(system =>
        {
            system.Rate = 0;
            // At a rate of 110 and a life of at most 0.35 s, the swoosh has about 39 puffs alive,
            // which fits under this limit.
            system.Limit = 48;
            system.SharedMaterial = material;
            system.SizeOverLife = Curve.Linear(0, 1, 1, 0);
            fill(system);
        });

    /// <summary>Turns a mesh that was made with its outer side up, so that this side faces -z.</summary>
    static Mesh Turned(string name, Mesh upright) => MeshKit.Merge(name, new MeshPart(upright) { Angles = new(-90, 0, 0) });

    /// <summary>
    /// The collider's simpler outline has 12 sides, a flat underside and a flat top of radius 0.1.
    /// The profile has no hollow, so the convex shape asked for in Build keeps its form.
    /// </summary>
    static Mesh Shape() => Turned("Pot lid shape", MeshKit.Lathe([new(0, -0.04f), new(Radius, -0.04f), new(Radius, 0), new(0.1f, 0.06f), new(0, 0.06f)], 12));

    static Mesh Look()
    {
        const int rings = 20;
        var profile = new List<Vector2> { new(0, 0.02f), new(0.15f, 0.005f), new(Radius - 0.02f, -0.035f) };
        // The first three points run outwards along the underside; these lead back over the outer
        // side, from radius 0.29 at height -0.016 to the axis at 0.06. Shape goes from bottom to
        // top in the same way.
        for (var i = rings; i >= 0; i--) profile.Add(new((Radius - 0.01f) * i / rings, Dome((Radius - 0.01f) * i / rings)));
        var dome = MeshKit.Lathe([.. profile], 48);
        // A dent depends on x and z alone, so the outer side and the underside sink together and
        // the lid keeps its thickness. Each dent is 22 mm deep in its centre and about 8 mm at 5
        // cm from it. The moved points make the old normals wrong, hence the recalculation.
        for (var i = 0; i < dome.Positions.Length; i++) dome.Positions[i].Y -= Dent(dome.Positions[i], -0.18f, 0.1f) + Dent(dome.Positions[i], 0.13f, -0.17f);
        dome.RecalculateNormals();

        List<MeshPart> parts =
        [
            new(dome, default, Enamel), new(MeshKit.Ring(Radius - 0.012f, 0.022f, 48), new(0, -0.02f, 0), Rim),
            new(MeshKit.Cylinder(0.02f, 0.05f, 0, 12), new(0, 0.075f, -0.02f), Wood),
            new(MeshKit.Sphere(0.046f, 16), new(0, 0.11f, -0.02f), Wood) { Scale = new(1, 0.7f, 1) },
            Blot(0, -0.025f, 0.085f, 0.08f, Paw), Blot(-0.055f, -0.07f, 0.062f, 0.055f, Paw), Blot(0.055f, -0.07f, 0.062f, 0.055f, Paw),
            Blot(-0.14f, 0.045f, 0.036f, 0.046f, Paw), Blot(-0.055f, 0.128f, 0.04f, 0.052f, Paw),
            Blot(0.055f, 0.128f, 0.04f, 0.052f, Paw), Blot(0.14f, 0.045f, 0.036f, 0.046f, Paw),
            // Chips in the enamel.
            Blot(0.225f, 0.13f, 0.018f, 0.026f, Rim), Blot(-0.12f, -0.225f, 0.024f, 0.015f, Rim),
        ];
        return Turned("Pot lid", MeshKit.Merge("Pot lid", [.. parts]));

        static float Dent(Vector3 at, float x, float z) => 0.022f * MathF.Exp(-Vector2.DistanceSquared(new(at.X, at.Z), new(x, z)) * 420);
    }

    static float Dome(float radius) => 0.06f - radius * radius * 0.9f;

    /// <summary>An oval of paint that follows the dome.</summary>
    static MeshPart Blot(float x, float z, float width, float length, Colour colour)
    {
        var blot = MeshKit.Sphere(1, 16);
        foreach (ref var point in blot.Positions.AsSpan())
        {
            var place = new Vector2(x + point.X * width, z + point.Z * length);
            // The unit sphere becomes a flat lens: x and z are scaled to the oval, and y keeps 5
            // mm to either side of the dome's height at that spot. For the big pad, centred 0.025
            // from the middle, that height is 0.0594.
            point = new Vector3(place.X, Dome(place.Length()) + point.Y * 0.005f, place.Y);
        }
        blot.RecalculateNormals();
        return new MeshPart(blot, default, colour);
    }

    static Material Glaze()
    {
        var material = Material.Make("KerfuffleZoo/Surface/VinylOrMetal")!;
        material.SetFloat("_Smoothness", 0.8f);
        return material;
    }

    protected override void OnCreated()
    {
        shield.PhaseChanged += Swing;
        shield.Clanged += Clang;
    }

    protected override void OnFrame()
    {
        // nextGlint stands still while Portador is set, so a lid that is let go more than 2.2 s
        // after its last glint glints at once.
        if (sparks == null || shield.Portador != null || Clock.Now < nextGlint) return;
        nextGlint = Clock.Now + GlintPause;
        var rim = Transform.DrawnPosition + Transform.Right * (Radius * 0.7f) + Vector3.UnitY * 0.15f;
        sparks.Emit(new Particle(rim, Vector3.UnitY * 0.3f, Spark, 0.34f, 0.6f, Spin: 240));
    }

    void Swing()
    {
        // The puffs flow from a phase change that finds Golpeando true until one that finds it
        // false.
        if (swoosh != null) swoosh.Rate = shield.Golpeando ? 110 : 0;
        if (shield.Golpeando) Play(whoosh);
    }

    void Clang()
    {
        sparks.Live()?.Emit(7);
        Play(clang);
    }

    void Play(AudioClip[] clips) => StageSound.PlayEffect(StageSound.AnyOf(clips), Transform.Position, 1, StageSound.Dice.Range(0.94f, 1.06f));
}

/*
 * Builds and animates a networked party popper. Build makes the template that Register enters
 * under Key: a root with a network identity and, where there are graphics, the cone, its particle
 * systems and the component. Once the component starts, OnStarted plays the bang, and OnFrame
 * derives the cone's place, turn and size from age and the root, while the particle systems run by
 * their own duration.
 */
using Audio;
using KZ.Content.Sounds;
using Wire;

namespace KZ.Content;

/// <summary>
/// The prize for the winners of a match: a party popper that goes off over their heads, and showers confetti and streamers.
/// </summary>
sealed class PartyPopper : Component
{
    const string Key = "PartyPopper";

    const float Showers = 6, PopTime = 0.25f;

    /// <summary>The metres by which the popper is lowered from where the match puts it, into the close-up of the winners.</summary>
    const float LetDown = 2.2f;

    /// <summary>The distance in metres up to which the bang has full volume.</summary>
    const float HearingDistance = 20;

    static readonly Colour[] Papers = [new(1, 0.3f, 0.45f), new(1, 0.82f, 0.2f), new(0.25f, 0.75f, 1), new(0.4f, 0.85f, 0.4f), new(0.75f, 0.5f, 1)];

    Transform cone = null!;
    float age;

    public static Template Template => BuiltIn.Get<Template>(Key)!;

    public static void Register() => BuiltIn.Register(Key, static () => new Template(Key, Build));

    static GameObject Build()
    {
        var root = new GameObject(Key);
        root.Add<NetworkIdentity>();
        // A headless machine gets the bare identity. As the component is left out too, OnFrame
        // never meets an unset cone.
        if (Application.Headless) return root;

        var cone = new GameObject("Cone", root.Transform);
        var renderer = cone.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (SharedAssets.GetOrAdd(Key, Cone), SharedAssets.GetOrAdd(Key + " paint", static () => ToySet.Paint(Key)));
        foreach (var colour in Papers)
        {
            Shower(cone, colour, static confetti =>
            {
                confetti.Rate = 36;
                confetti.Size = (0.07f, 0.13f);
                confetti.Spin = (-500, 500);
            });
            Shower(cone, colour, static streamers =>
            {
                streamers.Rate = 2.5f;
                streamers.Size = 0.06f;
                streamers.TrailTime = 0.5f;
            });
        }
        root.Add<PartyPopper>().cone = cone.Transform;
        return root;
    }

    /// <summary>The striped cone, with its mouth downwards and a bead on its string.</summary>
    static Mesh Cone()
    {
        const int stripes = 5;
        var cone = new ToySet();
        for (var i = 0; i < stripes; i++)
        {
            // Rim(0) is (0.3, 0) and Rim(5) is (0.05, 0.72), so the wide end lies at the bottom.
            // The two added points on the axis close each stripe at both ends.
            Vector2 low = Rim(i), high = Rim(i + 1);
            cone.Add(MeshKit.Lathe([low with { X = 0 }, low, high, high with { X = 0 }], 20), default, i % 2 == 0 ? Papers[0] : new Colour(1, 0.95f, 0.85f));
        }
        cone.Add(MeshKit.Tube([new(0, 0.7f, 0), new(0.03f, 0.85f, 0), new(0, 1, 0)], 0.015f, 6), default, Colour.White);
        return cone.Egg(new(0, 1.04f, 0), new(0.07f), Papers[1]).Join(Key);

        static Vector2 Rim(int stripe) => Vector2.Lerp(new(0.3f, 0), new(0.05f, 0.72f), stripe / (float)stripes);
    }

    static void Shower(GameObject cone, Colour colour, Action<ParticleSystem> fill)
    {
        var mouth = new GameObject("Paper", cone.Transform);
        mouth.Transform.LocalRotation = Maths.FromEuler(90, 0, 0);
        mouth.Add<ParticleSystem>(system =>
        {
            system.Loop = false;
            // Emission stops after 6 s, when the cone starts to shrink; the last paper flies on
            // for up to 2.6 s.
            system.Duration = Showers;
            system.Lifetime = (1.8f, 2.6f);
            system.Rotation = (0, 360);
            system.Shape = EmissionShape.Cone(80, 0.15f);
            system.Speed = (1.5f, 4);
            system.Gravity = 0.12f;
            // The air soon slows paper down.
            system.SpeedOverLife = Curve.Linear(0, 1, 1, 0.2f);
            system.Colour = colour;
            system.SharedMaterial = ParticleMaterials.Paper;
            // This comes last, so what a caller sets wins over the shared values.
            fill(system);
        });
    }

    protected override void OnStarted()
    {
        if (SoundContent.Clip("party-popper").Live() is { } bang)
            AudioController.Instance.Live()?.Play3DAt(bang, Transform.Position, volume: 0.3f, minDistance: HearingDistance);
    }

    protected override void OnFrame()
    {
        age += Clock.Delta;
        // The fall starts fast and eases out: after one second 1 - exp(-3) is 0.95, so the cone
        // hangs 2.09 m below the root, and it never passes 2.2 m.
        cone.Position = Transform.Position - Vector3.UnitY * (LetDown * (1 - MathF.Exp(-3 * age)));
        cone.Rotation = Maths.FromEuler(16 * MathF.Sin(age * 5), age * 70, 0);
        // The time since the start or the time left until 6.25 s sets the size, whichever is
        // smaller: the scale is 0.4 at 0.1 s, 1 from 0.25 s to 6 s, and 0.2 at 6.2 s. The floor of
        // 0.001 keeps it from reaching zero or turning negative afterwards.
        cone.LocalScale = new Vector3(Math.Clamp(Math.Min(age, Showers + PopTime - age) / PopTime, 0.001f, 1));
    }
}

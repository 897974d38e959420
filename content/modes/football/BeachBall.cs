/*
 * Builds the football with its physics, looks, camera target and effects, and lets other code show
 * the same ball without a body through Show. Build wires the parts into the Football component,
 * which therefore has to be added before its materials, clips and particles are assigned. A
 * headless run returns before the sounds and the pointer are added, but still gets the renderer,
 * materials and particle system. The Template property counts on the key having been registered.
 */
using KZ.Content.Sounds;
using Skein.StateSync.Routers;
using Wire;

namespace KZ.Content;

/// <summary>The football: a beach ball that has popped before, and been patched.</summary>
public static class BeachBall
{
    public const string Key = "Football";
    public const float Radius = 0.4f;

    /// <summary>The distance within which a bruiser's hips have the ball.</summary>
    const float Reach = 1.1f;

    public static Template Template => BuiltIn.Get<Template>(Key)!;

    /// <summary>Shows the ball on an object, without a body.</summary>
    public static MeshRenderer Show(GameObject ball) => ball.Add<MeshRenderer>(static renderer =>
    {
        renderer.Mesh = SharedAssets.GetOrAdd("Beach ball", Skin);
        renderer.ShadesGround = true;
        renderer.SharedMaterial = Plastic(new Colour(1.15f, 1.15f, 1.15f), new Colour(0.3f, 0.3f, 0.3f));
    });

    internal static GameObject Build()
    {
        var ball = new GameObject(Key);
        ball.Add<NetworkIdentity>();
        // This is the solid skin; the second sphere further down is only a trigger.
        ball.Add<SphereCollider>(static skin => (skin.Radius, skin.Friction) = (Radius, 0.6f));
        ball.Add<Body>(static body =>
        {
            body.Mass = Football.PlayMass;
            body.Bounciness = 0.5f;
            body.Drag = 0.4f;
            // With less, the ball rolls away from whoever dribbles it, and out of reach of a kick.
            body.SpinDrag = 2.6f;
            body.SpinLimit = 20;
            // Continuous detection keeps a hard kick from carrying the ball through thin colliders
            // between two steps.
            body.Continuous = body.NeverSleeps = true;
        });
        // The trigger reaches 0.7 beyond the ball's skin: 1.1 less the radius of 0.4.
        ball.Add<SphereCollider>(static reach => (reach.Radius, reach.Trigger) = (Reach, true));
        ball.Add<InteractableObject>().priorityModifier = InteractableObject.Priority.Highest;
        ball.Add<RigidbodySyncRouter>();

        var football = ball.Add<Football>();
        // Show must run here, since the material it puts on the renderer is also the one Football
        // keeps as its default.
        football.defaultMaterial = Show(ball).SharedMaterial;
        // The overtime look has a darker tint but a far stronger glow, up to 0.85 against 0.3.
        football.overtimeMaterial = Plastic(new Colour(0.7f, 0.62f, 0.12f), new Colour(0.85f, 0.7f, 0.08f));
        (football.popClip, football.raspClip) = (SoundContent.Clips("pop"), SoundContent.Clips("rasp"));
        football.ballParticleSystem = new GameObject("Scraps", ball.Transform).Add<ParticleSystem>(Scraps);
        football.CameraHelperTarget = new GameObject("Ball's camera target", ball.Transform).Add<CMTargetObject>(target =>
        {
            target._ToTrack = ball.Transform;
            target.nonhumanWeighting = 1;
            target.nonhumanRadius = 1.6f;
            target._SmoothTime = 0.15f;
        });
        football.CameraHelperTarget.GameObject.Add<FadeStageWeight>();
        if (Application.Headless) return ball;
        ball.Add<BallSounds>().Clips = SoundContent.Clips("ball-kick");
        BallPointer.Add(ball);
        return ball;
    }

    // A little glow keeps the ball the brightest thing in the shadow of a scrum.
    static Material Plastic(Colour tint, Colour glow)
    {
        var material = Material.Lit(tint, "Beach ball");
        material.SetFloat("_Smoothness", 0.65f);
        material.SetColour("_EmissionColor", glow);
        return material;
    }

    static Mesh Skin()
    {
        Colour white = new(0.98f, 0.96f, 0.9f), plaster = new(0.9f, 0.7f, 0.5f);
        var ball = new ToySet().Add(ToyProps.Striped(Radius, 36, new(1, 0.5f, 0.1f), new(1, 0.82f, 0.1f), new(0.98f, 0.3f, 0.6f)), default);
        ball.Add(MeshKit.Cylinder(0.05f, 0.06f, 0.015f, 10), new(0, Radius, 0), white);
        // Each of the three turns carries two strips, the second rolled by 90 degrees about z, so
        // three crosses are made from six plasters.
        foreach (var turn in (ReadOnlySpan<Vector3>)[new(15, 60, 0), new(-25, 180, 20), new(30, -62, 50)])
            foreach (var across in (ReadOnlySpan<float>)[0, 90])
                ball.Add(Plaster(), default, plaster, turn + new Vector3(0, 0, across));
        return ball.Join("Beach ball");

        // The strip follows the ball's curve: seven points at steps of 0.11 radians span 0.66
        // radians, about 0.26 long at radius 0.4. The arc is centred on +z round the ball's
        // centre, so a rotation alone carries it to its place on the skin.
        static Mesh Plaster() => MeshKit.Sweep(
            [.. Enumerable.Range(-3, 7).Select(static i => new Vector3(MathF.Sin(i * 0.11f), 0, MathF.Cos(i * 0.11f)) * Radius)],
            Outline.Rectangle(0.025f, 0.09f));
    }

    static void Scraps(ParticleSystem paper)
    {
        // The system stays silent until it is told to play, and without a loop each play is a
        // single burst.
        paper.PlayAtStart = false;
        paper.Loop = false;
        paper.Duration = 0.35f;
        // At this rate a burst of 0.35 seconds throws about 112 scraps.
        paper.Rate = 320;
        paper.Lifetime = (1, 2);
        paper.Speed = (3, 9);
        paper.Size = (0.16f, 0.3f);
        paper.Shape = EmissionShape.Cone(180, 0.2f);
        paper.Gravity = 0.2f;
        paper.Rotation = (0, 360);
        paper.Spin = (-500, 500);
        (paper.Colour, paper.OtherColour) = (new Colour(1.1f, 1, 0.35f), new Colour(1.1f, 0.4f, 0.7f));
        paper.SpeedOverLife = new Curve(new CurveKey(0, 1), new CurveKey(0.3f, 0.35f), new CurveKey(1, 0.25f));
        // Scraps keep their full size for 80% of their life and then dwindle to nothing, so that
        // they do not vanish abruptly. One that lives 2 seconds starts to shrink at 1.6.
        paper.SizeOverLife = new Curve(new CurveKey(0, 1), new CurveKey(0.8f, 1), new CurveKey(1, 0));
        paper.SharedMaterial = ParticleMaterials.Paper;
    }
}

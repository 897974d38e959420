using Audio;
using KZ.Stages.Chute;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The pressure gauge on the chute's boiler. Its needle shows the escalation clock; at the end it bursts, and steam comes out.
/// </summary>
sealed class Gauge
{
    const float Sweep = 120;

    readonly Stage stage;
    readonly Piece dial;
    readonly SceneAudioClip roar;
    ParticleSystem? puffs, steam;
    GameObject? face;
    double tremblesUntil;

    public Gauge(Stage stage, Vector3 at)
    {
        this.stage = stage;
        dial = stage.Group("Gauge", at);
        dial.Cylinder("Case", new(0, -0.25f, -0.2f), 0.85f, 0.5f, Stuff.Steel).Turned(90, 0, 0);
        var controller = dial.Add<PipePressureGuageController>(static made => (made.rotationMin, made.rotationMax) = (-Sweep, Sweep));
        dial.Add<PipePressureEscalations>().GuageControllers.Add(controller);
        roar = dial.LoopedSound("steam-loop", 0.3f);
        stage.VisualOnly(Draw);
    }

    /// <summary>Lets off a little steam, as a warning.</summary>
    public void Hiss()
    {
        tremblesUntil = Clock.Now + 2.5f;
        MachineSounds.Play("steam-hiss", dial.Transform.Position, 0.45f);
        puffs.Live()?.Emit(30);
    }

    public void Burst()
    {
        roar.Play();
        face.Live()?.SetActive(false);
        steam.Live()?.Play();
        if (stage.CatchingUp) return;

        MachineSounds.Play("pop-1", dial.Transform.Position, 1, 0.6f);
        puffs.Live()?.Emit(60);
        if (!Stage.HasAuthority) return;

        var blast = new GameObject("Blast", dial.Transform);
        blast.Add<ForceVolume>(static volume => volume.maxLifetime = 0.2f);
    }

    void Draw()
    {
        var scale = Print.Picture("Gauge", static sheet =>
        {
            sheet.Arc(default, 0.72f, 210, 90, 0.2f, Sage).Arc(default, 0.72f, 90, 15, 0.2f, Ochre).Arc(default, 0.72f, 15, -30, 0.2f, Cherry);
        });
        var front = dial.Group("Face", new(0, 0, 0.06f));
        front.Extrusion("Dial", default, Outline.Circle(0.74f), 0.04f, Stuff.China.Printed(scale.On(Faces.Front | Faces.Back)));
        var needle = front.Group("Needle", new(0, 0, 0.05f));
        needle.Extrusion("Point", default, [new(-0.07f, -0.12f), new(0.07f, -0.12f), new(0, 0.64f)], 0.03f, Stuff.Plastic.Dyed(Ink));
        needle.Ball("Hub", default, 0.1f, Stuff.Steel);
        needle.Animated((place, seconds) => place.LocalRotation = Maths.FromEuler(0, 0,
            Maths.Lerp(-Sweep, Sweep, stage.Progress) + MathF.Sin(seconds * 40) * (Clock.Now < tremblesUntil ? 14 : 1 + 3 * stage.Progress)));
        face = front.Object;

        puffs = Steam(dial.Group("Puffs"), EmissionShape.Cone(60, 0.5f), 0, (2, 6));
        steam = Steam(dial.Group("Steam", new(1, -1.4f, -0.4f)), EmissionShape.Box(new(15, 1.4f, 0.2f)), 90, (9, 14));
    }

    static ParticleSystem Steam(Piece from, EmissionShape shape, float rate, FloatRange speed) => from.Add<ParticleSystem>(system =>
    {
        system.Shape = shape;
        system.Rate = rate;
        system.Speed = speed;
        system.PlayAtStart = rate == 0;
        system.Lifetime = (0.8f, 1.3f);
        system.Size = (0.5f, 1.1f);
        system.Colour = Colour.White.WithAlpha(0.5f);
        system.SizeOverLife = Curve.Linear(0, 1, 1, 0.1f);
        system.SharedMaterial = ParticleMaterials.Puff;
    });
}

using KZ.Game;
using KZ.Gamemodes.CTF;
using Skein.StateSync.Routers;

namespace KZ.Content;

/// <summary>A crew's flag: a felt pennant on a lolly stick. It flutters until it is captured, and then hangs limp and pale.</summary>
sealed class Pennant : Component
{
    public const string Key = "Modes/Flag";

    const float FootHeight = 0.16f, Pole = 1.5f;

    static readonly Colour Wood = new(0.85f, 0.7f, 0.5f), Pale = new(0.8f, 0.78f, 0.75f);

    Flag flag = null!;
    bool taken;
    float limp;

    public static Template? Template => BuiltIn.Get<Template>(Key);

    public static GameObject Build()
    {
        var thing = new GameObject("Flag");
        thing.Add<BoxCollider>(static foot => (foot.Centre, foot.Size) = (Vector3.UnitY * FootHeight / 2, new Vector3(0.5f, FootHeight, 0.5f)));
        thing.Add<CapsuleCollider>(static pole =>
        {
            pole.Centre = Vector3.UnitY * (0.1f + Pole / 2);
            pole.Radius = 0.08f;
            pole.Height = Pole;
        });
        // The centre of mass is so low that the flag rights itself.
        thing.Add<Body>(static body => (body.Mass, body.CentreOfMass) = (25, Vector3.UnitY * 0.1f));
        thing.Add<InteractableObject>().priorityModifier = InteractableObject.Priority.Highest;
        thing.Add<RigidbodySyncRouter>();
        thing.Add<KillVolumeChecker>();
        thing.Add<SpawnOverlap>();
        thing.Sounding(Clatter.Wood).Floating(Clatter.Wood);
        thing.Add<Soaking>();
        var flag = thing.Add<Flag>();
        if (Application.Headless) return thing;

        ModeLooks.Show(thing, "Lolly stick", Stick);
        flag._targetRenderer = ModeLooks.Show(thing, "Pennant", Felt);
        flag._targetRenderer.Transform.LocalPosition = Vector3.UnitY * (Pole + 0.02f);
        thing.Add<Pennant>().flag = flag;
        return thing;
    }

    // No message tells a client of a capture, so it watches for the contact.
    protected override void OnTriggerEntered(Collider other) => taken |= other.Get<FlagCapturePoint>() is { } home && home.CrewID != flag.CrewID;

    protected override void OnFrame()
    {
        limp = Maths.MoveTowards(limp, taken || flag.Captured ? 1 : 0, 2 * Clock.Delta);
        var felt = flag._targetRenderer!.Transform;
        felt.LocalRotation = Maths.FromEuler(0, MathF.Sin((float)Clock.Now * 4 + flag.CrewID) * 16 * (1 - limp), -62 * limp);
        felt.LocalScale = new Vector3(1, 1 - 0.55f * limp, 1);
        if (limp is > 0 and < 1) flag.TargetMaterial!.Colour = Vector4.Lerp(flag.TargetMaterial.Colour, Pale, 4 * Clock.Delta);
    }

    /// <summary>Lets a flag float for a while, so that a swimmer can save it. Then the flag sinks, and returns to its base.</summary>
    sealed class Soaking : Component
    {
        const float Seconds = 8;

        SimpleBuoyancy buoyancy = null!;
        float wet;

        protected override void OnAttached() => buoyancy = Get<SimpleBuoyancy>()!;

        protected override void OnStep()
        {
            wet = buoyancy.Liquid != null ? wet + Clock.Step : 0;
            buoyancy.IsEnabled = wet < Seconds;
        }
    }

    static Mesh Stick() => new ToySet()
        .Box(Vector3.UnitY * FootHeight / 2, new(0.5f, FootHeight, 0.5f), new Colour(0.62f, 0.48f, 0.35f), 0.05f)
        .Add(MeshKit.Extrude(Outline.Rounded(Outline.Rectangle(0.16f, Pole + 0.06f), 0.075f), 0.07f, 0.02f), Vector3.UnitY * (0.1f + Pole / 2), Wood)
        .Join("Lolly stick");

    /// <summary>The pennant's felt. It hangs from its upper corner, which is the origin.</summary>
    static Mesh Felt() => new ToySet()
        .Add(MeshKit.Extrude(Outline.Rounded([new(0, 0), new(0, -0.68f), new(1.1f, -0.34f)], 0.04f), 0.09f, 0.025f), Vector3.Zero, Colour.White)
        .Add(MeshKit.Extrude(Outline.Star(5, 0.17f, 0.08f), 0.11f, 0.01f), new(0.33f, -0.34f, 0), new Colour(0.5f, 0.5f, 0.5f))
        .Join("Pennant");
}

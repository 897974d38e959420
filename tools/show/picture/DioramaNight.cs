namespace KZ.Show;

/// <summary>The small stage at night, lit by lamps that cast shadows.</summary>
public sealed class DioramaNight : ShowScene
{
    public override string Name => "diorama-night";
    public override string Shows => "the same stage at night: a lamp, sparks, a screen that shows the toy";

    public override void Build()
    {
        var camera = Diorama.Stage();
        Sun(new Colour(0.45f, 0.6f, 1), 0.12f).Name = "Moon";
        Surroundings.AmbientIntensity = 0.18f;
        Surroundings.Sky!.SetFloat("_Exposure", 0.06f);
        GlobalValues.SetColour("_FogColor", new Colour(0.10f, 0.14f, 0.25f));
        GlobalValues.SetColour("_SkyColor", new Colour(0.05f, 0.08f, 0.18f));
        camera.Profile = new VolumeProfile();
        camera.Profile.Add<Bloom>().Intensity = 0.5f;
        camera.Profile.Add<Vignette>().Intensity = 0.25f;

        var lamp = Lamp("Lamp", LightKind.Spot, new Vector3(-2, 3.6f, -0.5f), new Colour(1, 0.85f, 0.6f), 14);
        lamp.SpotAngle = 75;
        lamp.Range = 18;
        lamp.Transform.LookAt(new Vector3(0, 0, 0.4f));
        var bulb = Lamp("Bulb", LightKind.Point, new Vector3(1.05f, 0.9f, 0.4f), new Colour(1, 0.45f, 0.3f), 0.9f);
        bulb.Range = 6;

        var sparks = new GameObject("Sparks").Add<ParticleSystem>(static system =>
        {
            system.Rate = 45;
            system.Lifetime = (0.35f, 0.9f);
            system.Speed = (1.5f, 3);
            system.Size = (0.02f, 0.04f);
            (system.Colour, system.OtherColour) = (new Colour(2.6f, 1.7f, 0.5f), new Colour(2.4f, 0.9f, 0.25f));
            system.Shape = EmissionShape.Cone(40);
            system.Gravity = 0.5f;
            system.TrailTime = 0.1f;
            system.SharedMaterial = ParticleMaterials.Glow;
        });
        sparks.Transform.SetPose(new Vector3(1.55f, 0.82f, 1.15f), Maths.FromEuler(-90, 0, 0));
        Screen();
    }

    static Light Lamp(string name, LightKind kind, Vector3 at, Colour colour, float intensity)
    {
        var lamp = new GameObject(name).Add<Light>();
        lamp.Kind = kind;
        lamp.Colour = colour;
        lamp.Intensity = intensity;
        lamp.CastsShadows = true;
        lamp.Transform.Position = at;
        return lamp;
    }

    /// <summary>A second camera looks at the toy's face, and a screen on the wall shows what it sees.</summary>
    static void Screen()
    {
        var camera = new GameObject("Back camera").Add<Camera>();
        camera.FieldOfView = 40;
        camera.Target = new CameraTexture(320, 180);
        camera.Transform.Position = new Vector3(-0.7f, 1.35f, -1.5f);
        camera.Transform.LookAt(new Vector3(0, 1.22f, 0));

        var screen = new GameObject("Screen").Add<MeshRenderer>();
        screen.Mesh = new Mesh
        {
            Positions = [new(-0.8f, -0.45f, 0), new(-0.8f, 0.45f, 0), new(0.8f, 0.45f, 0), new(0.8f, -0.45f, 0)],
            Coordinates = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            SubMeshes = [[0, 1, 2, 0, 2, 3]],
            Bounds = new Bounds(Vector3.Zero, new Vector3(0.8f, 0.45f, 0)),
        };
        screen.SharedMaterial = Material.Make("Toybox/Unlit")!;
        screen.SharedMaterial.SetTexture("_BaseMap", camera.Target);
        screen.Transform.Position = new Vector3(-1.75f, 1.6f, 2.65f);
        screen.CastsShadows = false;
    }
}

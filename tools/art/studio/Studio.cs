using KZ.App;
using KZ.Core.Loading;

namespace KZ.Art;

/// <summary>Takes the pictures. The viewer looks along z: x is right and y is up.</summary>
static class Studio
{
    public static Colour Cream => new(1, 0.98f, 0.93f);

    /// <summary>The layer of all that the tool builds; a cut-out shows nothing else.</summary>
    const int Layer = 30;

    public static void Await(Func<bool> holds)
    {
        if (!GameStart.StepUntil(holds)) throw new InvalidOperationException("The game did not get there; see its log.");
    }

    /// <summary>Builds a subject under the studio's light and cuts it out.</summary>
    /// <param name="view">The middle of the picture, and its width and height in metres.</param>
    /// <param name="pitch">How far the viewer looks down, in degrees.</param>
    public static Sheet CutOut(Action build, (Vector2 Middle, Vector2 Size) view, float pixelsAMetre, float pitch = 12)
    {
        var light = Gather(Light);
        var subject = Gather(build);
        subject.GameObject.SetLayerBelow(Layer);
        Settle();

        var size = view.Size * pixelsAMetre;
        var camera = Camera((int)size.X, (int)size.Y);
        camera.Orthographic = true;
        camera.OrthographicSize = view.Size.Y / 2;
        camera.Far = 16;
        camera.Mask = 1 << Layer;
        camera.Backdrop = Backdrop.Colour;
        camera.Antialiasing = Antialiasing.None;
        camera.Effects = false;
        camera.Transform.Rotation = Maths.FromEuler(pitch, 0, 0);
        camera.Transform.Position = new Vector3(view.Middle, 0) - camera.Transform.Forward * 6;

        // The subject is what looks the same before black and before white.
        PictureSettings.Multisampling = 1;
        var (dark, bright) = (Take(camera, Colour.Black), Take(camera, Colour.White));
        Clear(light, subject, camera.Transform);
        return new Sheet(dark.Width, dark.Height).Paint((x, y) => dark[x, y].WithAlpha(bright[x, y].G - dark[x, y].G < 0.3f ? 1 : 0));
    }

    /// <summary>The open scene through a camera of the tool's own, drawn at twice the size and scaled down.</summary>
    public static Sheet Photograph(Vector3 from, Vector3 at, float angle, int width, int height)
    {
        var camera = Camera(width * 2, height * 2);
        camera.FieldOfView = angle;
        camera.Mask = ~(1 << LoadScreenSystem.Layer);
        camera.Transform.Position = from;
        camera.Transform.LookAt(at);
        var picture = Take(camera, Colour.Black);
        Clear(camera.Transform);
        var large = new Sheet(picture.Width, picture.Height).Paint((x, y) => picture[x, y].WithAlpha(1));
        return new Sheet(width, height).Draw(large, new Vector2(width, height) / 2, 0.5f);
    }

    /// <summary>Puts all that a builder makes below one object, to be moved as one.</summary>
    public static Transform Gather(Action build)
    {
        var group = new GameObject("Group").Transform;
        var before = Find.All<Transform>().ToHashSet();
        build();
        foreach (var made in Find.All<Transform>().Where(made => made.Parent == null && !before.Contains(made)).ToList()) made.SetParent(group);
        return group;
    }

    /// <summary>Lets elbows, knees and mittens follow a new pose.</summary>
    public static void Settle()
    {
        for (var i = 0; i < 20; i++) Engine.Frame(0.02);
    }

    public static void Clear(params Transform[] things)
    {
        foreach (var thing in things) thing.GameObject.Destroy();
    }

    static void Light()
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.Sun = true;
        sun.CastsShadows = true;
        sun.Colour = new Colour(1, 0.95f, 0.86f);
        sun.Intensity = 1.5f;
        sun.Transform.Forward = new Vector3(0.3f, -0.55f, 0.8f);
        Surroundings.AmbientSky = new Colour(0.7f, 0.72f, 0.84f);
        Surroundings.AmbientSides = new Colour(0.62f, 0.6f, 0.68f);
        Surroundings.AmbientGround = new Colour(0.6f, 0.48f, 0.5f);
    }

    static Camera Camera(int width, int height)
    {
        var camera = new GameObject("Studio camera").Add<Camera>();
        camera.Enabled = false;
        camera.Target = new CameraTexture(width, height);
        return camera;
    }

    static Picture Take(Camera camera, Colour background)
    {
        camera.Background = background;
        PictureSettings.SunShadowSize = 4096;
        camera.Draw();
        return camera.Target!.Read()!;
    }
}

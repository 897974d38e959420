using KZ.Content;
using KZ.Core;

namespace KZ.Show;

/// <summary>A small scene that shows one thing to a developer. New subclasses are found by reflection.</summary>
public abstract class ShowScene
{
    /// <summary>The scene's name on the command line.</summary>
    public abstract string Name { get; }

    /// <summary>A description for the list of scenes, in a few words.</summary>
    public abstract string Shows { get; }

    /// <summary>Builds the objects, like any scene recipe.</summary>
    public abstract void Build();

    /// <summary>How the engine starts for it: with the content registered, and straight into this scene.</summary>
    public virtual EngineOptions Options(params string[] arguments) => new()
    {
        Arguments = arguments,
        StaticResets = GameHooks.StaticResets,
        BeforeFirstScene = [Catalogue.Register, () => Scenes.Register(Name, Build)],
        FirstScene = Name,
    };

    /// <summary>Whether loading is over; the seconds until the picture count from here.</summary>
    public virtual bool Ready => true;

    /// <summary>A sun with shadows; it stands behind the viewer's left shoulder unless told otherwise.</summary>
    public static Light Sun(Colour colour, float intensity = 1, Vector3? forward = null)
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.Sun = true;
        sun.CastsShadows = true;
        sun.Colour = colour;
        sun.Intensity = intensity;
        sun.Transform.Forward = forward ?? new Vector3(0.55f, -0.8f, 0.55f);
        return sun;
    }

    /// <summary>The camera that shows the scene from one place towards another, with its vertical angle of view.</summary>
    public static Camera Look(Vector3 from, Vector3 at, float angle)
    {
        if (GlobalCamera.Current != null) GlobalCamera.Current.Get<Camera>()!.Enabled = false;
        var camera = new GameObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.FieldOfView = angle;
        camera.Transform.Position = from;
        camera.Transform.LookAt(at);
        return camera;
    }

    /// <summary>Seconds of the game's clock after which a scene that is not ready counts as failed.</summary>
    public virtual double Patience => 20;

    /// <summary>The value after an option on the command line, or null.</summary>
    protected static string? Given(string option) => Application.Arguments.SkipWhile(word => word != option).ElementAtOrDefault(1);

    /// <summary>All show scenes by name.</summary>
    public static IReadOnlyList<ShowScene> All { get; } =
    [
        .. typeof(ShowScene).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(ShowScene)) && !type.IsAbstract)
            .Select(static type => (ShowScene)Activator.CreateInstance(type)!)
            .OrderBy(static scene => scene.Name, StringComparer.Ordinal),
    ];
}

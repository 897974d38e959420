using KZ.Core;

namespace Tests;

/// <summary>Starts an engine that draws small pictures without a display.</summary>
public abstract class PictureTest : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("toybox-picture-").FullName;
    readonly List<string> complaints = [];

    protected PictureTest(int width = 64, int height = 64)
    {
        Engine.Start(new EngineOptions
        {
            Offscreen = true, Width = width, Height = height, Arguments = ["-userfolder", folder], StaticResets = GameStatics.All, Background = Colour.Black,
        });
        Log.Written += line =>
        {
            if (line.Kind != LogKind.Info) complaints.Add(line.Text);
        };
    }

    /// <summary>What was logged as warning or error.</summary>
    protected IReadOnlyList<string> Complaints => complaints;

    /// <summary>Runs one frame and reads what it shows.</summary>
    protected static Picture Draw()
    {
        Engine.Frame(0.02);
        return Window.Read()!;
    }

    /// <summary>A camera at the origin that looks along +z at a plain colour.</summary>
    protected static Camera Look(Colour background = default)
    {
        var camera = new GameObject("Camera").Add<Camera>();
        camera.Backdrop = Backdrop.Colour;
        camera.Background = background;
        return camera;
    }

    protected static MeshRenderer Box(Vector3 at, Vector3 size, Material material)
    {
        var renderer = new GameObject("Box").Add<MeshRenderer>();
        renderer.Transform.Position = at;
        renderer.Mesh = MeshKit.Box(size, 0);
        renderer.SharedMaterial = material;
        return renderer;
    }

    public virtual void Dispose()
    {
        if (Engine.Running) Engine.Close();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}

namespace Tests.engine.graphics;

/// <summary>Starts an engine that draws small pictures without a display.</summary>
public abstract class PictureTest(int width = 64, int height = 64)
    : EngineTest(new EngineOptions { Offscreen = true, Width = width, Height = height, Background = Colour.Black })
{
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
}

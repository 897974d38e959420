namespace Toybox;

/// <summary>
/// Draws things once while nobody is looking: shaders are compiled, and meshes uploaded, when they are first drawn, which would
/// otherwise halt the picture during play.
/// </summary>
public static class ShaderWarmup
{
    /// <summary>Whether frames are being drawn at all, so that there is something to gain.</summary>
    public static bool Useful => Application.CanDraw && !Window.Paused;

    /// <summary>How many shader programs have been compiled in this run.</summary>
    public static int ProgramsCompiled { get; internal set; }

    /// <summary>
    /// Draws everything in the open scenes and in some templates into a small texture, also what is inactive or out of view.
    /// </summary>
    /// <param name="camera">Its effects, and the scenes' lights and sky, decide which programs are needed.</param>
    public static void DrawEverything(Camera camera, IEnumerable<Template> templates)
    {
        var renderers = Find.All<Renderer>(inactive: true);
        foreach (var template in templates) template.Specimen?.GetAllInChildren(renderers, inactive: true);
        Draw(camera, renderers);
    }

    /// <summary>Draws some renderers into a small texture, as they look now.</summary>
    public static void Draw(Camera camera, List<Renderer> renderers)
    {
        if (!Useful) return;
        var before = (camera.Target, camera.Backdrop);
        var small = new CameraTexture(64, 36);
        camera.Target = small;
        camera.Backdrop = Backdrop.Sky;
        Painter.Warm(camera, renderers);
        // The blur behind menus needs this step, but none may be open yet.
        FullScreen.Of("Mix").Program(Variant.Plain);
        (camera.Target, camera.Backdrop) = before;
        small.Destroy();
    }
}

namespace Toybox;

/// <summary>A shader is compiled, and a mesh uploaded, at its first draw. This does that draw while nobody is looking.</summary>
public static class Warming
{
    /// <summary>Whether there is anything to gain: frames are being drawn.</summary>
    public static bool Useful => Application.CanDraw && !Window.Paused;

    /// <summary>How many shader programs have been compiled in this run.</summary>
    public static int ProgramsCompiled { get; internal set; }

    /// <summary>Draws all that the open scenes and some templates hold into a small texture, also what is inactive or out of view.</summary>
    /// <param name="camera">Its effects, and the scenes' lights and sky, decide which programs are needed.</param>
    public static void DrawEverything(Camera camera, IEnumerable<Template> templates)
    {
        var renderers = Find.All<Renderer>(inactive: true);
        foreach (var template in templates) template.Specimen?.GetAllInChildren(renderers, inactive: true);
        Draw(camera, renderers);
    }

    /// <summary>Does the same for some renderers, as they look now.</summary>
    public static void Draw(Camera camera, List<Renderer> renderers)
    {
        if (!Useful) return;
        var before = (camera.Target, camera.Backdrop);
        var small = new CameraTexture(64, 36);
        (camera.Target, camera.Backdrop) = (small, Backdrop.Sky);
        Painter.Warm(camera, renderers);
        // Only blurred pictures need this step, and none may be blurred yet.
        FullScreen.Of("Mix").Program(Variant.Plain);
        (camera.Target, camera.Backdrop) = before;
        small.Destroy();
    }
}

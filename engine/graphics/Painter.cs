/*
 * Draws each camera into a picture kept in textures and copies the window's picture to the window
 * at the end of the frame. The parameterless Draw sorts the cameras, draws those with a texture,
 * then those for the window, then overlays, and presents. A single camera passes through SetView,
 * gathering, lights, DrawWorld or DrawOver, and DrawQuads; image steps run after its whole stack.
 * The list, the picture and the view data are shared and describe one camera at a time, so cameras
 * must be drawn one after another on the thread of the context.
 */
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Draws the frame: every camera with its image steps, then the overlays.</summary>
static class Painter
{
    [KeptOnReset("holds nothing between frames")] static readonly DrawList List = new();
    [KeptOnReset("holds nothing between frames")] static readonly CameraPicture Picture = new();
    [KeptOnReset("holds nothing between frames")] static readonly List<IImageStep> Steps = [];
    /// <summary>
    /// Screen serves cameras without a texture and holds what Present copies. SmallWorld takes the
    /// world of such a camera while the render scale is below 1.
    /// </summary>
    [KeptOnReset("made anew for the next window")] static readonly CameraSurfaces Screen = new(), SmallWorld = new();
    [KeptOnReset("made anew for the next window")] static readonly DataBlock<CameraData> CameraBlock = new(0);
    [KeptOnReset("made anew for the next window")] static readonly Lighting Lights = new();

    /// <summary>
    /// Filled by SetView and read by the later passes of the same camera. DrawGBuffer takes its
    /// matrix from here, so it is only right while that camera is being drawn.
    /// </summary>
    static CameraData view;

    /// <summary>Counts the drawings: one a frame, and one for each camera that draws on demand.</summary>
    public static long Drawing { get; private set; }

    /// <summary>The colour of the window when no camera draws.</summary>
    public static Colour Background { get; set; }

    /// <summary>The last picture on the window; null when nothing can draw.</summary>
    public static Picture? Read() => Screen.Read(Window.Width, Window.Height);

    /// <summary>Draws all cameras and overlays, and shows the picture on the window.</summary>
    public static void Draw()
    {
        if (Begin() is not { } gl) return;
        DrawList.Calls = 0;
        // Cleared before any camera, so the background remains where no camera draws, and overlays
        // have a picture even without cameras.
        Screen.Shown.Bind(gl, Window.Width, Window.Height, null);
        gl.ClearColor(Background.R, Background.G, Background.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);

        var cameras = Camera.All;
        // An insertion sort by depth, cheap because the order rarely changes between frames. The
        // strict comparison keeps cameras of equal depth in their order: depths 2, 0, 1 become 0,
        // 1, 2. DrawStack relies on this order to find what lies on a camera.
        for (var i = 1; i < cameras.Count; i++)
            for (var at = i; at > 0 && cameras[at - 1].Depth > cameras[at].Depth; at--) (cameras[at - 1], cameras[at]) = (cameras[at], cameras[at - 1]);
        // Cameras with a texture come first, because surfaces in the window's picture may show it.
        for (var i = 0; i < cameras.Count; i++)
            if (!cameras[i].Stacked && cameras[i].Target != null) DrawStack(gl, i);
        for (var i = 0; i < cameras.Count; i++)
            if (!cameras[i].Stacked && cameras[i].Target == null) DrawStack(gl, i);

        // Overlays come after the image steps of all cameras, so those steps leave them untouched.
        Overlays(gl);
        Present(gl, Window.Frame);
    }

    /// <summary>Draws the opaque surfaces of the current camera again, into the bound targets.</summary>
    public static void DrawGBuffer(GL gl, Camera camera) => DrawSurfaces(gl, camera, view.ViewProjection, transparent: false, Variant.GBuffer);

    /// <summary>Draws one camera now, with its image steps.</summary>
    public static void Draw(Camera camera)
    {
        // The camera counts as the first of its own stack, so its image steps use its own target
        // and size. Cameras stacked on it are not drawn along.
        if (camera == null || Begin() is not { } gl || !Draw(gl, camera)) return;
        ImageSteps(gl, camera, camera);
    }

    /// <summary>Draws renderers through a camera to compile their shaders, wherever they are and whether they are enabled or not.</summary>
    public static void Warm(Camera camera, List<Renderer> renderers)
    {
        if (Begin() is not { } gl) return;
        // The list is shared with normal frames, so this must be undone even when drawing throws;
        // otherwise later frames would still gather for warming.
        List.Warming = renderers;
        try
        {
            Draw(gl, camera);
        }
        finally
        {
            List.Warming = null;
        }
    }

    /// <summary>Draws a camera and those stacked on it, then the image steps of all of them.</summary>
    static void DrawStack(GL gl, int index)
    {
        var cameras = Camera.All;
        var first = cameras[index];
        // When the first camera cannot be drawn, its whole stack is left out, image steps
        // included.
        if (!Draw(gl, first)) return;
        var end = index + 1;
        // Walks up the sorted cameras: other targets are skipped, stacked cameras with the same
        // target are drawn, and the next unstacked one with that target ends the stack. With A,
        // stacked B and unstacked C all on the window, the stack of A is A and B, and end is 2.
        for (; end < cameras.Count; end++)
        {
            var next = cameras[end];
            if (next.Target != first.Target) continue;
            if (!next.Stacked) break;
            Draw(gl, next);
        }
        // Runs only after the whole stack is drawn, so a step of the lowest camera also changes
        // what was stacked on it. The count is read again in case the list became shorter
        // meanwhile.
        for (var i = index; i < Math.Min(end, cameras.Count); i++)
            if (cameras[i].Target == first.Target) ImageSteps(gl, cameras[i], first);
    }

    static void Present(GL gl, Rect frame)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Screen.Shown.Frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        // A frame that starts away from the corner leaves bars beside the picture; they are
        // painted black, because the copy below does not reach them.
        if (frame.Min != Vector2.Zero)
        {
            gl.ClearColor(0, 0, 0, 1);
            gl.Clear(ClearBufferMask.ColorBufferBit);
        }
        // At equal width pixels are copied one to one and need no filter. A picture 1280 wide in a
        // frame 1920 wide is stretched and smoothed.
        gl.BlitFramebuffer(0, 0, Window.Width, Window.Height, (int)frame.X, (int)frame.Y, (int)frame.Max.X, (int)frame.Max.Y,
            ClearBufferMask.ColorBufferBit, frame.Width == Window.Width ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    /// <summary>
    /// Starts every drawing, and returns null without a context or on another thread. Objects freed
    /// since the last drawing are deleted here, because that needs the thread of the context.
    /// </summary>
    static GL? Begin()
    {
        if (Gpu.Gl is not { } gl) return null;
        Drawing++;
        DrawState.Forget();
        Gpu.Sweep();
        return gl;
    }

    /// <summary>
    /// Returns false, with nothing drawn, when the place or rotation of the camera is not finite;
    /// such numbers would spread into every matrix. Callers then skip the image steps.
    /// </summary>
    static bool Draw(GL gl, Camera camera)
    {
        if (!Maths.IsFinite(camera.Transform.DrawnPosition) || !Maths.IsFinite(camera.Transform.DrawnRotation)) return false;
        camera.TellBefore();
        var into = camera.Target != null ? camera.Target.Open() : Screen;
        int width = camera.Width, height = camera.Height;
        // A smaller world has surfaces of its own, so that neither these nor the window's are resized within a frame.
        var scale = camera.DrawsOver || camera.Target != null ? 1 : PictureSettings.RenderScale;
        var (world, wide, high) = scale < 1 ? (SmallWorld, Scaled(width), Scaled(height)) : (into, width, height);
        // Must come before gathering, which needs the matrix, and uses the size of the world's
        // surfaces, not that of the final picture.
        var seen = SetView(camera, wide, high);
        List.Gather(gl, camera, seen);
        if (!camera.DrawsOver || !List.Empty) Lights.Draw(gl, List, camera);
        // Sent again, because the shadow maps were drawn with other views.
        CameraBlock.Send(gl, view);
        Picture.Begin(gl, camera, world, wide, high, light: !camera.DrawsOver);
        if (camera.DrawsOver) DrawOver(gl, camera, into, seen, width, height);
        else DrawWorld(gl, camera, world, seen, wide, high);
        // The world is stretched to full size first, so that canvases and lines drawn afterwards
        // stay sharp. The view is sent again because the screen size in it has changed.
        if (scale < 1)
        {
            into.Enlarge(gl, world, wide, high, width, height);
            view.Screen = Pixels(width, height);
            CameraBlock.Send(gl, view);
        }
        DrawQuads(gl, camera, into, seen, width, height);
        camera.TellAfter();
        return true;

        // Rounds to whole pixels but never to none: at scale 0.5, 1080 becomes 540, and 1 becomes
        // 1 instead of 0.
        int Scaled(int full) => Math.Max((int)MathF.Round(full * scale), 1);
    }

    /// <summary>Draws straight onto the colours of other cameras, or onto an empty texture.</summary>
    static void DrawOver(GL gl, Camera camera, CameraSurfaces into, in Matrix4x4 seen, int width, int height)
    {
        into.Shown.Bind(gl, width, height, into.Depth);
        DrawState.Set(gl, 1, 0, true, 2);
        gl.ClearColor(0, 0, 0, 0);
        // A stacked camera keeps the colours below it and clears only the depths, so its surfaces
        // cover everything drawn before. Otherwise the picture starts out transparent.
        gl.Clear(camera.Stacked ? ClearBufferMask.DepthBufferBit : ClearBufferMask.DepthBufferBit | ClearBufferMask.ColorBufferBit);
        DrawSurfaces(gl, camera, seen, transparent: false);
        DrawSurfaces(gl, camera, seen, transparent: true);
    }

    static void DrawWorld(GL gl, Camera camera, CameraSurfaces into, in Matrix4x4 seen, int width, int height)
    {
        // The first format takes 64 bits a pixel; the second takes 32 but has no alpha.
        into.Light.Format = into.SpareLight.Format = PictureSettings.HighDynamicRange ? InternalFormat.Rgba16f : InternalFormat.R11fG11fB10f;
        var samples = Math.Min(PictureSettings.Multisampling, Gpu.MostSamples);
        if (samples > 1) into.Samples.Bind(gl, width, height, samples, into.Light.Format.Value);
        else into.Light.Bind(gl, width, height, into.Depth);
        // The target holds linear light until Finish maps the tones, so the background must be
        // linear too.
        var colour = camera.Background.ToLinear();
        gl.ClearColor(colour.X, colour.Y, colour.Z, 1);
        DrawState.Set(gl, 1, 0, true, 2);
        gl.Clear(ClearBufferMask.DepthBufferBit | ClearBufferMask.ColorBufferBit);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        // First only depths are written, so that hidden pixels are not shaded later. The mask is
        // set after the clear, which obeys it too, and must be lifted before the surfaces. Their
        // depths equal those already stored, which is why the test is Lequal and not Less.
        gl.ColorMask(false, false, false, false);
        List.DrawDepths();
        gl.ColorMask(true, true, true, true);
        DrawSurfaces(gl, camera, seen, transparent: false);
        if (camera.Backdrop == Backdrop.Sky && Surroundings.Sky is { } sky) FullScreen.Draw(gl, sky, behind: true);
        // Features and transparent surfaces work with the plain textures, so the samples are
        // merged before them and after the sky.
        if (samples > 1) into.Samples.Resolve(gl, into.Light, into.Depth);
        RenderFeature.DrawAll(Picture);
        // Applied before the transparent surfaces, so that these are not darkened by the gaps
        // behind them.
        Picture.ApplyOcclusion();
        // A surface cannot read the texture it is drawn into, so those that look behind themselves
        // get a copy of the opaque picture, made only when needed.
        if (List.LooksBehind()) into.KeepOpaque(gl, width, height);
        into.Light.Bind(gl, width, height, into.Depth);
        DrawSurfaces(gl, camera, seen, transparent: true);
        Finish(gl, camera, into, width, height);
    }

    static Vector4 Pixels(int width, int height) => new(width, height, 1f / width, 1f / height);

    static Matrix4x4 SetView(Camera camera, int width, int height)
    {
        var eye = camera.Transform.DrawnPosition;
        var forward = Vector3.Transform(Vector3.UnitZ, camera.Transform.DrawnRotation);
        var seen = camera.View * camera.Projection;
        var effects = EffectSum.For(camera);
        // The third number of Clock is 1 when drawing over others, -1 for a plain colour backdrop
        // and 0 otherwise. The fourth is the exposure factor: 1 stop gives 2, 0 gives 1 and -1
        // gives 0.5.
        view = new CameraData
        {
            ViewProjection = seen,
            Eye = new Vector4(eye, camera.Far),
            Gaze = new Vector4(forward, camera.Near),
            Screen = Pixels(width, height),
            Clock = new Vector4((float)Clock.Now, (float)Clock.RealNow, camera.DrawsOver ? 1 : camera.Backdrop == Backdrop.Colour ? -1 : 0, MathF.Pow(2, effects.Stops)),
            Corner0 = Corner(0, 0),
            Corner1 = Corner(1, 0),
            Corner2 = Corner(0, 1),
            Corner3 = Corner(1, 1),
            Lens = new Vector4(effects.Vignette, effects.Fringe, effects.Grain, camera.Orthographic ? 1 : 0),
            Glow = new Vector4(effects.Bloom, effects.Threshold, effects.BlurStart, effects.BlurEnd),
        };
        return seen;

        // The way from the eye to a corner of the far plane, for one unit of depth. With Far at
        // 1000, a corner 500 to the right and 1000 ahead gives 0.5 and 1.
        Vector4 Corner(float x, float y) => new((camera.ViewToWorld(new Vector3(x, y, camera.Far)) - eye) / camera.Far, 0);
    }

    static void DrawSurfaces(GL gl, Camera camera, in Matrix4x4 seen, bool transparent, Variant use = Variant.Plain)
    {
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        Lights.Bind(gl);
        List.DrawSurfaces(seen, camera.Transform.DrawnPosition, new Vector3(view.Gaze.X, view.Gaze.Y, view.Gaze.Z), transparent, use);
    }

    /// <summary>Turns light into the finished picture: blur, bloom, tone mapping, antialiasing.</summary>
    static void Finish(GL gl, Camera camera, CameraSurfaces into, int width, int height)
    {
        // Zero stands for no texture; blur and bloom are computed only when the effects ask for
        // them.
        uint far = 0, glow = 0;
        if (view.Glow.W > 0) far = into.Far.Run(gl, into.Light.Colour, width, height, 2, FullScreen.Of("Smaller"), FullScreen.Of("Larger"));
        if (view.Glow.X > 0) glow = into.Glow.Run(gl, into.Light.Colour, width, height, 6, FullScreen.Of("Bright"), FullScreen.Of("Glow"));
        // Bound without depth, because the tone step reads the depth texture.
        into.Shown.Bind(gl, width, height, null);
        var tone = FullScreen.Of("Tone");
        tone.SetKeyword("_EFFECTS", view.Lens.X + view.Lens.Y + view.Lens.Z > 0 || far > 0 || glow > 0);
        FullScreen.Draw(gl, tone, into.Light.Colour, into.Depth, far, glow);
        // Enlarging would make every stair step stand out.
        var kind = into == SmallWorld && camera.Antialiasing == Antialiasing.None && PictureSettings.Upscaling == Upscaling.Sharpened
            ? Antialiasing.Fast
            : camera.Antialiasing;
        into.Outlines.Smooth(gl, kind, camera.AntialiasingQuality, into, width, height);
    }

    /// <summary>Draws what keeps its colours: canvases in the world, the blur behind menus, this camera's canvases, debug lines.</summary>
    static void DrawQuads(GL gl, Camera camera, CameraSurfaces into, in Matrix4x4 seen, int width, int height)
    {
        SortQuads();
        var plain = FullScreen.Of("Quads");
        into.Shown.Bind(gl, width, height, into.Depth);
        gl.Enable(EnableCap.DepthTest);
        // The shift binds before the mask: layer 5 gives 32, so a camera with mask 32 draws only
        // that layer.
        foreach (var batch in QuadBatch.All)
            if (batch.Space == QuadSpace.World && (camera.Mask & 1 << batch.Layer) != 0) DrawInDepth(gl, batch, seen, plain);
        DebugDraw.Draw(gl, depthTest: true);
        gl.Disable(EnableCap.DepthTest);
        DebugDraw.Draw(gl, depthTest: false);

        if (BackgroundBlur.Enabled && BackgroundBlur.Amount > 0 && BackgroundBlur.Camera == camera)
        {
            // At first the blurred picture is faded in; from then on the blur grows wider.
            var amount = BackgroundBlur.Amount;
            var blurred = into.Behind.Run(gl, into.Shown.Colour, width, height, 4, FullScreen.Of("Smaller"), FullScreen.Of("Larger"), 0.4f + amount);
            // World canvases and debug lines are already in the blurred picture, while this
            // camera's canvases follow and stay sharp. Depth is left out for the full-screen step
            // and bound again for them.
            into.Shown.Bind(gl, width, height, null);
            var mix = FullScreen.Of("Mix");
            // An amount of 0.1 gives 0.3 here; from a third upwards it stays at 1, and only the
            // width passed to the blur keeps growing.
            mix.SetFloat("_Amount", Math.Min(amount * 3, 1));
            FullScreen.Draw(gl, mix, second: blurred);
            into.Shown.Bind(gl, width, height, into.Depth);
        }

        gl.Enable(EnableCap.DepthTest);
        // Without the view matrix, because these batches are placed relative to the camera and
        // move with it.
        var projection = camera.Projection;
        foreach (var batch in QuadBatch.All)
            if (batch.Space == QuadSpace.Camera && batch.Camera == camera && (camera.Mask & 1 << batch.Layer) != 0)
                DrawInDepth(gl, batch, projection, plain);
    }

    /// <summary>
    /// Expects the depth test to be on and leaves it on, so batches on top do not affect the next
    /// one.
    /// </summary>
    static void DrawInDepth(GL gl, QuadBatch batch, in Matrix4x4 toPicture, Material plain)
    {
        if (batch.OnTop) gl.Disable(EnableCap.DepthTest);
        batch.Draw(gl, toPicture, plain);
        if (batch.OnTop) gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>
    /// The steps come from the camera, but target and size come from the first camera of the stack,
    /// whose picture they all share.
    /// </summary>
    static void ImageSteps(GL gl, Camera camera, Camera first)
    {
        if (camera == null) return;
        Steps.Clear();
        camera.GameObject.GetAll(Steps);
        if (Steps.Count == 0) return;
        Picture.Begin(gl, camera, first.Target != null ? first.Target.Open() : Screen, first.Width, first.Height, light: false);
        foreach (var step in Steps)
        {
            if (step is not Component { ActiveAndEnabled: true } component) continue;
            try
            {
                step.Draw(Picture);
            }
            catch (Exception error)
            {
                // A failing step is logged with its component, and the remaining steps still run.
                Log.Exception(error, component);
            }
        }
    }

    static void Overlays(GL gl)
    {
        SortQuads();
        Screen.Shown.Bind(gl, Window.Width, Window.Height, null);
        gl.Disable(EnableCap.DepthTest);
        // Maps pixels to the range from -1 to 1, with the origin at the lower left: at a width of
        // 1920, x = 0 gives -1, 960 gives 0 and 1920 gives 1. Depth is flattened to 0.
        var pixels = new Matrix4x4(2f / Window.Width, 0, 0, 0, 0, 2f / Window.Height, 0, 0, 0, 0, 0, 0, -1, -1, 0, 1);
        foreach (var batch in QuadBatch.All)
            if (batch.Space == QuadSpace.Overlay) batch.Draw(gl, pixels, FullScreen.Of("Quads"));
    }

    /// <summary>Sorts the batches by their order; equal ones stay in the order in which they were shown.</summary>
    static void SortQuads()
    {
        // Sorted in place before each use, since batches and their orders may have changed since
        // the last camera.
        var all = QuadBatch.All;
        for (var i = 1; i < all.Count; i++)
            for (var at = i; at > 0 && all[at - 1].Order > all[at].Order; at--) (all[at - 1], all[at]) = (all[at], all[at - 1]);
    }

    /// <summary>Resets all static state of drawing.</summary>
    internal static void Reset()
    {
        Renderer.Reset();
        Camera.Reset();
        Light.Reset();
        Volume.Reset();
        Surroundings.Reset();
        BackgroundBlur.Reset();
        RenderFeature.Reset();
        QuadBatch.Reset();
        DebugDraw.Reset();
        GlobalValues.Reset();
        PictureSettings.Reset();
        DefaultTextures.Reset();
        FullScreen.Reset();
        Shader.Reset();
        DrawState.Forget();
        Steps.Clear();
        view = default;
        Background = default;
        DrawList.Calls = 0;
        Drawing = 0;
        ShaderWarmup.ProgramsCompiled = 0;
    }
}

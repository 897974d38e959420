using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Draws the frame: every camera with all its steps, then what lies over everything.</summary>
static class Painter
{
    [KeptOnReset("holds nothing between frames")] static readonly DrawList List = new();
    [KeptOnReset("made anew for the next window")] static readonly CameraSurfaces Screen = new();
    [KeptOnReset("made anew for the next window")] static readonly DataBlock<CameraData> CameraBlock = new(0);
    [KeptOnReset("made anew for the next window")] static readonly Shadows SunAndGround = new();
    static Material? quads, haze, toneStep, smoothStep, copy;
    static uint emptyArray;
    static int generation;
    static CameraData view;

    /// <summary>What the window shows when no camera draws.</summary>
    public static Colour Background { get; set; }

    /// <summary>Draws all cameras and the overlays, and puts the picture on the window.</summary>
    public static void Draw()
    {
        if (Begin() is not { } gl) return;
        DrawList.Calls = 0;
        Camera.All.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        Screen.Shown.Bind(gl, Window.Width, Window.Height, null);
        gl.ClearColor(Background.R, Background.G, Background.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        for (var i = 0; i < Camera.All.Count; i++) Draw(Camera.All[i]);
        Overlays(gl);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)Window.Width, (uint)Window.Height);
        Full(gl, copy!, Screen.Shown.Colour);
    }

    /// <summary>What the window showed last, or none without a graphics card.</summary>
    public static Picture? Read() => Gpu.Generation == generation ? Screen.Read(Window.Width, Window.Height) : null;

    /// <summary>Draws one camera into its target.</summary>
    public static void Draw(Camera camera)
    {
        if (camera == null || Begin() is not { } gl) return;
        if (!Maths.IsFinite(camera.Transform.DrawnPosition) || !Maths.IsFinite(camera.Transform.DrawnRotation)) return;
        camera.TellBefore();
        var into = camera.Target != null ? camera.Target.Surfaces : Screen;
        int width = camera.Width, height = camera.Height;
        var seen = Send(gl, camera, width, height);
        List.Gather(gl, camera, seen);
        SunAndGround.Draw(gl, List, camera);
        // The shadows were drawn with views of their own.
        CameraBlock.Send(gl, view);

        if (camera.Stacked)
        {
            into.Shown.Bind(gl, width, height, into.Depth);
            Clear(gl, ClearBufferMask.DepthBufferBit);
            Solid(gl, camera, seen);
            SeeThrough(gl, camera, seen);
        }
        else
        {
            into.Light.Bind(gl, width, height, into.Depth);
            var colour = camera.Background.ToLight();
            gl.ClearColor(colour.X, colour.Y, colour.Z, 1);
            Clear(gl, ClearBufferMask.DepthBufferBit | ClearBufferMask.ColorBufferBit);
            Solid(gl, camera, seen);
            Backdrop(gl, camera);
            into.Light.Bind(gl, width, height, null);
            // A plain colour is meant as it is; the sky lies in the air like everything else.
            haze!.SetFloat("_Backdrop", camera.Backdrop == Toybox.Backdrop.Sky ? 1 : 0);
            Full(gl, haze, 0, into.Depth);
            into.Light.Bind(gl, width, height, into.Depth);
            SeeThrough(gl, camera, seen);
            into.Shown.Bind(gl, width, height, null);
            Full(gl, toneStep!, into.Light.Colour);
            if (camera.Antialiasing)
            {
                into.Swap();
                into.Shown.Bind(gl, width, height, null);
                Full(gl, smoothStep!, into.Spare.Colour);
            }
            into.Shown.Bind(gl, width, height, into.Depth);
        }
        Quads(gl, camera, seen);
        gl.Enable(EnableCap.DepthTest);
        DebugDraw.Draw(gl, depthTest: true);
        gl.Disable(EnableCap.DepthTest);
        DebugDraw.Draw(gl, depthTest: false);
        camera.TellAfter();
    }

    static GL? Begin()
    {
        if (Gpu.Gl is not { } gl) return null;
        if (generation != Gpu.Generation)
        {
            generation = Gpu.Generation;
            emptyArray = Gpu.Make(Gpu.Thing.VertexArray);
            quads = new Material(Shader.Find("Toybox/Quads")!);
            haze = new Material(Shader.Find("Toybox/Haze")!);
            toneStep = new Material(Shader.Find("Toybox/Tone")!);
            smoothStep = new Material(Shader.Find("Toybox/Smooth")!);
            copy = new Material(Shader.Find("Toybox/Copy")!);
            // Meshes without normals, colours or weights get these.
            gl.VertexAttrib3(1, 0f, 1f, 0f);
            gl.VertexAttrib4(4, 1f, 1f, 1f, 1f);
        }
        DrawState.Forget();
        Gpu.Sweep();
        GpuMesh.Sweep();
        return gl;
    }

    static Matrix4x4 Send(GL gl, Camera camera, int width, int height)
    {
        var eye = camera.Transform.DrawnPosition;
        var forward = Vector3.Transform(Vector3.UnitZ, camera.Transform.DrawnRotation);
        var seen = camera.View * camera.Projection;
        view = new CameraData
        {
            ViewProjection = seen,
            Eye = new Vector4(eye, camera.Far),
            Gaze = new Vector4(forward, camera.Near),
            Screen = new Vector4(width, height, 1f / width, 1f / height),
            Clock = new Vector4((float)Clock.Now, (float)Clock.RealNow, camera.Stacked ? 1 : 0, 1),
            Corner0 = Corner(0, 0), Corner1 = Corner(1, 0), Corner2 = Corner(0, 1), Corner3 = Corner(1, 1),
        };
        return seen;

        Vector4 Corner(float x, float y) => new((camera.ViewToWorld(new Vector3(x, y, camera.Far)) - eye) / camera.Far, 0);
    }

    static void Clear(GL gl, ClearBufferMask what)
    {
        DrawState.Set(gl, 1, 0, true, 2);
        gl.Clear(what);
    }

    static void Solid(GL gl, Camera camera, in Matrix4x4 seen)
    {
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        SunAndGround.Bind(gl);
        List.Surfaces(seen, camera.Transform.DrawnPosition, new Vector3(view.Gaze.X, view.Gaze.Y, view.Gaze.Z), clear: false);
    }

    static void SeeThrough(GL gl, Camera camera, in Matrix4x4 seen)
    {
        gl.Enable(EnableCap.DepthTest);
        SunAndGround.Bind(gl);
        List.Surfaces(seen, camera.Transform.DrawnPosition, new Vector3(view.Gaze.X, view.Gaze.Y, view.Gaze.Z), clear: true);
    }

    static void Backdrop(GL gl, Camera camera)
    {
        if (camera.Backdrop == Toybox.Backdrop.Sky && Surroundings.Sky is { } sky) Full(gl, sky, 0, behind: true);
    }

    /// <summary>Draws one triangle over the whole picture with a material, reading another picture and the depths.</summary>
    static void Full(GL gl, Material material, uint source, DepthMap? depth = null, bool behind = false)
    {
        if (material.Program(Variant.Plain) is not { } program) return;
        if (!behind) gl.Disable(EnableCap.DepthTest);
        DrawState.Use(gl, program, material, depthOnly: false);
        program.Apply(gl, null, null, material.Values);
        gl.ActiveTexture(TextureUnit.Texture4);
        gl.BindTexture(TextureTarget.Texture2D, source);
        gl.ActiveTexture(TextureUnit.Texture3);
        gl.BindTexture(TextureTarget.Texture2D, depth?.Name ?? 0);
        gl.BindVertexArray(emptyArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    static void Quads(GL gl, Camera camera, in Matrix4x4 seen)
    {
        SortQuads();
        gl.Enable(EnableCap.DepthTest);
        foreach (var batch in QuadBatch.All)
            if (batch.Space == QuadSpace.World && (camera.Mask & 1 << batch.Layer) != 0) batch.Draw(gl, seen, quads!);
        var projection = camera.Projection;
        foreach (var batch in QuadBatch.All)
            if (batch.Space == QuadSpace.Camera && batch.Camera == camera) batch.Draw(gl, projection, quads!);
    }

    static void Overlays(GL gl)
    {
        SortQuads();
        Screen.Shown.Bind(gl, Window.Width, Window.Height, null);
        gl.Disable(EnableCap.DepthTest);
        var pixels = new Matrix4x4(2f / Window.Width, 0, 0, 0, 0, 2f / Window.Height, 0, 0, 0, 0, 0, 0, -1, -1, 0, 1);
        foreach (var batch in QuadBatch.All)
            if (batch.Space == QuadSpace.Overlay) batch.Draw(gl, pixels, quads!);
    }

    /// <summary>By order, and among equals by age.</summary>
    static void SortQuads()
    {
        var all = QuadBatch.All;
        for (var i = 1; i < all.Count; i++)
            for (var at = i; at > 0 && all[at - 1].Order > all[at].Order; at--) (all[at - 1], all[at]) = (all[at], all[at - 1]);
    }

    /// <summary>Puts all of drawing back to its first state.</summary>
    internal static void Reset()
    {
        Renderer.Reset();
        Camera.Reset();
        Light.Reset();
        Surroundings.Reset();
        QuadBatch.Reset();
        DebugDraw.Reset();
        GlobalValues.Reset();
        GpuMesh.Reset();
        StandIns.Reset();
        Shader.Reset();
        DrawState.Forget();
        quads = haze = toneStep = smoothStep = copy = null;
        emptyArray = 0;
        generation = 0;
        view = default;
        Background = default;
        DrawList.Calls = 0;
    }
}

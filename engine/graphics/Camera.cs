namespace Toybox;

/// <summary>The background of a camera's picture.</summary>
public enum Backdrop { Sky, Colour }

/// <summary>Draws what lies along its object's forward direction.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> Live = [];

    internal static List<Camera> All => Live;

    /// <summary>All enabled cameras on active objects.</summary>
    public static IReadOnlyList<Camera> Active => Live;

    internal LampChoice Lamps { get; } = new();

    /// <summary>Raised before and after a camera draws.</summary>
    public static event Action<Camera>? BeforeDrawing, AfterDrawing;

    /// <summary>The layers that the camera draws, a bit each.</summary>
    public int Mask { get; set; } = -1;

    public Backdrop Backdrop { get; set; }

    /// <summary>
    /// The colour of the background. With an alpha of 0, a camera with a <see cref="Target"/> draws as a stacked one does, so that
    /// its picture can be laid over others.
    /// </summary>
    public Colour Background { get; set; } = Colour.Black;

    /// <summary>The vertical field of view in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public bool Orthographic { get; set; }

    /// <summary>Half the height of an orthographic picture, in metres.</summary>
    public float OrthographicSize { get; set; } = 5;

    public float Near { get; set; } = 0.1f;
    public float Far { get; set; } = 500;

    /// <summary>Cameras draw in this order, the lowest first.</summary>
    public float Depth { get; set; }

    /// <summary>The texture into which the camera draws; null for the window.</summary>
    public CameraTexture? Target { get; set; }

    /// <summary>
    /// Whether it draws on top of the cameras before it: it keeps their colours, clears the depth, and has no sky and no effects.
    /// </summary>
    public bool Stacked { get; set; }

    /// <summary>Whether the picture keeps the colours that are there, and has neither sky nor effects.</summary>
    internal bool DrawsOver => Stacked || Target != null && Backdrop == Backdrop.Colour && Background.A == 0;

    /// <summary>
    /// Whether it uses the shadows that were last drawn for the main camera. That suits a small second picture of the same place,
    /// where shadows of its own would cost more than all the rest.
    /// </summary>
    public bool SharesShadows { get; set; }

    /// <summary>Whether the effects of volumes apply. Their exposure always does.</summary>
    public bool Effects { get; set; } = true;

    /// <summary>Whether something reads the depths as a texture. At present every camera's depths are one.</summary>
    public bool DepthTexture { get; set; }

    /// <summary>The layers whose volumes affect this camera.</summary>
    public int VolumeMask { get; set; } = -1;

    /// <summary>Effects that take precedence over those of all volumes, for instance in a single shot.</summary>
    public VolumeProfile? Profile { get; set; }

    public Antialiasing Antialiasing { get; set; } = Antialiasing.Fast;

    /// <summary>The quality of <see cref="Antialiasing.Morphological"/>; the other kinds ignore it.</summary>
    public AntialiasingQuality AntialiasingQuality { get; set; } = AntialiasingQuality.High;

    /// <summary>The main camera of the window: the first with the tag "MainCamera", else the one with the lowest depth.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? first = null;
            foreach (var camera in Live)
            {
                if (camera.Stacked || camera.Target != null) continue;
                if (camera.GameObject.Tag == "MainCamera") return camera;
                if (first == null || camera.Depth < first.Depth) first = camera;
            }
            return first;
        }
    }

    /// <summary>The size of the picture in pixels.</summary>
    public int Width => Target != null ? Target.Width : Window.Width;
    public int Height => Target != null ? Target.Height : Window.Height;

    public float Aspect => (float)Width / Height;

    /// <summary>The view matrix, from the world into the camera's space: x right, y up, z forward.</summary>
    public Matrix4x4 View
    {
        get
        {
            var turn = Quaternion.Conjugate(Transform.DrawnRotation);
            var view = Matrix4x4.CreateFromQuaternion(turn);
            view.Translation = Vector3.Transform(-Transform.DrawnPosition, turn);
            return view;
        }
    }

    /// <summary>The projection matrix, from the camera's space into clip space: -1 to 1 in each direction, depth included.</summary>
    public Matrix4x4 Projection => Orthographic
        ? Lens.Orthographic(OrthographicSize * Aspect, OrthographicSize, Near, Far)
        : Lens.Perspective(FieldOfView, Aspect, Near, Far);

    /// <summary>
    /// Converts a point of the world to the picture, from (0, 0) lower left to (1, 1); z is the distance along the forward
    /// direction.
    /// </summary>
    public Vector3 WorldToView(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var clip = Vector4.Transform(new Vector4(seen, 1), Projection);
        var w = MathF.Abs(clip.W) < 1e-6f ? 1e-6f : clip.W;
        return new Vector3(clip.X / w * 0.5f + 0.5f, clip.Y / w * 0.5f + 0.5f, seen.Z);
    }

    /// <summary>Converts a point of the world to pixels from the lower left; z as in <see cref="WorldToView"/>.</summary>
    public Vector3 WorldToScreen(Vector3 point) => WorldToView(point) * new Vector3(Width, Height, 1);

    /// <summary>Converts a point of the picture to the world; z is the distance along the forward direction.</summary>
    public Vector3 ViewToWorld(Vector3 point)
    {
        var (x, y) = (point.X * 2 - 1, point.Y * 2 - 1);
        var high = Orthographic ? OrthographicSize : MathF.Tan(FieldOfView * Maths.ToRadians / 2) * point.Z;
        return Vector3.Transform(new Vector3(x * high * Aspect, y * high, point.Z), Transform.DrawnRotation) + Transform.DrawnPosition;
    }

    public Vector3 ScreenToWorld(Vector3 point) => ViewToWorld(point / new Vector3(Width, Height, 1));

    /// <summary>The ray through a pixel: its start on the near plane, and its direction.</summary>
    public (Vector3 Origin, Vector3 Direction) ScreenToRay(Vector2 pixel)
    {
        var from = ScreenToWorld(new Vector3(pixel, Near));
        return (from, Vector3.Normalize(ScreenToWorld(new Vector3(pixel, Near + 10)) - from));
    }

    /// <summary>Draws the picture now, outside the frame's order, even while the component is disabled.</summary>
    public void Draw() => Painter.Draw(this);

    internal void TellBefore() => SafeCall.Raise(BeforeDrawing, this);
    internal void TellAfter() => SafeCall.Raise(AfterDrawing, this);

    protected override void OnEnabled() => Live.Add(this);
    protected override void OnDisabled() => Live.Remove(this);

    internal static void Reset()
    {
        Live.Clear();
        BeforeDrawing = AfterDrawing = null;
    }
}

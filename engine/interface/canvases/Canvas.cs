namespace Toybox;

/// <summary>The space in which a canvas is drawn.</summary>
public enum CanvasMode
{
    /// <summary>Over the whole picture; world space is the screen in pixels.</summary>
    Overlay,

    /// <summary>In front of a camera, which draws it like the scene.</summary>
    Camera,

    /// <summary>In the scene, where its object stands.</summary>
    World,
}

/// <summary>
/// Draws the graphics below its object. A canvas below another one belongs to it, but can have a sorting order of its own.
/// </summary>
public sealed class Canvas : Component
{
    internal static readonly List<Canvas> Live = [];

    /// <summary>All enabled canvases on active objects, in the order of enabling.</summary>
    public static IReadOnlyList<Canvas> All => Live;

    /// <summary>The space in which the canvas is drawn; it can change at any time.</summary>
    public CanvasMode Mode { get; set => Change(ref field, value); }

    /// <summary>
    /// The camera in camera mode, and the one through which pointers meet a canvas in the world; null for the main camera.
    /// </summary>
    public Camera? Camera
    {
        get;
        set
        {
            field = value;
            CanvasChanges.Order = true;
        }
    }

    /// <summary>The distance between the camera and the canvas in metres.</summary>
    public float PlaneDistance { get; set => Change(ref field, value); } = 5;

    /// <summary>Canvases with a higher order are drawn above those with a lower one.</summary>
    public int SortingOrder { get; set => Change(ref field, value); }

    /// <summary>Whether a canvas below another one has a sorting order of its own, instead of its place in the tree.</summary>
    public bool OwnOrder { get; set => Change(ref field, value); }

    /// <summary>Whether the canvas is neither drawn nor hit. This hides it without touching the switch that its owner uses.</summary>
    public bool Hidden { get; set => Change(ref field, value); }

    /// <summary>Whether a canvas of the world or of a camera is drawn over the scene that would hide it.</summary>
    public bool OnTop { get; set; }

    /// <summary>Whether there is no canvas above this one.</summary>
    public bool IsRoot => ReferenceEquals(Root, this);

    /// <summary>The topmost canvas above, or this one.</summary>
    public Canvas Root
    {
        get
        {
            var root = this;
            for (var at = Transform.Parent; at is not null; at = at.Parent)
                if (at.GameObject.Get<Canvas>() is { Enabled: true } canvas) root = canvas;
            return root;
        }
    }

    /// <summary>The screen pixels in one unit.</summary>
    public float Scale { get; internal set; } = 1;

    /// <summary>The camera through which the canvas is seen; null for an overlay.</summary>
    public Camera? Eye
    {
        get
        {
            var root = Root;
            return root.Mode == CanvasMode.Overlay || (root.Mode == CanvasMode.Camera && root.Camera == null) ? null
                : root.Camera != null ? root.Camera : Camera.Main;
        }
    }

    protected override void OnEnabled()
    {
        Live.Add(this);
        CanvasChanges.Order = true;
        if (IsRoot) FitToScreen();
    }

    protected override void OnDisabled()
    {
        Live.Remove(this);
        CanvasChanges.Order = true;
    }

    /// <summary>Fits a root canvas to the screen or to its camera.</summary>
    internal void FitToScreen()
    {
        if (Area is not { } area) return;
        var picture = ScreenArea.Size;
        var camera = Mode == CanvasMode.Camera && Camera != null ? Camera : null;
        if (camera is not null) picture = new Vector2(camera.Width, camera.Height);
        if (Mode == CanvasMode.World)
        {
            Scale = WorldScale(area);
            return;
        }
        var scale = Get<CanvasScaler>() is { Enabled: true } scaler ? scaler.ScaleFor(picture) : 1;
        Scale = scale;
        area.SetCanvasSize(picture / scale);
        if (camera is null)
        {
            area.Position = new Vector3(picture / 2, 0);
            area.Rotation = Quaternion.Identity;
        }
        else
        {
            scale *= MetresPerPixel(camera, PlaneDistance);
            area.Position = camera.Transform.DrawnPosition + Vector3.Transform(Vector3.UnitZ, camera.Transform.DrawnRotation) * PlaneDistance;
            area.Rotation = camera.Transform.DrawnRotation;
        }
        area.LocalScale = new Vector3(scale) / (area.Parent is { } parent ? parent.WorldScale : Vector3.One);
    }

    internal static float MetresPerPixel(Camera camera, float distance) =>
        2 * (camera.Orthographic ? camera.OrthographicSize : MathF.Tan(camera.FieldOfView * Maths.ToRadians / 2) * distance) / camera.Height;

    float WorldScale(RectArea area)
    {
        if (Eye is not { } eye || eye == null) return Scale;
        var away = Vector3.Dot(area.DrawnPosition - eye.Transform.DrawnPosition, Vector3.Transform(Vector3.UnitZ, eye.Transform.DrawnRotation));
        var now = MathF.Abs(area.WorldScale.Y) / MetresPerPixel(eye, Math.Max(away, 0.3f));
        // Text is drawn for its size on the screen; small changes of distance do not matter.
        return now / Scale is > 0.8f and < 1.25f ? Scale : now;
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        CanvasChanges.Order = true;
    }

    internal static void Reset() => Live.Clear();
}

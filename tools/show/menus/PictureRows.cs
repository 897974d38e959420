using KZ.UI;
using KZ.UI.Utils.Settings;

namespace KZ.Show;

/// <summary>Covers the picture page with a cut-out of the preview for each value of each row.</summary>
public sealed class PictureRows : Component
{
    /// <summary>The key of a single row, or empty for all.</summary>
    public string Only = "";

    /// <summary>The rows of the open page that change the picture at once, with the number of their values.</summary>
    public static (Control Row, int Values)[] Of(GraphicsApplicator page) =>
    [
        .. new[] { page.qualityOptRef, page.textureQualityOptRef, page.postAntialiasingOptRef, page.shadowOptRef }
            .Select(static option => (option!.Get<Control>()!, option.maximumValue + 1)),
        .. new[]
        {
            page.anisotropicFilteringOptRef, page.ambientOcclusionOptRef, page.grainOptRef, page.depthOfFieldOptRef, page.bloomOptRef,
            page.chromaticAbberationOptRef, page.vignetteOptRef,
        }.Select(static option => (option!.Get<Control>()!, 2)),
    ];

    /// <summary>Steps a row to its next value, and from the last to the first.</summary>
    public static void Step(Control row)
    {
        var number = row.Get<IntOptionHandler>();
        if (number == null || number.loop || number.currentValue < number.maximumValue) Push(MoveDirection.Right);
        else while (number.currentValue > number.minimumValue) Push(MoveDirection.Left);

        void Push(MoveDirection to) => Events.Send(row.GameObject, EventKind.Move, new MoveEvent(EventSystem.Current, to));
    }

    /// <summary>The main camera's picture without the menu.</summary>
    public static Picture Take(int width, int height)
    {
        var camera = Camera.Main!;
        var target = camera.Target = new CameraTexture(width, height);
        camera.Draw();
        camera.Target = null;
        var picture = target.Read()!;
        target.Destroy();
        return picture;
    }

    protected override void OnStarted()
    {
        var page = Find.First<GraphicsApplicator>()!;
        var rows = Array.FindAll(Of(page), one => Only == "" || one.Row.Name == Only);
        var canvas = MenuKit.Canvas("Values", SortingOrders.FrameCounter, Transform);
        MenuKit.Area("Ground", canvas).GameObject.Add<Image>().Colour = HouseStyle.Well;
        var columns = Only == "" ? 8 : rows[0].Values;
        var count = rows.Sum(static one => one.Values);
        var shown = 0;
        var cell = new Vector2(1f / columns, 1 / MathF.Ceiling((float)count / columns));
        foreach (var (row, values) in rows)
        {
            for (var value = 0; value < values; value++, shown++)
            {
                Step(row);
                var area = RectArea.Create("Value", canvas).Stretch(2, 2, 2, 2);
                area.AnchorMin = new Vector2(shown % columns * cell.X, 1 - (shown / columns + 1) * cell.Y);
                area.AnchorMax = area.AnchorMin + cell;
                var picture = Take(Window.Width, Window.Height);
                // Pixel for pixel, round the bruiser on the right.
                var corner = Vector2.Min(new Vector2(0.82f, 0.27f) - cell / 2, Vector2.One - cell);
                area.GameObject.Add<Image>(image => (image.Texture, image.TexturePart) =
                    (new Texture(picture.Width, picture.Height, picture.Pixels), new Rect(Vector2.Max(corner, Vector2.Zero), cell)));
                var caption = string.Join('\n', row.GetAllInChildren<Label>().Select(static label => label.Text));
                MenuKit.Label(area, caption, 26, Align.Top, HouseStyle.Ink).Area!.Stretch();
            }
            page.RejectSettings();
        }
    }
}

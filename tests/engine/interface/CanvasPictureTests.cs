/*
 * Builds canvases in code, draws a frame and compares single pixels with the expected colours.
 * Canvas makes a root and Fill puts a plain picture in it, measured in pixels from the parent's
 * lower left corner, so a test can read from its numbers which pixels must have which colour.
 * Every Draw also moves time on by 0.02 seconds, which matters where something fades.
 */
using Tests.engine.graphics;
using KZ.Content.Interface;

namespace Tests.engine.@interface;

/// <summary>Compares canvases with the expected picture, pixel by pixel.</summary>
public sealed class CanvasPictureTests : PictureTest
{
    static readonly Colour Red = new(0.8f, 0.2f, 0.1f), Blue = new(0.1f, 0.3f, 0.9f);

    /// <summary>
    /// Runs before any test builds a canvas, since the tests need the registered content, such as
    /// the circle sprite.
    /// </summary>
    public CanvasPictureTests() => InterfaceContent.Register();

    static RectArea Canvas(int order = 0)
    {
        var area = RectArea.Create("Canvas");
        area.GameObject.Add<Canvas>().SortingOrder = order;
        return area;
    }

    static Image Fill(Transform parent, Colour colour, float x = 0, float y = 0, float width = 64, float height = 64)
    {
        var image = RectArea.Create("Image", parent).Pin(Vector2.Zero, Vector2.Zero, new Vector2(x, y), new Vector2(width, height)).GameObject.Add<Image>();
        image.Colour = colour;
        return image;
    }

    /// <summary>
    /// Opacity is set to 1 on both sides, so just red, green and blue are compared.
    /// </summary>
    static void Near(Colour expected, Colour actual) =>
        Assert.True(Vector4.Distance(expected.WithAlpha(1), actual.WithAlpha(1)) < 0.02f, $"{actual} is not {expected}");

    [Fact]
    public void Graphics_draw_in_tree_and_sorting_order_with_their_groups_opacity()
    {
        // The canvas with the higher order is made first, so the order of creation cannot give the
        // right picture by chance.
        var high = Canvas(5);
        var low = Canvas();
        Fill(low, Blue);
        var left = Fill(low, Red, width: 32);
        var patch = Fill(high, Colour.White, 10, 10, 10, 10);
        var picture = Draw();
        Near(Red, picture[5, 5]);
        Near(Blue, picture[50, 5]);
        Near(Colour.White, picture[15, 15]);

        var group = left.GameObject.Add<ControlGroup>();
        group.Opacity = 0.5f;
        // The fade lasts 0.04 seconds, which is two calls of Draw; the patch is checked after the
        // second one.
        patch.CrossFade(Red, 0.04f, ignoreTimeScale: true, withAlpha: true);
        // As the first child, the red half lies under the blue one and vanishes; at index 1 it is
        // on top again and mixes half and half.
        left.Transform.Index = 0;
        Near(Blue, Draw()[5, 5]);
        left.Transform.Index = 1;
        picture = Draw();
        Near(Colour.Lerp(Blue, Red, 0.5f), picture[5, 5]);
        Near(Red, picture[15, 15]);

        // A canvas within another one may lie below everything of it.
        var inner = RectArea.Create("Inner", high).Stretch();
        Fill(inner, Blue);
        // Without an order of its own the inner canvas keeps its place in the tree, after the
        // patch, and the -1 has no effect yet.
        inner.GameObject.Add<Canvas>(canvas => canvas.SortingOrder = -1);
        Near(Blue, Draw()[15, 15]);
        // Now the -1 counts and puts the inner canvas below both others, so the red patch shows
        // again.
        inner.Get<Canvas>()!.OwnOrder = true;
        Near(Red, Draw()[15, 15]);

        low.Get<Canvas>()!.Enabled = false;
        // Switching off the object takes the inner canvas with it, while the lower canvas is
        // hidden by its component alone.
        high.GameObject.SetActive(false);
        Near(Colour.Black, Draw()[5, 5]);
    }

    [Fact]
    public void A_clip_hides_what_leaves_its_rectangle_or_its_mask()
    {
        var canvas = Canvas();
        var box = RectArea.Create("Box", canvas).Pin(Vector2.Zero, Vector2.Zero, new Vector2(8, 8), new Vector2(20, 20));
        box.GameObject.Add<Clip>();
        // The picture reaches past the box on all sides, so its visible edges, at 8 and 28, come
        // from the clip.
        var inner = Fill(box, Red, -20, -20, 100, 100);
        var round = Fill(canvas, Colour.White, 32, 32, 32, 32);
        round.Sprite = BuiltIn.Get<Sprite>("interface/circle");
        // The circle cuts its children without being drawn itself. Its centre is (48, 48) and its
        // radius 16, so (33, 33), about 20 away, stays black although the blue child covers it.
        round.GameObject.Add<Clip>(clip => (clip.ByPicture, clip.ShowPicture) = (true, false));
        Fill(round.Transform, Blue, -10, -10, 60, 60);
        var picture = Draw();
        Near(Red, picture[9, 9]);
        Near(Red, picture[26, 26]);
        Near(Colour.Black, picture[6, 9]);
        Near(Colour.Black, picture[29, 20]);
        Near(Blue, picture[48, 48]);
        Near(Colour.Black, picture[33, 33]);

        // Scrolled away.
        inner.Area!.AnchoredPosition = new Vector2(-120, 0);
        Near(Colour.Black, Draw()[9, 9]);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Text_on_the_screen_survives_full_glyph_pages()
    {
        var label = RectArea.Create("Text", Canvas()).Stretch().GameObject.Add<Label>();
        label.Size = 30;
        label.Text = "Toy";
        for (var i = 0; i < 60; i++) Engine.Frame(0.02);
        var before = Draw().Pixels;
        var flood = RectArea.Create("Flood", Canvas(-1)).GameObject.Add<Label>();
        // The flood has to stay unseen, as the whole picture is compared afterwards; its glyphs
        // are still wanted at size 300, which is what fills the pages.
        flood.Alpha = 0;
        flood.Size = 300;
        flood.Text = string.Concat(Enumerable.Range(0x4E00, 80).Select(static character => (char)character));
        var generation = GlyphPages.Generation;
        Draw();
        // Proves that the pages really were renewed; otherwise the comparison below would say
        // nothing about the label's glyphs.
        Assert.True(GlyphPages.Generation > generation);
        Assert.Equal(before, Draw().Pixels);
    }

    [Fact]
    public void A_canvas_before_a_camera_fills_its_picture()
    {
        var camera = Look(Colour.Black);
        // Away from the origin, so the canvas has to follow the camera to fill its picture.
        camera.Transform.Position = new Vector3(4, 5, 6);
        var canvas = Canvas();
        (canvas.Get<Canvas>()!.Mode, canvas.Get<Canvas>()!.Camera) = (CanvasMode.Camera, camera);
        Fill(canvas, Red, 16, 0, 48, 64);
        var picture = Draw();
        Near(Red, picture[18, 2]);
        Near(Red, picture[62, 62]);
        Near(Colour.Black, picture[13, 32]);
        // This mask leaves out the canvas's layer, so the camera must no longer draw it.
        camera.Mask = 2;
        Near(Colour.Black, Draw()[18, 2]);
    }

    [Fact]
    public void A_canvas_in_the_world_lies_behind_what_stands_before_it()
    {
        Look(Colour.Black);
        var canvas = Canvas();
        canvas.Get<Canvas>()!.Mode = CanvasMode.World;
        canvas.Size = new Vector2(400, 400);
        // 400 units at 0.0025 make a square of one unit, at z 1.5 and thus behind the box that
        // follows.
        canvas.LocalScale = new Vector3(0.0025f);
        canvas.Position = new Vector3(0, 0, 1.5f);
        Fill(canvas, Blue, width: 400, height: 400);
        Near(Blue, Draw()[32, 32]);
        Box(new Vector3(0, 0, 1), new Vector3(0.2f), Material.Lit(Red));
        // The exact colour of the box depends on the light, so the test asks just whether the
        // strong blue is gone.
        Assert.True(Draw()[32, 32].B < 0.4f);
    }

    [Fact]
    public void A_developer_window_that_throws_stops_neither_drawing_nor_the_game()
    {
        var events = new GameObject("Events");
        events.Add<EventSystem>();
        events.Add<Failing.Module>();
        // A column asks its children for their size, which is what calls Measure on the failing
        // graphic.
        var column = RectArea.Create("Column", Canvas()).Stretch();
        column.GameObject.Add<Column>();
        RectArea.Create("Failing", column).GameObject.Add<Failing>();
        Fill(Canvas(), Blue);
        Near(Blue, Draw()[32, 32]);
        // The second frame shows that the errors of the first did not end the loop.
        Near(Blue, Draw()[32, 32]);
        // The text matches the end of the exception's type name and the message, one for each of
        // the three places that throw.
        foreach (var part in new[] { "draw", "measure", "process" }) Assert.Contains(Complaints, line => line.Contains($"Exception: {part}"));
    }

    class Failing : Graphic, IMeasured
    {
        public Extent Measure(bool vertical) => throw new InvalidOperationException("measure");
        protected override void Draw(Pen pen) => throw new InvalidOperationException("draw");

        public class Module : InputModule
        {
            public override void Process() => throw new InvalidOperationException("process");
        }
    }
}

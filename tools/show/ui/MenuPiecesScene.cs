/*
 * Lays out pieces of the interface over a diorama. Build puts five columns of gauges, two clipped
 * areas and two outlined labels on one canvas, then sets four name bars into the world. Image pins
 * a picture by its bottom left corner, Stripes overfills an area so that its clip has something to
 * cut, and NameBar gives each name a canvas of its own.
 */
using KZ.UI;

namespace KZ.Show;

/// <summary>The pieces that pages do not show together: fillings, masks, outlines, and canvases in the world and before a camera.</summary>
public sealed class MenuPiecesScene : ShowScene
{
    public override string Name => "menu-pieces";
    public override string Shows => "fillings, masks, outlines, name bars in the world";

    public override void Build()
    {
        new Diorama().Build();
        var canvas = MenuKit.Canvas("Pieces", SortingOrders.Hud);
        for (var i = 0; i < 5; i++)
        {
            // The columns stand 170 apart, at 60, 230, 400, 570 and 740.
            var x = 60 + i * 170;
            // The dark disc comes first and the clock over it at the same place, so the part not
            // yet filled shows dark.
            Image(canvas, new(x, 880), "circle", new Colour(0.2f, 0.14f, 0.3f, 0.8f));
            var clock = Image(canvas, new(x, 880), "circle", HouseStyle.Selected);
            clock.Fill = ImageFill.Clockwise;
            // Runs from 0.15 to 0.95, so no gauge is quite empty or quite full.
            clock.Amount = 0.15f + i * 0.2f;
            Image(canvas, new(x, 800), "slot", HouseStyle.Well, 60).Fill = ImageFill.Sliced;
            var bar = Image(canvas, new(x, 800), "slot", HouseStyle.Ready, 60);
            bar.Fill = ImageFill.Sideways;
            bar.Amount = 0.15f + i * 0.2f;
        }

        // A striped picture, seen only where a circle is solid, and one in a turned box.
        var mask = Image(canvas, new(980, 800), "circle", Colour.White, 230, 230);
        // The circle's solid part does the cutting, while the circle itself stays unseen.
        mask.GameObject.Add<Clip>(clip => (clip.ByPicture, clip.ShowPicture) = (true, false));
        Stripes(mask.Area!);
        // The pivot is the middle, so the box turns by 18 degrees about the point 1420, 915; its
        // Clip is left at the defaults.
        var box = RectArea.Create("Box", canvas).Pin(Vector2.Zero, new Vector2(0.5f), new Vector2(1420, 915), new Vector2(260, 150));
        box.LocalEulerAngles = new Vector3(0, 0, 18);
        box.GameObject.Add<Clip>();
        Stripes(box);

        var count = MenuKit.Label(canvas, "3", 260, Align.Centre);
        count.Area!.Pin(new Vector2(1, 0), new Vector2(1, 0), new Vector2(-40, 30), new Vector2(300, 300));
        count.Outline = new GraphicOutline(HouseStyle.Ink, new Vector2(9));
        var rich = MenuKit.Label(canvas, "<color=#FFD138>★</color> Momo <size=30>(you)</size> <b>bold</b> <u>under</u> <color=#73FF73>ready</color>", 44);
        rich.Area!.Pin(Vector2.Zero, Vector2.Zero, new Vector2(60, 40), new Vector2(1200, 60));
        rich.Outline = new GraphicOutline(HouseStyle.Ink, new Vector2(3));

        // Each bar stands further right, lower and further along z: the last one is at 1.25, 0.69,
        // 3.3.
        for (var i = 0; i < 4; i++) NameBar(new Vector3(-1 + i * 0.75f, 1.05f - i * 0.12f, -0.6f + i * 1.3f), new[] { "Momo", "Ünal", "ゆき", "민준" }[i]);
    }

    /// <summary>
    /// Height comes before width, so a call with only 60 makes a strip 150 wide and 60 high;
    /// without either the picture is square.
    /// </summary>
    static Image Image(RectArea parent, Vector2 at, string picture, Colour colour, float height = 150, float width = 150)
    {
        var image = RectArea.Create(picture, parent).Pin(Vector2.Zero, Vector2.Zero, at, new Vector2(width, height)).GameObject.Add<Image>();
        image.Sprite = HouseStyle.Picture(picture);
        image.Colour = colour;
        return image;
    }

    static void Stripes(RectArea parent)
    {
        // Eight stripes of 40 reach from -20 to 300 across and to 380 up, beyond both the mask of
        // 230 and the box of 260 by 150.
        for (var i = 0; i < 8; i++)
            RectArea.Create("Stripe", parent).Pin(Vector2.Zero, Vector2.Zero, new Vector2(i * 40 - 20, -20), new Vector2(40, 400)).GameObject.Add<Image>().Colour =
                Colour.FromHsv(i / 8f, 0.6f, 0.95f);
        MenuKit.Label(parent, "Cut here and there", 60).Area!.Pin(new Vector2(0, 0.5f), new Vector2(0, 0.5f), Vector2.Zero, new Vector2(600, 80));
    }

    static void NameBar(Vector3 at, string name)
    {
        var area = RectArea.Create("Name bar");
        area.Size = new Vector2(300, 90);
        // Turns 300 by 90 into 0.75 by 0.225 units of the world.
        area.LocalScale = new Vector3(0.0025f);
        area.Position = at;
        area.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        var plate = RectArea.Create("Plate", area).Stretch().GameObject.Add<Image>();
        plate.Sprite = HouseStyle.Picture("pill");
        plate.Fill = ImageFill.Sliced;
        plate.Colour = HouseStyle.Button;
        // Added after the plate, so that the name is drawn on top of it.
        MenuKit.Label(area, name, 54, Align.Centre).Area!.Stretch();
    }
}

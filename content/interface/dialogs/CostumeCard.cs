/*
 * Builds the card on which one player picks a costume, and keeps it in step with its modal.
 * CostumeModals calls Build once for the single dialog and once per slot for the shared one. Build
 * lays out the pieces, then subscribes the local Show to OnChanged; Show reads the modal's state
 * anew each time, so the card stores none of its own. The drawings are shared between cards, so
 * the player's colour goes into the head's tint and not into the sprite.
 */
using Costumes;
using KZ.Data;
using KZ.Menu;
using KZ.UI;
using static KZ.Content.Interface.FlatShapes;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Content.Interface;

/// <summary>The look of a <see cref="CostumeSelectModal"/>: a cub's face in the player's colour, and the costume's name.</summary>
static class CostumeCard
{
    const float Height = 320;

    static Sprite Head => Picture("head", static at =>
    {
        // The absolute X draws both ears with one circle of radius 34 round (72, 66); the smaller
        // of two distances joins shapes into one.
        var ears = Vector2.Distance(at with { X = MathF.Abs(at.X) }, new(72, 66)) - 34;
        var shade = Mix(0.82f, 1, Smooth(-90, 20, at.Y));
        return new Colour(shade, shade, shade, Edge(Math.Min(Rounded(at + new Vector2(0, 12), new(104, 88), 84), ears)));
    });

    static Sprite Face => Picture("face", static at =>
    {
        var side = at with { X = MathF.Abs(at.X) };
        var muzzle = Rounded(at + new Vector2(0, 46), new(42, 32), 32);
        var eye = Vector2.Distance(side, new(52, -4));
        // Half rings of radius 11 and thickness 5 round (11, -48) and its mirror image meet at X =
        // 0 and form the mouth; the term with Y cuts away what lies above -48.
        var mouth = Math.Max(MathF.Abs(Vector2.Distance(side, new(11, -48)) - 11) - 2.5f, at.Y + 48);
        var ink = Math.Min(Math.Min(eye - 12, Rounded(at + new Vector2(0, 34), new(15, 10), 10)), mouth);
        var pale = Math.Min(Math.Min(muzzle, eye - 15), Vector2.Distance(side, new(75, 70)) - 16);
        var glint = Vector2.Distance(side, new(48, 1)) - 4;
        // The pale shapes set the alpha, so ink shows only on top of them, and -glint cuts the
        // highlight out of the ink. An eye of ink with radius 12 on a pale disc of 15 keeps a rim
        // of 3.
        return Colour.Lerp(new Colour(1, 0.95f, 0.88f), HouseStyle.Ink, Edge(Math.Max(ink, -glint))).WithAlpha(Edge(pale));
    });

    public static CostumeSelectModal Build(Transform parent)
    {
        var area = MenuKit.Sized(RectArea.Create("Card", parent), 300, Height);
        var card = area.GameObject.Add<CostumeSelectModal>();
        MenuKit.AddPlate(area, "Plate", "well", HouseStyle.Well, 0);
        var number = MenuKit.Text(area, "", 36, Align.Left);
        number.Area!.Pin(Vector2.UnitY, Vector2.UnitY, new(24, -14), new(120, 48));

        var head = Add(area, "Head", Head);
        head.Area!.Pin(new(0.5f, 1), new(0.5f, 1), new(0, -34), new(190));
        var pop = head.GameObject.Add<PopIn>();
        var face = Add(head.Transform, "Face", Face);
        face.Area!.Stretch();
        var glyph = Add(head.Transform, "Glyph", null);
        glyph.Area!.Pin(new(0.5f), new(0.5f), new(0, -8), new(120, 64));

        var line = MenuKit.Text(area, "", 40).Fitted();
        // The head ends 34 + 190 = 224 below the card's top, which equals Height - 96, so the line
        // begins right under it.
        line.Area!.Stretch(52, 14, 52, Height - 96);
        var arrows = Array.ConvertAll([-1, 1], side =>
        {
            var arrow = Add(line.Transform, "Arrow", HouseStyle.Picture("arrow"));
            // Side -1 gives anchor 0 and offset -18, side 1 gives anchor 1 and offset 18; the
            // negative scale mirrors the left arrow.
            arrow.Area!.Pin(new(0.5f + side / 2f, 0.5f), new(0.5f), new(side * 18, 0), new(26)).LocalScale = new Vector3(side, 1, 1);
            arrow.Colour = HouseStyle.Selected;
            return arrow;
        });
        card.OnChanged += Show;
        // The event reports only later changes, so the first look has to be set here.
        Show();
        return card;

        void Show()
        {
            var empty = card.State == PlayerState.InActive;
            number.Code = card.ControlID < 0 ? "" : $"MENU_PLAYER_SHORT:{card.ControlID + 1}";
            head.Colour = empty ? HouseStyle.Panel : ColorCacheHandler.GetAllColourAtIndex(card.ColourIndex).PlayerColour;
            // The picture depends on the controller and may be null; the image then stays off.
            glyph.Sprite = JumpGlyph(card.ControlID);
            (face.Enabled, glyph.Enabled) = (!empty, empty && glyph.Sprite != null);
            foreach (var arrow in arrows) arrow.Enabled = card.State == PlayerState.Designing;
            line.Colour = card.State == PlayerState.Ready ? HouseStyle.Ready : HouseStyle.Text;
            if (card.State == PlayerState.Designing) line.ShowCostumeName(card.CostumeIndex);
            else line.ShowKey(empty ? "MENU_JOIN" : "MENU_READY");
            if (!empty) pop.Restart();
        }
    }

    /// <summary>
    /// Shows the name of a costume of the pool: that of a preset in the player's language, that of a saved one as it was typed.
    /// </summary>
    public static void ShowCostumeName(this LocalisedText label, int index)
    {
        if (CostumePool.I!.GetPreset(index) is { } preset) label.ShowKey(preset.TextKey);
        else label.ShowVerbatim(CostumePool.I.GetCostumeEntry(index)?.Name ?? "");
    }

    // The first answer of a system dialog uses the same buttons as Jump, so it has the right picture.
    static Sprite? JumpGlyph(int controller) =>
        PersistantButtonController.Current.Live()?.buttons.Find(static entry => entry.action == InputMapActions.System_Option_A) is { } prompt
            ? controller == KZUIInputHandler.k_MouseKeyboardPlayerIndex ? prompt.element.kbmSprite : prompt.element.xboxSprite
            : null;

    static Image Add(Transform parent, string name, Sprite? sprite) => RectArea.Create(name, parent).GameObject.Add<Image>(image =>
    {
        image.Sprite = sprite;
        image.KeepAspect = true;
        image.TakesHits = false;
    });

    /// <summary>
    /// Points run from -112 to 112 on both axes. The ears already reach 72 + 34 = 106, so larger
    /// shapes would be cut off.
    /// </summary>
    static Sprite Picture(string name, Func<Vector2, Colour> colourAt) =>
        SharedAssets.GetOrAdd("Cub's " + name, () => new Sprite(Paint(name, 224, 224, colourAt)));
}

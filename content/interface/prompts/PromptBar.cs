/*
 * Registers the builders for the prompts' glyphs and templates, and builds the canvas on which
 * PersistantButtonController shows them. Register passes on only the methods, under the
 * controller's own keys, so nothing is drawn at that point. Build makes a left and a right strip
 * and gives the controller the groups inside them as parents for its prompts.
 */
using KZ.Menu;
using KZ.UI;

namespace KZ.Content.Interface;

/// <summary>The strip of button prompts along the bottom of the picture.</summary>
static class PromptBar
{
    const float Height = 64, Spacing = 14;

    public static void Register()
    {
        Assets.Register(PersistantButtonController.ConfigKey, PromptGlyphs.Build);
        Assets.Register(PersistantButtonController.RightTemplateKey, static () => Prompt(ButtonHorizontalAlignment.Right));
        Assets.Register(PersistantButtonController.LeftTemplateKey, static () => Prompt(ButtonHorizontalAlignment.Left));
    }

    public static void Build(GameObject node)
    {
        var canvas = MenuKit.Canvas("Prompts", SortingOrders.Prompts, node.Transform);
        canvas.GameObject.Add<FadesWithCamera>();
        var room = MenuKit.SafeArea(canvas);
        var left = Strip(room, "Left", Align.Left);
        var right = Strip(room, "Right", Align.Right);
        // FollowsLayout looks for the controller on its own object, so both must stay on this
        // canvas. It does so only when the layout changes, so it may be added first.
        canvas.GameObject.Add<FollowsLayout>();
        canvas.GameObject.Add<PersistantButtonController>(prompts =>
        {
            prompts.customButtonParentLeft = Group(left, "Custom");
            prompts.customButtonParent = Group(right, "Custom");
            prompts.standardButtonParent = Group(right, "Standard");
            prompts.systemButtonParent = Group(right, "System");
            prompts.systemButtonParent.GameObject.SetActive(false);
        });
    }

    static RectArea Strip(RectArea room, string name, Align align)
    {
        var strip = MenuKit.Row(room, name, Spacing);
        strip.GameObject.Get<Row>()!.Align = align;
        // Both strips span the whole width at the bottom, less 32 units at each side, and only
        // their alignment parts them. If PromptStrip were 80, they would reach from 14 to 78.
        strip.AnchorMin = Vector2.Zero;
        strip.AnchorMax = new Vector2(1, 0);
        strip.OffsetMin = new Vector2(32, HouseStyle.PromptStrip - Height - 2);
        strip.OffsetMax = new Vector2(-32, HouseStyle.PromptStrip - 2);
        return strip;
    }

    static RectArea Group(RectArea strip, string name) => MenuKit.Row(strip, name, Spacing);

    // A prompt on the left of the picture mirrors one on the right.
    static GameObject Prompt(ButtonHorizontalAlignment side)
    {
        var area = RectArea.Create("Prompt");
        var mirrored = side == ButtonHorizontalAlignment.Left;
        area.GameObject.Add<Row>(row =>
        {
            row.Padding = mirrored ? new Padding(26, 9, 6, 6) : new Padding(9, 26, 6, 6);
            row.Spacing = 12;
            row.Align = Align.Centre;
        });
        var pill = MenuKit.AddPlate(area, "Pill", "slot", HouseStyle.Well.WithAlpha(0.92f), 0);
        // The pill is a child of the row too. Unless ignored, it would take a place beside the
        // glyph and the word instead of lying behind them.
        pill.GameObject.Add<LayoutSize>().Ignored = true;
        pill.TakesHits = true;

        // The order of creation is the order in the row: the word comes first on the left side,
        // the glyph first on the right. The wider padding of 26 is always at the word's end.
        var label = mirrored ? Word(area) : null;
        var glyph = RectArea.Create("Glyph", area).GameObject.Add<Image>(static image => image.TakesHits = false);
        if (label == null) label = Word(area);
        area.GameObject.Add<PersistantButtonElement>(element =>
        {
            element.image = glyph;
            element.text = label;
            element.button = area.GameObject.Add<PersistantButtonAction>();
            element.buttonCollider = area.GameObject.Add<HitBox>();
        });
        return area.GameObject;
    }

    static Label Word(RectArea prompt)
    {
        var label = MenuKit.Label(prompt, "", 30);
        label.Wrap = false;
        return label;
    }
}

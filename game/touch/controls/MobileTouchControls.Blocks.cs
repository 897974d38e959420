namespace KZ.MobileControls;

// Building blocks of the phone's interface that is built in code: the controls, their layout editor, the summon bar and the controller
// window.
public sealed partial class MobileTouchControls
{
    static int InterfaceLayer => Math.Max(Layers.Find("UI"), 0);

    public static RectArea NewRect(string name, Transform parent)
    {
        var area = RectArea.Create(name, parent);
        area.GameObject.Layer = InterfaceLayer;
        return area;
    }

    public static void Place(RectArea area, Vector2 anchor, Vector2 pivot, Vector2 position, Vector2 size) => area.Pin(anchor, pivot, position, size);

    public static RectArea Stretch(RectArea area) => area.Stretch();

    /// <param name="sliced">A sprite that is sliced, so that its corners keep their size.</param>
    public static Image AddImage(RectArea area, Colour colour, bool takesHits, Sprite? sliced = null) =>
        area.GameObject.Add<Image>(image =>
        {
            image.Colour = colour;
            image.TakesHits = takesHits;
            if (sliced != null) (image.Sprite, image.Fill) = (sliced, ImageFill.Sliced);
        });

    /// <summary>Adds a single line of text. Pointers pass through it.</summary>
    public static Label AddText(RectArea area, string text, float size, Colour colour, Align align = Align.Centre, bool bold = false) =>
        area.GameObject.Add<Label>(label =>
        {
            label.Style = new TextStyle { Size = size, Align = align, Wrap = false, Bold = bold };
            label.Text = text;
            label.Colour = colour;
            label.TakesHits = false;
        });

    /// <summary>Adds a bold text over the whole width of its parent, at a height above the parent's centre.</summary>
    public static Label AddText(string name, RectArea parent, float y, float height)
    {
        var area = NewRect(name, parent);
        area.AnchorMin = new(0, 0.5f);
        area.AnchorMax = new(1, 0.5f);
        area.Pivot = new(0.5f);
        (area.AnchoredPosition, area.SizeDelta) = (new(0, y), new(0, height));
        var label = AddText(area, "", new TextStyle().Size, Colour.White, Align.Centre, bold: true);
        label.Wrap = true;
        return label;
    }

    /// <summary>
    /// Makes an area a button that never changes its look and can't be selected, so that keys and gamepads go on controlling the bruiser.
    /// </summary>
    public static void AddButton(RectArea area, Action clicked) =>
        area.GameObject.Add<Button>(static button => (button.Transition, button.Navigation) = (Transition.None, new(NavigationMode.None)))
            .Clicked.Add(clicked);
}

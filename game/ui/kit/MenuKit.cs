namespace KZ.UI;

/// <summary>
/// Creates the parts of all pages in the game's style. Parents lay out their children, and sizes are in units of a screen of 1920 by 1080.
/// </summary>
public static partial class MenuKit
{
    /// <summary>Creates a canvas over the game. Its units scale with the screen.</summary>
    public static RectArea Canvas(string name, int sortingOrder, Transform? parent = null)
    {
        var area = RectArea.Create(name, parent);
        area.GameObject.Add<CanvasScaler>();
        area.GameObject.Add<Canvas>(canvas => canvas.SortingOrder = sortingOrder);
        area.GameObject.Add<HitTester>();
        return area;
    }

    /// <summary>Creates a canvas for a window that is kept when the scene changes.</summary>
    public static RectArea PersistentCanvas(string name, int sortingOrder)
    {
        var area = Canvas(name, sortingOrder);
        area.GameObject.Layer = Layers.Find("UI");
        area.GameObject.KeepAcrossScenes();
        return area;
    }

    /// <summary>Creates an empty rectangle that fills its parent.</summary>
    public static RectArea Area(string name, Transform parent) => RectArea.Create(name, parent).Stretch();

    /// <summary>Creates a rectangle that keeps its content clear of rounded corners and camera holes.</summary>
    public static RectArea SafeArea(RectArea canvas)
    {
        var area = Area("Safe area", canvas);
        area.GameObject.Add<View.UI.SafeArea>();
        return area;
    }

    /// <summary>Creates a plate in the centre of its parent, with a column inside. Its height follows the content.</summary>
    public static RectArea Panel(Transform? parent, string name, float width, float spacing = HouseStyle.Spacing)
    {
        var area = RectArea.Create(name, parent).Pin(new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero, new Vector2(width, 200));
        var plate = AddPlate(area, "Plate", "panel", HouseStyle.Panel, 0);
        plate.GameObject.Add<LayoutSize>().Ignored = true;
        Column(area, spacing, new Padding(56, 56, 48, 52));
        area.GameObject.Add<FitContent>().Height = true;
        return area;
    }

    /// <summary>Lays out an object's children from top to bottom, over its whole width.</summary>
    public static Column Column(RectArea area, float spacing = HouseStyle.Spacing, Padding padding = default) =>
        area.GameObject.Add<Column>(column =>
        {
            column.Spacing = spacing;
            column.Padding = padding;
            column.Align = Align.Top;
            column.ExpandWidth = true;
        });

    /// <summary>Creates a row, which lays out its children side by side.</summary>
    public static RectArea Row(Transform parent, string name, float spacing = 24, float height = -1)
    {
        var area = RectArea.Create(name, parent);
        area.GameObject.Add<Row>(row =>
        {
            row.Spacing = spacing;
            row.Align = Align.Centre;
            row.ExpandHeight = true;
        });
        if (height > 0) Sized(area, height: height);
        return area;
    }

    /// <summary>Creates a text. Pointers pass through it.</summary>
    public static Label Label(Transform parent, string text, float size, Align align = Align.Left, Colour? colour = null)
    {
        var label = RectArea.Create("Text", parent).GameObject.Add<Label>(label =>
        {
            label.Style = new TextStyle { Size = size, Align = align };
            label.Colour = colour ?? HouseStyle.Text;
            label.Text = text;
            label.TakesHits = false;
        });
        return label;
    }

    /// <summary>Creates a text from a key, which follows the selected language. Values can follow the key after colons.</summary>
    public static LocalisedText Text(Transform parent, string key, float size, Align align = Align.Centre, Colour? colour = null) =>
        RectArea.Create("Text", parent).GameObject.Add<LocalisedText>(label =>
        {
            label.Style = new TextStyle { Size = size, Align = align };
            label.Colour = colour ?? HouseStyle.Text;
            label.TakesHits = false;
            label.useCode = true;
            label.Code = key;
        });

    /// <summary>Fits a text into its rectangle: it shrinks to the smallest legible size, and then wraps.</summary>
    public static T Fitted<T>(this T label) where T : Label
    {
        label.FitBetween(Math.Min(label.Size, HouseStyle.SmallestText), label.Size);
        label.Style = label.Style with { Wrap = true, ShrinkFirst = true, LineSpacing = 0.9f };
        return label;
    }

    /// <summary>Creates a large heading with a soft shadow.</summary>
    public static Label Title(Transform parent, string text, float size = HouseStyle.TitleSize) =>
        Shadowed(Label(parent, text, size, Align.Centre));

    /// <summary>Creates the heading of a page from a text key. It keeps the height of a single line.</summary>
    public static LocalisedText Heading(Transform parent, string key, float size = HouseStyle.TitleSize)
    {
        var label = Shadowed(Text(parent, key, size).Fitted());
        Sized(label.Area!, height: size * 1.22f);
        return label;
    }

    static T Shadowed<T>(T label) where T : Label
    {
        label.Outline = new GraphicOutline(new Colour(0.1f, 0.04f, 0.16f, 0.55f), new Vector2(0, -label.Size * 0.06f), Shadow: true);
        return label;
    }

    /// <summary>Shows the text of a key in a label, and updates it when the language changes.</summary>
    public static Label Bind(this Label label, string key, params object?[] values)
    {
        if (label is LocalisedText caption)
        {
            caption.Code = string.Join(':', [key, .. values]);
            return label;
        }
        label.GameObject.Add<TextBinding>(binding =>
        {
            binding.Values = values;
            binding.Key = key;
        });
        return label;
    }

    /// <summary>Creates a scrolling list with a fixed height. Add its rows to the content of the result.</summary>
    public static ScrollView List(Transform parent, string name, float height, float spacing = 10)
    {
        var area = RectArea.Create(name, parent);
        Sized(area, height: height);
        AddPlate(area, "Plate", "well", HouseStyle.Well, 0).TakesHits = true;
        var box = RectArea.Create("Box", area).Stretch(18, 10, 52, 10);
        box.GameObject.Add<Clip>();
        var content = RectArea.Create("Content", box);
        content.AnchorMin = new Vector2(0, 1);
        content.AnchorMax = Vector2.One;
        content.Pivot = new Vector2(0.5f, 1);
        content.OffsetMin = content.OffsetMax = Vector2.Zero;
        Column(content, spacing, new Padding(22, 22, 16, 16));
        content.GameObject.Add<FitContent>().Height = true;

        var bar = RectArea.Create("Scrollbar", area);
        bar.AnchorMin = new Vector2(1, 0);
        bar.AnchorMax = Vector2.One;
        bar.OffsetMin = new Vector2(-40, 28);
        bar.OffsetMax = new Vector2(-18, -28);
        AddPlate(bar, "Track", "slot", HouseStyle.Panel, 0).TakesHits = true;
        var handle = RectArea.Create("Handle", bar);
        handle.SizeDelta = Vector2.Zero;
        var knob = AddPlate(handle, "Knob", "pill", Colour.White, 0);
        var scrollbar = bar.GameObject.Add<Scrollbar>(scrollbar =>
        {
            scrollbar.Handle = handle;
            scrollbar.Target = knob;
            scrollbar.Colours = HouseStyle.ButtonColours;
            scrollbar.Navigation = new Navigation(NavigationMode.None);
        });
        return area.GameObject.Add<ScrollView>(view =>
        {
            view.Box = box;
            view.Content = content;
            view.VerticalBar = scrollbar;
            view.FollowsSelection = true;
        });
    }

    /// <summary>Gives an object a fixed size in layouts.</summary>
    public static RectArea Sized(RectArea area, float width = -1, float height = -1)
    {
        var size = area.GameObject.Get<LayoutSize>() is { } own ? own : area.GameObject.Add<LayoutSize>();
        if (width >= 0) size.MinimumWidth = size.PreferredWidth = width;
        if (height >= 0) size.MinimumHeight = size.PreferredHeight = height;
        return area;
    }

    /// <summary>Adds a picture of the game's style that fills its parent, with a margin. Pointers pass through it.</summary>
    public static Image AddPlate(RectArea parent, string name, string picture, Colour colour, float margin)
    {
        var image = RectArea.Create(name, parent).Stretch(margin, margin, margin, margin).GameObject.Add<Image>();
        image.Sprite = HouseStyle.Picture(picture);
        image.Fill = ImageFill.Sliced;
        image.Colour = colour;
        image.TakesHits = false;
        return image;
    }
}

/*
 * Builds the interface in code: each helper creates a rectangle under a parent, adds components to
 * it and returns the part the caller goes on with. Buttons, value rows and slider rows share one
 * path: Sized fixes the height, the control component is added, then Dress gives it plate, ring,
 * title and a ControlLook, to which rows add further texts afterwards. Panels, lists and dialogs
 * are put together from the smaller helpers. The class keeps no state of its own; everything lives
 * in the object tree it builds.
 */
namespace KZ.UI;

/// <summary>Builds the pieces of every page in the house style. Parents lay their children out; sizes are units of a picture 1920 by 1080.</summary>
public static class MenuKit
{
    /// <summary>A canvas over the picture whose units follow the size of the screen.</summary>
    public static RectArea Canvas(string name, int sortingOrder, Transform? parent = null)
    {
        var area = RectArea.Create(name, parent);
        area.GameObject.Add<CanvasScaler>();
        area.GameObject.Add<Canvas>(canvas => canvas.SortingOrder = sortingOrder);
        area.GameObject.Add<HitTester>();
        return area;
    }

    /// <summary>An empty rectangle that covers its parent.</summary>
    public static RectArea Area(string name, Transform parent) => RectArea.Create(name, parent).Stretch();

    /// <summary>A plate in the middle of its parent with a column inside, as high as what it holds.</summary>
    public static RectArea Panel(Transform parent, string name, float width, float spacing = HouseStyle.Spacing)
    {
        // The height of 200 only holds until FitContent takes it from the column. Anchor and pivot
        // are both the centre, so the panel grows evenly up and down.
        var area = RectArea.Create(name, parent).Pin(new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero, new Vector2(width, 200));
        var plate = AddPlate(area, "Plate", "panel", HouseStyle.Panel, 0);
        // The plate is a child of the object that carries the column. Unless ignored, it would be
        // laid out as the first entry instead of lying behind all of them.
        plate.GameObject.Add<LayoutSize>().Ignored = true;
        Column(area, spacing, new Padding(56, 56, 48, 52));
        area.GameObject.Add<FitContent>().Height = true;
        return area;
    }

    /// <summary>Lays the children of an object out from top to bottom, each as wide as there is room.</summary>
    public static Column Column(RectArea area, float spacing = HouseStyle.Spacing, Padding padding = default) => area.GameObject.Add<Column>(column =>
    {
        column.Spacing = spacing;
        column.Padding = padding;
        column.Align = Align.Top;
        column.ExpandWidth = true;
    });

    /// <summary>A new row with its children side by side.</summary>
    public static RectArea Row(Transform parent, string name, float spacing = 24, float height = -1)
    {
        var area = RectArea.Create(name, parent);
        area.GameObject.Add<Row>(row =>
        {
            row.Spacing = spacing;
            row.Align = Align.Centre;
            row.ExpandHeight = true;
        });
        // The default of -1 leaves the height to the layout. Zero does so too, whereas Sized takes
        // zero as a real size.
        if (height > 0) Sized(area, height: height);
        return area;
    }

    /// <summary>A text. It is no target for pointers.</summary>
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

    /// <summary>A large heading with a soft shadow.</summary>
    public static Label Title(Transform parent, string text, float size = HouseStyle.TitleSize)
    {
        var label = Label(parent, text, size, Align.Centre);
        // The shadow falls further for larger text: at size 50 it lies 3 units below.
        label.Outline = new GraphicOutline(new Colour(0.1f, 0.04f, 0.16f, 0.55f), new Vector2(0, -size * 0.06f), Shadow: true);
        return label;
    }

    /// <summary>Keeps a label at the text of a key in the player's language.</summary>
    public static Label Bind(this Label label, string key, params object?[] values)
    {
        label.GameObject.Add<TextBinding>(binding =>
        {
            binding.Values = values;
            binding.Key = key;
        });
        return label;
    }

    /// <summary>A puffy button.</summary>
    public static Button Button(Transform parent, string text, float size, Action? clicked = null)
    {
        var area = RectArea.Create(text, parent);
        // The height follows the text: size 40 gives 40 * 1.15 + 36 = 82 units.
        Sized(area, height: size * 1.15f + 36);
        var button = area.GameObject.Add<Button>();
        // Dress writes colours and target into the button, so the component has to exist before
        // this call.
        Dress(area, button, text, size, Align.Centre);
        if (clicked is not null) button.Clicked.Add(clicked);
        return button;
    }

    /// <summary>A row that shows a title and a value. Handlers on it step the value; with texts it steps through them itself.</summary>
    public static (StepControl Control, Label Value) ValueRow(Transform parent, string title, params string[] values)
    {
        var area = RectArea.Create(title, parent);
        Sized(area, height: 84);
        var control = area.GameObject.Add<StepControl>();
        // Dress stretches the title over the whole row; moving its right anchor to the middle
        // leaves the other half to the value.
        Dress(area, control, title, HouseStyle.TextSize, Align.Left).Area!.AnchorMax = new Vector2(0.5f, 1);

        var side = RectArea.Create("Value", area);
        side.AnchorMin = new Vector2(0.5f, 0);
        side.AnchorMax = Vector2.One;
        side.OffsetMin = side.OffsetMax = Vector2.Zero;
        var value = Label(side, "", HouseStyle.TextSize, Align.Centre);
        // The margins keep the value clear of the arrows, which are 34 wide and centred on their
        // x. The left one ends at 46 + 17 = 63 units, inside the 70; the right one reaches 60 + 17
        // = 77 units in, inside the 84.
        value.Area!.Stretch(70, 0, 84, 0);
        value.Wrap = false;
        value.FitBetween(HouseStyle.SmallestText, HouseStyle.TextSize);
        // Dress has just added the ControlLook, so it is there. Value and arrows join its texts to
        // change colour together with the title.
        var texts = area.GameObject.Get<ControlLook>()!.Texts;
        texts.Add(value);
        texts.Add(Arrow(side, new Vector2(0, 0.5f), 46, -1));
        texts.Add(Arrow(side, new Vector2(1, 0.5f), -60, 1));
        if (values.Length > 0)
            area.GameObject.Add<Choice>(choice =>
            {
                // Values and Shown must be set before Index: its setter returns at once while
                // there are no values, and it writes the text only to a label it already has.
                choice.Values = values;
                choice.Shown = value;
                // Index is 0 already, but assigning it still writes the first text into the label.
                // Changed is not raised, because the number stays the same.
                choice.Index = 0;
            });
        return (control, value);
    }

    /// <summary>A row with a title, a slider and its number. Without a step the row's own handler steps the slider.</summary>
    public static Slider SliderRow(Transform parent, string title, float least, float most, float value, float step = 0)
    {
        var area = RectArea.Create(title, parent);
        Sized(area, height: 84);
        var control = area.GameObject.Add<StepControl>();
        Dress(area, control, title, HouseStyle.TextSize, Align.Left).Area!.AnchorMax = new Vector2(0.42f, 1);

        var track = RectArea.Create("Slider", area);
        track.AnchorMin = new Vector2(0.44f, 0.5f);
        track.AnchorMax = new Vector2(1, 0.5f);
        // The anchors span 56 % of the row and the track is 150 units shorter than that: in a row
        // 1000 wide, 560 - 150 = 410. Together with the shift to the left this keeps the right end
        // free for the number.
        track.SizeDelta = new Vector2(-150, 30);
        track.AnchoredPosition = new Vector2(-62, 0);
        var well = AddPlate(track, "Track", "slot", HouseStyle.Well, 0);
        // Fill and knob share a strip that ends 22 units short of the track on both sides.
        var way = RectArea.Create("Way", track).Stretch(22, 0, 22, 0);
        var fill = AddPlate(way, "Fill", "slot", HouseStyle.Selected, 0);
        // Reaches back over the strip's inset, so the fill begins at the very end of the track.
        fill.Area!.OffsetMin = new Vector2(-22, 0);
        var knob = RectArea.Create("Knob", way).Pin(new Vector2(0, 0.5f), new Vector2(0.5f), Vector2.Zero, new Vector2(58));
        var face = knob.GameObject.Add<Image>(image =>
        {
            image.Sprite = HouseStyle.Picture("knob");
            image.TakesHits = false;
        });
        var number = Label(area, "", HouseStyle.TextSize, Align.Right);
        number.Area!.AnchorMin = new Vector2(1, 0);
        number.Area.AnchorMax = Vector2.One;
        number.Area.OffsetMin = new Vector2(-130, 0);
        number.Area.OffsetMax = new Vector2(-36, 0);
        number.Wrap = false;
        area.GameObject.Get<ControlLook>()!.Texts.Add(number);
        // AddPlate turns hits off. The well alone takes them here, since fill, knob and number lie
        // over it and would otherwise catch the pointer.
        well.TakesHits = true;

        // Nobody selects the slider itself: the row is selected, so one push is one step.
        var slider = track.GameObject.Add<Slider>(slider =>
        {
            slider.Navigation = new Navigation(NavigationMode.None);
            slider.Transition = Transition.None;
            slider.Target = face;
            slider.Minimum = least;
            slider.Maximum = most;
            slider.WholeNumbers = true;
            slider.FillArea = fill.Area;
            slider.Handle = knob;
        });
        slider.Changed.Add(now => number.Text = $"{now:0}");
        slider.SetSilently(value);
        // The first number is written here and not left to the handler above. It is read back from
        // the slider, so it shows what the slider holds even if that differs from the argument.
        number.Text = $"{slider.Value:0}";
        // With a step of 5, a push to the right adds 5 to the slider's value. With zero no stepper
        // is added, so that a handler of the caller does not step a second time.
        if (step > 0)
            area.GameObject.Add<SliderSteps>(steps =>
            {
                steps.Slider = slider;
                steps.Step = step;
            });
        return slider;
    }

    /// <summary>A row with a title and a line to type into.</summary>
    public static InputField Field(Transform parent, string title, string value, FieldContent content = FieldContent.Plain, int longest = 0)
    {
        var row = Row(parent, title, 34, 84);
        var label = Label(row, title, HouseStyle.TextSize, Align.Right);
        label.Wrap = false;
        // Titles get the same preferred width whatever their length, so fields below each other
        // can line up.
        label.GameObject.Add<LayoutSize>(size => size.PreferredWidth = 300);

        var area = RectArea.Create("Field", row);
        // The box takes the width that the title leaves over; 520 is what it asks for and 240 the
        // least it accepts.
        area.GameObject.Add<LayoutSize>(size => (size.MinimumWidth, size.PreferredWidth, size.FlexibleWidth) = (240, 520, 1));
        var plate = AddPlate(area, "Plate", "slot", Colour.White, 0);
        plate.TakesHits = true;
        var ring = AddPlate(area, "Ring", "ring", HouseStyle.Selected, -9);
        ring.Enabled = false;
        var box = RectArea.Create("Box", area).Stretch(30, 6, 30, 6);
        box.GameObject.Add<Clip>();
        var text = Label(box, "", HouseStyle.TextSize);
        text.Area!.Stretch();

        // The field does without Dress, because its title stands outside the box and it has its
        // own colours. Its text is not given to the look, only the ring.
        area.GameObject.Add<ControlLook>().Ring = ring;
        return area.GameObject.Add<InputField>(field =>
        {
            field.Label = text;
            field.Content = content;
            field.CharacterLimit = longest;
            field.Target = plate;
            field.CaretColour = HouseStyle.Selected;
            // The plate is white and takes its shade from here. Highlighted lies 40 % of the way
            // from the well's colour to the button's, selected 25 %.
            field.Colours = new ControlColours
            {
                Normal = HouseStyle.Well,
                Highlighted = Colour.Lerp(HouseStyle.Well, HouseStyle.Button, 0.4f),
                Selected = Colour.Lerp(HouseStyle.Well, HouseStyle.Button, 0.25f),
                Pressed = HouseStyle.Well,
                Disabled = HouseStyle.Well.WithAlpha(0.35f),
                Fade = 0.06f,
            };
            // Comes last, so that label, kind of content and limit are in place when the first
            // text arrives.
            field.Text = value;
        });
    }

    /// <summary>A list that scrolls in a box so high; add its rows to the content of the result.</summary>
    public static ScrollView List(Transform parent, string name, float height, float spacing = 10)
    {
        var area = RectArea.Create(name, parent);
        Sized(area, height: height);
        // Taking hits makes the gaps between the rows part of the list for the pointer too.
        AddPlate(area, "Plate", "well", HouseStyle.Well, 0).TakesHits = true;
        // The 52 units on the right make room for the scrollbar, which stands between 40 and 18
        // units from that edge.
        var box = RectArea.Create("Box", area).Stretch(18, 10, 52, 10);
        box.GameObject.Add<Clip>();
        var content = RectArea.Create("Content", box);
        content.AnchorMin = new Vector2(0, 1);
        content.AnchorMax = Vector2.One;
        // Anchors and pivot are at the top, so the content grows downwards as rows are added and
        // its first row stays in place.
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
            // Moving by keys or pad passes the bar by and stays on the rows; the view scrolls
            // after the selection.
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

    /// <summary>A dialog over everything: it selects its first answer, and gives the selection back when it closes. Cancel closes it.</summary>
    public static Dialog Dialog(string title, string body, params ReadOnlySpan<(string Text, Action? Chosen)> answers)
    {
        var canvas = Canvas("Dialog", SortingOrders.Dialogs);
        var shade = Area("Shade", canvas).GameObject.Add<Image>();
        shade.Colour = new Colour(0.08f, 0.03f, 0.12f, 0.62f);
        var panel = Panel(canvas, "Panel", 1000, 34);
        Title(panel, title, 68);
        Label(panel, body, 40, Align.Centre);
        var row = Row(panel, "Answers", 32);
        row.GameObject.Get<Row>()!.ExpandWidth = true;
        // The component belongs on the canvas itself: Close destroys its own object, and shade,
        // panel and answers go with it. It also leaves this canvas out when it holds the others.
        var dialog = canvas.GameObject.Add<Dialog>();
        foreach (var (text, chosen) in answers)
        {
            // Close runs the chosen action last, after the selection is restored, so the action
            // may open another dialog. A null action just closes.
            var button = Button(row, text, HouseStyle.ButtonSize, () => dialog.Close(chosen));
            // Registers the button for Cancel, and the first one for selection at the start.
            // Without any answers nothing listens for Cancel, and only a call of Close ends the
            // dialog.
            dialog.Add(button);
        }
        return dialog;
    }

    /// <summary>Gives an object a size that layouts respect.</summary>
    public static RectArea Sized(RectArea area, float width = -1, float height = -1)
    {
        // An existing LayoutSize is used again, so width and height can come from separate calls;
        // a negative number leaves that side as it was.
        var size = area.GameObject.Get<LayoutSize>() is { } own ? own : area.GameObject.Add<LayoutSize>();
        if (width >= 0) size.MinimumWidth = size.PreferredWidth = width;
        if (height >= 0) size.MinimumHeight = size.PreferredHeight = height;
        return area;
    }

    /// <summary>Puts plate, ring and text on a control; the text turns dark on a bright plate.</summary>
    static Label Dress(RectArea area, Control control, string text, float size, Align align)
    {
        var plate = AddPlate(area, "Plate", "pill", Colour.White, 0);
        plate.TakesHits = true;
        var ring = AddPlate(area, "Ring", "ring", Colour.White, -9);
        ring.Enabled = false;
        var label = Label(area, text, size, align);
        label.Area!.Stretch(36, 8, 36, 4);
        label.Wrap = false;
        label.Overflow = Overflow.Ellipsis;
        // The lower bound must not exceed the upper one: were the smallest text 24, a label of
        // size 20 would fit between 20 and 20.
        label.FitBetween(Math.Min(size, HouseStyle.SmallestText), size);
        control.Colours = HouseStyle.ButtonColours;
        control.Target = plate;
        area.GameObject.Add<ControlLook>(look =>
        {
            look.Ring = ring;
            look.Texts.Add(label);
        });
        return label;
    }

    /// <summary>
    /// Adds a picture that follows the size of its parent. A margin of 0 covers it exactly, -9
    /// stands out 9 units on each side, as the rings do. Slicing keeps the corners in shape at any
    /// size. Hits are off, so callers turn them on for the one plate that should catch the pointer.
    /// </summary>
    static Image AddPlate(RectArea parent, string name, string picture, Colour colour, float margin)
    {
        var image = RectArea.Create(name, parent).Stretch(margin, margin, margin, margin).GameObject.Add<Image>();
        image.Sprite = HouseStyle.Picture(picture);
        image.Fill = ImageFill.Sliced;
        image.Colour = colour;
        image.TakesHits = false;
        return image;
    }

    /// <summary>
    /// A direction of -1 mirrors the picture, so one sprite serves both ends. Clicks go through to
    /// the plate of the row.
    /// </summary>
    static Image Arrow(RectArea parent, Vector2 anchor, float x, float direction)
    {
        var area = RectArea.Create("Arrow", parent).Pin(anchor, new Vector2(0.5f), new Vector2(x, 0), new Vector2(34));
        area.LocalScale = new Vector3(direction, 1, 1);
        var image = area.GameObject.Add<Image>();
        image.Sprite = HouseStyle.Picture("arrow");
        image.TakesHits = false;
        return image;
    }
}

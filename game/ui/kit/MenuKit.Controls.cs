using Audio;

namespace KZ.UI;

// Controls. Each is named after the text key of its caption; a caption that is no key is shown as it is.
public static partial class MenuKit
{
    const float RowHeight = 84;

    /// <summary>Adds a button.</summary>
    public static Button Button(Transform parent, string key, float size = HouseStyle.ButtonSize, Action? clicked = null)
    {
        var area = Sized(RectArea.Create(key, parent), height: Math.Max(size * 1.15f + 36, HouseStyle.LeastTarget));
        var button = area.GameObject.Add<Button>();
        AddLook(area, button, key, size, Align.Centre);
        if (clicked is not null) button.Clicked.Add(clicked);
        return button;
    }

    public static Button Button(Transform parent, string key, Action clicked) => Button(parent, key, HouseStyle.ButtonSize, clicked);

    /// <summary>Adds a row for buttons of equal width. Create the buttons as its children.</summary>
    public static RectArea ButtonRow(Transform parent, string name, float spacing = 32)
    {
        var row = Row(parent, name, spacing);
        row.GameObject.Get<Row>()!.ExpandWidth = true;
        return row;
    }

    /// <summary>The caption of a control that the kit has created.</summary>
    public static LocalisedText Caption(this Control control) => control.GetInChildren<LocalisedText>(inactive: true)!;

    /// <summary>
    /// Adds a row with a title and a value between two arrows. It needs a handler that changes the value for left and right.
    /// </summary>
    public static (StepControl Control, LocalisedText Value) ValueRow(Transform parent, string key) => ValueRow<StepControl>(parent, key);

    /// <summary>
    /// Adds a row with a title and a value between two arrows, whose control changes the value itself. The title takes a share of the
    /// width, or is left out if that is 0.
    /// </summary>
    public static (T Control, LocalisedText Value) ValueRow<T>(Transform parent, string key, float split = 0.44f) where T : StepControl, new()
    {
        var (area, control) = StepRow<T>(parent, key, split);
        if (split == 0) control.Caption().Code = "";
        var side = RectArea.Create("Value", area).Stretch();
        side.AnchorMin = new Vector2(split, 0);
        var value = Text(side, "", HouseStyle.TextSize).Fitted();
        value.Area!.Stretch(56, 8, 76, 4);
        var look = area.GameObject.Get<ControlLook>()!;
        look.Texts.AddRange(value, Arrow(side, control, MoveDirection.Left), Arrow(side, control, MoveDirection.Right));
        return (control, value);
    }

    /// <summary>Adds a row that selects one of several texts and wraps round. Its value is the index of the text.</summary>
    public static IntOptionHandler ChoiceRow(Transform parent, string key, params string[] valueKeys)
    {
        var option = NumberRow(parent, key, 0, valueKeys.Length - 1, 0);
        option.valueNameOverrides = valueKeys;
        option.loop = true;
        option.UpdateValueField();
        return option;
    }

    /// <summary>Adds a row for a whole number in a range.</summary>
    public static IntOptionHandler NumberRow(Transform parent, string key, int least, int most, int value)
    {
        var (control, label) = ValueRow(parent, key);
        var option = control.GameObject.Add<IntOptionHandler>(option => option.locValueField = label);
        option.Initialise(value, least, most);
        return option;
    }

    /// <summary>Adds a row for a switch.</summary>
    public static BoolOptionHandler SwitchRow(Transform parent, string key, bool value)
    {
        var (control, label) = ValueRow(parent, key);
        var option = control.GameObject.Add<BoolOptionHandler>();
        option.locValueField = label;
        option.trueText = "SETTINGS_ON";
        option.falseText = "SETTINGS_OFF";
        option.Initialise(value);
        return option;
    }

    /// <summary>Adds a row with a slider and its number.</summary>
    public static IntSliderOptionHandler SliderRow(Transform parent, string key, int least, int most, int value, int step = 5)
    {
        var (area, _) = StepRow<StepControl>(parent, key, 0.42f);
        var slider = Slider(area);
        var number = Label(area, "", HouseStyle.TextSize, Align.Right);
        number.Area!.Stretch(-130, 0, 36, 0).AnchorMin = new Vector2(1, 0);
        number.Wrap = false;
        area.GameObject.Get<ControlLook>()!.Texts.Add(number);

        var option = area.GameObject.Add<IntSliderOptionHandler>(option => (option.sliderRef, option.valueIncrement) = (slider, step));
        slider.Changed.Add(now => number.Text = $"{now:0}");
        option.Initialise(value, least, most);
        number.Text = $"{slider.Value:0}";
        return option;
    }

    /// <summary>Adds a row with a title and a text field.</summary>
    public static InputField Field(Transform parent, string key, string value, FieldContent content = FieldContent.Plain, int longest = 0)
    {
        var row = Row(parent, key + " row", 34, RowHeight);
        var label = Text(row, key, HouseStyle.TextSize, Align.Right).Fitted();
        label.GameObject.Add<LayoutSize>(size => size.PreferredWidth = 300);

        var area = RectArea.Create(key, row);
        area.GameObject.Add<LayoutSize>(size =>
        {
            size.MinimumWidth = 240;
            size.PreferredWidth = 520;
            size.FlexibleWidth = 1;
        });
        var plate = AddPlate(area, "Plate", "slot", Colour.White, 0);
        plate.TakesHits = true;
        var ring = AddPlate(area, "Ring", "ring", HouseStyle.Selected, -9);
        ring.Enabled = false;
        var box = RectArea.Create("Box", area).Stretch(30, 6, 30, 6);
        box.GameObject.Add<Clip>();
        var text = Label(box, "", HouseStyle.TextSize);
        text.Area!.Stretch();

        area.GameObject.Add<ControlLook>().Ring = ring;
        return AddSoundsAndNavigation(area.GameObject.Add<InputField>(field =>
        {
            field.Label = text;
            field.Content = content;
            field.CharacterLimit = longest;
            field.Target = plate;
            field.CaretColour = HouseStyle.Selected;
            field.Colours = new ControlColours
            {
                Normal = HouseStyle.Well,
                Highlighted = Colour.Lerp(HouseStyle.Well, HouseStyle.Button, 0.4f),
                Selected = Colour.Lerp(HouseStyle.Well, HouseStyle.Button, 0.25f),
                Pressed = HouseStyle.Well,
                Disabled = HouseStyle.Well.WithAlpha(0.35f),
                Fade = 0.06f,
            };
            field.Text = value;
        }));
    }

    /// <summary>
    /// Adds a drop-down list, whose options are shown as they are. The game's own pages use <see cref="ChoiceRow"/> instead.
    /// </summary>
    public static Dropdown Dropdown(Transform parent, string key, params string[] options)
    {
        const int MostShown = 5;
        const float EntryHeight = HouseStyle.LeastTarget, Spacing = 10;

        var area = Sized(RectArea.Create(key, parent), height: RowHeight);
        var dropdown = area.GameObject.Add<Dropdown>();
        AddLook(area, dropdown, key, HouseStyle.TextSize, Align.Left).Area!.Stretch(36, 8, 0, 4).AnchorMax = new Vector2(0.44f, 1);
        var choice = Label(area, "", HouseStyle.TextSize, Align.Centre).Fitted();
        choice.Area!.Stretch(0, 8, 84, 4).AnchorMin = new Vector2(0.44f, 0);
        var corner = RectArea.Create("Arrow", area).Pin(new Vector2(1, 0.5f), new Vector2(0.5f), new Vector2(-52, 2), new Vector2(34));
        corner.LocalRotation = Maths.FromEuler(0, 0, -90);
        var arrow = corner.GameObject.Add<Image>(static image => (image.Sprite, image.TakesHits) = (HouseStyle.Picture("arrow"), false));
        area.GameObject.Get<ControlLook>()!.Texts.AddRange(choice, arrow);

        dropdown.MakeList = static (over, entries) =>
        {
            var height = Math.Min(entries, MostShown) * (EntryHeight + Spacing) + 44;
            var list = List(over, "List", height, Spacing);
            list.Area!.Size = new Vector2(0, height);
            list.Content!.Get<Column>()!.Padding = new Padding(38, 38, 16, 16);
            list.GetInChildren<Image>()!.Colour = HouseStyle.Well.WithAlpha(1);
            return list;
        };
        dropdown.MakeEntry = static (list, text) =>
        {
            var entry = Button(list, text, HouseStyle.TextSize);
            Sized(entry.Area!, height: EntryHeight);
            entry.Caption().ShowVerbatim(text);
            return entry;
        };
        choice.Markup = false;
        dropdown.Caption = choice;
        dropdown.Options = options;
        return dropdown;
    }

    /// <summary>Adds the sounds and the navigation of all controls to one that the kit has not created.</summary>
    public static T AddSoundsAndNavigation<T>(T control) where T : Control
    {
        // The control's look scales it, so the handler must not.
        control.GameObject.Add<ButtonNavHandler>(static handler => handler.sizeIncreasePercentOnSelect = 1);
        control.GameObject.Add<UIButtonSFX>();
        return control;
    }

    static (RectArea Area, T Control) StepRow<T>(Transform parent, string key, float titleShare) where T : StepControl, new()
    {
        var area = Sized(RectArea.Create(key, parent), height: RowHeight);
        var control = area.GameObject.Add<T>();
        AddLook(area, control, key, HouseStyle.TextSize, Align.Left).Area!.Stretch(36, 8, 0, 4).AnchorMax = new Vector2(titleShare, 1);
        return (area, control);
    }

    // The slider itself can't be selected. Its row is, so that one push changes the value once.
    static Slider Slider(RectArea row)
    {
        var track = RectArea.Create("Slider", row);
        track.AnchorMin = new Vector2(0.44f, 0.5f);
        track.AnchorMax = new Vector2(1, 0.5f);
        track.SizeDelta = new Vector2(-150, 30);
        track.AnchoredPosition = new Vector2(-62, 0);
        AddPlate(track, "Track", "slot", HouseStyle.Well, 0);
        track.GameObject.Add<HitBox>(static box => box.Margin = new Vector2(8, 25));
        var way = RectArea.Create("Way", track).Stretch(22, 0, 22, 0);
        var fill = AddPlate(way, "Fill", "slot", HouseStyle.Selected, 0);
        fill.Area!.OffsetMin = new Vector2(-22, 0);
        var knob = RectArea.Create("Knob", way).Pin(new Vector2(0, 0.5f), new Vector2(0.5f), Vector2.Zero, new Vector2(58));
        var face = knob.GameObject.Add<Image>(static image => (image.Sprite, image.TakesHits) = (HouseStyle.Picture("knob"), false));
        return track.GameObject.Add<Slider>(slider =>
        {
            slider.Navigation = new Navigation(NavigationMode.None);
            slider.Transition = Transition.None;
            slider.Target = face;
            slider.FillArea = fill.Area;
            slider.Handle = knob;
        });
    }

    /// <summary>Adds plate, ring and caption to a control. The caption turns dark on a bright plate.</summary>
    static LocalisedText AddLook(RectArea area, Control control, string key, float size, Align align)
    {
        var plate = AddPlate(area, "Plate", "pill", Colour.White, 0);
        plate.TakesHits = true;
        var ring = AddPlate(area, "Ring", "ring", Colour.White, -9);
        ring.Enabled = false;
        var label = Text(area, key, size, align).Fitted();
        label.Area!.Stretch(30, 8, 30, 4);
        control.Colours = HouseStyle.ButtonColours;
        control.Target = plate;
        area.GameObject.Add<HitBox>(static box => box.Least = new Vector2(HouseStyle.LeastTarget));
        area.GameObject.Add<ControlLook>(look =>
        {
            look.Ring = ring;
            look.Texts.Add(label);
        });
        AddSoundsAndNavigation(control);
        return label;
    }

    /// <summary>Adds an arrow beside a value. A click on it acts like a push in its direction.</summary>
    static Image Arrow(RectArea side, Control row, MoveDirection direction)
    {
        var left = direction == MoveDirection.Left;
        var area = RectArea.Create($"Arrow {direction}", side)
            .Pin(new Vector2(left ? 0 : 1, 0.5f), new Vector2(0.5f), new Vector2(left ? 32 : -52, 2), new Vector2(34));
        area.LocalScale = new Vector3(left ? -1 : 1, 1, 1);
        var image = area.GameObject.Add<Image>(static image => image.Sprite = HouseStyle.Picture("arrow"));
        area.GameObject.Add<HitBox>(static box => box.Size = new Vector2(HouseStyle.LeastTarget));
        EventTrigger.On(area.GameObject).Add(EventKind.PointerClick, e =>
        {
            if (row.IsInteractable) Events.Send(row.GameObject, EventKind.Move, new MoveEvent(e.System, direction));
        });
        return image;
    }
}

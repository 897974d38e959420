namespace Toybox;

/// <summary>Shows a text: wrapped, aligned, with a few markup tags. Its measures are right immediately after every change.</summary>
public class Label : Graphic, IMeasured
{
    static readonly List<Label> Shown = [];

    readonly TextFlow flow = new();
    bool textValid, linesValid, shortened;
    Vector2 linesValidFor;
    float size;

    /// <summary>All enabled labels.</summary>
    internal static List<Label> All => Shown;

    /// <summary>The text with its tags.</summary>
    public string Text
    {
        get;
        set
        {
            value ??= "";
            if (field == value) return;
            field = value;
            Changed();
        }
    } = "";

    /// <summary>Whether tags are interpreted; otherwise they are shown as text.</summary>
    public bool Markup
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    } = true;

    /// <summary>All settings of the text's appearance as one value.</summary>
    public TextStyle Style
    {
        get;
        set
        {
            if (field == value || !float.IsFinite(value.Size + value.SmallestSize + value.LargestSize + value.LineSpacing)) return;
            field = value;
            Changed();
        }
    } = new();

    public Font? Font { get => Style.Font; set => Style = Style with { Font = value }; }
    public float Size { get => Style.Size; set => Style = Style with { Size = value }; }
    public Align Align { get => Style.Align; set => Style = Style with { Align = value }; }
    public bool Wrap { get => Style.Wrap; set => Style = Style with { Wrap = value }; }
    public Overflow Overflow { get => Style.Overflow; set => Style = Style with { Overflow = value }; }

    /// <summary>Chooses the largest size between two bounds at which the text fits its rectangle.</summary>
    public void FitBetween(float smallest, float largest) => Style = Style with { AutoSize = true, SmallestSize = smallest, LargestSize = largest };

    /// <summary>The size in which the text is drawn; with automatic size it depends on the rectangle.</summary>
    public float DrawnSize
    {
        get
        {
            Flow();
            return size;
        }
    }

    /// <summary>The width that the text takes without wrapping.</summary>
    public float PreferredWidth => Measure(vertical: false).Preferred;

    /// <summary>The height that the text takes at the present width.</summary>
    public float PreferredHeight => Measure(vertical: true).Preferred;

    /// <summary>Whether the text does not fit its rectangle: it ends in dots, or sticks out by more than a unit.</summary>
    public bool IsCut => Flow().Width * Scale > Room.X + 1 || flow.Height * Scale > Room.Y + 1 || shortened;

    public int LineCount => Flow().Lines.Length;

    /// <summary>The lines as they are shown, without tags.</summary>
    public List<string> Lines
    {
        get
        {
            var lines = new List<string>();
            var text = new System.Text.StringBuilder();
            foreach (var line in Flow().Lines)
            {
                text.Clear();
                foreach (var character in flow.Characters[line.First..line.End]) text.Append(new System.Text.Rune(character.Value));
                lines.Add(text.ToString());
            }
            return lines;
        }
    }

    /// <summary>The rectangle around the lines, in the space of the object.</summary>
    public Rect TextBounds
    {
        get
        {
            Flow();
            var scale = Scale;
            var (left, top) = Corner(scale);
            var width = flow.Width * scale;
            return new Rect(left + (Room.X - width) * Across, top - flow.Height * scale, width, flow.Height * scale);
        }
    }

    public Extent Measure(bool vertical)
    {
        var margins = Style.Margins;
        Read();
        if (!vertical)
        {
            flow.Break(float.MaxValue, wrap: false);
            linesValid = false;
            return new Extent(0, MathF.Ceiling(flow.Width * 8) / 8 + margins.Left + margins.Right);
        }
        var room = Area!.Size.X - margins.Left - margins.Right;
        flow.Break(room, Style.Wrap);
        linesValid = false;
        return new Extent(0, flow.Height + margins.Top + margins.Bottom);
    }

    /// <summary>The position of the pen before a character, by its index in the text.</summary>
    internal Vector2 CaretAt(int index)
    {
        var bounds = TextBounds;
        var scale = Scale;
        foreach (var line in flow.Lines)
        {
            var left = bounds.X + (bounds.Width - line.Width * scale) * Across;
            var y = bounds.Max.Y - line.Base * scale;
            for (var i = line.First; i < line.End; i++)
                if (flow.Characters[i].Index >= index) return new Vector2(left + flow.Characters[i].X * scale, y);
            if (line.End < flow.Characters.Length) continue;
            var last = line.End > line.First ? flow.Characters[line.End - 1] : default;
            return new Vector2(left + (last.X + last.Advance) * scale, y);
        }
        return new Vector2(bounds.X, bounds.Y);
    }

    /// <summary>The index in the text that is nearest to a point.</summary>
    internal int IndexAt(Vector2 point)
    {
        var bounds = TextBounds;
        var scale = Scale;
        foreach (var line in flow.Lines)
        {
            if (point.Y < bounds.Max.Y - (line.Base + line.Height) * scale && line.End < flow.Characters.Length) continue;
            var left = bounds.X + (bounds.Width - line.Width * scale) * Across;
            foreach (var character in flow.Characters[line.First..line.End])
                if (point.X < left + (character.X + character.Advance / 2) * scale) return character.Index;
            return line.End < flow.Characters.Length ? flow.Characters[line.End].Index : Text.Length;
        }
        return Text.Length;
    }

    /// <summary>Lays out the text again, after it, its style or its fonts have changed.</summary>
    internal void Changed()
    {
        textValid = linesValid = false;
        Redraw();
        if (GameObject is not null && Area is { } area) Layout.Mark(area);
    }

    internal override bool Sharp => true;

    protected override void OnEnabled()
    {
        Shown.Add(this);
        textValid = false;
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        Shown.Remove(this);
        base.OnDisabled();
    }

    protected override void OnRectangleChanged()
    {
        linesValid = false;
        base.OnRectangleChanged();
    }

    protected override void Draw(Pen pen)
    {
        Flow();
        if (flow.Characters.Length == 0) return;
        var scale = Scale;
        var (corner, top) = Corner(scale);
        var exact = OnScreen;
        foreach (var line in flow.Lines)
        {
            var left = corner + (Room.X - line.Width * scale) * Across;
            var y = top - line.Base * scale;
            foreach (ref readonly var character in flow.Characters[line.First..line.End])
            {
                if (character.Glyph < 0) continue;
                var pixels = GlyphPages.PixelsFor(character.Size * scale * pen.Density, exact);
                var glyph = GlyphPages.Get(character.Font, character.Glyph, pixels);
                if (glyph.Page is null) continue;
                var unit = character.Size * scale / pixels;
                var origin = new Vector2(left + (character.X + character.Shift) * scale, y);
                if (exact) origin = new Vector2(MathF.Round(origin.X * pen.Density), MathF.Round(origin.Y * pen.Density)) / pen.Density;
                var place = new Rect(origin.X + glyph.Left * unit, origin.Y + (glyph.Top - glyph.Height) * unit, glyph.Width * unit, glyph.Height * unit);
                pen.Texture = glyph.Page;
                pen.Quad(place, glyph.Uv, character.Colour);
                if (character.Bold) pen.Quad(place with { X = place.X + TextFlow.BoldShift * character.Size * scale }, glyph.Uv, character.Colour);
            }
            Underline(pen, line, left, y, scale);
        }
    }

    void Underline(Pen pen, TextFlow.Line line, float left, float y, float scale)
    {
        var characters = flow.Characters[line.First..line.End];
        for (var i = 0; i < characters.Length; i++)
        {
            if (!characters[i].Underlined) continue;
            var from = characters[i];
            while (i + 1 < characters.Length && characters[i + 1].Underlined && characters[i + 1].Colour == from.Colour) i++;
            var thick = from.Size * scale * 0.07f;
            pen.Texture = null;
            pen.Quad(new Rect(left + from.X * scale, y - thick * 2.6f, (characters[i].X + characters[i].Advance - from.X) * scale, thick), default, from.Colour);
        }
    }

    bool OnScreen => Area!.Canvas is { } canvas && canvas.Root.Mode != CanvasMode.World;

    Font? FirstFont => Style.Font != null ? Style.Font : Fonts.Default;

    float Scale => Style.Size > 0 ? size / Style.Size : 1;

    // The alignment as a share of the spare room: left 0, middle 0.5, right 1; likewise from the top.
    float Across => (int)Style.Align % 3 / 2f;
    float Down => (int)Style.Align / 3 / 2f;

    Vector2 Room => Area!.Size - new Vector2(Style.Margins.Left + Style.Margins.Right, Style.Margins.Top + Style.Margins.Bottom);

    (float Left, float Top) Corner(float scale)
    {
        var rect = Area!.Rect;
        return (rect.X + Style.Margins.Left, rect.Max.Y - Style.Margins.Top - (Room.Y - flow.Height * scale) * Down);
    }

    void Read()
    {
        if (textValid) return;
        textValid = true;
        linesValid = false;
        if (FirstFont is { } font && font.Load(wait: true)) flow.Read(Text, Markup, Style, font, this);
    }

    /// <summary>The text, broken into lines as they are drawn.</summary>
    TextFlow Flow()
    {
        var room = Room;
        if (linesValid && linesValidFor == room) return flow;
        Read();
        linesValid = true;
        linesValidFor = room;
        size = Style.AutoSize ? LargestFit(room) : Style.Size;
        flow.Break(room.X / Scale, Style.Wrap);
        shortened = Style.Overflow == Overflow.Ellipsis && FirstFont != null && flow.Shorten(room.X / Scale, room.Y / Scale, FirstFont);
        // The shortened text has lost characters, which are needed for measuring and for another size.
        if (shortened) textValid = false;
        return flow;
    }

    float LargestFit(Vector2 room)
    {
        float least = Style.SmallestSize, most = Math.Max(least, Style.LargestSize);
        if (Fits(most)) return most;
        while (most - least > 0.25f)
        {
            var middle = (least + most) / 2;
            if (Fits(middle)) least = middle;
            else most = middle;
        }
        return least;

        bool Fits(float wanted)
        {
            var scale = wanted / Style.Size;
            flow.Break(room.X / scale, Style.Wrap && !Style.ShrinkFirst);
            return flow.Width * scale <= room.X + 0.01f && flow.Height * scale <= room.Y + 0.01f;
        }
    }

    internal static void ResetLabels() => Shown.Clear();
}

using System.Globalization;

namespace Toybox;

/// <summary>The characters that a field accepts. A password is plain text that is shown as dots and cannot be copied.</summary>
public enum FieldContent { Plain, Digits, Password }

/// <summary>A line of text that players edit. Selecting it starts editing; submit, Escape and leaving end it, and the text stays.</summary>
public class InputField : Control, ITakesSubmit, ITakesCancel, ITakesUpdateSelected, ITakesPointerClick, ITakesDrag
{
    const float BlinkTime = 0.53f;

    static InputField? typing;

    int caret, anchor;
    double blinkFrom;
    string composed = "";
    float slid;
    Image? caretImage, marked;

    /// <summary>The label that shows the text, without wrapping or tags.</summary>
    public Label? Label { get; set; }

    /// <summary>The graphic that is shown while the field is empty.</summary>
    public Graphic? Placeholder { get; set; }

    /// <summary>The characters that are accepted; others are left out.</summary>
    public FieldContent Content { get; set; }

    /// <summary>The most characters; 0 for no limit.</summary>
    public int CharacterLimit { get; set; }

    public Colour CaretColour { get; set; } = Colour.White;
    public Colour MarkColour { get; set; } = new(1, 0.82f, 0.22f, 0.45f);

    /// <summary>Raised when the text has changed.</summary>
    public Bindable<string> Changed { get; } = new();

    /// <summary>Raised with the text when the editing ends.</summary>
    public Bindable<string> Ended { get; } = new();

    /// <summary>The text, cut to the character limit.</summary>
    public string Text
    {
        get;
        set
        {
            value = Fit(value ?? "");
            if (field == value) return;
            field = value;
            caret = Math.Min(caret, value.Length);
            anchor = Math.Min(anchor, value.Length);
            Show();
            Changed.Raise(value);
        }
    } = "";

    /// <summary>Whether the player is editing this field.</summary>
    public bool IsEditing => ReferenceEquals(typing, this);

    /// <summary>The caret's index in the text; writing it clears the selection.</summary>
    public int Caret
    {
        get => caret;
        set
        {
            caret = anchor = Math.Clamp(value, 0, Text.Length);
            Show();
        }
    }

    /// <summary>Moves the caret to the end and clears the selection.</summary>
    public void CaretToEnd() => Caret = Text.Length;

    /// <summary>Selects the whole text, so that the next input replaces it.</summary>
    public void MarkAll()
    {
        anchor = 0;
        Go(Text.Length, mark: true);
    }

    public override void OnSelect(InterfaceEvent e)
    {
        base.OnSelect(e);
        if (IsInteractable) Begin();
    }

    public override void OnDeselect(InterfaceEvent e)
    {
        End();
        base.OnDeselect(e);
    }

    /// <summary>Enter ends editing, or starts it again.</summary>
    public virtual void OnSubmit(InterfaceEvent e)
    {
        if (IsEditing) End();
        else if (IsInteractable) Begin();
    }

    /// <summary>While editing, cancel only ends that. Otherwise it is left to the screen.</summary>
    public virtual void OnCancel(InterfaceEvent e)
    {
        e.Used = IsEditing;
        End();
    }

    /// <summary>While the left or right key is held, it moves the caret and is no move of the interface.</summary>
    public virtual void OnUpdateSelected(InterfaceEvent e)
    {
        if (IsEditing && InputDevices.Keyboard is { } keyboard && (keyboard[Key.LeftArrow].Held || keyboard[Key.RightArrow].Held)) e.Use();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (IsEditing && IndexUnder(e) is { } index) Caret = index;
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left && IsInteractable && IsSelected && !IsEditing) Begin();
    }

    /// <summary>Selects the text over which the pointer is dragged.</summary>
    public virtual void OnDrag(PointerEvent e)
    {
        if (!IsEditing || IndexUnder(e) is not { } index) return;
        caret = index;
        Show();
    }

    protected override void OnStarted() => Show();

    protected override void OnDisabled()
    {
        End();
        base.OnDisabled();
    }

    protected override void OnLateFrame()
    {
        if (!IsEditing) return;
        if (TextEntry.Composing != composed) Show();
        else PlaceCaret();
        if (caretImage != null) caretImage.Enabled = (Clock.RealNow - blinkFrom) % (2 * BlinkTime) < BlinkTime;
    }

    void Begin()
    {
        if (IsEditing) return;
        if (typing is not null) typing.End();
        typing = this;
        TextEntry.Begin();
        TextEntry.Stroke += Take;
        CaretToEnd();
    }

    void End()
    {
        if (!IsEditing) return;
        typing = null;
        TextEntry.Stroke -= Take;
        TextEntry.End();
        anchor = caret;
        Show();
        Ended.Raise(Text);
    }

    void Take(TextStroke stroke)
    {
        if (stroke.Text != "")
        {
            Insert(stroke.Text);
            return;
        }
        switch (stroke.Key)
        {
            case Key.Backspace: Erase(stroke.Control ? WordBefore(caret) : Before(caret)); break;
            case Key.Delete: Erase(stroke.Control ? WordAfter(caret) : After(caret)); break;
            case Key.LeftArrow: Go(stroke.Control ? WordBefore(caret) : caret != anchor && !stroke.Shift ? Math.Min(caret, anchor) : Before(caret), stroke.Shift); break;
            case Key.RightArrow: Go(stroke.Control ? WordAfter(caret) : caret != anchor && !stroke.Shift ? Math.Max(caret, anchor) : After(caret), stroke.Shift); break;
            case Key.Home: Go(0, stroke.Shift); break;
            case Key.End: Go(Text.Length, stroke.Shift); break;
            case Key.A when stroke.Control: MarkAll(); break;
            case Key.C when stroke.Control && CanCopy: Clipboard.Text = Marked; break;
            case Key.X when stroke.Control && CanCopy:
                Clipboard.Text = Marked;
                Insert("");
                break;
            case Key.V when stroke.Control: Insert(Clipboard.Text); break;
        }
    }

    bool CanCopy => caret != anchor && Content != FieldContent.Password;
    string Marked => Text[Math.Min(caret, anchor)..Math.Max(caret, anchor)];

    void Insert(string typed)
    {
        var from = Math.Min(caret, anchor);
        var rest = Text[Math.Max(caret, anchor)..];
        typed = Allowed(typed);
        if (CharacterLimit > 0) typed = Cut(typed, CharacterLimit - from - rest.Length);
        caret = anchor = from;
        var now = string.Concat(Text.AsSpan(0, from), typed, rest);
        if (now == Text) return;
        Text = now;
        Caret = from + typed.Length;
    }

    void Erase(int to)
    {
        if (caret == anchor) anchor = to;
        Insert("");
    }

    void Go(int to, bool mark)
    {
        caret = to;
        if (!mark) anchor = to;
        Show();
    }

    string Fit(string text)
    {
        text = Allowed(text);
        return CharacterLimit > 0 ? Cut(text, CharacterLimit) : text;
    }

    string Allowed(string text)
    {
        foreach (var letter in text)
            if (!Fits(letter)) return string.Concat(text.Where(Fits));
        return text;

        bool Fits(char letter) => Content == FieldContent.Digits ? letter is >= '0' and <= '9' : !char.IsControl(letter);
    }

    // Never cuts between the two halves of a surrogate pair.
    static string Cut(string text, int length)
    {
        if (text.Length <= length) return text;
        length = Math.Max(0, length);
        return text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];
    }

    int After(int index) => index >= Text.Length ? Text.Length : index + StringInfo.GetNextTextElementLength(Text.AsSpan(index));

    int Before(int index)
    {
        var at = 0;
        for (var next = 0; next < index; next = After(next)) at = next;
        return at;
    }

    int WordBefore(int index)
    {
        while (index > 0 && Text[index - 1] == ' ') index--;
        while (index > 0 && Text[index - 1] != ' ') index--;
        return index;
    }

    int WordAfter(int index)
    {
        while (index < Text.Length && Text[index] != ' ') index++;
        while (index < Text.Length && Text[index] == ' ') index++;
        return index;
    }

    int? IndexUnder(PointerEvent e) =>
        Label != null && Label.Area!.ScreenToLocal(e.Position, e.PressCamera, out var point) ? Math.Min(Label.IndexAt(point), Text.Length) : null;

    /// <summary>Shows the text, with what an input method is composing in it.</summary>
    void Show()
    {
        blinkFrom = Clock.RealNow;
        if (Label == null || GameObject is null || !GameObject.Active) return;
        composed = IsEditing ? TextEntry.Composing : "";
        Label.Markup = false;
        Label.Wrap = false;
        var shown = composed == "" ? Text : Text.Insert(caret, composed);
        Label.Text = Content == FieldContent.Password ? new string('•', shown.Length) : shown;
        if (Placeholder != null) Placeholder.Enabled = Label.Text == "";
        if (!IsEditing)
        {
            if (caretImage != null) caretImage.Enabled = false;
            if (marked != null) marked.Enabled = false;
            Slide(0);
            return;
        }
        PlaceCaret();
        marked!.Enabled = caret != anchor;
        caretImage!.Enabled = true;
    }

    /// <summary>
    /// Places the caret and the selection at their characters, also after a change of font or size, and keeps the caret in view.
    /// </summary>
    void PlaceCaret()
    {
        if (Label == null) return;
        var size = Label.DrawnSize;
        var at = Label.CaretAt(caret + composed.Length);
        var end = Label.CaretAt(anchor);
        Put(ref marked, "Mark", new Rect(Math.Min(at.X, end.X), at.Y - size * 0.25f, caret == anchor ? 0 : MathF.Abs(end.X - at.X), size * 1.15f), MarkColour);
        Put(ref caretImage, "Caret", new Rect(at.X - size * 0.05f, at.Y - size * 0.2f, size * 0.1f, size * 1.05f), CaretColour);
        Slide(at.X);
    }

    void Put(ref Image? image, string name, Rect place, Colour colour)
    {
        if (image == null)
        {
            var area = RectArea.Create(name, Label!.Transform);
            area.GameObject.Layer = GameObject.Layer;
            image = area.GameObject.Add<Image>();
            image.TakesHits = false;
        }
        image.Colour = colour;
        image.Area!.Pin(Vector2.Zero, Vector2.Zero, place.Min - Label!.Area!.Rect.Min, place.Size);
    }

    // A text that is longer than its box is shifted so that the caret stays in view.
    void Slide(float caretX)
    {
        var label = Label!.Area!;
        if (label.Parent is not RectArea box) return;
        var left = label.LocalPosition.X + caretX;
        var room = box.Rect;
        var shift = 0f;
        if (!IsEditing) shift = -slid;
        else if (left > room.Max.X - 6) shift = room.Max.X - 6 - left;
        else if (left < room.X + 2) shift = Math.Min(room.X + 2 - left, -slid);
        if (shift == 0) return;
        slid += shift;
        label.LocalPosition += new Vector3(shift, 0, 0);
    }

    internal static void ResetTyping() => typing = null;
}

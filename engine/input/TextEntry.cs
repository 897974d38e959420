namespace Toybox;

/// <summary>A piece of typed text, or with an empty text an editing key. Control also stands for the command key.</summary>
public readonly record struct TextStroke(string Text, Key Key, bool Shift, bool Control);

/// <summary>Text input. While it is active, keys that type do not reach actions; arrows, Enter, Escape and pads still do.</summary>
public static class TextEntry
{
    const double FirstRepeat = 0.45;
    const double NextRepeat = 0.04;

    static TextStroke repeated;
    static InputControl? repeating;
    static double repeatAt;

    /// <summary>Raised for typed text and editing keys, in their order. Held arrow and erase keys repeat.</summary>
    public static event Action<TextStroke>? Stroke;

    public static bool Active { get; private set; }

    /// <summary>The text that an input method is still composing: shown at the caret, not yet part of the text.</summary>
    public static string Composing { get; internal set; } = "";

    public static void Begin()
    {
        if (Active) return;
        Active = true;
        SystemInput.StartText();
        if (InputDevices.Keyboard is { } keyboard) InputDevices.TellActions(keyboard);
    }

    /// <summary>Ends text input. Keys that are still held reach actions only after they have been released.</summary>
    public static void End()
    {
        if (!Active) return;
        if (InputDevices.Keyboard is { } keyboard)
            for (var key = Key.A; key < Key.Enter; key++)
                if (keyboard[key].Held) keyboard.Mute(keyboard[key]);
        Active = false;
        Composing = "";
        repeating = null;
        SystemInput.StopText();
    }

    internal static void Type(string text)
    {
        if (!Active || text.Length == 0) return;
        Composing = "";
        SafeCall.Raise(Stroke, new TextStroke(text, Key.None, false, false));
    }

    internal static void Handle(InputEvent input, Keyboard keyboard)
    {
        if (!Active || Composing != "") return;
        var shift = Down(Key.LeftShift) || Down(Key.RightShift);
        var control = Down(Key.LeftCtrl) || Down(Key.RightCtrl) || Down(Key.LeftMeta) || Down(Key.RightMeta);
        for (var key = Key.A; key <= Key.Menu; key++)
        {
            if (!input.Presses(keyboard[key]) || !(control || Edits(key))) continue;
            var stroke = new TextStroke("", key, shift, control);
            repeating = Repeats(key) ? keyboard[key] : null;
            repeated = stroke;
            repeatAt = Clock.RealNow + FirstRepeat;
            SafeCall.Raise(Stroke, stroke);
        }

        bool Down(Key key) => input.Value(keyboard[key]) >= Press.Point;
    }

    internal static void Update()
    {
        if (repeating is null || Clock.RealNow < repeatAt) return;
        if (!repeating.Held)
        {
            repeating = null;
            return;
        }
        repeatAt = Clock.RealNow + NextRepeat;
        SafeCall.Raise(Stroke, repeated);
    }

    internal static void Reset()
    {
        Active = false;
        Composing = "";
        Stroke = null;
        repeating = null;
        repeated = default;
        repeatAt = 0;
    }

    static bool Edits(Key key) => key is >= Key.Tab and <= Key.RightArrow;
    static bool Repeats(Key key) => key is Key.Backspace or Key.Delete or (>= Key.UpArrow and <= Key.RightArrow);
}

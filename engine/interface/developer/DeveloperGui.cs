using ImGuiNET;

namespace Toybox;

/// <summary>Immediate-mode windows for developers: subscribers draw them anew in every frame, above everything else.</summary>
/// <remarks>
/// Positions are pixels from the upper left. Nothing is called while nothing can be drawn. No assets are needed, so this works from
/// the first frame on.
/// </remarks>
public static class DeveloperGui
{
    /// <summary>Raised in each frame; subscribers draw their windows, areas and controls.</summary>
    public static event Action? Drawing;

    // Within a row, everything but the first control is placed beside the one before.
    [KeptOnReset("empty between frames")] static readonly Stack<bool> Rows = new();
    [KeptOnReset("sizes of boxes, measured anew in every frame")] static readonly Dictionary<int, float> Heights = [];

    // The library needs a runtime that some Windows installations lack.
    [KeptOnReset("a library that is not there stays away")] static bool missing;

    static DeveloperDrawing? drawing;
    static int things;
    static bool first, overArea;

    /// <summary>Whether a developer window is under the pointer or held by it, so that nothing below gets the pointer.</summary>
    public static bool TakesPointer { get; private set; }

    /// <summary>Whether text is being typed into a developer window.</summary>
    public static bool TakesKeys { get; private set; }

    /// <summary>The magnification of text on large screens; only while drawing.</summary>
    public static float Magnification => ImGui.GetIO().FontGlobalScale;

    /// <summary>Draws a window that can be dragged by its title; gives its present rectangle.</summary>
    public static Rect Window(int id, string title, Rect place, Action content)
    {
        ImGui.SetNextWindowPos(place.Min, ImGuiCond.Appearing);
        ImGui.SetNextWindowSize(place.Size, ImGuiCond.Appearing);
        if (ImGui.Begin($"{title}###{id}", ImGuiWindowFlags.NoCollapse | ImGuiWindowFlags.NoSavedSettings)) Fill(content);
        place = new Rect(ImGui.GetWindowPos(), ImGui.GetWindowSize());
        ImGui.End();
        return place;
    }

    /// <summary>Draws controls without a window. Pointers pass through the gaps between them.</summary>
    public static void Area(Rect place, Action content)
    {
        ImGui.SetNextWindowPos(place.Min);
        ImGui.SetNextWindowSize(place.Size);
        const ImGuiWindowFlags bare = ImGuiWindowFlags.NoDecoration | ImGuiWindowFlags.NoBackground | ImGuiWindowFlags.NoMove
            | ImGuiWindowFlags.NoSavedSettings | ImGuiWindowFlags.NoBringToFrontOnFocus | ImGuiWindowFlags.NoFocusOnAppearing;
        if (ImGui.Begin($"###area {things++}", bare)) Fill(content);
        overArea |= ImGui.IsWindowHovered(ImGuiHoveredFlags.ChildWindows | ImGuiHoveredFlags.AllowWhenBlockedByActiveItem);
        ImGui.End();
    }

    /// <summary>Places its content side by side.</summary>
    public static void Row(Action content)
    {
        Next();
        ImGui.BeginGroup();
        Rows.Push(true);
        first = true;
        // Guarded, because an open group must be closed, or the whole frame fails.
        SafeCall.Run(null, content);
        Rows.Pop();
        ImGui.EndGroup();
        first = false;
    }

    /// <summary>Draws a darker background behind its content.</summary>
    public static void Box(Action content, float width = 0, float height = 0)
    {
        Next();
        ImGui.PushStyleColor(ImGuiCol.ChildBg, new Vector4(0, 0, 0, 0.45f));
        var size = new Vector2(width, height);
        if (height == 0) size.Y = Heights.GetValueOrDefault(things, 60);
        var id = things++;
        if (ImGui.BeginChild($"box {id}", size, true)) Fill(content);
        if (height == 0) Heights[id] = ImGui.GetCursorPosY() + 4;
        ImGui.EndChild();
        ImGui.PopStyleColor();
    }

    /// <summary>Leaves a gap.</summary>
    public static void Gap(float size)
    {
        var across = Rows.TryPeek(out var row) && row;
        Next();
        ImGui.Dummy(across ? new Vector2(size, 1) : new Vector2(1, size));
    }

    /// <summary>Fills a row up to a distance in pixels from its end.</summary>
    public static void FlexibleGap(float behind)
    {
        Next();
        ImGui.Dummy(new Vector2(Math.Max(0, ImGui.GetContentRegionAvail().X - behind), 1));
    }

    /// <summary>Draws a text; with a width, it takes exactly that.</summary>
    public static void Label(string text, float width = 0, Colour? colour = null)
    {
        Next();
        var start = ImGui.GetCursorPosX();
        if (colour is { } own) ImGui.PushStyleColor(ImGuiCol.Text, own);
        if (Rows.TryPeek(out var row) && row) ImGui.TextUnformatted(text);
        else ImGui.TextWrapped(text.Replace("%", "%%"));
        if (colour is not null) ImGui.PopStyleColor();
        if (width <= 0) return;
        ImGui.SameLine(start + width, 0);
        ImGui.Dummy(new Vector2(0, 1));
    }

    /// <summary>Draws a button; true in the frame in which it is pressed.</summary>
    public static bool Button(string text, float width = 0, float height = 0, Colour? tint = null)
    {
        Next();
        if (tint is { } own)
        {
            ImGui.PushStyleColor(ImGuiCol.Button, own.WithAlpha(own.A * 0.75f));
            ImGui.PushStyleColor(ImGuiCol.ButtonHovered, own);
            ImGui.PushStyleColor(ImGuiCol.Text, own.R + own.G + own.B > 1.6f ? new Vector4(0, 0, 0, 1) : Vector4.One);
        }
        // The built-in font has no large dot.
        var pressed = ImGui.Button($"{text.Replace('●', '·')}###button {things++}", new Vector2(width, height));
        if (tint is not null) ImGui.PopStyleColor(3);
        return pressed;
    }

    /// <summary>Draws a row of buttons of which one is chosen; gives the chosen one.</summary>
    public static int Toolbar(int chosen, params ReadOnlySpan<string> texts)
    {
        Next();
        var width = (ImGui.GetContentRegionAvail().X - (texts.Length - 1) * 4) / Math.Max(1, texts.Length);
        for (var i = 0; i < texts.Length; i++)
        {
            if (i > 0) ImGui.SameLine(0, 4);
            if (i == chosen) ImGui.PushStyleColor(ImGuiCol.Button, ImGui.GetStyle().Colors[(int)ImGuiCol.ButtonActive]);
            var pressed = ImGui.Button($"{texts[i]}###tool {things++}", new Vector2(width, 0));
            if (i == chosen) ImGui.PopStyleColor();
            if (pressed) chosen = i;
        }
        return chosen;
    }

    /// <summary>Draws a check box; gives its state.</summary>
    public static bool Toggle(bool on, string text)
    {
        Next();
        ImGui.Checkbox($"{text}###toggle {things++}", ref on);
        return on;
    }

    /// <summary>Draws an input field; gives its text.</summary>
    public static string TextField(string text, float width = 0, int longest = 256)
    {
        Next();
        ImGui.SetNextItemWidth(width > 0 ? width : -1);
        ImGui.InputText($"###field {things++}", ref text, (uint)longest);
        return text;
    }

    /// <summary>Draws a slider; gives its value.</summary>
    public static float Slider(float value, float least, float most, float width = 0)
    {
        Next();
        ImGui.SetNextItemWidth(width > 0 ? width : -1);
        ImGui.SliderFloat($"###slider {things++}", ref value, least, most, "", ImGuiSliderFlags.AlwaysClamp);
        return value;
    }

    /// <summary>Draws a scrolling list with a height in pixels; gives its scroll position.</summary>
    public static Vector2 Scroll(Vector2 position, float height, Action content)
    {
        Next();
        if (ImGui.BeginChild($"scroll {things++}", new Vector2(0, height), false))
        {
            if (ImGui.IsWindowAppearing()) ImGui.SetScrollY(position.Y);
            Fill(content);
            position = new Vector2(ImGui.GetScrollX(), ImGui.GetScrollY());
        }
        ImGui.EndChild();
        return position;
    }

    static void Next()
    {
        if (Rows.TryPeek(out var row) && row && !first) ImGui.SameLine();
        first = false;
    }

    static void Fill(Action content)
    {
        Rows.Push(false);
        SafeCall.Run(null, content);
        Rows.Pop();
        first = false;
    }

    /// <summary>Draws all developer windows of this frame.</summary>
    internal static void Update()
    {
        if (missing || !Application.CanDraw || (Drawing is null && drawing is null)) return;
        try
        {
            drawing ??= new DeveloperDrawing();
        }
        catch (DllNotFoundException error)
        {
            missing = true;
            Log.Warning($"Windows for developers cannot be shown here: {error.Message}");
            return;
        }
        drawing.Begin();
        things = 0;
        overArea = false;
        SafeCall.Raise(Drawing);
        var passes = overArea && !ImGui.IsAnyItemHovered();
        drawing.End();
        TakesPointer = Drawing is not null && ImGui.GetIO().WantCaptureMouse && !passes;
        TakesKeys = Drawing is not null && ImGui.GetIO().WantTextInput;
    }

    internal static void Reset()
    {
        drawing?.Dispose();
        drawing = null;
        Drawing = null;
        TakesPointer = TakesKeys = first = overArea = false;
        things = 0;
    }
}

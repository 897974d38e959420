using ImGuiNET;

namespace Toybox;

/// <summary>Windows for developers: drawn anew in every frame by whoever has something to show, above everything else.</summary>
/// <remarks>Places are pixels from the upper left. Without a picture nothing is called. They need no asset, so they work from the first frame on.</remarks>
public static class DeveloperGui
{
    /// <summary>The pass of each frame: subscribers draw their windows, areas and controls.</summary>
    public static event Action? Drawing;

    // In a row every thing but the first goes beside the one before.
    [KeptOnReset("empty between frames")] static readonly Stack<bool> Rows = new();
    [KeptOnReset("sizes of boxes, measured anew in every frame")] static readonly Dictionary<int, float> Heights = [];

    // Not every Windows has what it is built on.
    [KeptOnReset("a library that is not there stays away")] static bool missing;

    static DeveloperDrawing? drawing;
    static int things;
    static bool first, overArea;

    /// <summary>Whether a window lies under the pointer or is held by it: then nothing below gets it.</summary>
    public static bool TakesPointer { get; private set; }

    /// <summary>Whether somebody types into a window.</summary>
    public static bool TakesKeys { get; private set; }

    /// <summary>How much larger than usual the letters are, on a large screen; for use while drawing.</summary>
    public static float Magnification => ImGui.GetIO().FontGlobalScale;

    /// <summary>A window that can be dragged by its title. Gives where it stands now.</summary>
    public static Rect Window(int id, string title, Rect place, Action content)
    {
        ImGui.SetNextWindowPos(place.Min, ImGuiCond.Appearing);
        ImGui.SetNextWindowSize(place.Size, ImGuiCond.Appearing);
        if (ImGui.Begin($"{title}###{id}", ImGuiWindowFlags.NoCollapse | ImGuiWindowFlags.NoSavedSettings)) Fill(content);
        place = new Rect(ImGui.GetWindowPos(), ImGui.GetWindowSize());
        ImGui.End();
        return place;
    }

    /// <summary>A part of the screen without frame; pointers pass through it beside its controls.</summary>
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

    /// <summary>Puts what follows beside one another.</summary>
    public static void Row(Action content)
    {
        Next();
        ImGui.BeginGroup();
        Rows.Push(true);
        first = true;
        // What is open must be closed, or the whole pass breaks.
        Guard.Run(null, content);
        Rows.Pop();
        ImGui.EndGroup();
        first = false;
    }

    /// <summary>Puts a darker plate behind what it holds.</summary>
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

    /// <summary>Leaves some room.</summary>
    public static void Gap(float size)
    {
        var across = Rows.TryPeek(out var row) && row;
        Next();
        ImGui.Dummy(across ? new Vector2(size, 1) : new Vector2(1, size));
    }

    /// <summary>Leaves all room of a row but for the last so many pixels.</summary>
    public static void FlexibleGap(float behind)
    {
        Next();
        ImGui.Dummy(new Vector2(Math.Max(0, ImGui.GetContentRegionAvail().X - behind), 1));
    }

    /// <summary>A text; with a width it takes exactly that.</summary>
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

    /// <summary>A button; true in the frame in which it is pressed.</summary>
    public static bool Button(string text, float width = 0, float height = 0, Colour? tint = null)
    {
        Next();
        if (tint is { } own)
        {
            ImGui.PushStyleColor(ImGuiCol.Button, own.WithAlpha(own.A * 0.75f));
            ImGui.PushStyleColor(ImGuiCol.ButtonHovered, own);
            ImGui.PushStyleColor(ImGuiCol.Text, own.R + own.G + own.B > 1.6f ? new Vector4(0, 0, 0, 1) : Vector4.One);
        }
        // The built-in typeface has no large dot.
        var pressed = ImGui.Button($"{text.Replace('●', '·')}###button {things++}", new Vector2(width, height));
        if (tint is not null) ImGui.PopStyleColor(3);
        return pressed;
    }

    /// <summary>Buttons side by side of which one is chosen; gives the chosen one.</summary>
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

    /// <summary>A box to tick; gives its state.</summary>
    public static bool Toggle(bool on, string text)
    {
        Next();
        ImGui.Checkbox($"{text}###toggle {things++}", ref on);
        return on;
    }

    /// <summary>A line to type into; gives its text.</summary>
    public static string TextField(string text, float width = 0, int longest = 256)
    {
        Next();
        ImGui.SetNextItemWidth(width > 0 ? width : -1);
        ImGui.InputText($"###field {things++}", ref text, (uint)longest);
        return text;
    }

    /// <summary>A slider; gives its value.</summary>
    public static float Slider(float value, float least, float most, float width = 0)
    {
        Next();
        ImGui.SetNextItemWidth(width > 0 ? width : -1);
        ImGui.SliderFloat($"###slider {things++}", ref value, least, most, "", ImGuiSliderFlags.AlwaysClamp);
        return value;
    }

    /// <summary>A list that scrolls, so many pixels high; gives how far it stands.</summary>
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
        Guard.Run(null, content);
        Rows.Pop();
        first = false;
    }

    /// <summary>Runs the pass of this frame.</summary>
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
        (things, overArea) = (0, false);
        Guard.Raise(Drawing);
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

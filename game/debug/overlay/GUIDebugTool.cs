using KZ.Core;
using static Toybox.DeveloperGui;

namespace LV;

/// <summary>The overlay's full-screen layer: watched values, a list of lines, a ticker, and the players who may steer the menus.</summary>
public sealed class GUIDebugTool : Component
{
    const float Margin = 10, BottomRow = 64;

    static readonly Dictionary<string, object> _values = [];
    static int counter;
    static float freeChecker;

    public static readonly List<string> logs = [];

    /// <summary>Called to draw further controls, after the tool's own.</summary>
    public static Action? OnGUIAddition;

    Vector2 _pos;

    public static IReadOnlyDictionary<string, object> Values => _values;

    /// <summary>Shows a value with a name. Null removes it.</summary>
    public static void Set(string key, object? value)
    {
        if (value is null) _values.Remove(key);
        else _values[key] = value;
    }

    /// <summary>Shows the current time of day, in ticks.</summary>
#pragma warning disable RS0030 // A mark is the time of day.
    public static void SetMark(string key) => Set(key, DateTime.Now.Ticks);
#pragma warning restore RS0030

    public static void Increase() => counter++;

    /// <summary>Adds a line. Does nothing in development builds, which have the whole log.</summary>
    public static void Log(string value)
    {
        if (!Application.DevelopmentBuild) logs.Add($"{counter,6} | {value}");
    }

    protected override void OnEnabled() => Drawing += Draw;
    protected override void OnDisabled() => Drawing -= Draw;

    void Draw()
    {
        var size = new Vector2(Toybox.Window.Width, Toybox.Window.Height) - new Vector2(2 * Margin);
        Area(new Rect(new Vector2(Margin), size), () =>
        {
            Row(static () =>
            {
                foreach (var (key, value) in _values) Label($"{key}: {value}");
            });
            _pos = Scroll(_pos, size.Y - BottomRow, DrawLines);
            Box(static () => Row(DrawBottomRow));
            OnGUIAddition?.Invoke();
        });
    }

    static void DrawLines()
    {
        for (var i = logs.Count - 1; i >= 0; i--)
            Row(() =>
            {
                Label($"{i,2}", 40);
                if (Button("X", 20)) logs.RemoveAt(i);
                else Label(logs[i]);
            });
    }

    static void DrawBottomRow()
    {
        if (Button("Space")) Log("");
        FlexibleGap(behind: Toybox.Window.Width / 2f);
        if (Button("Clear")) logs.Clear();
        Gap(Margin);
        freeChecker = (freeChecker + Clock.RealDelta) % 1;
        Label($"{freeChecker:0.00}");
        Gap(Margin);
        var players = Global.HasInstance ? Global.Instance.UIinputHandler.Live()?.AllowedInputPlayerID : null;
        Label($"Inputs: {string.Concat((players ?? []).Select(static id => $"{id}, "))}");
    }

    internal static void ResetStatics()
    {
        counter = 0;
        freeChecker = 0;
        OnGUIAddition = null;
        _values.Clear();
        logs.Clear();
    }
}

/*
 * Collects faults in a window as readable lines, and an empty set means that none was found.
 * Faults sets a device and a language, opens the window through the given function, and checks the
 * texts and each target where they stand. Once per device it then taps the buttons and drags the
 * lists, reopening the window so that one tap does not spoil the next. All steps add to the same
 * set.
 */
using KZ.App;
using KZ.UI;

namespace Tests.game.ui;

/// <summary>Reads a window that code has built in all languages, on a phone with a notch and on a tablet, and tries it with a finger.</summary>
/// <param name="open">Brings the window up anew and gives its root.</param>
/// <param name="idle">The buttons that rightly do nothing, such as that of the page on show.</param>
public sealed class FingerWalk(Func<Transform> open, Func<Button, bool>? idle = null)
{
    /// <summary>
    /// Measured in the canvas's units, not in pixels, so that one limit serves both devices.
    /// </summary>
    const float LeastTarget = 80;

    static readonly DeviceFacts[] Devices =
    [
        new() { ScreenWidth = 1560, ScreenHeight = 720, Insets = new ScreenInsets(80, 80, 0, 36) },
        new() { ScreenWidth = 1024, ScreenHeight = 768 },
    ];

    /// <summary>
    /// Being a set, it keeps a fault once. Those from taps and drags name no device, so the same
    /// one on both devices gives a single line.
    /// </summary>
    readonly SortedSet<string> faults = new(StringComparer.Ordinal);
    readonly Fingers fingers = new();

    public SortedSet<string> Faults()
    {
        foreach (var device in Devices)
        {
            // Set before the window is opened, so that it is built for this device.
            StandInDevice.Facts = device;
            foreach (var locale in Languages.Available)
            {
                Languages.Selected = locale;
                var root = open();
                // Facts that differ after opening are the sign that the game was started anew.
                if (StandInDevice.Facts != device)
                {
                    // A new game was needed, which has its own settings.
                    (StandInDevice.Facts, Languages.Selected) = (device, Languages.Find(locale.Code));
                    // The first window was built under the new game's settings, so it is opened
                    // again under the restored ones.
                    root = open();
                }
                var where = $"{locale.Code} at {device.ScreenWidth}x{device.ScreenHeight}";
                foreach (var fault in TextCheck.Faults(root)) faults.Add($"{where}: {fault}");
                // Text under a Clip is left out, as a list may have scrolled it anywhere. The
                // bounds of the text count, not those of its box.
                foreach (var label in root.GetAllInChildren<Label>())
                    if (label.Text != "" && label.GetInParents<Clip>() == null && !IsSafe(Hands.OnScreen(label, label.TextBounds))) faults.Add($"{where}: \"{label.Text}\" lies in the notch");
                foreach (var target in Targets(root)) Look(target, where);
            }
            TapAll();
            DragLists();
        }
        return faults;
    }

    /// <summary>
    /// A greyed button is included as long as it is active and enabled; idle is the way to excuse
    /// it.
    /// </summary>
    static List<Button> Buttons(Transform root) => root.GetAllInChildren<Button>().FindAll(static button => button.ActiveAndEnabled);

    /// <summary>The buttons, and whatever else takes a tap, such as the arrows beside a value.</summary>
    static IEnumerable<Component> Targets(Transform root) =>
    [
        .. Buttons(root),
        .. root.GetAllInChildren<EventTrigger>().Where(static thing => thing.ActiveAndEnabled && thing.Has(EventKind.PointerClick) && thing.Get<HitBox>() != null),
    ];

    /// <summary>
    /// Two opposite corners are enough for a rectangle. Each is drawn in by one, so an element
    /// flush with the edge still passes.
    /// </summary>
    static bool IsSafe(Rect rect) => ScreenArea.Safe.Contains(rect.Min + Vector2.One) && ScreenArea.Safe.Contains(rect.Max - Vector2.One);

    /// <summary>Everything visible that a tap may change.</summary>
    static string State() => string.Join('|', Find.All<Graphic>().Where(static graphic => graphic.ActiveAndEnabled)
        .Select(static graphic => $"{graphic.Id}{(graphic is Label label ? label.Text : "")}{graphic.Colour}"));

    static string NameOf(Component button) => button.GetInChildren<Label>().Live()?.Text is { Length: > 0 } text ? $"\"{text}\"" : button.Name;

    void Look(Component button, string where)
    {
        // A list brings what is selected into view.
        if (button.GetInParents<Control>() is { } control && button.GetInParents<ScrollView>() != null)
        {
            control.Select();
            // Twenty frames of 0.05 s give the list one second to scroll.
            for (var frame = 0; frame < 20; frame++) Engine.Frame(0.05);
        }
        var rect = Hands.OnScreen(button);
        var size = rect.Size / button.Area!.Canvas!.Root.Scale;
        // A HitBox can only enlarge the target, each side on its own.
        if (button.Get<HitBox>() is { } box) size = Vector2.Max(size, box.Reach);
        // The shorter side decides, with half a unit for rounding: 200 by 79.6 passes, 200 by 79
        // does not.
        if (Math.Min(size.X, size.Y) < LeastTarget - 0.5f) faults.Add($"{where}: {NameOf(button)} is a small target of {size.X:0} by {size.Y:0}");
        if (!IsSafe(rect)) faults.Add($"{where}: {NameOf(button)} lies in the notch");
        // Hitting nothing gives null, which is not true either, and so counts as a fault as well.
        if (KZUIInputHandler.Current!.FirstHit(rect.Centre)?.Object.Transform.IsBelow(button.Transform) != true)
            faults.Add($"{where}: a finger cannot reach {NameOf(button)}");
    }

    void TapAll()
    {
        // The window is opened anew before each tap and the buttons are fetched again, since the
        // last tap may have changed or closed it. The index finds the next button only if they
        // come in the same order each time.
        for (var i = 0; Buttons(open()) is var buttons && i < buttons.Count; i++)
        {
            if (idle?.Invoke(buttons[i]) == true) continue;
            // Taken before the tap, which may change the label or remove the button.
            var name = NameOf(buttons[i]);
            var before = State();
            buttons[i].Select();
            for (var frame = 0; frame < 20 && buttons[i].GetInParents<ScrollView>() != null; frame++) Engine.Frame(0.05);
            fingers.Tap(buttons[i]);
            if (!GameStart.StepUntil(() => State() != before, 1.5, 0.05)) faults.Add($"a tap on {name} does nothing");
        }
    }

    void DragLists()
    {
        foreach (var list in open().GetAllInChildren<ScrollView>())
        {
            // A list with less than one unit to scroll cannot show a drag.
            if (!list.ActiveAndEnabled || list.Range.Y < 1) continue;
            list.Offset = Vector2.Zero;
            // The offset is read back after the reset, so the drag is measured from what the list
            // really holds.
            var (middle, before) = (Hands.OnScreen(list).Centre, list.Offset);
            fingers.Drag(middle, middle + new Vector2(0, 100));
            if (list.Offset == before) faults.Add($"a finger cannot drag {list.Name}");
        }
    }
}

using KZ.UI;

namespace KZ.Content;

/// <summary>A panel beside the grandstand. It has a countdown of its own, which runs only while the panel is shown.</summary>
sealed class SidePanel : Component
{
    public const float Width = 620, Margin = 28, Right = Margin + Width;

    const float DigitSize = 440;

    public StartGameCountdown Countdown = null!;

    /// <summary>The area for the countdown.</summary>
    public RectArea Digit = null!;

    /// <summary>The control that is selected when the panel becomes usable.</summary>
    public Control First = null!;

    /// <summary>Whether the controls can be used. Otherwise they are dimmed, but stay switched on.</summary>
    public bool Usable
    {
        get => Get<ControlGroup>()!.Interactive;
        set => Get<ControlGroup>()!.Interactive = value;
    }

    public static SidePanel Build(Transform page, string name, float height)
    {
        // The panel hangs from the top of the lowest possible page, so that it fits every window.
        var area = MenuKit.Panel(page, name, Width, 10).Pin(new(0, 0.5f), new(0, 1), new(Margin, height / 2), new(Width, 0));
        area.Get<Column>()!.Padding = new Padding(32, 32, 28, 34);
        area.GameObject.Add<ControlGroup>().Interactive = false;
        var panel = area.GameObject.Add<SidePanel>();
        panel.Countdown = area.GameObject.Add<StartGameCountdown>();

        var digit = MenuKit.Text(page, "", DigitSize, colour: HouseStyle.Selected);
        digit.Name = name + " countdown";
        digit.Outline = new GraphicOutline(HouseStyle.Ink, new Vector2(14));
        panel.Digit = digit.Area!.OverTheStand(0.5f, DigitSize * 1.3f);
        panel.Digit.GameObject.SetActive(false);
        var pop = digit.GameObject.Add<PopIn>();
        area.GameObject.Add<CountdownHandler>(handler =>
        {
            handler._countdownManager = panel.Countdown;
            handler._countdownObject = digit.GameObject;
            handler._countdownText = digit;
        });
        var second = 0;
        panel.Countdown.OnTimerChanged += left =>
        {
            if ((int)left == second) return;
            second = (int)left;
            pop.Enabled = false;
            pop.Enabled = true;
        };
        return panel;
    }
}

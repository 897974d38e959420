namespace KZ.UI;

/// <summary>The colours and sizes of all pages. Sizes are in units of a screen of 1920 by 1080.</summary>
public static class HouseStyle
{
    public const float TitleSize = 88, BigButtonSize = 68, ButtonSize = 50, TextSize = 44, SmallTextSize = 32;

    /// <summary>The smallest text that is legible from a sofa.</summary>
    public const float SmallestText = 28;

    public const float Spacing = 14;

    /// <summary>
    /// The height of the button prompts at the bottom of the screen. A page has room for 1660 by 935 units, minus this height.
    /// </summary>
    public const float PromptStrip = 80;

    /// <summary>The smallest size of a touch target, which may be larger than its picture.</summary>
    public const float LeastTarget = 80;

    public static Colour Text => Colour.White;

    /// <summary>The text colour on bright backgrounds.</summary>
    public static Colour Ink => new(0.24f, 0.12f, 0.2f);

    public static Colour Selected => new(1, 0.82f, 0.22f);
    public static Colour Pressed => new(1, 0.6f, 0.1f);
    public static Colour Error => new(1, 0.45f, 0.4f);
    public static Colour Ready => new(0.45f, 1, 0.45f);
    public static Colour Panel => new(0.39f, 0.29f, 0.55f, 0.98f);
    public static Colour Well => new(0.15f, 0.1f, 0.24f);
    public static Colour Button => new(0.53f, 0.42f, 0.72f);

    /// <summary>The tints of buttons and rows.</summary>
    public static ControlColours ButtonColours => new()
    {
        Normal = Button,
        Highlighted = Colour.Lerp(Button, Colour.White, 0.22f),
        Selected = Selected,
        Pressed = Pressed,
        Disabled = Button.WithAlpha(0.35f),
        Fade = 0.06f,
    };

    /// <summary>The tints of a text button.</summary>
    public static ControlColours TextColours => new()
    {
        Normal = Text,
        Highlighted = Selected,
        Selected = Selected,
        Pressed = Pressed,
        Disabled = Text.WithAlpha(0.35f),
        Fade = 0.06f,
    };

    public static Sprite? Picture(string name) => BuiltIn.Get<Sprite>("interface/" + name);
}

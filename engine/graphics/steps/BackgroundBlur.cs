namespace Toybox;

/// <summary>Blurs the game behind the menus of one camera.</summary>
public static class BackgroundBlur
{
    static float amount;

    /// <summary>Whether anything can be drawn, and so blurred.</summary>
    public static bool Available => Application.CanDraw;

    public static bool Enabled { get; set; }

    /// <summary>The strength of the blur, from 0 (sharp) to 1.</summary>
    public static float Amount
    {
        get => amount;
        set => amount = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
    }

    /// <summary>The camera whose picture is blurred, without its own canvases.</summary>
    public static Camera? Camera { get; set; }

    internal static void Reset()
    {
        Enabled = false;
        amount = 0;
        Camera = null;
    }
}

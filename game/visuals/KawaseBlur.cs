namespace KZ.View.Effects;

/// <summary>The blur behind menus, as the global camera and the quality options steer it.</summary>
public static class KawaseBlur
{
    static bool enabled, off;

    /// <summary>Told when the blur is switched; nobody does so far.</summary>
    public static Action<bool>? OnBlurSet;

    /// <summary>Whether the blur can be drawn here.</summary>
    public static bool enableBlur => BackgroundBlur.Available;

    public static bool EnableBlur
    {
        get => enabled;
        set => Set(value, off);
    }

    /// <summary>Keeps the blur off whatever else is set; for slow graphics chips.</summary>
    public static bool Desactivado
    {
        get => off;
        set => Set(enabled, value);
    }

    /// <summary>From 0 to 1.</summary>
    public static float BlurAmount
    {
        get => BackgroundBlur.Amount;
        set => BackgroundBlur.Amount = value;
    }

    public static Camera? BlurCamera
    {
        get => BackgroundBlur.Camera;
        set => BackgroundBlur.Camera = value;
    }

    static void Set(bool toEnabled, bool toOff)
    {
        (enabled, off) = (toEnabled, toOff);
        BackgroundBlur.Enabled = enabled && !off;
    }

    internal static void ResetStatics()
    {
        enabled = off = false;
        OnBlurSet = null;
    }
}

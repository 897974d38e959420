namespace KZ.View.Effects;

/// <summary>Controls the blur behind menus, for the global camera and the quality options.</summary>
public static class KawaseBlur
{
    static bool enabled, forcedOff;

    /// <summary>Raised when the blur is switched on or off. So far nothing raises it.</summary>
    public static Action<bool>? OnBlurSet;

    /// <summary>Whether this machine can draw the blur.</summary>
    public static bool enableBlur => BackgroundBlur.Available;

    public static bool EnableBlur
    {
        get => enabled;
        set => Set(value, forcedOff);
    }

    /// <summary>Keeps the blur off, whatever else is set, on graphics chips that draw it wrongly.</summary>
    public static bool Desactivado
    {
        get => forcedOff;
        set => Set(enabled, value);
    }

    /// <summary>The strength of the blur, from 0 to 1.</summary>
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
        enabled = toEnabled;
        forcedOff = toOff;
        BackgroundBlur.Enabled = enabled && !forcedOff;
    }

    internal static void ResetStatics()
    {
        enabled = forcedOff = false;
        OnBlurSet = null;
    }
}

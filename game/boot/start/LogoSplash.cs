namespace KZ.Setup;

/// <summary>A logo of the start, with the seconds of its fades and the scale from which it grows.</summary>
public readonly record struct LogoSplash(Texture? logoImage, float fadeInTime, float showTime, float fadeOutTime, float fadeScale);

/// <summary>Returns true as long as a logo has to stay.</summary>
public delegate bool ScreenWaitingCheckDelegate();

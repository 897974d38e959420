namespace KZ.Setup;

/// <summary>One logo of the start, with its seconds and the scale from which it grows.</summary>
public readonly record struct LogoSplash(Texture? logoImage, float fadeInTime, float showTime, float fadeOutTime, float fadeScale);

/// <summary>True keeps the present logo on the screen.</summary>
public delegate bool ScreenWaitingCheckDelegate();

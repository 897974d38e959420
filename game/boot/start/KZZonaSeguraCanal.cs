namespace KZ.Canal;

/// <summary>Fits its rectangle to the safe area of the screen, without rounded corners and camera holes.</summary>
public sealed class KZZonaSeguraCanal : Component
{
    Rect _ultima;

    protected override void OnFrame()
    {
        var safe = ScreenArea.Safe;
        var screen = ScreenArea.Size;
        if (safe == _ultima || screen.X < 1 || screen.Y < 1 || Area.Live() is not { } area) return;
        _ultima = safe;
        (area.AnchorMin, area.AnchorMax) = (safe.Min / screen, safe.Max / screen);
        area.OffsetMin = area.OffsetMax = Vector2.Zero;
    }
}

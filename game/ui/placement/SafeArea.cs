namespace KZ.View.UI;

/// <summary>
/// Fits a full-screen rectangle into the safe area, without rounded corners and camera holes. Below another <see cref="SafeArea"/> it has
/// no effect.
/// </summary>
public sealed class SafeArea : Component
{
    (Vector2, Rect) fitted;
    bool inside;

    protected override void OnEnabled()
    {
        inside = Transform.Parent.Live() is { } parent && parent.GetInParents<SafeArea>(inactive: true) is not null;
        Fit();
    }

    protected override void OnFrame() => Fit();

    void Fit()
    {
        var screen = ScreenArea.Size;
        var safe = ScreenArea.Safe;
        if (inside || fitted == (screen, safe) || screen.X < 1 || screen.Y < 1) return;
        fitted = (screen, safe);
        Area!.AnchorMin = safe.Min / screen;
        Area.AnchorMax = safe.Max / screen;
    }
}

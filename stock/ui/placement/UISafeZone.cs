using LV.CorePlatform;

namespace KZ.View.UI;

/// <summary>
/// Fits a rectangle into the visible part of its parent: when switched on, resized, or back from a dialog of the platform.
/// </summary>
public abstract class UISafeZone : Component
{
    /// <summary>The own rectangle and its parent, unless set.</summary>
    public RectArea? _target, _parent;

    bool fitting;

    protected abstract void Fit(RectArea target, RectArea parent);

    protected override void OnCreated()
    {
        if (_target == null) _target = Area;
        if (_parent == null) _parent = Transform.Parent as RectArea;
        PlatformEvents.OnPlatformGamePauseEvent += OnGamePause;
    }

    protected override void OnEnabled() => Refit();
    protected override void OnRectangleChanged() => Refit();
    protected override void OnDestroyed() => PlatformEvents.OnPlatformGamePauseEvent -= OnGamePause;

    void OnGamePause(bool paused)
    {
        if (!paused) Refit();
    }

    // Fitting changes the rectangle, which asks for another fit.
    void Refit()
    {
        if (fitting || !ActiveAndEnabled || _target == null || _parent == null) return;
        fitting = true;
        Fit(_target, _parent);
        fitting = false;
    }
}

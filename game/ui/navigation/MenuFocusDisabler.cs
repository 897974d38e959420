namespace KZ.UI;

/// <summary>Ignores the mouse in menus while the window has no focus.</summary>
public sealed class MenuFocusDisabler : Component
{
    public ControlGroup[] menuGroupRefs = [];

    protected override void OnStarted() => Application.FocusChanged += OnApplicationFocus;
    protected override void OnDestroyed() => Application.FocusChanged -= OnApplicationFocus;

    void OnApplicationFocus(bool focused)
    {
        foreach (var group in menuGroupRefs)
            if (group != null) group.TakesHits = focused;
    }
}

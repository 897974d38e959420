namespace KZ.UI;

/// <summary>Keeps the mouse off the menu while the window is in the background.</summary>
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

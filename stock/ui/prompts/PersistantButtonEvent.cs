namespace KZ.UI;

/// <summary>A prompt with its action, for as long as it is enabled.</summary>
public sealed class PersistantButtonEvent : PersistantButtonListener
{
    /// <summary>Has no effect.</summary>
    public bool _overrideSystem;

    protected override void OnEnabled()
    {
        _currentTimer = -1;
        ShowPrompt();
    }

    protected override void OnFrame() => Listen();
    protected override void OnDisabled() => HidePrompt();
}

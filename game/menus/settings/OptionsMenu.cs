namespace KZ.UI.Utils.Settings;

/// <summary>
/// Base of the settings pages. Changes take effect at once; applying saves them, and rejecting them or leaving the page restores the old
/// settings.
/// </summary>
/// <remarks>Widgets raise their events whenever they are set, so filling a page calls the page's own handlers.</remarks>
public abstract class OptionsMenu : Component
{
    /// <summary>Raised by <see cref="QuitCheck"/>: the first if there are changes, the second if there are none.</summary>
    public readonly Bindable OnAttemptedQuitNewSettings = new(), OnAttemptQuitOldSettings = new();

    /// <summary>Keeps the changes when the page is disabled.</summary>
    protected bool _preventReset;

    /// <summary>Shows the current settings and remembers them as the old ones.</summary>
    public abstract void SetupSettings();

    /// <summary>Saves the current settings and remembers them as the old ones.</summary>
    public abstract void ApplySettings();

    /// <summary>Restores the old settings.</summary>
    public abstract void RejectSettings();

    public abstract bool HaveSettingsChanged();

    public void QuitCheck()
    {
        var changed = HaveSettingsChanged();
        _preventReset |= changed;
        (changed ? OnAttemptedQuitNewSettings : OnAttemptQuitOldSettings).Raise();
    }

    public void PreventReset() => _preventReset = true;

    protected sealed override void OnEnabled()
    {
        SetupSettings();
        _preventReset = false;
    }

    protected sealed override void OnDisabled()
    {
        if (!_preventReset && HaveSettingsChanged()) RejectSettings();
    }
}

namespace KZ.UI.Utils.Settings;

/// <summary>A page of settings. Changes act at once; Apply keeps them, and Reject or leaving the page takes them back.</summary>
/// <remarks>Widgets raise their event whenever they are set, so filling a page passes through its own change operations.</remarks>
public abstract class OptionsMenu : Component
{
    /// <summary>What <see cref="QuitCheck"/> raises: with changes, and without.</summary>
    public readonly Bindable OnAttemptedQuitNewSettings = new(), OnAttemptQuitOldSettings = new();

    /// <summary>Being switched off does not reject the changes.</summary>
    protected bool _preventReset;

    /// <summary>Shows the live settings and remembers them.</summary>
    public abstract void SetupSettings();

    /// <summary>Saves the live settings and remembers them.</summary>
    public abstract void ApplySettings();

    /// <summary>Goes back to the remembered settings.</summary>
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

using Audio;
using KZ.Data.Localisation;

namespace KZ.UI;

/// <summary>The settings row for the language. It wraps round, and a change takes effect at once.</summary>
public sealed class MenuHandlerLanguage : StepControl, ITakesSubmit, ITakesPointerClick
{
    public LocalisedText? languageText;
    public int activeLanguage = -1;

    Label[] m_ChildTexts = [];

    public Colour CurrentStateColor => Colours.Of(State);

    /// <summary>The index of a language in the list, or -1.</summary>
    public static int GetLocaleIndex(Locale? locale) => Languages.Available.ToList().IndexOf(locale!);

    public static int GetSelectedLocaleIndex() => GetLocaleIndex(Languages.Selected);

    /// <summary>The name of a language, from the metadata of its table; null, with a warning, if it has none.</summary>
    public static string? GetLanguageKey(Locale? locale)
    {
        var key = locale is null ? null : Languages.GetTable(Languages.Texts, locale).GetMetadata<LanguageKey>()?.name;
        if (key is null) LogLV.LogFormatW("[LANGUAGE] GetLanguageKey: Failed to find LanguageKey | Locale: {0}", locale?.Name ?? "null");
        return key;
    }

    public void ChangeValue(int step)
    {
        var next = activeLanguage + step;
        var count = Languages.Available.Count;
        UpdateValue(next < 0 ? count - 1 : next >= count ? 0 : next);
    }

    /// <summary>Selects the language with an index, if there is one. Plays a sound if this is a change.</summary>
    public void UpdateValue(int value)
    {
        activeLanguage = value;
        if (Languages.Available.ElementAtOrDefault(value) is not { } locale || locale == Languages.Selected) return;
        Languages.Selected = locale;
        PlayChangeSound();
    }

    public void PlayChangeSound() => InterfaceSounds.Play(InterfaceSound.ChangeValue);

    public void RefreshLanguageText(Locale? locale)
    {
        if (GetLanguageKey(locale) is not { } key) return;
        languageText.Live()?.ShowKey("LANGUAGE_" + key.ToUpperInvariant());
        // With a <see cref="ControlLook"/>, that component colours the texts.
        if (State == ControlState.Normal || Get<ControlLook>() != null) return;
        foreach (var text in m_ChildTexts.TakeWhile(static text => text != null && text.GameObject.Active))
            text.CrossFade(CurrentStateColor * Colours.Multiplier, Colours.Fade, ignoreTimeScale: true, withAlpha: true);
    }

    public void UpdateText(Locale? locale)
    {
        activeLanguage = GetLocaleIndex(locale);
        RefreshLanguageText(locale);
    }

    public override void OnMove(MoveEvent e)
    {
        if (e.Direction is MoveDirection.Left or MoveDirection.Right) ChangeValue(e.Direction == MoveDirection.Left ? -1 : 1);
        else base.OnMove(e);
    }

    public void OnSubmit(InterfaceEvent e) => ChangeValue(1);

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button is PointerButton.Left or PointerButton.Right) ChangeValue(e.Button == PointerButton.Left ? 1 : -1);
    }

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        // A page that opens under a resting mouse keeps its own selection.
        if (e.Delta != Vector2.Zero) Select();
    }

    protected override void OnStarted()
    {
        m_ChildTexts = [.. Transform.GetAllInChildren<Label>(inactive: true)];
        UpdateText(Languages.Selected);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Languages.Changed += UpdateText;
        UpdateText(Languages.Selected);
    }

    protected override void OnDisabled()
    {
        Languages.Changed -= UpdateText;
        base.OnDisabled();
    }
}

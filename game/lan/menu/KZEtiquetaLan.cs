using KZ.UI;

namespace KZ.Online;

/// <summary>Sets every label below its object to the word for the local network, in the current language.</summary>
public sealed class KZEtiquetaLan : Component
{
    public void Poner()
    {
        var text = KZTextosRed.T("lan");
        foreach (var label in GetAllInChildren<Label>(inactive: true))
        {
            // The caption returns to this text whenever it is switched on.
            if (label is LocalisedText caption) caption.LastCode = text;
            label.Text = text;
        }
    }

    protected override void OnEnabled()
    {
        foreach (var binding in GetAllInChildren<TextBinding>(inactive: true)) binding.Enabled = false;
        foreach (var caption in GetAllInChildren<LocalisedText>(inactive: true)) caption.useCode = false;
        Languages.Changed += AlCambiarIdioma;
        Poner();
    }

    protected override void OnStarted() => Poner();
    protected override void OnDisabled() => Languages.Changed -= AlCambiarIdioma;

    void AlCambiarIdioma(Locale locale) => Poner();
}

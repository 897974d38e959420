namespace KZ.Config;

/// <summary>Shows the game's version in a label: the one that is assigned or, without one, that of the same object.</summary>
public sealed class KZConfigShower : Component
{
    public Label? _text;

    protected override void OnCreated()
    {
        if (_text == null) _text = Get<Label>();
        if (_text != null) _text.Text = KZConfigResourceLoader.GetVersion();
    }
}

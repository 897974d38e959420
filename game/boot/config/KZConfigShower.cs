namespace KZ.Config;

/// <summary>Writes the game's version into a label: the given one, or that of its own object.</summary>
public sealed class KZConfigShower : Component
{
    public Label? _text;

    protected override void OnCreated()
    {
        if (_text == null) _text = Get<Label>();
        if (_text != null) _text.Text = KZConfigResourceLoader.GetVersion();
    }
}

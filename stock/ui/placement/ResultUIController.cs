using Skein.Objects;

namespace KZ.View.UI;

/// <summary>Names the winner in the label on its object.</summary>
public sealed class ResultUIController : Component
{
    Label? _Text;

    public void OnGameResultSet(NetInt? value)
    {
        if (_Text != null) _Text.Text = value is { Value: >= 0 } ? $"PLAYER {value.Value} WINS" : "";
    }

    protected override void OnStarted()
    {
        _Text = Get<Label>();
        OnGameResultSet(null);
    }
}

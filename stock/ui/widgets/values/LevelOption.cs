namespace KZ.UI.Widgets;

/// <summary>An on/off switch that only Submit turns.</summary>
public sealed class LevelOption : OnOffOption
{
    public Label TitleText = null!, BoolText = null!;

    protected override (Label Title, Label State) Labels => (TitleText, BoolText);
}

namespace KZ.UI.Widgets;

/// <summary>An on/off switch that a click turns too. It begins with the title that its label was made with.</summary>
public sealed class BoolUI : OnOffOption, ITakesPointerClick
{
    public Label TitleGraphic = null!, BoolGraphic = null!;
    public bool InitialState;

    protected override (Label Title, Label State) Labels => (TitleGraphic, BoolGraphic);

    public void OnPointerClick(PointerEvent e) => ChangeState();

    protected override void OnCreated() => Activate(TitleGraphic.Text, InitialState);
}

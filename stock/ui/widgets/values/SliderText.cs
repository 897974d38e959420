namespace UI.Menu.Helpers;

/// <summary>Shows a slider's value in the label on its object.</summary>
public sealed class SliderText : Component
{
    public Slider? Slider;

    Label? m_Text;
    float? shown;

    protected override void OnCreated() => m_Text = Get<Label>();

    protected override void OnFrame()
    {
        if (Slider == null || m_Text == null || shown == Slider.Value) return;
        shown = Slider.Value;
        m_Text.Text = $" {shown}";
    }
}

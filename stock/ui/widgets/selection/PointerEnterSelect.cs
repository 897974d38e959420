namespace KZ.UI.Widgets;

/// <summary>Selects the button on its object when the pointer comes over it.</summary>
public sealed class PointerEnterSelect : Component, ITakesPointerEnter
{
    Button? selectable;

    public void OnPointerEnter(PointerEvent e) => selectable.Live()?.Select();

    protected override void OnCreated() => selectable = Get<Button>();
}

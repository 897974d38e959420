using Costumes;

namespace KZ.UI.Widgets;

/// <summary>Keeps the costume editor's apply button grey until at least one item is chosen.</summary>
public sealed class ApplyRequirements : Component
{
    public CostumeCustomization CostumeCustomization = null!;

    /// <summary>Gets the selection when the page opens on the grey button.</summary>
    public Button? DisabledButtonSelect;

    public Colour disabledColor = new(0.5f, 0.5f, 0.5f);

    Button _applyButton = null!;
    Label _text = null!;
    Colour defaultColor;

    /// <summary>Answers, and brings button and caption in line with the answer.</summary>
    public bool ShouldBeInteractable()
    {
        var chosen = CostumeCustomization.Slots.Exists(static slot => slot.CurrentIndex >= 0);
        (_applyButton.Interactable, _text.Colour) = (chosen, chosen ? defaultColor : disabledColor);
        return chosen;
    }

    public void CheckInteractable() => ShouldBeInteractable();

    protected override void OnCreated()
    {
        (_applyButton, _text) = (Get<Button>()!, GetInChildren<Label>(inactive: true)!);
        defaultColor = _text.Colour;
    }

    protected override void OnEnabled()
    {
        if (!ShouldBeInteractable() && DisabledButtonSelect != null) Run(PassSelectionOn());
    }

    protected override void OnStarted() => CostumeCustomization.OnItemChange += CheckInteractable;

    protected override void OnDestroyed()
    {
        if (CostumeCustomization != null) CostumeCustomization.OnItemChange -= CheckInteractable;
    }

    IEnumerator<Wait> PassSelectionOn()
    {
        yield return Wait.NextFrame;
        if (EventSystem.Current.Live()?.Selected == GameObject) DisabledButtonSelect!.Select();
    }
}

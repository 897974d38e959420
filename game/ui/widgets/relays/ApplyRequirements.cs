using Costumes;

namespace KZ.UI.Widgets;

/// <summary>Disables the costume editor's apply button until an item has been chosen.</summary>
public sealed class ApplyRequirements : Component
{
    public CostumeCustomization CostumeCustomization = null!;

    /// <summary>Selected if the page opens with the disabled button selected.</summary>
    public Button? DisabledButtonSelect;

    public Colour disabledColor = new(0.5f, 0.5f, 0.5f);

    Button _applyButton = null!;
    Label _text = null!;
    Colour defaultColor;

    /// <summary>Whether an item has been chosen. Also updates the button and its caption.</summary>
    public bool ShouldBeInteractable()
    {
        var chosen = CostumeCustomization.Slots.Exists(static slot => slot.CurrentIndex >= 0);
        _applyButton.Interactable = chosen;
        _text.Colour = chosen ? defaultColor : disabledColor;
        return chosen;
    }

    public void CheckInteractable() => ShouldBeInteractable();

    protected override void OnCreated()
    {
        _applyButton = Get<Button>()!;
        _text = GetInChildren<Label>(inactive: true)!;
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

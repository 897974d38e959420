using Costumes;
using KZ.Visual;

namespace Voriz;

// The three colours of a bruiser, and how its materials take them on.
partial class Actor
{
    Colour _primaryColor = new(0.6f, 0.6f, 0.6f), _costumeColor = new(0.4f, 0.4f, 0.4f), _userSelectableColor;

    /// <summary>The player's colour.</summary>
    public Colour primaryColor
    {
        get => _primaryColor;
        set
        {
            PrimaryColorChanged(value);
            OnPrimaryColorSet?.Invoke(value);
        }
    }

    /// <summary>The tint of the costume.</summary>
    public Colour CostumeColor
    {
        get => _costumeColor;
        set
        {
            _costumeColor = value;
            OnCostumeColorChanged?.Invoke(value);
        }
    }

    /// <summary>Replaces the dyes of all items that the bruiser wears.</summary>
    public Colour UserSelectableColor
    {
        get => _userSelectableColor;
        set => SetColor("User", _userSelectableColor = value);
    }

    public void PrimaryColorChanged(Colour value)
    {
        SetColor("Primary", _primaryColor = value);
        _nameBarHandler.Live()?.ChangeColour(value);
    }

    public void CostumeColorChanged(Colour value) => SetColor("Costume", _costumeColor = value);
    public void ForceSetColors() => SetColor("Primary", primaryColor);
    public void ForceResetCostumeColour() => CostumeCompRef.Live()?.SetCostumeTint(CostumeColor);

    /// <summary>Applies both colours once more and raises their events.</summary>
    public void SetupReceivedCostumeColour() => (primaryColor, CostumeColor) = (_primaryColor, _costumeColor);

    /// <summary>Colours every material of the bruiser whose name contains a word: "Primary", "Costume" or "User".</summary>
    /// <remarks>A reserved colour for "Primary" puts a special skin on instead.</remarks>
    public void SetColor(string meterialID, Colour color)
    {
        if (meterialID != "Primary" || !KZMaterialesEspeciales.Aplicar(this, color)) Tint(meterialID, color);
    }

    internal void Tint(string meterialID, Colour color)
    {
        var drawn = GetAllInChildren<Renderer>(inactive: true).Select(static renderer => renderer.GameObject);
        if (bodyHandeler == null) GetRefrences();
        foreach (var material in MaterialsFromGos.GetGosMaterialsByPartialName(meterialID, drawn)) material.SetColour("_BaseColor", color);
    }
}

using KZ.Gamemodes;

namespace KZ.UI;

/// <summary>The row that selects the target of a mode: rounds, points, captures, minutes, lives, or the kind of waves.</summary>
public sealed class MenuHandlerWins : MenuSelector
{
    public LocalisedText? titleText, valueText;

    /// <summary>Indices for <see cref="SetGameMode"/>, which the match settings don't use.</summary>
    public Dictionary<GameModeEnum, int>? perModeIndices;
    public int backupIndex;

    int[] allowedValues = [0];
    GameModeEnum currentMode;
    string[]? _kzEtiquetas;
    TextStyle? _kzEstiloGuardado;
    int currentIndex;

    public int CurrentValue => allowedValues.ElementAtOrDefault(currentIndex);
    public int AllowedCount => allowedValues.Length;

    public int CurrentIndex
    {
        get => currentIndex;
        set
        {
            if (value < 0 || value >= AllowedCount)
            {
                LogLV.LogFormatE("Cannot set rounds value, would be out of bounds");
                return;
            }
            currentIndex = value;
            UpdateText();
        }
    }

    public bool ValuesExist => perModeIndices is not null && perModeIndices.TryGetValue(currentMode, out var index) && index < AllowedCount;

    public void UpdateAllowedValues(int min, int max)
    {
        DropLabels();
        if (max < min) LogLV.LogFormatE("Error, cannot update Wins with range when max is less than min");
        else UpdateAllowedValues([.. Enumerable.Range(min, max - min + 1)]);
    }

    /// <summary>Replaces the values. The selected value stays selected if it is in the new list.</summary>
    public void UpdateAllowedValues(int[] allowedVals)
    {
        DropLabels();
        var index = Math.Max(Array.IndexOf(allowedVals, CurrentValue), 0);
        allowedValues = allowedVals;
        CurrentIndex = index;
    }

    /// <summary>Shows words instead of numbers. The values are then the words' indices. After numbers, the first word is selected.</summary>
    public void KZUsarEtiquetas(string[] claves)
    {
        if (_kzEtiquetas is null || currentIndex >= claves.Length) currentIndex = 0;
        _kzEtiquetas = claves;
        allowedValues = [.. Enumerable.Range(0, claves.Length)];
        UpdateText();
    }

    /// <summary>Uses the text style of another label until the next numeric values.</summary>
    public void KZAjustarEstilo(Label? reference)
    {
        if (valueText == null || reference == null || reference == valueText) return;
        _kzEstiloGuardado ??= valueText.Style;
        valueText.Style = reference.Style;
    }

    public void KZRestaurarEstilo()
    {
        if (valueText != null && _kzEstiloGuardado is { } own) valueText.Style = own;
    }

    /// <summary>Selects a value without a sound.</summary>
    public void KZSeleccionar(int valor)
    {
        if (Array.IndexOf(allowedValues, valor) is >= 0 and var index && index != currentIndex) CurrentIndex = index;
    }

    public void UpdateText() => ShowValue(_kzEtiquetas?.ElementAtOrDefault(currentIndex) ?? $"NUMBER_{CurrentValue}");

    public void SetGameMode(GameModeEnum newMode)
    {
        if (perModeIndices is null) return;
        perModeIndices.TryAdd(newMode, backupIndex);
        currentMode = newMode;
        if (ValuesExist) ShowValue($"NUMBER_{allowedValues[perModeIndices[newMode]]}");
    }

    /// <summary>Sets the title from a text key.</summary>
    public void UpdateTitle(string text)
    {
        if (titleText != null) titleText.Code = text;
    }

    public void UpdateTitle_Loadstring(string text) => UpdateTitle(text);

    protected override void Step(int delta)
    {
        currentIndex = Wrapped(currentIndex + delta, AllowedCount);
        UpdateText();
    }

    void DropLabels()
    {
        _kzEtiquetas = null;
        KZRestaurarEstilo();
    }

    void ShowValue(string key)
    {
        if (valueText != null) valueText.Code = key;
    }
}

namespace KZ.UI;

/// <summary>The row that selects a stage, or all of them in random order. The stage's picture is below it.</summary>
public sealed class MenuHandlerMaps : MenuSelector
{
    public const string Random = "Random";

    public LocalisedText? mapValueText;

    List<string> mapList = [];
    int currentMapIndex;
    KZMiniaturaMapa? _kzMiniatura;

    public int MapIndex
    {
        get => currentMapIndex;
        set
        {
            if (value < 0 || value >= mapList.Count)
            {
                LogLV.LogFormatE("Cannot set map index because it's invalid");
                return;
            }
            currentMapIndex = value;
            UpdateText();
        }
    }

    /// <summary>The key of the selected stage, or "".</summary>
    public string KZClaveActual => currentMapIndex < mapList.Count ? mapList[currentMapIndex] : "";

    public static bool IsRandom(string? key) => Random.Equals(key, StringComparison.OrdinalIgnoreCase);

    /// <summary>Replaces the list of stages. The selected stage stays selected if it is in the new list.</summary>
    public void UpdateMapList(List<string> maps)
    {
        currentMapIndex = Math.Max(maps.IndexOf(KZClaveActual), 0);
        mapList = maps;
        UpdateText();
    }

    public void UpdateText()
    {
        if (mapValueText != null) mapValueText.Code = mapList.Count == 0 ? "" : "STAGE_" + KZClaveActual.ToUpperInvariant();
        if (_kzMiniatura == null && mapList.Count > 0) _kzMiniatura = KZMiniaturaMapa.Crear(Transform);
        _kzMiniatura.Live()?.Mostrar(KZClaveActual, mapList);
    }

    /// <summary>Selects a stage of the list, without a sound.</summary>
    public void KZSeleccionar(string clave)
    {
        if (mapList.IndexOf(clave) is >= 0 and var index && index != currentMapIndex) MapIndex = index;
    }

    public List<string> GetCurrentSelectedLevels(out bool random)
    {
        random = IsRandom(KZClaveActual);
        if (mapList.Count > 0) return random ? mapList.FindAll(static key => !IsRandom(key)) : [KZClaveActual];
        LogLV.LogFormatE("Maplist is empty... this is a problem.");
        return [];
    }

    protected override void Step(int delta)
    {
        currentMapIndex = Wrapped(currentMapIndex + delta, mapList.Count);
        UpdateText();
    }
}

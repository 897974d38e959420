namespace KZ.UI.Utils.Settings;

/// <summary>A variant of <see cref="InputMapHandler"/> whose labels show several localised texts, one on each line.</summary>
public sealed class LocalizedInputMapHandeler : Component
{
    public const int DefaultMapIndex = 0;

    /// <summary>The text keys for the label with a name.</summary>
    public sealed class LocalizedInputMapEntry(string inputName)
    {
        public string InputName = inputName;
        public List<string?> _localeStrings = [];
    }

    public sealed class LocalizedInputMap
    {
        public string MapName = "";
        public int index;
        public Texture? ImageOverride;

        /// <summary>The entries in the order of the labels.</summary>
        public List<LocalizedInputMapEntry?>? _inputs;
    }

    public List<LocalizedInputMap?> _inputMap = [];
    public List<LocalizedTextReplacer?>? _mapTextFieldComponents;
    public Image? _overrideImage;
    public int CurrentMapIndex, TESTINGMAPTOLOAD;

    public void LoadInputMap(int index)
    {
        CurrentMapIndex = index;
        if (_inputMap.ElementAtOrDefault(index) is not { } map || _mapTextFieldComponents is null) return;
        foreach (var (label, entry) in _mapTextFieldComponents.Zip(map._inputs ?? []))
        {
            if (label == null || entry is null) break;
            label.SetStringList(entry._localeStrings);
        }
        if (_overrideImage != null && map.ImageOverride != null) _overrideImage.Texture = map.ImageOverride;
    }

    public void TESTINGLOAD() => LoadInputMap(TESTINGMAPTOLOAD);

    /// <summary>Finds the labels below this object, and adds missing entries for them to every map.</summary>
    public void FindAllInputs()
    {
        var labels = Transform.GetAllInChildren<LocalizedTextReplacer>(inactive: true);
        _mapTextFieldComponents = [.. labels];
        foreach (var entries in _inputMap.OfType<LocalizedInputMap>().Select(static map => map._inputs ??= []))
            foreach (var label in labels)
                if (!entries.Exists(entry => entry?.InputName == label.Name)) entries.Add(new LocalizedInputMapEntry(label.Name));
    }

    protected override void OnCreated() => LoadInputMap(DefaultMapIndex);
}

using KZ.UI.Widgets;

namespace KZ.UI.Utils.Settings;

/// <summary>Shows the controls of a device: a picture with labels round it, for one of several maps.</summary>
public sealed class InputMapHandler : Component
{
    /// <summary>A picture with the text codes of its labels, by label index.</summary>
    public sealed class InputMap
    {
        public string _name = "Unnamed Map";
        public readonly Dictionary<int, string> _inputs = [];
        public Texture? _imageOverride;

        /// <summary>The dictionary in its stored form.</summary>
        public List<int> _inputKeys = [];
        public List<string> _inputValues = [];

        public void OnBeforeSerialize() => (_inputKeys, _inputValues) = ([.. _inputs.Keys], [.. _inputs.Values]);

        public void OnAfterDeserialize()
        {
            _inputs.Clear();
            foreach (var (key, value) in _inputKeys.Zip(_inputValues)) _inputs[key] = value;
        }
    }

    static List<string>? _mapTextFieldNames;

    public GameObject? _mapTextFieldParent;
    public Image? _overrideImage;
    public List<TextReplacer?> _mapTextFieldComponents = [];
    public List<InputMap> _maps = [];
    public int _defaultMapIndex;

    /// <summary>Shows a map. Labels without a code in the map keep their text.</summary>
    public void LoadMap(int index)
    {
        if (_maps.ElementAtOrDefault(index) is not { } map) return;
        foreach (var (place, code) in map._inputs) _mapTextFieldComponents.ElementAtOrDefault(place).Live()?.SetToCode(code);
        if (_overrideImage != null && map._imageOverride != null) _overrideImage.Texture = map._imageOverride;
    }

    /// <summary>Finds the labels below their parent and remembers their names.</summary>
    public void GenerateMapField()
    {
        _mapTextFieldNames = [];
        if (_mapTextFieldParent == null) return;
        _mapTextFieldComponents = [.. _mapTextFieldParent.Transform.GetAllInChildren<TextReplacer>(inactive: true)];
        _mapTextFieldNames.AddRange(_mapTextFieldComponents.Select(static label => label!.Name));
    }

    public string[] GetMapFieldNames()
    {
        if (_mapTextFieldNames is null or []) GenerateMapField();
        return [.. _mapTextFieldNames!];
    }

    /// <param name="checkLink">Returns the visible text of a label that has no code.</param>
    public string GetCurrentFieldText(int index, bool checkLink) => _mapTextFieldComponents.ElementAtOrDefault(index).Live() switch
    {
        { text: "" } label when checkLink => (label.Target.Live() ?? label.Get<Label>()).Live()?.Text ?? "",
        var label => label.Live()?.text ?? "",
    };

    protected override void OnCreated() => LoadMap(_defaultMapIndex);

    internal static void ResetStatics() => _mapTextFieldNames = null;
}

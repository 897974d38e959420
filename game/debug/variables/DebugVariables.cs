/*
 * Keeps the table of watched values and their labels, and refreshes the text. Values enter through
 * Register, from SetupVariable or from the reflection scan, which creates the label and files the
 * value under its update mode. After that, a change event or the frame loop rewrites the text, and
 * the frame loop drops values that ask for deletion. The tables are static while the overlay is a
 * component, so an overlay must be attached before a line is created, and takes its own entries
 * along when destroyed.
 */
namespace KZ.DebugTools;

/// <summary>The overlay's watched values: a text line for each, in named groups.</summary>
public sealed partial class DebugVariables : Component
{
    /// <summary>The times at which a line is updated, in addition to changes of the value.</summary>
    public enum DebugVariableCheckMode { None, PerFrame, PerSecond }

    static readonly Dictionary<IDebugVariable, Label> variables = [];
    static readonly Dictionary<string, RectArea> groupParents = [];
    static readonly List<IDebugVariable> perFrameUpdateVariables = [], perSecondUpdateVariables = [];
    static DebugVariables? _instance;

    public Template _textPrefab = null!, _groupPrefab = null!;
    public RectArea _textParent = null!;

    readonly List<IDebugVariable> _deleteKeys = [];
    /// <summary>
    /// Starting at -1 makes the first frame refresh at once, since 0 - (-1) is already 1.
    /// </summary>
    float _lastPerSecondUpdateTime = -1;

    /// <summary>Adds a line for a value, which is updated whenever the returned variable changes. Requires an overlay.</summary>
    public static DebugVariable<T> SetupVariable<T>(string name, T value, string groupName, DebugVariableCheckMode updateMode)
    {
        var variable = new DebugVariable<T> { Name = name };
        variable.ChangeValue(value);
        Register(variable, groupName, updateMode);
        // Attached after the first value is set, because Register has already shown that one.
        variable.OnChange += () => UpdateText(variable);
        return variable;
    }

    public static Label CreateText(string name, string value, string groupName)
    {
        var group = GetGroup(groupName);
        var line = _instance!._textPrefab.Instantiate(parent: group, local: true)!.Get<Label>()!;
        line.Name = name;
        DisplayText(line, name, value);
        Layout.Rebuild(group);
        Layout.Rebuild(_instance._textParent);
        return line;
    }

    /// <summary>The container of a group, created at the first call.</summary>
    public static RectArea GetGroup(string groupName)
    {
        if (groupParents.TryGetValue(groupName, out var group)) return group;
        group = (RectArea)_instance!._groupPrefab.Instantiate(parent: _instance._textParent, local: true)!.Transform;
        group.Name = groupName;
        return groupParents[groupName] = group;
    }

    public static void DisplayText(Label text, string name, string value)
    {
        if ($"{name}: {value}" is var line && line != text.Text) text.Text = line;
    }

    public static void UpdateText(IDebugVariable variable)
    {
        // A caller may keep and change a variable after its line has been removed, so an unknown
        // one is ignored.
        if (variables.TryGetValue(variable, out var line)) DisplayText(line, variable.Name, variable.GetValueString());
    }

    public static void SubscribeToUpdate(IDebugVariable variable, DebugVariableCheckMode mode)
    {
        if (UpdateListOf(mode) is not { } list) return;
        list.Add(variable);
        // Must name the list that holds the variable, because RemoveVariables uses it to find that
        // list. Mode None has no list and leaves the default, which is also None.
        variable.UpdateMode = mode;
    }

    protected override void OnAttached() => _instance = this;

    protected override void OnFrame()
    {
        // This clock restarts with each scene, which the overlay may outlive.
        if (Clock.SinceSceneLoaded - _lastPerSecondUpdateTime is >= 1 or < -0.01)
        {
            // If the last update was at 300 and a new scene's clock shows 0.1, the difference of
            // -299.9 triggers a refresh. The -0.01 leaves room for rounding the time to float.
            perSecondUpdateVariables.ForEach(UpdateText);
            _lastPerSecondUpdateTime = (float)Clock.SinceSceneLoaded;
        }
        perFrameUpdateVariables.ForEach(UpdateText);
        RemoveVariables(static (variable, _) => variable.ShouldDelete());
    }

    protected override void OnDestroyed()
    {
        RemoveVariables((_, line) => IsOwn(line));
        // A newer overlay may already have groups here, so only this one's go. Dictionary permits
        // removal during enumeration, but not adding.
        foreach (var (name, group) in groupParents)
            if (IsOwn(group)) groupParents.Remove(name);
        if (!ReferenceEquals(_instance, this)) return;
        _instance = null;
        // Forgets the scanned objects, since their lines are gone; otherwise the next overlay's
        // scan would skip them.
        Init();

        // The null test comes first because Transform cannot be read from a missing part.
        bool IsOwn(Component part) => part == null || part.Transform.IsBelow(_textParent);
    }

    void RemoveVariables(Func<IDebugVariable, Label, bool> goes)
    {
        foreach (var (variable, line) in variables)
        {
            if (!goes(variable, line)) continue;
            line.Live()?.GameObject.Destroy();
            _deleteKeys.Add(variable);
            UpdateListOf(variable.UpdateMode)?.Remove(variable);
        }
        foreach (var variable in _deleteKeys) variables.Remove(variable);
        _deleteKeys.Clear();
    }

    /// <summary>
    /// Throws if the variable is already registered, as Add rejects a duplicate key.
    /// </summary>
    static void Register(IDebugVariable variable, string groupName, DebugVariableCheckMode mode)
    {
        variables.Add(variable, CreateText(variable.Name, variable.GetValueString(), groupName));
        SubscribeToUpdate(variable, mode);
    }

    static List<IDebugVariable>? UpdateListOf(DebugVariableCheckMode mode) => mode switch
    {
        DebugVariableCheckMode.PerFrame => perFrameUpdateVariables,
        DebugVariableCheckMode.PerSecond => perSecondUpdateVariables,
        _ => null,
    };

    /// <summary>
    /// Only drops the references; unlike RemoveVariables, it destroys no labels.
    /// </summary>
    internal static void ResetStatics()
    {
        _instance = null;
        variables.Clear();
        groupParents.Clear();
        perFrameUpdateVariables.Clear();
        perSecondUpdateVariables.Clear();
        typesWithReferenceAttributesInside.Clear();
        Init();
    }
}

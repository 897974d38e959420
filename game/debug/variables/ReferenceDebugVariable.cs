using System.Reflection;

namespace KZ.DebugTools;

/// <summary>A watched field of a live object, read by reflection.</summary>
public sealed class ReferenceDebugVariable : IDebugVariable
{
    internal const BindingFlags InstanceFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    readonly FieldInfo fieldInfo;
    readonly object? context;
    readonly EngineObject engineObject;
    readonly string path;
    string _name = "";

    /// <summary>The number of ancestors whose names are part of the label.</summary>
    public int depth = 3;

    /// <param name="path">The name of the object's type and the fields that lead to the watched one, separated by dots.</param>
    public ReferenceDebugVariable(EngineObject context, FieldInfo fieldInfo, string path)
    {
        this.fieldInfo = fieldInfo;
        engineObject = context;
        this.context = FindObjectReference(context, path.Split('.'));
        this.path = path;
    }

    public string Name { get => _name; set => SetName(value); }
    public string Group { get; set; } = "";
    public Colour Color { get; set; }
    public DebugVariables.DebugVariableCheckMode UpdateMode { get; set; }

    /// <summary>The object that holds the last field of the path; null when a value on the way is missing.</summary>
    public static object? FindObjectReference(EngineObject start, string[] segments)
    {
        object? owner = start;
        foreach (var name in segments[1..^1]) owner = FieldOf(owner?.GetType(), name)?.GetValue(owner);
        return owner;
    }

    public void SetName(string name)
    {
        var label = $"{engineObject.Name}.{path}";
        var ancestor = (engineObject as Component).Live()?.Transform.Parent;
        for (var level = 0; level < depth && ancestor != null; level++, ancestor = ancestor.Parent) label = $"{ancestor.Name}.{label}";
        _name = name == "" ? $"[{label}]" : $"[{label}] {name}";
    }

    public bool ShouldDelete() => context is null || engineObject == null;
    public string GetValueString() => context is null ? "null context" : fieldInfo.GetValue(context)?.ToString() ?? "null";

    // Searches base types too, because reflection does not return their private fields.
    static FieldInfo? FieldOf(Type? type, string name) => type is null ? null : type.GetField(name, InstanceFields) ?? FieldOf(type.BaseType, name);
}

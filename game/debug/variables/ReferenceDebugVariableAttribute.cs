using static KZ.DebugTools.DebugVariables;

/// <summary>Marks a field to be watched in the developers' overlay, after a scan has found it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ReferenceDebugVariableAttribute(string name = "", string groupName = "", DebugVariableCheckMode updateMode = default)
    : Attribute
{
    public string name = name, groupName = groupName;
    public DebugVariableCheckMode updateMode = updateMode;
}

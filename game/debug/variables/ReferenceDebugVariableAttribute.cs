using static KZ.DebugTools.DebugVariables;

/// <summary>Gives a field a line in the developer's overlay, once the scan has found it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ReferenceDebugVariableAttribute(string name = "", string groupName = "", DebugVariableCheckMode updateMode = default)
    : Attribute
{
    public string name = name, groupName = groupName;
    public DebugVariableCheckMode updateMode = updateMode;
}

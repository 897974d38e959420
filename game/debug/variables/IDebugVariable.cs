namespace KZ.DebugTools;

/// <summary>A watched value with a line in the overlay.</summary>
public interface IDebugVariable
{
    string Name { get; set; }
    string Group { get; set; }
    Colour Color { get; set; }
    DebugVariables.DebugVariableCheckMode UpdateMode { get; set; }

    /// <summary>Whether the line must be removed.</summary>
    bool ShouldDelete();

    string GetValueString();
}

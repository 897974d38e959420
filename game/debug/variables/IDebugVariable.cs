namespace KZ.DebugTools;

/// <summary>A watched value, which has a line in the overlay.</summary>
public interface IDebugVariable
{
    string Name { get; set; }
    string Group { get; set; }
    Colour Color { get; set; }
    DebugVariables.DebugVariableCheckMode UpdateMode { get; set; }

    /// <summary>Its line is to be removed.</summary>
    bool ShouldDelete();

    string GetValueString();
}

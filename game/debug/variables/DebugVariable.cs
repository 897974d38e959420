namespace KZ.DebugTools;

/// <summary>A watched value that code sets.</summary>
public class DebugVariable<T> : IDebugVariable
{
    public T? value;
    public Action? OnChange;

    public DebugVariable() { }
    public DebugVariable(Action onChange) => OnChange = onChange;

    public string Name { get; set; } = "";
    public string Group { get; set; } = "";
    public Colour Color { get; set; }
    public DebugVariables.DebugVariableCheckMode UpdateMode { get; set; }

    public bool ShouldDelete() => false;
    public virtual string GetValueString() => value?.ToString() ?? "null";

    /// <summary>Sets the value and raises <see cref="OnChange"/>, unless it is equal to the current one.</summary>
    public virtual void ChangeValue(T? newValue)
    {
        if (EqualityComparer<T>.Default.Equals(value, newValue)) return;
        value = newValue;
        OnChange?.Invoke();
    }
}

namespace KZ.Environment.Breakable;

/// <summary>An object that can break, once.</summary>
public interface IBreakable
{
    event Action? OnBroken;

    bool IsBroken { get; }

    void Break();
}

namespace KZ.Environment.Breakable;

/// <summary>Something that breaks once.</summary>
public interface IBreakable
{
    event Action? OnBroken;

    bool IsBroken { get; }

    void Break();
}

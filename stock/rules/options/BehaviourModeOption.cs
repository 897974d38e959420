namespace KZ.Gamemodes;

/// <summary>A widget that stands for one option of a mode.</summary>
public abstract class BehaviourModeOption<T> : Component
{
    public abstract string GetOptionName();
    public abstract T GetOptionValue();
}

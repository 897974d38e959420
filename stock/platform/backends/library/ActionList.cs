namespace Lumbervane.Platform.Utils;

/// <summary>Actions from any thread, all of which every update runs.</summary>
public sealed class ActionList(string listName = "Other")
{
    internal event Action? _waitingActions;

    public void Update() => _waitingActions?.Invoke();

    public override string ToString() => listName;
}

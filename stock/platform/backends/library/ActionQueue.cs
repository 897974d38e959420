namespace Lumbervane.Platform.Utils;

/// <summary>Actions from any thread, each of which the next update runs once.</summary>
public sealed class ActionQueue(string queueName = "Other")
{
    internal event Action? _waitingActions;

    public void Update() => Interlocked.Exchange(ref _waitingActions, null)?.Invoke();

    public override string ToString() => queueName;
}

namespace KZ.UI.Lobby;

/// <summary>The countdown of a lobby's host. This machine hosts no lobby, so it never starts.</summary>
public sealed class LobbyCountdown : Component
{
    public bool CountdownActive => false;

    public void StartCountdown(float seconds, Action? completed) { }
    public void StopCountdown() { }
}

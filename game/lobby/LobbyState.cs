namespace KZ.Platform.Lobby;

/// <summary>What the lobby is at.</summary>
public sealed class LobbyState : Component
{
    /// <summary>The local player's place.</summary>
    public enum Game { Unknown = 0, Menu = 1, Local = 2, Online = 3, Wireless = 4 }

    public Game SelfState { get; set; } = Game.Local;
}

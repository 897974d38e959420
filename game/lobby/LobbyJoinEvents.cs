namespace KZ.Platform.Lobby;

/// <summary>The part that greets a platform lobby and its newcomers. No platform has lobbies: it asks for nothing.</summary>
public sealed class LobbyJoinEvents : LobbyPart;

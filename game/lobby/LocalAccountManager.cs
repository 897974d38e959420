namespace KZ.Platform.Lobby;

/// <summary>The part that ties players to platform accounts. No platform has any: it takes nobody out.</summary>
public sealed class LocalAccountManager : LobbyPart;

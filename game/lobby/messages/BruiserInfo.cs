namespace KZ.Platform.Lobby.Utils;

/// <summary>Reserved for a player's choices in a lobby's messages. It holds none.</summary>
public sealed class BruiserInfo;

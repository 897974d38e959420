namespace KZ.Platform.Lobby;

/// <summary>The part that tells a platform lobby of the local players' choices. It sends nothing.</summary>
public sealed class LocalBruiserMessageSender : LobbyPart;

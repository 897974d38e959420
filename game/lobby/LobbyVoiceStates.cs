namespace KZ.Platform.Lobby;

/// <summary>The part that knows who is talking. No platform has voice chat: it records nobody.</summary>
public sealed class LobbyVoiceStates : LobbyPart;

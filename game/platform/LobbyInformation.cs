using Lumbervane.Platform.Systems.Online;

namespace LV.CorePlatform;

public enum LOBBY_TYPE { PUBLIC, PRIVATE, FRIENDS_ONLY }

/// <summary>A platform's description of a lobby.</summary>
public record struct LobbyInformation(BaseUserInfo host, uint maxSlots, uint userCount, LOBBY_TYPE lobbyType, ILobbyID? lobbyId, string? joinCode);

using Lumbervane.Platform.Systems.Online;

namespace LV.CorePlatform;

public enum LOBBY_TYPE { PUBLIC, PRIVATE, FRIENDS_ONLY }

/// <summary>What a platform tells about one of its lobbies.</summary>
public record struct LobbyInformation(BaseUserInfo host, uint maxSlots, uint userCount, LOBBY_TYPE lobbyType, ILobbyID? lobbyId, string? joinCode);

using KZ.Networking.Messages;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using LV.CorePlatform;
using Skein.Messaging;
using Skein.Objects;
using Voriz;
using MessageCodes = KZ.Networking.Messaging.MessageCodes;

namespace KZ.Platform;

/// <summary>Helpers for the players' platforms: achievements, error texts and signing out.</summary>
public static class KZPlatformUtils
{
    /// <summary>The key of the text that explains a platform error to players.</summary>
    public static string ErrorCodeToKey(ErrorCode code) => code switch
    {
        ErrorCode.LOBBY_CONNECTION_FAILED => "FAILED_USER_ONLINE_GENERAL_CONNECTION",
        ErrorCode.LOBBY_CREATE_UNSUPPORTED_TYPE => "PLATFORM_ERROR_LOBBY_CREATE_UNSUPPORTED_TYPE",
        ErrorCode.LOBBY_CREATE_INVALID => "PLATFORM_ERROR_LOBBY_CREATE_INVALID",
        ErrorCode.LOBBY_CREATE_UNKNOWN => "PLATFORM_ERROR_LOBBY_CREATE_UNKNOWN",
        ErrorCode.LOBBY_JOIN_INVALID => "PLATFORM_ERROR_LOBBY_JOIN_INVALID",
        ErrorCode.LOBBY_JOIN_FULL => "LOBBY_ERROR_NO_ROOM",
        ErrorCode.LOBBY_JOIN_UNKNOWN => "PLATFORM_ERROR_LOBBY_JOIN_UNKNOWN",
        ErrorCode.LOBBY_LOCAL_CONNECTION_FAILED => "FAILED_USER_ONLINE_LOCAL_CONNECTION",
        _ => "PLATFORM_ERROR_UNKOWN",
    };

    /// <summary>Tells the players' platforms to unlock an achievement.</summary>
    /// <remarks>Computer players get none, and are removed from the caller's list.</remarks>
    public static void ServerSendAchievements(string achievement, List<NetBruiser> players)
    {
        players.RemoveAll(static player => player.playerType == NetPlayer.PlayerType.AI);
        var message = new NetAchievementMessage(achievement);
        foreach (var player in players)
            if (KZNetUtils.GetPlatformForBruiser(player) is { } platform) message.AddUser(platform.UserInfo);
        if (!message.WorthSending || !Wire.NetworkServer.active) return;
        // Sent to the players' machines only: without an online platform all machines have the same user, and any would take the award for
        // its own.
        foreach (var machine in players.Select(static player => player.ConnectionId).Distinct())
            NetMessenger.Send(Skein.Utils.NetUtils.GetConnection(machine), MessageCodes.NET_ACHIEVEMENT_UNLOCK, message);
    }

    public static void ServerSendAchievements(string achievement, NetBruiser player) => ServerSendAchievements(achievement, [player]);

    /// <summary>Bruisers without a player are ignored.</summary>
    public static void ServerSendAchievements(string achievement, Actor actor)
    {
        if (!actor.IsAI && KZNetUtils.GetBruiserForActor(actor) is { } player) ServerSendAchievements(achievement, player);
    }

    /// <summary>Tells the platform that no controller is playing online any more.</summary>
    public static void ClearOnlineState()
    {
        var platform = BasePlatformManager.Instance;
        if (platform == null) return;
        for (var controller = 0; controller < platform.MaxLocalPlayers; controller++) platform.SetOnlineState(controller, false);
    }

    public static void SignoutAll() => SignOut(except: -1);
    public static void SignoutNoneMain() => SignOut(except: BasePlatformManager.Instance.MainController);

    /// <summary>The share of the screen's width and height that is certainly visible.</summary>
    public static float GetScreenSafeRatio() => 1;

    static void SignOut(int except)
    {
        var platform = BasePlatformManager.Instance;
        for (var controller = 0; controller < platform.MaxLocalPlayers; controller++)
            if (controller != except) platform.UserLeave(controller);
    }
}

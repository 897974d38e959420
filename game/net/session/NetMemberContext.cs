using Skein.Objects;
using Wire;

namespace Skein.Contexts;

/// <summary>Who plays on this machine, before and during a session. It is not shared.</summary>
public static class NetMemberContext
{
    static readonly Dictionary<int, NetPlayer> _Players = [];
    static string? _LastConnectedServerPassword;

    /// <summary>The user has chosen to leave, or has been told that the connection has ended.</summary>
    public static bool UserAwareOfDisconnection { get; set; }

    /// <summary>The game was started from this device's own menus, for this device alone.</summary>
    public static bool LocalHostedGame { get; set; }

    public static int PlayerCount => _Players.Count;

    /// <summary>The password of the last server, in upper case; "OFFLINE" for none.</summary>
    public static string? LastConnectedServerPassword
    {
        get => _LastConnectedServerPassword;
        set => _LastConnectedServerPassword = value?.ToUpperInvariant() ?? "OFFLINE";
    }

    /// <summary>Adds a new player under a controller id.</summary>
    public static T? AddPlayer<T>(int id) where T : NetPlayer, new() => AddPlayer(id, new T());

    /// <summary>Adds a player under a controller id; a taken id keeps its player, who is given back.</summary>
    public static T? AddPlayer<T>(int id, T player) where T : NetPlayer
    {
        if (_Players.TryGetValue(id, out var present))
        {
            Log.Error($"[MemberContext] Player already exists with id {id}");
            return present as T;
        }
        player.ControllerId = id;
        _Players.Add(id, player);
        return player;
    }

    public static T? GetPlayer<T>(int id) where T : NetPlayer => _Players.GetValueOrDefault(id) as T;

    public static T?[] GetPlayers<T>() where T : NetPlayer => [.. _Players.Values.Select(static player => player as T)];

    public static bool RemovePlayer(int id)
    {
        if (_Players.Remove(id)) return true;
        Log.Info($"[MemberContext] Cannot remove player, id {id} doesn't exist");
        return false;
    }

    public static void Clear()
    {
        _Players.Clear();
        LocalHostedGame = false;
        if (NetworkServer.active) KZ.Data.ColorCacheHandler.ResetColours();
    }

    internal static void ResetStatics()
    {
        _Players.Clear();
        _LastConnectedServerPassword = null;
        UserAwareOfDisconnection = LocalHostedGame = false;
    }
}

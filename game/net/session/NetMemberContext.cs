using Skein.Objects;
using Wire;

namespace Skein.Contexts;

/// <summary>The players on this machine, before and during a session. This list is never sent.</summary>
public static class NetMemberContext
{
    static readonly Dictionary<int, NetPlayer> _Players = [];
    static string? _LastConnectedServerPassword;

    /// <summary>Whether the user knows that the connection has ended, or has ended it, and so needs no message.</summary>
    public static bool UserAwareOfDisconnection { get; set; }

    /// <summary>Whether this machine hosts a game for itself alone.</summary>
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

    /// <summary>Adds a player under a controller id. If the id is taken, its present player stays and is returned.</summary>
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

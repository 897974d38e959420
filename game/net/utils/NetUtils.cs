using KZ.Platform.Lobby;
using Skein.Components.Server;
using Skein.Messaging;
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Utils;

/// <summary>Looks up connections, members and players of the session, and tells what kind of session it is.</summary>
public static partial class NetUtils
{
    /// <summary>The session's model; null between two sessions.</summary>
    public static NetModel? Model => NetMessenger.Model;

    public static Wire.NetworkManager? NManager => Wire.NetworkManager.singleton;
    public static NetServerExit? Exit => Beside<NetServerExit>();
    public static NetServerSpawnManager? SpawnManager => Beside<NetServerSpawnManager>();

    /// <summary>Whether the game is played on this machine alone, and not in a room.</summary>
    public static bool IsLocalGame => NetworkServer.active && NetworkClient.active && !IsLocalServerGame;

    /// <summary>Whether this process hosts the game of a room.</summary>
    public static bool IsLocalServerGame => NetworkServer.active && InRoom;

    /// <summary>Whether the object is part of a scene, and not spawned later.</summary>
    public static bool IsSceneObject(NetworkIdentity identity) => identity.sceneId != 0;

    internal static bool InRoom => LobbyManager.Instance is { LobbyStates.SelfState: LobbyState.Game.Wireless };

    public static List<NetConnection> GetConnections() => All<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS);

    public static NetworkConnection? GetConnection(int connectionId) => GetNetConnection(connectionId)?.Value;
    public static NetworkConnection? GetConnection(NetMember member) => GetConnection(member.ConnectionId);

    /// <summary>The model's record of a connection.</summary>
    public static NetConnection? GetNetConnection(NetworkConnection? connection) =>
        connection is null ? null : GetNetConnection(connection.connectionId);

    /// <summary>The id of the connection that owns a component's object, or from which it came; -1 for none.</summary>
    public static int GetConnectionIDFromNetBehaviour(NetworkBehaviour component) =>
        (component.connectionToClient ?? component.connectionToServer)?.connectionId ?? -1;

    public static List<NetMember> GetMembers() => All<NetMember>(NetModelKeys.NET_MEMBERS);
    public static List<NetMember> GetParticipatingMembers() => GetMembers();

    public static NetMember? GetMember(NetConnection? connection) => GetMember(connection?.Value);
    public static NetMember? GetMember(NetworkConnection? connection) => connection is null ? null : GetMember(connection.connectionId);
    public static NetMember? GetMember(NetPlayer? player) => player is null ? null : GetMember(player.ConnectionId);

    /// <summary>The member of this client.</summary>
    public static NetMember? GetLocalNetMember() => GetMember(Model.Live()?.GetItem<NetConnection>(NetModelKeys.SERVER_CONNECTION));

    public static int GetCurrentPlayerCount() => Model.Live()?.GetCollectionSize(NetModelKeys.NET_PLAYERS) ?? -1;
    public static string? GetNetStringItem(string key) => Model.Live()?.GetItem<NetString>(key)?.Value;

    /// <summary>The model's own list of players, not a copy.</summary>
    public static List<T> GetPlayers<T>() where T : NetPlayer, new() => All<T>(NetModelKeys.NET_PLAYERS);

    public static List<T> GetPlayers<T>(int connectionId) where T : NetPlayer, new() =>
        GetCollection<T>(NetModelKeys.NET_PLAYERS, connectionId);
    public static List<T> GetPlayers<T>(NetMember? member) where T : NetPlayer, new() =>
        member is null ? [] : GetPlayers<T>(member.ConnectionId);

    public static T? GetPlayer<T>(NetworkInstanceId id) where T : NetPlayer, new() =>
        GetPlayers<T>().Find(player => player.IdentityId == id);

    public static T? GetPlayer<T>(int controllerId, int connectionId) where T : NetPlayer, new() =>
        GetPlayers<T>().Find(player => player.ControllerId == controllerId && player.ConnectionId == connectionId);

    /// <summary>All players but the computer's, member by member.</summary>
    public static List<T> GetHumanPlayers<T>() where T : NetPlayer, new() =>
        [.. GetMembers().SelectMany(GetPlayers<T>).Where(static player => player.playerType != NetPlayer.PlayerType.AI)];

    public static int GetHumanPlayerCount<T>() where T : NetPlayer, new() => GetHumanPlayers<T>().Count;

    /// <summary>The players of all members that are not spectating.</summary>
    /// <param name="includeGameOver">Includes players who are out of the round.</param>
    public static List<T> GetParticipatingPlayers<T>(bool includeGameOver) where T : NetPlayer, new() =>
    [
        .. GetMembers().Where(static member => !member.Spectating).SelectMany(GetPlayers<T>)
            .Where(player => includeGameOver || !player.GameOver),
    ];

    /// <summary>A new list of the records under a key that belong to one connection.</summary>
    public static List<T> GetCollection<T>(string key, int connectionId) where T : NetConnectionAssociation, new() =>
        All<T>(key).FindAll(entry => entry.ConnectionId == connectionId);

    /// <summary>Removes the records under a key that belong to one connection.</summary>
    public static void Remove<T>(string key, int connectionId) where T : NetConnectionAssociation, new()
    {
        var entries = All<T>(key);
        for (var i = entries.Count - 1; i >= 0; i--)
            if (entries[i].ConnectionId == connectionId) Model!.Remove(key, i, entries[i]);
    }

    /// <summary>Stores a figure in the record of its player.</summary>
    public static void AttachInstanceToPlayer<T>(NetworkBehaviour component) where T : NetPlayer, new()
    {
        if (GetPlayer<T>(component.playerControllerId, GetConnectionIDFromNetBehaviour(component)) is { } player)
            player.Instance = component.GameObject;
    }

    public static void SetAllMembersNotLoaded()
    {
        foreach (var member in GetMembers().ToArray())
        {
            member.Loaded = false;
            Model!.UpdateCollectionItem(NetModelKeys.NET_MEMBERS, member);
        }
    }

    /// <summary>Lets a spectating member play; false for an unknown member.</summary>
    public static bool InvolveSpectator(NetMember member)
    {
        member.Spectating = false;
        return Model!.UpdateCollectionItem(NetModelKeys.NET_MEMBERS, member);
    }

    /// <summary>Lets all spectating members play.</summary>
    public static bool InvolveSpectators()
    {
        var all = true;
        foreach (var member in GetMembers().FindAll(static member => member.Spectating)) all &= InvolveSpectator(member);
        return all;
    }

    /// <summary>Disconnects a client, after telling it the reason.</summary>
    public static void DisconnectPlayer(NetworkConnection connection, string reason) => Exit.Live()?.RequestExit(connection, reason);

    public static void DisconnectAllPlayers(string reason) => Disconnect(reason, static _ => true);

    /// <summary>Disconnects the clients that are not ready.</summary>
    public static void DisconnectAllUnreadyConnections(string reason) => Disconnect(reason, static connection => !connection.isReady);

    /// <summary>Does nothing, as the scene manager disconnects members that load too long.</summary>
    public static void DisconnectAllLoadingUsers(string reason) { }

    static void Disconnect(string reason, Predicate<NetworkConnection> which)
    {
        foreach (var entry in GetConnections().ToArray())
            if (entry.Value is { } connection && which(connection)) DisconnectPlayer(connection, reason);
    }

    // Without closures, as this runs for every message, and in every frame while a client waits to be admitted.
    static NetConnection? GetNetConnection(int connectionId)
    {
        foreach (var entry in GetConnections())
            if (entry.Value?.connectionId == connectionId) return entry;
        return null;
    }

    internal static NetMember? GetMember(int connectionId)
    {
        foreach (var member in GetMembers())
            if (member.ConnectionId == connectionId) return member;
        return null;
    }

    static List<T> All<T>(string key) where T : NetObject, new() => Model.Live()?.GetCollection<T>(key) ?? [];

    static T? Beside<T>() where T : Component => Model.Live()?.Get<T>();
}

/*
 * Brings figures into the game in two steps: a template is instantiated locally, then the network
 * server is asked to accept it for the player's connection. First spawns finish in FinishSpawn,
 * while RespawnPlayer replaces the figure that the connection has. Both end in Attach, which
 * records the figure on the player. The batch methods go from all members to one member to a list
 * of players, where the work is done. A failure is logged and reported as null or false, and the
 * remaining players still get their turn.
 */
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Utils;

/// <summary>Spawns, respawns and destroys the players' figures on the server.</summary>
public static partial class NetUtils
{
    /// <summary>Instantiates a figure at a place, without spawning it on the network.</summary>
    public static GameObject? InstantiateServerPlayer(NetPlayer player, Template template, Transform? spawn) =>
        spawn != null ? template.Instantiate(spawn.Position, spawn.Rotation) : null;

    /// <summary>Instantiates a figure at a spawn point that the stage has free for this player.</summary>
    public static GameObject? InstantiateServerPlayer<T>(
        T player, Template template, out SkeinSpawnPosition? position, SpawnParams? parameters) where T : NetPlayer
    {
        // Without a live manager the position stays null, and the next line then instantiates
        // nothing.
        position = SpawnManager.Live() is { } manager ? manager.RetrieveSpawnPointForPlayer(player, parameters) : null;
        return position != null ? template.Instantiate(position.Position, position.Rotation) : null;
    }

    public static GameObject? SpawnPlayer<T>(T player, Template template, Transform spawn) where T : NetPlayer, new() =>
        FinishSpawn(player, InstantiateServerPlayer(player, template, spawn));

    public static GameObject? SpawnPlayer<T>(T player, Template template, out SkeinSpawnPosition? position, SpawnParams? parameters)
        where T : NetPlayer, new() => FinishSpawn(player, InstantiateServerPlayer(player, template, out position, parameters));

    /// <summary>Respawns a player with a new figure in place of the old one.</summary>
    public static GameObject? RespawnPlayer<T>(T player, Template template, out SkeinSpawnPosition? position, SpawnParams? parameters)
        where T : NetPlayer, new()
    {
        // Made before anything is changed on the player, so a missing spawn point leaves Instance
        // and Alive as they were.
        var made = InstantiateServerPlayer(player, template, out position, parameters);
        if (made == null)
        {
            Log.Error("ERROR... Failed to InstantiateServerPlayer");
            return null;
        }
        if (NetworkServer.ReplacePlayerForConnection(GetConnection(player.ConnectionId), made, (short)player.ControllerId))
        {
            Attach(player, made);
            return made;
        }
        Log.Error("ERROR... Respawn failed to replace the player");
        // No connection took the new figure, so it would stay behind in the scene without an
        // owner.
        made.Destroy();
        return null;
    }

    /// <summary>Spawns a figure for each player that is still in the round; true when none failed.</summary>
    public static bool SpawnPlayers<T>(
        IReadOnlyList<T> players, Template template, out SkeinSpawnPosition?[] positions, SpawnParams? parameters, bool respawning = false)
        where T : NetPlayer, new()
    {
        // One slot per player, in the order of the list. If the second of three players is out of
        // the round, positions[1] stays null and the result can still be true.
        positions = new SkeinSpawnPosition?[players.Count];
        var all = true;
        for (var i = 0; i < players.Count; i++)
        {
            var player = players[i];
            if (player.GameOver) continue;
            var made = respawning
                ? RespawnPlayer(player, template, out positions[i], parameters)
                : SpawnPlayer(player, template, out positions[i], parameters);
            if (made != null)
            {
                // Comes after Attach has set Instance and Alive, so the item is updated with the
                // new values.
                Model!.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, player);
                continue;
            }
            Log.Error($"[NetUtils] Error spawning player {player} from prefab {template}");
            all = false;
        }
        return all;
    }

    /// <summary>
    /// Takes the member as given. Spectators are left out only by the overload that goes through
    /// all members.
    /// </summary>
    public static bool SpawnPlayers<T>(
        NetMember member, Template template, out SkeinSpawnPosition?[] positions, SpawnParams? parameters, bool respawning = false)
        where T : NetPlayer, new() => SpawnPlayers(GetPlayers<T>(member), template, out positions, parameters, respawning);

    /// <summary>Spawns the players of all members that are not spectating, and returns their positions.</summary>
    public static bool SpawnPlayers<T>(
        Template template, out SkeinSpawnPosition?[] positions, SpawnParams? parameters, bool respawning = false) where T : NetPlayer, new()
    {
        var taken = new List<SkeinSpawnPosition?>();
        var all = true;
        foreach (var member in GetMembers().FindAll(static member => !member.Spectating))
        {
            // The operator &= evaluates its right side even when all is already false, so one
            // member's failure doesn't keep later members from spawning.
            all &= SpawnPlayers<T>(member, template, out var own, parameters, respawning);
            // Appended member by member, so an index here is not an index into one member's
            // players: after a member with two players, the next member's first position is at
            // index 2.
            taken.AddRange(own);
        }
        positions = [.. taken];
        return all;
    }

    public static bool RespawnPlayers<T>(Template template, out SkeinSpawnPosition?[] positions, SpawnParams? parameters)
        where T : NetPlayer, new() => SpawnPlayers<T>(template, out positions, parameters, respawning: true);

    public static bool RespawnPlayers<T>(
        IReadOnlyList<T> players, Template template, out SkeinSpawnPosition?[] positions, SpawnParams? parameters)
        where T : NetPlayer, new() => SpawnPlayers(players, template, out positions, parameters, respawning: true);

    /// <summary>Destroys all players' figures.</summary>
    public static void DestroyPlayers<T>() where T : NetPlayer, new()
    {
        foreach (var player in GetPlayers<T>())
        {
            if (player.Instance == null) continue;
            NetworkServer.Destroy(player.Instance);
            // Cleared so that another call passes over this player instead of destroying the same
            // figure twice.
            player.Instance = null;
        }
    }

    /// <summary>Spawns a figure as its player's. A computer player's belongs to the server, and so to no connection.</summary>
    static GameObject? FinishSpawn(NetPlayer player, GameObject? made)
    {
        if (made == null)
        {
            Log.Error("ERROR... Failed to InstantiateServerPlayer");
            return null;
        }
        // For a computer player the first condition is false, so the server is not asked and the
        // figure goes straight to Attach. For others a refusal destroys the new figure and leaves
        // the player's present Instance in place.
        if (player.playerType != NetPlayer.PlayerType.AI
            && !NetworkServer.AddPlayerForConnection(GetConnection(player.ConnectionId), made, (short)player.ControllerId))
        {
            Log.Error("ERROR... We called spawn players twice, destroying second bruiser for player now");
            made.Destroy();
            return null;
        }
        Attach(player, made);
        return made;
    }

    /// <summary>
    /// Called only once the server has accepted the figure or, for a computer player, needn't be
    /// asked. A refused figure therefore never marks its player as alive.
    /// </summary>
    static void Attach(NetPlayer player, GameObject made)
    {
        player.Instance = made;
        player.Alive = true;
    }
}

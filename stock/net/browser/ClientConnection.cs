using Voriz;
using Wire;

namespace Skein.Types;

/// <summary>A player of a <see cref="ClientConnection"/>, at first white and in a crew of its own.</summary>
public sealed class ClientPlayer(int playerID, short controllerID)
{
    public Template? ActorTemplate;
    public int PlayerID = playerID, CrewID = playerID;
    public short ControllerID = controllerID;
    public Actor? LivingBruiserRef;
    public Colour PrimaryColor = Colour.White, CostumeColor = Colour.White;
}

/// <summary>A client's connection, with the players on its machine.</summary>
public sealed class ClientConnection
{
    public NetworkConnection? Connection;
    public readonly List<ClientPlayer> PlayersOnThisConnection = [];
    public Routine? ReadyTimeout;
    public bool loadedScene, IsReady;

    /// <param name="controllerID">The controller id; -1 for the next free one.</param>
    public void AddClientPlayerInfo(int playerID, short controllerID = -1) =>
        PlayersOnThisConnection.Add(new ClientPlayer(playerID, controllerID == -1 ? (short)PlayersOnThisConnection.Count : controllerID));

    /// <summary>Removes a player, and returns whether none is left.</summary>
    public bool RemoveClientPlayer(int playerID) => RemoveFirst(player => player.PlayerID == playerID);

    /// <inheritdoc cref="RemoveClientPlayer(int)"/>
    public bool RemoveClientPlayer(short controllerID) => RemoveFirst(player => player.ControllerID == controllerID);

    bool RemoveFirst(Predicate<ClientPlayer> matches)
    {
        if (PlayersOnThisConnection.Find(matches) is { } player) PlayersOnThisConnection.Remove(player);
        return PlayersOnThisConnection.Count == 0;
    }
}

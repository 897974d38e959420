/*
 * Answers two client messages, one for things and one for computer bruisers, by creating objects
 * on the server and spawning them over the network. Both handlers check AuthenticateRequest and
 * then offer the request to SpawnDesdeLista, which takes it over whenever the stage has a
 * non-empty list. Only otherwise do they turn to the global SpawnableObjects. Publish does the
 * network spawn, and PublishBot wraps it for computer bruisers. Those from the stage's list are
 * then dressed by VestirBot, a coroutine.
 */
using Costumes;
using KZ.Core;
using KZ.Data.Loading;
using KZ.Networking.Messages;
using KZ.Networking.Utils;
using Skein.Components;
using Skein.Contexts;
using Skein.Messaging;
using Voriz;
using Wire;
using static KZ.Networking.Messaging.MessageCodes;

namespace KZ.Networking.Components.Server;

/// <summary>Drops toys and computer bruisers onto the stage when a player requests one. Only a game at one machine allows that.</summary>
public sealed class KZServerItemSpawner : NetComponent
{
    /// <summary>The computer bruiser's index among the global object's spawnable things.</summary>
    public const int ActorId = 8;

    const int CostumeDraws = 8;

    /// <summary>The things that can be dropped on this stage; null when it has no list.</summary>
    public static SpawnInfo[]? Invocables => Global.HasInstance ? Global.Instance.SceneLoader.Live()?.SpawnList.Live()?.Spawnables : null;

    protected override void OnAttached()
    {
        base.OnAttached();
        NetMessenger.RegisterFromClientHandler<NetSpawnObjectMessage>(NET_SPAWN_OBJECT, ReceiveSpawnRequest);
        NetMessenger.RegisterFromClientHandler<NetSpawnObjectMessage>(NET_SPAWN_ACTOR, ReceiveSpawnActorRequest);
    }

    static bool AuthenticateRequest(NetworkConnection connection) => NetMemberContext.LocalHostedGame;

    void ReceiveSpawnRequest(NetSpawnObjectMessage request, NetworkConnection connection)
    {
        if (!AuthenticateRequest(connection) || SpawnDesdeLista(request)) return;
        if (request.objectID == -1) Log.Warning("Invalid object ID received, ignoring spawn request.");
        else if (Global.Instance.SpawnableObjects.ElementAtOrDefault(request.objectID).Live() is not { } template) RefuseId(request);
        // For the global list, the flag means the opposite.
        else Publish(template.Instantiate(request.worldPos, request.randomiseRotation ? null : Dice.Shared.Rotation()));
    }

    void ReceiveSpawnActorRequest(NetSpawnObjectMessage request, NetworkConnection connection)
    {
        // With a stage list, the entry's Type decides what is made, so both messages have the same
        // effect there.
        if (!AuthenticateRequest(connection) || SpawnDesdeLista(request)) return;
        if (request.objectID != ActorId)
            Log.Warning("Invalid actor object ID received, ignoring spawn request");
        else if (Global.Instance.SpawnableObjects.ElementAtOrDefault(ActorId).Live() is not { } template)
            Log.Warning("AI actor prefab not selected, ignoring spawn request");
        else
            PublishBot(template.Instantiate(request.worldPos));
    }

    /// <summary>Spawns a thing from the stage's own list; false when there is none.</summary>
    bool SpawnDesdeLista(NetSpawnObjectMessage request)
    {
        if (Invocables is not { Length: > 0 } list) return false;
        var entry = list.ElementAtOrDefault(request.objectID);
        if (entry.Item == null)
        {
            // A refused id still returns true: the request is dealt with, and the caller must not
            // look the same number up in the global list, where it stands for another thing.
            RefuseId(request);
            return true;
        }
        // Either the entry or the request can ask for a random turn, which is about the y axis
        // only.
        Quaternion? heading = entry.RandomRotate || request.randomiseRotation ? Maths.FromEuler(0, Dice.Shared.Range(0f, 360f), 0) : null;
        var thing = entry.Item.Instantiate(request.worldPos, heading);
        if (entry.Type == SpawnType.Object) Publish(thing);
        else if (PublishBot(thing).Live() is { } bot) Run(VestirBot(bot));
        return true;
    }

    static void RefuseId(NetSpawnObjectMessage request) => Log.Warning($"Spawn request with invalid ID ({request.objectID})!");

    static void Publish(GameObject? thing)
    {
        // A thing without a NetworkIdentity cannot be spawned over the network, so it stays a
        // local object of the server.
        if (thing != null && thing.Get<NetworkIdentity>() != null) NetworkServer.Spawn(thing);
    }

    static Actor? PublishBot(GameObject? thing)
    {
        var bot = thing.Live()?.Get<Actor>();
        // Control and player id are set before Publish, so that whatever the spawn runs already
        // sees them; crewID follows only after it.
        if (bot != null) (bot.ControlledBy, bot.playerID) = (Actor.ControlledTypes.AI, -1);
        Publish(thing);
        if (bot != null) bot.crewID = -1;
        return bot;
    }

    static IEnumerator<Wait> VestirBot(Actor bot)
    {
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        // The bot may have been destroyed during the two frames. Without a pool or a wardrobe it
        // keeps both its costume and its colours.
        if (bot == null || CostumePool.I.Live() is not { } pool || bot.CostumeCompRef.Live() is not { } wardrobe) yield break;

        var costume = pool.GetRandomCostume();
        // The draw above was the first, so counting from 2 to 8 allows eight in all. The last draw
        // is used even if its item list is empty.
        for (var draw = 2; draw <= CostumeDraws && costume is not { CostumeSaveItemList.Count: > 0 }; draw++) costume = pool.GetRandomCostume();
        if (costume is not null) wardrobe.SetCostumeSeq(costume, new RigCombine(), null);

        // A rival in a player's colour would be taken for that player.
        var players = KZNetUtils.GetAllBruisers();
        var free = pool.PlayerColorDatabase.Live()?.GetColorObjects()
            .Where(pair => pair.HasColors && !players.Exists(player => player.PrimaryColor == pair.GetColor(0))).ToList();
        // When players hold every usable pair, or there is no colour database, the bot keeps the
        // colours it has.
        if (free is not { Count: > 0 }) yield break;
        var colours = Dice.Shared.Pick(free);
        (bot.primaryColor, bot.CostumeColor) = (colours.GetColor(0), colours.GetColor(1));
    }
}

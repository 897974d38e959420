using KZ.NetworkedInput;
using KZ.Networking.Objects;
using Skein.Utils;
using Voriz;
using Wire;

namespace KZ.Networking.Utils;

// The bruisers' figures on the stage: spawning them, locking their input, removing them.
partial class KZNetUtils
{
    /// <summary>The key of the bruisers' template.</summary>
    public const string PLAYER_PREFAB = "Player";

    static IEnumerable<InputState> Inputs =>
        Actor.CachedActors.Select(static actor => actor.inputHandler!).Where(static input => input != null);

    public static Template? LoadPlayerPrefab() => Skein.NetworkManager.LoadResource?.Invoke(PLAYER_PREFAB) as Template;

    /// <summary>Spawns the bruisers of all members but spectators; false when one has failed.</summary>
    public static bool SpawnPlayers(out SkeinSpawnPosition?[] spawnPoints, SpawnParams? parameters)
    {
        spawnPoints = [];
        return HasPlayerPrefab(out var template) && NetUtils.SpawnPlayers<NetBruiser>(template, out spawnPoints, parameters);
    }

    /// <summary>Spawns a bruiser at a free spawn point; null when it has failed.</summary>
    public static GameObject? SpawnPlayer(NetBruiser bruiser, out SkeinSpawnPosition? spawnPoint, SpawnParams? parameters)
    {
        spawnPoint = null;
        return HasPlayerPrefab(out var template) ? NetUtils.SpawnPlayer(bruiser, template, out spawnPoint, parameters) : null;
    }

    public static GameObject? SpawnPlayer(NetBruiser bruiser, Transform place) =>
        HasPlayerPrefab(out var template) ? NetUtils.SpawnPlayer(bruiser, template, place) : null;

    /// <summary>Makes spectators take part, and gives everybody a new figure.</summary>
    public static bool RespawnPlayers(out SkeinSpawnPosition?[] spawnPoints, SpawnParams? parameters)
    {
        spawnPoints = [];
        NetUtils.InvolveSpectators();
        return HasPlayerPrefab(out var template) && NetUtils.RespawnPlayers(GetRelevantBruisers(), template, out spawnPoints, parameters);
    }

    public static GameObject? RespawnPlayer(NetBruiser bruiser, out SkeinSpawnPosition? spawnPoint, SpawnParams? parameters)
    {
        spawnPoint = null;
        return HasPlayerPrefab(out var template) ? NetUtils.RespawnPlayer(bruiser, template, out spawnPoint, parameters) : null;
    }

    /// <summary>Stores a figure in the record with its controller and connection.</summary>
    public static void AttachInstanceToPlayer(NetworkBehaviour component) => NetUtils.AttachInstanceToPlayer<NetBruiser>(component);

    /// <summary>Removes all bruisers from the stage; at one machine only those with a record.</summary>
    public static void DestroyBruisers()
    {
        DestroyOfflineBruisers();
        if (NetUtils.IsLocalGame) return;
        foreach (var actor in Actor.CachedActors.ToArray()) actor.GameObject.Destroy();
    }

    /// <summary>Removes the figure of every record.</summary>
    // Only the records in the model know their figures. Those of the member context never get one.
    public static void DestroyOfflineBruisers() => NetUtils.DestroyPlayers<NetBruiser>();

    public static void FloodActorDigitalInput(string name, bool value)
    {
        foreach (var input in Inputs) input.SetDigitalInput(name, value);
    }

    public static void FloodActorAnalogueInput(string name, float value)
    {
        foreach (var input in Inputs) input.SetAnalogueInput(name, value);
    }

    public static void LockActorInputs()
    {
        foreach (var input in Inputs) input.LockInput();
    }

    public static void FlushActorInputs()
    {
        foreach (var input in Inputs) input.FlushCurrentInputs();
    }

    public static void UnlockActorInputs()
    {
        foreach (var input in Inputs) input.UnlockInput();
    }

    static bool HasPlayerPrefab(out Template template)
    {
        template = LoadPlayerPrefab()!;
        if (template == null) LogLV.LogFormatE("Nobody can be spawned: there is no template \"{0}\".", PLAYER_PREFAB);
        return template != null;
    }
}

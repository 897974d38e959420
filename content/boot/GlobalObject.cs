using KZ.Core;
using KZ.Core.Bootstrappers;
using KZ.Data.Loading;
using KZ.EngineServices.Matchmaking;

namespace KZ.Content;

/// <summary>
/// The template of the global object, which lives from the start of the game to its end. Each subsystem adds children to it.
/// </summary>
public static class GlobalObject
{
    public const string Key = "Global";

    /// <summary>The label of assets that the start loads for everybody: <c>Global.Instance.Resources</c> has them by key.</summary>
    public const string Shared = "Shared";

    const string PartsFolder = "Global/";

    /// <summary>Adds a child to the global object, in the order of registration.</summary>
    /// <param name="fill">Runs inside the template's recipe. The <see cref="Global"/> component is on the child's parent.</param>
    public static void AddChild(string name, Action<GameObject> fill) => BuiltIn.Register(PartsFolder + name, () => new Part(fill) { Name = name });

    internal static void Register()
    {
        Assets.Register(Key, Build);
        Assets.Register(Shared, static () => AddressableDataCache.OfLabel(Shared));
    }

    static GameObject Build()
    {
        var root = new GameObject(Key);
        var global = root.Add<Global>();
        global.NetworkObjectPrefab = new Template("Networking", Networking);
        global.SpawnableObjects = [.. Toys.Spawnables.Select(static entry => entry.Item!)];
        root.Add<ResourceLoader>()._resource = new ResourceCache(Shared);
        root.Add<PlatformBootstrapper>();
        root.Add<DeviceBootstrapper>();
        root.Add<MatchmakingClientComponent>();
        foreach (var part in BuiltIn.All<Part>(PartsFolder)) part.Fill(new GameObject(part.Name, root.Transform));
        return root;
    }

    static GameObject Networking()
    {
        var networking = new GameObject("Networking");
        networking.Add<Skein.NetworkManager>();
        networking.Add<NetworkBootstrapper>();
        return networking;
    }

    sealed class Part(Action<GameObject> fill) : Asset
    {
        public Action<GameObject> Fill => fill;
    }
}

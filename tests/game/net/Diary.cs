/*
 * Subscribes on construction to events of the network managers, the bootstrapper and the net
 * model, and appends a line for each in the order in which they are raised. A test creates it
 * before the action it wants to follow, then calls Take and compares the lines with the expected
 * sequence. As Take empties the list, the next call tells only what came after.
 */
using KZ.Core;
using Skein;
using Skein.Bootstrap;
using Skein.Model;
using Skein.Objects;

namespace Tests.game.net;

/// <summary>Records the lifecycle events of a session.</summary>
sealed class Diary
{
    readonly List<string> lines = [];

    public Diary()
    {
        NetworkManager.OnServerPreLoad += () => lines.Add("OnServerPreLoad");
        NetworkManager.OnServerStarted += () => lines.Add("OnServerStarted");
        NetworkManager.OnHostStarted += () => lines.Add("OnHostStarted");
        NetworkManager.OnClientPreLoad += () => lines.Add("OnClientPreLoad");
        NetworkManager.OnLocalClientStarted += () => lines.Add("OnLocalClientStarted");
        NetworkManager.OnClientConnected += () => lines.Add("OnClientConnected");
        NetworkManager.OnReadyUpdate += () => lines.Add("OnReadyUpdate");
        NetworkManager.OnPreServerStopped += () => lines.Add("OnPreServerStopped");
        NetworkManager.OnServerStopped += () => lines.Add("OnServerStopped");
        NetworkManager.OnClientStopped += () => lines.Add("OnClientStopped");
        NetworkManager.OnNetCleanup += () => lines.Add("OnNetCleanup");
        NetworkManager.OnConnectFailed += () => lines.Add("OnConnectFailed");
        // The scene is looked up when the event is raised, so the line names the one active at
        // that moment.
        Wire.NetworkManager.OnNetworkSceneLoaded += () => lines.Add($"OnNetworkSceneLoaded {Scenes.Active.Name}");
        SkeinBootstrapper.OnNetModelResetBegan += () => lines.Add("OnNetModelResetBegan");
        SkeinBootstrapper.OnNetModelResetComplete += () => lines.Add("OnNetModelResetComplete");
        // Both subscriptions below go to the model that Global.Instance holds now, so it has to
        // exist before a Diary is made.
        var model = Global.Instance.Model!;
        model.Subscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, entry => lines.Add($"connection {entry.Value!.connectionId}"),
            null, null);
        model.Subscribe<NetConnection>(NetModelKeys.SERVER_CONNECTION, _ => lines.Add("server connection set"));
    }

    /// <summary>Takes the entries since the last call.</summary>
    public string[] Take()
    {
        string[] taken = [.. lines];
        lines.Clear();
        return taken;
    }
}

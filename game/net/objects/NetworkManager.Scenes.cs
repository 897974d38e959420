namespace Wire;

// Networked scene changes: the server loads a scene, and all clients follow.
partial class NetworkManager
{
    /// <summary>
    /// The cost of an order to change scene, in a remote server's <see cref="MessageBudget"/>. No game sends more than two a second.
    /// </summary>
    const int SceneChangeCost = 20_000;

    static SceneLoad? plainLoad;

    /// <summary>The client's connection while its <see cref="OnClientConnect"/> waits for the online scene.</summary>
    static NetworkConnection? waitingForScene;

    /// <summary>The session's current scene.</summary>
    public static string networkSceneName { get; private set; } = "";

    /// <summary>The game's own way to load scenes; with null the engine loads them directly.</summary>
    public static ILoadingSystem? LoadSystem { get; set; }

    /// <summary>Raised when a scene change is complete and the new scene active.</summary>
    public static event Action? OnNetworkSceneLoaded;

    /// <summary>The scene that servers and clients load when they start; empty to stay.</summary>
    public string onlineScene { get; set; } = "";

    /// <summary>The scene that is loaded when the session ends; empty to stay.</summary>
    public string offlineScene { get; set; } = "";

    /// <summary>Whether the client loaded the online scene before its <see cref="OnClientConnect"/>.</summary>
    public bool clientLoadedScene { get; private set; }

    bool NeedsOnlineScene => onlineScene.Length > 0 && onlineScene != Scenes.Active.Name;

    static bool ChangingScene => NetworkServer.ChangingScene || ClientScene.ChangingScene;

    /// <summary>Loads a scene on the server and on all clients. An unknown scene is logged and changes nothing.</summary>
    public virtual void ServerChangeScene(string newSceneName)
    {
        if (!IsKnown(newSceneName, nameof(ServerChangeScene))) return;
        NetworkServer.SetAllClientsNotReady();
        NetworkServer.ChangingScene = NetworkServer.active;
        networkSceneName = newSceneName;
        Load(newSceneName);
        SendSceneChange(new StringMessage(newSceneName));
        ClearStartPositions();
    }

    /// <summary>Called when the server has loaded a scene. With a loading system the scene is not active yet.</summary>
    public virtual void OnServerSceneChanged(string sceneName) { }

    /// <summary>Called when the client has loaded a scene. With a loading system the scene is not active yet.</summary>
    public virtual void OnClientSceneChanged(NetworkConnection conn) => BecomeReady(conn);

    /// <summary>Called when the session's scene can't be loaded on this machine. Its session ends then.</summary>
    public virtual void OnSceneLoadFailed(string sceneName) => StopHost();

    /// <summary>Orders the clients to load a scene.</summary>
    protected virtual void SendSceneChange(StringMessage scene) => NetworkServer.SendToAll(MsgType.Scene, scene);

    void ClientConnected(NetworkConnection conn)
    {
        if (!NeedsOnlineScene)
        {
            OnClientConnect(conn);
            return;
        }
        waitingForScene = conn;
        if (!NetworkServer.active) ClientChangeScene(onlineScene, forceReload: false);
    }

    void ClientChangeScene(string sceneName, bool forceReload)
    {
        if (!IsKnown(sceneName, nameof(ClientChangeScene)))
        {
            if (sceneName.Length > 0) OnSceneLoadFailed(sceneName);
        }
        else if (sceneName == networkSceneName && !forceReload)
        {
            FinishLoadScene();
        }
        else
        {
            ClientScene.ChangingScene = true;
            networkSceneName = sceneName;
            Load(sceneName);
        }
    }

    static bool IsKnown(string sceneName, string operation)
    {
        if (sceneName.Length == 0) WireLog.Error($"{operation} empty scene name");
        else if (!(LoadSystem?.Knows(sceneName) ?? Scenes.Known(sceneName))) Log.Error($"[SCENELOAD] There is no scene \"{sceneName}\".");
        else return true;
        return false;
    }

    static void Load(string sceneName)
    {
        plainLoad?.Cancel();
        if (LoadSystem is { } system) system.LoadScene(sceneName, LoadMode.Single);
        else plainLoad = Scenes.Load(sceneName);
    }

    /// <summary>Leaves the session's scene. One that is still loading must not replace the next session's.</summary>
    static void CancelSceneChange()
    {
        if (networkSceneName.Length > 0 && LoadSystem is { IsLoading: true } system) system.CompleteLoad();
        networkSceneName = "";
        waitingForScene = null;
        plainLoad?.Cancel();
        plainLoad = null;
    }

    void UpdateScene()
    {
        if (LoadSystem is { IsLoading: true } system)
        {
            if (system.HasFailed)
            {
                system.CompleteLoad();
                FailLoadScene();
            }
            else if (system.IsWaitingActivation)
            {
                FinishLoadScene();
                system.ActivateScene();
            }
            else if (system.IsActivated)
            {
                system.CompleteLoad();
                TakeOverScene();
            }
        }
        else if (plainLoad is { Done: true } load)
        {
            plainLoad = null;
            if (load.Failed)
            {
                FailLoadScene();
                return;
            }
            NetworkServer.SpawnObjects();
            FinishLoadScene();
            TakeOverScene();
        }
    }

    void FinishLoadScene()
    {
        if (waitingForScene is { } waiting)
        {
            waitingForScene = null;
            clientLoadedScene = true;
            OnClientConnect(waiting);
        }
        if (client?.connection is { Closed: false } connection) OnClientSceneChanged(connection);
        if (NetworkServer.active) OnServerSceneChanged(networkSceneName);
    }

    void FailLoadScene()
    {
        if (!ChangingScene) return;
        NetworkServer.ChangingScene = ClientScene.ChangingScene = false;
        OnSceneLoadFailed(networkSceneName);
    }

    static void TakeOverScene()
    {
        if (ClientScene.ChangingScene) ClientScene.KZPrepararObjetosEscena();
        NetworkServer.ChangingScene = ClientScene.ChangingScene = false;
        // Last, because a subscriber may order the next change. With a loading system, a subscriber also spawns the objects.
        SafeCall.Raise(OnNetworkSceneLoaded);
    }
}

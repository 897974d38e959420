namespace Wire;

// Scene changes for everybody.
partial class NetworkManager
{
    /// <summary>What the order to change scene takes from a server's budget: more than two a second are no game.</summary>
    const int SceneChangeCost = 20_000;

    static SceneLoad? plainLoad;

    /// <summary>A client's connection whose <see cref="OnClientConnect"/> waits for the online scene.</summary>
    static NetworkConnection? waitingForScene;

    /// <summary>The scene that the session is in.</summary>
    public static string networkSceneName { get; private set; } = "";

    /// <summary>How the game loads scenes; with null the engine loads them directly.</summary>
    public static ILoadingSystem? LoadSystem { get; set; }

    /// <summary>A scene change has ended: the new scene is active.</summary>
    public static event Action? OnNetworkSceneLoaded;

    /// <summary>The scene that servers and clients load when they start; empty to stay.</summary>
    public string onlineScene { get; set; } = "";

    /// <summary>The scene that is loaded when the session ends; empty to stay.</summary>
    public string offlineScene { get; set; } = "";

    /// <summary>The client has loaded the online scene before its <see cref="OnClientConnect"/>.</summary>
    public bool clientLoadedScene { get; private set; }

    bool NeedsOnlineScene => onlineScene.Length > 0 && onlineScene != Scenes.Active.Name;

    static bool ChangingScene => NetworkServer.ChangingScene || ClientScene.ChangingScene;

    /// <summary>Loads a scene on the server and on all clients. With an unknown one everybody stays where they are.</summary>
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

    /// <summary>The server has loaded a scene. With a loading system it is not active yet.</summary>
    public virtual void OnServerSceneChanged(string sceneName) { }

    /// <summary>The client has loaded a scene. With a loading system it is not active yet.</summary>
    public virtual void OnClientSceneChanged(NetworkConnection conn) => BecomeReady(conn);

    /// <summary>The session's scene could not be loaded here. Nobody can play without it, so the session ends.</summary>
    public virtual void OnSceneLoadFailed(string sceneName) => StopHost();

    /// <summary>Orders the clients to follow into a scene.</summary>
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

    /// <summary>The session has no scene any more. One that is still loading must not take the place of the next.</summary>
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
        // Last, because a subscriber may order the next change. With a loading system, one of them spawns the objects.
        SafeCall.Raise(OnNetworkSceneLoaded);
    }
}

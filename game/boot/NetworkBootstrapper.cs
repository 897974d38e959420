using Bootstrap;
using KZ.Game;
using KZ.Networking;
using KZ.Networking.Components.Client;
using KZ.Networking.Components.Server;
using KZ.Networking.Model.Registration;
using KZ.Online;
using KZ.Setup;
using Skein.Bootstrap;
using Skein.Config;
using Wire;

namespace KZ.Core.Bootstrappers;

/// <summary>
/// Adds the game's components to the networking object as clients and servers start, lets a host join itself, and starts a dedicated
/// server.
/// </summary>
public sealed class NetworkBootstrapper : Bootstrapper
{
    const int MostPlayers = 8;
    const float LocalClientDelay = 1;

    /// <summary>Whether this process is a server without a picture, sound or client.</summary>
    public static bool IsDedicatedServer;

    /// <summary>Whether a hosting service has started this server and decides who may join.</summary>
    public static bool IsOfficialServer;

    /// <summary>Starts a server as soon as the game has started.</summary>
    public bool AutoRunServer;

    public bool OfficialServer;

    Routine? joining;
    bool _autoLaunched;

    protected override void Bootstrap()
    {
        // Set first, because the framework's bootstrapper reads it.
        IsOfficialServer = OfficialServer;
        if (IsOfficialServer)
        {
            Application.FrameCap = DedicatedServer.FrameRate;
            LogLV.Log($"Set targetFrameRate to {DedicatedServer.FrameRate} for server", LogLV.LogType.LogInfo, alwaysLog: true);
        }
        Bootstrap<SkeinBootstrapper>();
        ModelSet(reverse: false);

        Skein.NetworkManager.OnClientStarted += () => ClientSet(reverse: false);
        Skein.NetworkManager.OnClientStopped += () => ClientSet(reverse: true);
        Skein.NetworkManager.OnServerStarted += () => ServerSet(reverse: false);
        Skein.NetworkManager.OnPreServerStopped += () => ServerSet(reverse: true);
        Skein.NetworkManager.OnHostStarted += OnHostStarted;
        Skein.NetworkManager.OnLocalClientStarted += () => LocalClientSet(reverse: false);
        SkeinBootstrapper.OnNetModelResetBegan += () => ModelSet(reverse: true);
        SkeinBootstrapper.OnNetModelResetComplete += () => ModelSet(reverse: false);
    }

    // Waits for the end of the start, because no stage can load before the stage list has.
    protected override void OnFrame()
    {
        if (!(AutoRunServer || IsDedicatedServer) || _autoLaunched || NetworkServer.active) return;
        if (!Global.StartupSequenceComplete || GlobalSceneLoader.Instance != null) return;
        _autoLaunched = true;
        Get<Skein.NetworkManager>()!.LaunchServer(NetConfigLoader.LoadServerConfig());
        if (IsDedicatedServer && !NetworkServer.active) Engine.Quit(DedicatedServer.Failure);
    }

    void ModelSet(bool reverse)
    {
        Bootstrap<KZRegistrar>(reverse);
        Bootstrap<NetUtilLoader>(reverse);
    }

    // All of these components hold the session's model, so none may be left for the next session.
    void ServerSet(bool reverse)
    {
        var members = Bootstrap<KZServerMemberManager>(reverse);
        Bootstrap<KZServerSpawnManager>(reverse);
        Bootstrap<KZServerPlatformManager>(reverse);
        if (members != null) members.MaxAllowedPlayers = MostPlayers;
        // Added before the game manager, which must see each new bruiser with its final colour and crew.
        if (reverse || IsDedicatedServer || KZConexionDirecta.AnfitrionEnRed) Bootstrap<KZServerColourMaster>(reverse);
        if (IsDedicatedServer) Bootstrap<DedicatedServer>(reverse);
        Bootstrap<GameManagerNew>(reverse);
        Bootstrap<KZServerItemSpawner>(reverse);
        Bootstrap<KZServerLoadScreenInformer>(reverse);
    }

    void ClientSet(bool reverse)
    {
        LocalClientSet(reverse);
        Bootstrap<KZClientVoipUIHandler>(reverse);
        Bootstrap<KZClientPlatformUpdater>(reverse);
        Bootstrap<KZClientPasswordPrompt>(reverse);
    }

    void LocalClientSet(bool reverse)
    {
        Bootstrap<KZClientMemberManager>(reverse);
        Bootstrap<KZClientPlatformManager>(reverse);
        Bootstrap<KZClientSceneManager>(reverse);
        Bootstrap<KZClientScoreboardHandler>(reverse);
        Bootstrap<KZClientGameRoundEventHandler>(reverse);
        Bootstrap<KZClientTextMessage>(reverse);
        Bootstrap<KZClientAudioTrigger>(reverse);
        Bootstrap<KZClientPostroundScoreHandler>(reverse);
        Bootstrap<KZClientItemSpawnInterface>(reverse);
        Bootstrap<KZClientLoadScreen>(reverse);
        Bootstrap<KZClientGamemodeInfoListener>(reverse);
    }

    void OnHostStarted()
    {
        Stop(joining);
        joining = Run(JoinOwnServer());
    }

    // The network manager is looked up after the delay, since a reset may have replaced it.
    static IEnumerator<Wait> JoinOwnServer()
    {
        yield return LocalClientDelay;
        Global.Instance.WireManager.Live()?.LaunchLocalClient();
    }

    internal static void ResetStatics() => IsDedicatedServer = IsOfficialServer = false;
}

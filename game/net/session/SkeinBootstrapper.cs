using Bootstrap;
using KZ.Core.Bootstrappers;
using KZ.Networking;
using KZ.Networking.Components.Server;
using Skein.Components.Client;
using Skein.Components.Server;
using Skein.Config;
using Skein.Messaging;
using Skein.Model;
using Skein.Model.Registration;
using Skein.Utils;

namespace Skein.Bootstrap;

/// <summary>
/// Adds the framework's components to the networking object: the model at once, those of a session while a server or client runs. After
/// each session all are replaced, so that the next one begins empty.
/// </summary>
public sealed class SkeinBootstrapper : Bootstrapper
{
    Action<NetworkManager>? afterReset;
    bool resetting;

    /// <summary>Raised before the components of the last session are removed.</summary>
    public static event Action? OnNetModelResetBegan;

    /// <summary>Raised when the new model and the other components are in place.</summary>
    public static event Action? OnNetModelResetComplete;

    public static void FlushEvents() => OnNetModelResetBegan = OnNetModelResetComplete = null;

    /// <summary>Postpones a launch until a running reset ends; false when none runs. Only the last launch counts.</summary>
    internal bool LaunchAfterReset(Action<NetworkManager> launch)
    {
        if (resetting) afterReset = launch;
        return resetting;
    }

    protected override void Bootstrap()
    {
        Bootstrap<NetModel>();
        Bootstrap<SkeinRegistrar>();
        Bootstrap<NetConnectionCleanup>();
        if (NetworkBootstrapper.IsOfficialServer) Bootstrap<KZFleetServerCommunicator>()!.OnKZSessionDataReceived += OnKZSessionDataReceived;

        NetworkManager.OnClientPreLoad += OnClientPreLoad;
        NetworkManager.OnClientStarted += OnClientStarted;
        NetworkManager.OnClientStopped += OnClientStopped;
        NetworkManager.OnServerPreLoad += OnServerPreLoad;
        NetworkManager.OnServerStarted += OnServerStarted;
        NetworkManager.OnServerStopped += OnServerStopped;
        NetworkManager.OnLocalClientStarted += OnLocalPlayerStarted;
        NetworkManager.OnLocalClientStopped += OnLocalPlayerStopped;
        NetworkManager.OnNetCleanup += OnNetCleanup;
    }

    static void OnKZSessionDataReceived(KZSessionData session) => LogLV.LogFormatI("KZSessionDataReceived. Triggering coroutine");

    static void OnClientPreLoad() => BootstrapClientPreLoad(reverse: false);
    void OnClientStarted() => BootstrapClient(reverse: false);
    void OnClientStopped() => BootstrapClient(reverse: true);
    static void OnServerPreLoad() => BootstrapServerPreLoad(reverse: false);
    void OnServerStarted() => BootstrapServer(reverse: false);
    void OnServerStopped() => BootstrapServer(reverse: true);
    void OnLocalPlayerStarted() => BootstrapLocalClient(reverse: false);
    void OnLocalPlayerStopped() => BootstrapLocalClient(reverse: true);

    // A client needs nothing before it connects.
    static void BootstrapClientPreLoad(bool reverse) { }

    static void BootstrapServerPreLoad(bool reverse) =>
        NetworkManager.NetServerConfig = reverse ? null : NetConfigLoader.LoadServerConfig();

    void BootstrapServer(bool reverse)
    {
        Bootstrap<NetServerCatchUp>(reverse);
        Bootstrap<NetServerExit>(reverse);
        Bootstrap<NetServerSceneManager>(reverse);
        Bootstrap<NetServerRoundOrganiser>(reverse);
    }

    void BootstrapClient(bool reverse)
    {
        BootstrapLocalClient(reverse);
        Bootstrap<NetClientRoundOrganiser>(reverse);
    }

    void BootstrapLocalClient(bool reverse)
    {
        Bootstrap<NetClientCatchUp>(reverse);
        Bootstrap<NetClientExit>(reverse);
    }

    // A host stops its server and its client, but needs only one reset.
    void OnNetCleanup()
    {
        if (resetting) return;
        resetting = true;
        SafeCall.Raise(OnNetModelResetBegan);
        Run(Reset());
    }

    IEnumerator<Wait> Reset()
    {
        yield return Wait.NextFrame;
        NetMessenger.Cleanup();
        Bootstrap<NetConnectionCleanup>(reverse: true);
        Bootstrap<SkeinRegistrar>(reverse: true);
        Bootstrap<NetModel>(reverse: true);
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        // All in one frame, and subscribers register their records at its end: nobody must find a model that lacks them.
        Bootstrap<NetModel>();
        Bootstrap<SkeinRegistrar>();
        // The old manager stays until now, as the next session may be launched meanwhile.
        Bootstrap<NetworkManager>(reverse: true);
        var manager = Bootstrap<NetworkManager>()!;
        Bootstrap<NetConnectionCleanup>();
        resetting = false;
        SafeCall.Raise(OnNetModelResetComplete);
        if (afterReset is not { } launch) yield break;
        afterReset = null;
        launch(manager);
    }

    internal static void ResetStatics() => FlushEvents();
}

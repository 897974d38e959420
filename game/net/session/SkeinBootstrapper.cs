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
/// Puts the framework together on the networking object: the model at once, the session's components while a server or client
/// runs. After each session everything is made anew, so that the next one begins empty.
/// </summary>
public sealed class SkeinBootstrapper : Bootstrapper
{
    Action<NetworkManager>? afterReset;
    bool resetting;

    /// <summary>Everything of the last session is about to be removed.</summary>
    public static event Action? OnNetModelResetBegan;

    /// <summary>A new model and its companions are in place.</summary>
    public static event Action? OnNetModelResetComplete;

    public static void FlushEvents() => OnNetModelResetBegan = OnNetModelResetComplete = null;

    /// <summary>Keeps a launch for the end of a running reset; false when none runs. Only the last one counts.</summary>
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

    // A host stops its server and its client: that is one end, not two.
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
        // All in one frame, with what others add at the end: nobody must find a model that does not know their records.
        Bootstrap<NetModel>();
        Bootstrap<SkeinRegistrar>();
        // The old manager stays until now: somebody may want to launch the next session meanwhile.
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

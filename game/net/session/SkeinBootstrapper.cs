using Bootstrap;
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
        NetUtils.Model = Bootstrap<NetModel>(GameObject);
        Bootstrap<SkeinRegistrar>(GameObject);
        Bootstrap<NetConnectionCleanup>(GameObject);

        NetworkManager.OnClientStarted += () => RemoteClient(reverse: false);
        NetworkManager.OnClientStopped += () => RemoteClient(reverse: true);
        NetworkManager.OnServerPreLoad += static () => NetworkManager.NetServerConfig = NetConfigLoader.LoadServerConfig();
        NetworkManager.OnServerStarted += () => Server(reverse: false);
        NetworkManager.OnServerStopped += () => Server(reverse: true);
        NetworkManager.OnLocalClientStarted += () => LocalClient(reverse: false);
        NetworkManager.OnNetCleanup += OnNetCleanup;
    }

    void Server(bool reverse)
    {
        Bootstrap<NetServerCatchUp>(GameObject, reverse);
        Bootstrap<NetServerExit>(GameObject, reverse);
        Bootstrap<NetServerSceneManager>(GameObject, reverse);
        Bootstrap<NetServerRoundOrganiser>(GameObject, reverse);
    }

    void RemoteClient(bool reverse)
    {
        LocalClient(reverse);
        Bootstrap<NetClientRoundOrganiser>(GameObject, reverse);
    }

    void LocalClient(bool reverse)
    {
        Bootstrap<NetClientCatchUp>(GameObject, reverse);
        Bootstrap<NetClientExit>(GameObject, reverse);
    }

    // A host stops its server and its client: that is one end, not two.
    void OnNetCleanup()
    {
        if (resetting) return;
        resetting = true;
        Guard.Raise(OnNetModelResetBegan);
        Run(Reset());
    }

    IEnumerator<Wait> Reset()
    {
        yield return Wait.NextFrame;
        NetMessenger.Cleanup();
        Bootstrap<NetConnectionCleanup>(GameObject, reverse: true);
        Bootstrap<SkeinRegistrar>(GameObject, reverse: true);
        Bootstrap<NetModel>(GameObject, reverse: true);
        NetUtils.Model = null;
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        NetUtils.Model = Bootstrap<NetModel>(GameObject);
        Bootstrap<SkeinRegistrar>(GameObject);
        // The old manager stays until now: somebody may want to launch the next session meanwhile.
        Bootstrap<NetworkManager>(GameObject, reverse: true);
        var manager = Bootstrap<NetworkManager>(GameObject)!;
        Bootstrap<NetConnectionCleanup>(GameObject);
        yield return Wait.NextFrame;
        resetting = false;
        Guard.Raise(OnNetModelResetComplete);
        if (afterReset is not { } launch) yield break;
        afterReset = null;
        launch(manager);
    }

    internal static void ResetStatics() => FlushEvents();
}

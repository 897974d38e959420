using Bootstrap;
using KZ.Networking.Model.Registration;
using Skein.Bootstrap;
using Skein.Components.Client;

namespace KZ.Core.Bootstrappers;

/// <summary>Puts the game's part on the networking object, and lets a host join itself.</summary>
public sealed class NetworkBootstrapper : Bootstrapper
{
    const float LocalClientDelay = 1;

    /// <summary>This process only hosts: it draws and sounds nothing.</summary>
    public static bool IsDedicatedServer;

    public static bool IsOfficialServer => false;

    Routine? joining;

    protected override void Bootstrap()
    {
        Bootstrap<SkeinBootstrapper>();
        Bootstrap<KZRegistrar>();
        Skein.NetworkManager.OnClientStarted += () => Bootstrap<NetClientSceneManager>();
        Skein.NetworkManager.OnLocalClientStarted += () => Bootstrap<NetClientSceneManager>();
        Skein.NetworkManager.OnClientStopped += Unbootstrap<NetClientSceneManager>;
        Skein.NetworkManager.OnHostStarted += () =>
        {
            Stop(joining);
            joining = Run(JoinOwnServer());
        };
        SkeinBootstrapper.OnNetModelResetBegan += Unbootstrap<KZRegistrar>;
        SkeinBootstrapper.OnNetModelResetComplete += () => Bootstrap<KZRegistrar>();
    }

    // The manager is looked up when it is time: a reset may have made a new one.
    static IEnumerator<Wait> JoinOwnServer()
    {
        yield return LocalClientDelay;
        if (Global.Instance.WireManager.Live() is { } manager) manager.LaunchLocalClient();
    }

    internal static void ResetStatics() => IsDedicatedServer = false;
}

using Bootstrap;
using KZ.Game;

namespace KZ.Core.Bootstrappers;

/// <summary>Gives a host its game manager, on a networking object that does not get one with the server's other components.</summary>
public sealed class HostBootstrapper : Bootstrapper
{
    protected override void Bootstrap() => Skein.NetworkManager.OnHostStarted += OnHostStarted;
    protected override void OnDestroyed() => Skein.NetworkManager.OnHostStarted -= OnHostStarted;

    void OnHostStarted() => Bootstrap<GameManagerNew>();
}

/*
 * Gathers the network layer's static reset methods into one Hooks value, which whoever holds it
 * can run as a group.
 */
using Wire;

namespace KZ.Core;

static class NetHooks
{
    /// <summary>
    /// Each read builds a new Hooks with a new list. A network class with its own static state gets
    /// reset through this list only if its method is entered here.
    /// </summary>
    public static Hooks All => new()
    {
        StaticResets =
        [
            NetworkClient.ResetStatics,
            NetworkServer.ResetStatics,
            ClientScene.ResetStatics,
            Wire.NetworkManager.ResetStatics,
            WireLog.ResetStatics,
            Skein.NetworkManager.ResetStatics,
            Skein.Bootstrap.SkeinBootstrapper.ResetStatics,
            Skein.Messaging.NetMessenger.ResetStatics,
            Skein.Contexts.NetMemberContext.ResetStatics,
            Skein.Utils.ConnectionStatus.ResetStatics,
            Skein.StateSync.Syncs.SyncManager.ResetStatics,
            Skein.StateSync.Routers.StateResender.ResetStatics,
            Online.KZSincronizarJuntasLan.ResetStatics,
            Online.KZSeguirJuntaCliente.Reiniciar,
            Skein.Threading.EngineThreadHandler.ResetStatics,
        ],
    };
}

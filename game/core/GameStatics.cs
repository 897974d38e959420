using Lumbervane.Common;
using Utils;
using Wire;

namespace KZ.Core;

/// <summary>The static resets of all game classes, in the order in which they run at the start.</summary>
public static class GameStatics
{
    public static Action[] All =>
    [
        LogLV.ResetStatics,
        CommandLineParser.ResetStatics,
        CLArguments.ResetStatics,
        MeshUtils.WipeAllCachedMeshes,
        VoiceTag.ResetStatics,
        TaggedObjectManager.ResetStatics,
        Data.StringLoader.ResetStatics,

        NetworkClient.ResetStatics,
        NetworkServer.ResetStatics,
        ClientScene.ResetStatics,
        Wire.NetworkManager.ResetStatics,
        WireLog.ResetStatics,
        Skein.NetworkManager.ResetStatics,
        Skein.Bootstrap.SkeinBootstrapper.ResetStatics,
        Skein.Messaging.NetMessenger.ResetStatics,
        Skein.Contexts.NetMemberContext.ResetStatics,
        Skein.Utils.NetUtils.ResetStatics,
        Skein.Threading.EngineThreadHandler.ResetStatics,
        Skein.Components.NetRoundOrganiser.ResetStatics,
        Skein.Components.Client.NetClientCatchUp.ResetStatics,
        Skein.Components.Client.NetClientExit.ResetStatics,
        Global.ResetStatics,
        Platform.Lobby.LobbyManager.ResetStatics,
        Online.KZConexionDirecta.ReiniciarEstaticos,
    ];
}

using KZ.Networking.Components.Client;
using KZ.Networking.Components.Server;
using Skein.Components;
using Skein.Components.Client;
using Skein.Components.Server;

namespace KZ.Core;

static class SessionHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            NetRoundOrganiser.ResetStatics,
            Networking.DedicatedServer.ResetStatics,
            NetServerSceneManager.ResetStatics,
            KZServerSpawnManager.ResetStatics,
            NetClientCatchUp.ResetStatics,
            NetClientExit.ResetStatics,
            NetClientMemberManager.FlushEvent,
            KZClientSceneManager.ResetStatics,
            KZClientGameRoundEventHandler.ResetStatics,
            KZClientTextMessage.FlushEvents,
            KZClientAudioTrigger.FlushEvents,
            KZClientGamemodeInfoListener.Flush,
            KZClientPostroundScoreHandler.ResetStatics,
        ],
    };
}

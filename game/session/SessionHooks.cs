namespace KZ.Core;

static class SessionHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            Skein.Components.NetRoundOrganiser.ResetStatics,
            Networking.Components.Server.KZServerSpawnManager.ResetStatics,
            Skein.Components.Client.NetClientCatchUp.ResetStatics,
            Skein.Components.Client.NetClientExit.ResetStatics,
        ],
    };
}

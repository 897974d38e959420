using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Components;
using Skein.Contexts;
using Skein.Objects;
using Skein.Threading;
using Skein.Utils;
using Voriz;

namespace KZ.Networking.Components.Server;

// The idle timeout: among strangers, nobody may hold a round up by doing nothing.
partial class KZServerMemberManager
{
    /// <summary>Seconds without input after which a player is kicked, and the extra seconds for a paused one.</summary>
    public const float IDLE_GUEST_TIMEOUT = 60, PAUSE_MENU_TIMEOUT_EXTENSION = 30;

    bool timeoutsEnabled, _privateDisabled;

    protected override void OnFrame()
    {
        if (!timeoutsEnabled || _privateDisabled || NetUtils.IsLocalGame || NetUtils.IsLocalServerGame) return;
        foreach (var actor in Actor.CachedActors)
            if (IdlePlayerOf(actor) is { } bruiser) Kick(bruiser.ConnectionId);
    }

    static NetBruiser? IdlePlayerOf(Actor actor)
    {
        var idle = actor.inputHandler != null ? actor.inputHandler.TimeSinceLastInput : 0;
        if (idle <= IDLE_GUEST_TIMEOUT || actor.actorState == Actor.ActorState.Dead) return null;
        if (KZNetUtils.GetBruiserForActor(actor) is not { playerType: NetPlayer.PlayerType.Player } bruiser) return null;
        var excused = KZNetUtils.GetMember(bruiser) is { Paused: true } && idle <= IDLE_GUEST_TIMEOUT + PAUSE_MENU_TIMEOUT_EXTENSION;
        return excused ? null : bruiser;
    }

    void Kick(int connectionId)
    {
        Run(EngineThreadHandler.DelayAction(0, () =>
            ServerExit.RequestExit(NetUtils.GetConnection(connectionId), KZJSONKeys.Disconnect_Idle)));
        ResetIdleTimes(NetUtils.GetPlayers<NetBruiser>(connectionId));
    }

    void FollowRounds()
    {
        // During its first second a game at one machine does not count as local yet.
        if (NetMemberContext.LocalHostedGame || NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnGameStart += EnableTimeouts;
        organiser.OnClientJoined += EnableTimeouts;
        organiser.OnGameEnded += DisableTimeouts;
        organiser.OnPreLevelLoad += DisableTimeouts;
    }

    void IgnoreRounds()
    {
        if (NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnGameStart -= EnableTimeouts;
        organiser.OnClientJoined -= EnableTimeouts;
        organiser.OnGameEnded -= DisableTimeouts;
        organiser.OnPreLevelLoad -= DisableTimeouts;
    }

    void EnableTimeouts()
    {
        timeoutsEnabled = true;
        ResetIdleTimes(NetUtils.GetPlayers<NetBruiser>());
    }

    void DisableTimeouts() => timeoutsEnabled = false;
    void OnPrivateChanged(NetInt? isPrivate) => _privateDisabled = isPrivate is { Value: not 0 };

    static void ResetIdleTimes(List<NetBruiser> bruisers)
    {
        foreach (var bruiser in bruisers) InputOf(bruiser).Live()?.FlushTimeSinceLastInput();
    }
}

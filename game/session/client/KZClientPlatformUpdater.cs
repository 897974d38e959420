/*
 * Recomputes the online state of all local players whenever something that affects it may have
 * changed: actors, bruisers, the game state, a pause or the loading screen. Each of these events
 * leads to CheckForOnlineUsers, which clears everything and then sets it anew, so the order of
 * events doesn't matter. Separately, each new platform record passes its users on as people played
 * with.
 */
using KZ.Core.Loading;
using KZ.Game;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Platform;
using KZ.UI.Menu;
using LV.CorePlatform;
using Skein.Components;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;

namespace KZ.Networking.Components.Client;

/// <summary>Tells a remote client's platform which of its players are currently playing online, and with whom.</summary>
public sealed class KZClientPlatformUpdater : NetComponent
{
    const string FirstOnlineGame = "ACHIEVEMENT_COME_OUT_TO_PLAY";

    protected override void OnAttached()
    {
        base.OnAttached();
        Actor.OnNewActorSetup += ActorCreated;
        Model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, NetBruiserCheck, NetBruiserCheck, NetBruiserCheck);
        Model.Subscribe<NetInt>(NetModelKeys.GAME_STATE, GameStateChanged);
        PauseManager.OnPauseToggled += CheckForOnlineUsers;
        LoadScreenSystem.OnLoadingScreenShown += CheckForOnlineUsers;
        LoadScreenSystem.OnLoadingScreenHidden += CheckForOnlineUsers;
        Model.Subscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, OnNewPlatform, null, null);
    }

    protected override void OnDestroyed()
    {
        Actor.OnNewActorSetup -= ActorCreated;
        Model.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, NetBruiserCheck, NetBruiserCheck, NetBruiserCheck);
        Model.Unsubscribe<NetInt>(NetModelKeys.GAME_STATE, GameStateChanged);
        PauseManager.OnPauseToggled -= CheckForOnlineUsers;
        LoadScreenSystem.OnLoadingScreenShown -= CheckForOnlineUsers;
        LoadScreenSystem.OnLoadingScreenHidden -= CheckForOnlineUsers;
        Model.Unsubscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, OnNewPlatform, null, null);
        // Comes after the unsubscriptions, so that no later event can set a state that outlives
        // the match.
        KZPlatformUtils.ClearOnlineState();
    }

    /// <summary>
    /// The arguments of these three handlers are ignored, since a check covers all local players
    /// anyway.
    /// </summary>
    void ActorCreated(Actor actor) => CheckForOnlineUsers();
    void NetBruiserCheck(NetBruiser bruiser) => CheckForOnlineUsers();
    void GameStateChanged(NetInt? state) => CheckForOnlineUsers();

    void CheckForOnlineUsers()
    {
        // Clearing comes before the early return: during a pause, a loading screen or a local
        // game, nobody remains marked as playing online.
        KZPlatformUtils.ClearOnlineState();
        if (PauseManager.IsPaused || SessionInterface.LoadingScreenShows || NetUtils.IsLocalGame) return;
        // Before the server has sent a game state this is null, which counts as not playing.
        var state = (GameManagerNew.GameState?)Model.GetItem<NetInt>(NetModelKeys.GAME_STATE)?.Value;
        var playing = state is GameManagerNew.GameState.Active or GameManagerNew.GameState.PostGame;
        var platform = BasePlatformManager.Instance;
        foreach (var actor in Actor.LocalPlayers)
        {
            // An actor can exist before its bruiser is known. It is skipped here, and the next
            // change in NET_PLAYERS runs the check again.
            if (KZNetUtils.GetBruiserForActor(actor) is not { } bruiser) continue;
            var active = playing && bruiser.Alive;
            platform.SetOnlineState(bruiser.ControllerId, active);
            // This runs on many events, so the achievement is looked up first and unlocked only
            // once. A player who is out, or waiting for the game to start, doesn't earn it.
            if (active && !platform.IsAchievementUnlocked(FirstOnlineGame)) platform.UnlockAchievement(FirstOnlineGame);
        }
    }

    static void OnNewPlatform(NetPlatform platform)
    {
        // Only users in overrideNames are reported. KZClientPlatformManager adds players there
        // only with a valid online id, so a record without such players reports nobody.
        foreach (var user in platform.overrideNames.Values) BasePlatformManager.Instance.SetPlayedWith(user);
    }
}

using KZ.Core;
using KZ.Data;
using KZ.Input;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils.Spawn;
using Skein.Components;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;

namespace KZ.Content;

/// <summary>Plays the game manager beside the arena: lets every player of this machine join, and brings the fallen back.</summary>
public sealed class ArenaHost : Component
{
    const float ReturnDelay = 2.5f;
    const int MostPlayers = 8;

    readonly NetBruiser?[] players = new NetBruiser?[MostPlayers];
    AssetRequest<Template> template = null!;

    /// <summary>Lets a player in, if there is room: a record, a crew and a colour of its own, and a bruiser.</summary>
    public Actor? Join(int user)
    {
        if (user < 0 || user >= MostPlayers || players[user] is not null || template.Result == null) return null;
        var (colour, cloth, _) = ColorCacheHandler.GetColourAtIndex(user);
        var record = players[user] = new NetBruiser(user, new NetCostume(), colour, cloth, user, NetPlayer.PlayerType.Player)
        {
            Costume = { Voice = (Actor.Voice)user },
        };
        var model = Global.Instance.Model!;
        model.Add(NetModelKeys.NET_PLAYERS, record);
        model.Add(KZModelKeys.NET_CREWS, new NetCrew(user, colour));
        Spawn(record, again: false);
        return record.Instance != null ? record.Instance.Get<Actor>() : null;
    }

    protected override void OnCreated()
    {
        template = Assets.Request<Template>(BruiserTemplate.Key);
        Actor.OnActorStateChangedServer += OnActorStateChanged;
    }

    protected override void OnStarted() => Run(Host());

    protected override void OnDestroyed() => Actor.OnActorStateChangedServer -= OnActorStateChanged;

    IEnumerator<Wait> Host()
    {
        if (!NetworkServer.active) yield break;
        yield return Wait.Until(() => NetUtils.GetLocalNetMember() is { Loaded: true } && ClientScene.ready && template.Done);
        Join(0);
        if (!Global.Instance.LevelLoadSystem!.IsClear) Global.Instance.LevelLoadSystem.HideLoadingScreen();
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnGameSetup?.Invoke();
    }

    protected override void OnFrame()
    {
        // Whoever picks up a pad is in.
        if (players[0] is null || !EngineInputSystemManager.HasInstance) return;
        var input = EngineInputSystemManager.Instance;
        for (var user = 1; user < Math.Min(input.GetNumUsers(), MostPlayers); user++)
            if (players[user] is null && input.GetUser(user).Actions is KerfuffleZooInputControls { Player.Jump.Held: true }) Join(user);
    }

    void OnActorStateChanged(Actor actor, int connection, Actor.ActorState state)
    {
        if (state != Actor.ActorState.Dead) return;
        foreach (var player in players)
        {
            if (player is null || player.Instance != actor.GameObject) continue;
            player.Alive = false;
            Global.Instance.Model!.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, player);
            Run(BringBack(player));
        }
    }

    IEnumerator<Wait> BringBack(NetBruiser player)
    {
        yield return ReturnDelay;
        var fallen = player.Instance;
        Spawn(player, again: true);
        if (fallen != null) NetworkServer.Destroy(fallen);
    }

    void Spawn(NetBruiser record, bool again)
    {
        var request = new SpawnParams();
        request.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_TYPE, again ? SpawnPoints.Respawn : SpawnPoints.Start);
        if (!NetUtils.SpawnPlayers([record], template.Result!, out var points, request, again)) return;
        if (again) points[0]!.Locked = false;
        var actor = record.Instance!.Get<Actor>()!;
        actor.crewID = record.CrewId;
        actor.controllerID = record.ControllerId;
    }
}

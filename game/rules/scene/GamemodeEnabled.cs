using KZ.Gamemodes;
using KZ.Networking;
using KZ.Networking.Model;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace KZ.Game.Tool;

/// <summary>Switches objects on or off in certain modes. Other modes leave them as they are.</summary>
public sealed class GamemodeEnabled : Component
{
    /// <summary>Whether the objects are switched on or off.</summary>
    public bool _enableItems = true;

    public GameModeEnum _neededMode = (GameModeEnum)~0;

    /// <summary>The objects, by the machines that switch them; "local" is the host's own client, "online" a remote one.</summary>
    public List<GameObject> _bothSides = [], _serverSide = [], _clientSide = [], _clientLocalSide = [], _clientOnlineSide = [];

    SessionWatch? sessions;
    NetModel? followed;

    protected override void OnCreated()
    {
        // A host's first stage may stand before its own client has started.
        (sessions = new SessionWatch(Follow)).Begin();
        Follow();
    }

    protected override void OnDestroyed()
    {
        sessions?.End();
        Unfollow();
    }

    void Follow()
    {
        Unfollow();
        followed = NetUtils.Model;
        if (followed == null) return;
        followed.Subscribe<NetString>(KZModelKeys.GAME_CONFIG_MODE, OnMode);
        OnMode(followed.GetItem<NetString>(KZModelKeys.GAME_CONFIG_MODE));
    }

    void Unfollow() => followed.Live()?.Unsubscribe<NetString>(KZModelKeys.GAME_CONFIG_MODE, OnMode);

    void OnMode(NetString? mode)
    {
        if (mode is null || !Enabled || (GameModeHelpers.GamemodeIDToEnum(mode.Value) & _neededMode) == 0) return;
        if (NetworkServer.active) Switch(_serverSide);
        Switch(_bothSides);
        if (!NetworkClient.active) return;
        Switch(_clientSide);
        Switch(NetworkServer.active ? _clientLocalSide : _clientOnlineSide);
    }

    void Switch(List<GameObject> items)
    {
        foreach (var item in items) item.SetActive(_enableItems);
    }
}

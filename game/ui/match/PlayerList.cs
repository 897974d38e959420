using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using LV.CorePlatform;
using Skein.Model;
using Wire;

namespace KZ.UI;

/// <summary>Lists the players of a session by crew, in the crews' colours.</summary>
public sealed class PlayerList : Component
{
    public Transform _teamParent = null!;
    public Template? _buttonBase, _teamBase;
    public Colour _defaultColour = Colour.White;
    public RectArea? _rebuildTarget;
    public LocalisedText? _voipSetting;
    public string _onCode = "SETTINGS_ON", _offCode = "SETTINGS_OFF";

    /// <summary>Set to false on a page with other controls, so that the list doesn't change the selection.</summary>
    public bool OwnsSelection = true;

    readonly Dictionary<int, GameObject> _activeTeams = [];
    readonly List<PlayerListButton?> _activeButtonsAI = [];
    List<PlayerListButton> _activeButtons = [];
    NetModel? model;
    bool stale;

    public void RefreshUI()
    {
        if (KZNetUtils.Model != null) Rebuild();
        // Creating a missing crew has requested another refresh, which isn't needed.
        stale = false;
    }

    /// <summary>
    /// Finds or creates the button of a player. The connection identifies the player, since several machines can have the same platform
    /// user.
    /// </summary>
    public PlayerListButton? GetPlayer(int connection, int controller) =>
        _activeButtons.Find(button => button.ConnectionID == connection && button.UserController == controller).Live()
        ?? CreateButton(_activeButtons);

    public PlayerListButton? CreateButton(List<PlayerListButton> list)
    {
        if (_buttonBase.Live()?.Instantiate(parent: _teamParent).Live() is not { } copy) return null;
        if (copy.Get<PlayerListButton>() is { } button)
        {
            list.Add(button);
            return button;
        }
        Log.Error("[UI] GetPlayer: Failed to find 'PlayerListButton'");
        copy.Destroy();
        return null;
    }

    public GameObject? GetCrewObject(int crew)
    {
        if (_activeTeams.TryGetValue(crew, out var holder)) return holder;
        if (_teamBase == null) return _teamParent.GameObject;
        return _teamBase.Instantiate(parent: _teamParent).Live() is { } made ? _activeTeams[crew] = made : null;
    }

    /// <summary>Finds or creates the button of a computer player.</summary>
    public PlayerListButton? GetAI(int counter)
    {
        while (_activeButtonsAI.Count <= counter) _activeButtonsAI.Add(null);
        return _activeButtonsAI[counter].Live() ?? CreateButton(_activeButtons);
    }

    protected override void OnEnabled()
    {
        if ((model = KZNetUtils.Model) != null)
        {
            model.Subscribe<NetCrew>(KZModelKeys.NET_CREWS, OnChanged, OnChanged, OnChanged);
            model.Subscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, OnChanged, OnChanged, OnChanged);
            model.Subscribe<NetChat>(KZModelKeys.NET_CHAT, OnChat, OnChat, OnChat);
        }
        RefreshUI();
        _voipSetting.Live()?.Code = BasePlatformManager.Instance.Live() is { VoiceEnabled: true } ? _onCode : _offCode;
    }

    protected override void OnFrame()
    {
        if (stale) RefreshUI();
    }

    protected override void OnDisabled()
    {
        if (model == null) return;
        model.Unsubscribe<NetCrew>(KZModelKeys.NET_CREWS, OnChanged, OnChanged, OnChanged);
        model.Unsubscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, OnChanged, OnChanged, OnChanged);
        model.Unsubscribe<NetChat>(KZModelKeys.NET_CHAT, OnChat, OnChat, OnChat);
    }

    static void Fill(PlayerListButton button, NetBruiser player, NetPlatform platform)
    {
        var connection = player.ConnectionId;
        var controller = player.ControllerId;
        button.ConnectionID = connection;
        button.UserController = controller;
        button.UserTarget = platform.GetUserInfo(controller);
        button.UserCounter = KZNetUtils.GetConnectionPlayerIndex(connection, controller);
        button.UpdateVoiceChat(KZNetUtils.GetChat(connection)?.GetVoice(controller) == true);
        button.SetText(KZNetUtils.GetFriendlyPlatformName(platform, controller));
        // Only the server creates missing crews. A guest's own crew would be duplicated when the server's arrives.
        button.SetColour(KZNetUtils.GetCrewByID(player.CrewId, createIfMissing: NetworkServer.active)?.CrewColor ?? player.PrimaryColor);
    }

    void OnChanged<T>(T record) => stale = true;

    void OnChat(NetChat chat)
    {
        foreach (var button in _activeButtons)
            if (button.ConnectionID == chat.ConnectionId) button.UpdateVoiceChat(chat.GetVoice(button.UserController));
    }

    void Rebuild()
    {
        foreach (var holder in _activeTeams.Values)
        {
            if (holder == null) return;
            holder.SetActive(false);
        }
        var used = new List<PlayerListButton>();
        foreach (var player in KZNetUtils.GetAllBruisers(onlyPlayers: true))
        {
            if (KZNetUtils.GetPlatform(player.ConnectionId) is not { } platform) continue;
            if (GetPlayer(player.ConnectionId, player.ControllerId).Live() is not { } button) return;
            Fill(button, player, platform);
            used.Add(button);
            if (GetCrewObject(player.CrewId).Live() is not { } holder) return;
            button.Transform.SetParent(holder.Transform, keepWorld: false);
            button.GameObject.SetActive(true);
            holder.SetActive(true);
        }
        foreach (var gone in _activeButtons.Except(used)) gone.GameObject.Destroy();
        _activeButtons = used;
        foreach (var computer in _activeButtonsAI) computer.Live()?.GameObject.SetActive(true);
        Link([.. used.Where(static button => button.UINav != null).Select(static button => button.UINav!)]);
    }

    void Link(List<Control> controls)
    {
        for (var i = 0; i < controls.Count; i++)
            controls[i].Navigation = new Navigation(
                NavigationMode.Explicit, Up: controls[(i + controls.Count - 1) % controls.Count], Down: controls[(i + 1) % controls.Count]);

        var takes = OwnsSelection && !controls.Exists(static control => control.IsSelected);
        var first = controls.FirstOrDefault().Live()?.GameObject;
        if (takes) KZUIInputHandler.Current.Live()?.ForceSelect(first);
        if (first != null && _rebuildTarget != null && ActiveAndEnabled) Run(Reorder(takes ? first : null));
    }

    IEnumerator<Wait> Reorder(GameObject? select)
    {
        yield return Wait.NextFrame;
        Layout.Rebuild(_rebuildTarget!);
        if (select != null) KZUIInputHandler.Current.Live()?.ForceSelect(select);
    }
}

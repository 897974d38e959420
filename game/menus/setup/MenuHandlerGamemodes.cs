using KZ.Core;
using KZ.Core.Loading;
using KZ.Gamemodes;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.UI.Bruisers;
using LV.CorePlatform;
using Wire;
using static KZ.Gamemodes.GameModeEnum;

namespace KZ.UI;

/// <summary>The kind of menu that the match settings are part of. Only a local one launches matches.</summary>
public enum MenuType { Local, Online, LocalWireless }

/// <summary>
/// The row that selects the mode, and the centre of the match settings: it fills the rows for score and stage, sets the number of teams,
/// and starts the match.
/// </summary>
public sealed partial class MenuHandlerGamemodes : MenuSelector
{
    public MenuType type;
    public LocalisedText? currentGamemodeText;
    public MenuHandlerWins winsSetup = null!;
    public MenuHandlerMaps mapSetup = null!;
    public Control? startBtn;

    /// <summary>The modes that each stage offers; by default, the game's own configuration.</summary>
    public GameModeSetupConfiguration? tracker;

    public GameModeMenuData? gameModeMenuData;

    BruiserMenuManager? bruiserMenuManager;

    public GameModeEnum CurrentGamemode
    {
        get;
        set
        {
            field = value;
            if (LobbyParts.State.Live() is not { } lobby || lobby.Mode == value) return;
            lobby.Mode = value;
            lobby.UpdateLobbyState();
        }
    } = Melee;

    public bool PrivateGame
    {
        get;
        set
        {
            field = value;
            if (LobbyParts.State.Live() is not { } lobby || lobby.Private == value) return;
            lobby.Private = value;
            lobby.UpdateLobbyState();
        }
    }

    /// <summary>Whether all players of a lobby are one team, as they are in a public game.</summary>
    public bool TeamForced => type != MenuType.Local && !PrivateGame;

    /// <summary>
    /// Adds the extra maps to a configuration. The extra modes are added to every melee stage, or removed from all stages when they are
    /// disabled. The change lasts until the program ends.
    /// </summary>
    public static void EnableExtraModes(GameModeSetupConfiguration config)
    {
        KZCustomMaps.RegisterInConfig(config);
        var extras = KZExtraModes.Enabled;
        foreach (var stage in config.Maps.AvailableMaps)
        {
            stage.AllowedModesLocal = Adjusted(stage.AllowedModesLocal);
            stage.AllowedModesOnline = Adjusted(stage.AllowedModesOnline);
        }

        GameModeEnum Adjusted(GameModeEnum modes)
        {
            if (!extras) return modes & ~KZExtraModes.Modes;
            return modes.HasFlag(Melee) ? modes | KZExtraModes.Modes : modes;
        }
    }

    public void SetCurrentGameMode(GameModeEnum value, bool setTeamSize)
    {
        CurrentGamemode = value;
        if (setTeamSize) SetTeamSize();
    }

    public void SetTeamSize()
    {
        if (LobbyParts.Local.Live() is not { } players) return;
        var crews = GameModes.Of(CurrentGamemode).Crews;
        players.MaxTeam = TeamForced ? Math.Min(crews, 1) : crews;
        if (type != MenuType.Local) LobbyParts.State!.UpdateLobbyState();
    }

    /// <summary>Fills the rows for the current mode, or for a melee if no stage offers that mode.</summary>
    public void GenerateUI()
    {
        if (tracker != null && StagesOf(CurrentGamemode).Count == 0) SetCurrentGameMode(Melee, setTeamSize: true);
        FillScoreRow();
        var stages = StagesOf(CurrentGamemode);
        if (stages.Count > 1) stages.Insert(0, MenuHandlerMaps.Random);
        mapSetup.UpdateMapList(stages);
        if (currentGamemodeText != null) currentGamemodeText.Code = CurrentGamemode.GetDescription();
        if (type != MenuType.Local) ShowLobbyControls();
    }

    public void ChangeValue(bool forward) => ChangeValue(forward ? 1 : -1);

    public void RefreshUI()
    {
        if (LobbyParts.State == null) return;
        Open();
        ShowNotice("", hideAfter: -1);
    }

    /// <summary>Applies the choices of a room's host. A negative score leaves the score row alone.</summary>
    public void KZAplicarOpcionesRed(GameModeEnum modo, string mapa, int victorias)
    {
        var before = CurrentGamemode;
        if (LobbyParts.Local != null) SetCurrentGameMode(modo, setTeamSize: true);
        if (StagesOf(modo).Count == 0) return;
        if (modo != before) GenerateUI();
        mapSetup.KZSeleccionar(mapa);
        if (victorias >= 0 && winsSetup.GameObject.ActiveSelf) winsSetup.KZSeleccionar(victorias);
    }

    /// <summary>The text key of a mode's winning condition, or null.</summary>
    public string? GetWinSetupString(GameModeEnum type)
    {
        foreach (var data in gameModeMenuData.Live()?.GameModes ?? [])
            if (data.Mode == type) return data.ModeCondition;
        return null;
    }

    protected override void Step(int delta)
    {
        var mode = CurrentGamemode;
        // Tries each mode only once, since there may be no stage at all.
        for (var tries = Enum.GetValues<GameModeEnum>().Length; tries > 0; tries--)
        {
            mode = delta > 0 ? GameModeHelpers.Next(mode) : GameModeHelpers.Previous(mode);
            if (StagesOf(mode).Count == 0) continue;
            SetCurrentGameMode(mode, setTeamSize: true);
            GenerateUI();
            return;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        bruiserMenuManager = Find.All<BruiserMenuManager>().FirstOrDefault();
        if (tracker == null)
        {
            LogLV.LogFormatW("No GameModeSetupConfiguration set: loading default '{0}'", GameModeSetupConfiguration.DefaultGameSetupConfig);
            if (Global.HasInstance)
                tracker = Global.Instance.Resources.Live()?.GetData<GameModeSetupConfiguration>(GameModeSetupConfiguration.DefaultGameSetupConfig);
        }
        if (tracker == null) LogLV.LogFormatE("Couldn't load the menu config data");
        else EnableExtraModes(tracker);
        if (type == MenuType.LocalWireless) PrivateGame = false;
        if (startBtn != null) _startBtnDefaultDisabledColor = startBtn.Colours.Disabled;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        PlatformEvents.OnMainUserStateEvent += PlatformEvents_OnMainUserStateEvent;
        Open();
    }

    protected override void OnStarted()
    {
        if (type == MenuType.Local) localCountdown.Live()?.Complete.Add(OnCountdownComplete);
        else if (type == MenuType.Online) FollowLobby();
    }

    protected override void OnFrame()
    {
        if (type == MenuType.Online) UpdateOnline();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        PlatformEvents.OnMainUserStateEvent -= PlatformEvents_OnMainUserStateEvent;
        var inUse = NetworkServer.active || NetworkClient.active || HostLaunch.Covered || KZSalaRed.Activa;
        if (type == MenuType.Local && !inUse && LobbyParts.Local.Live() is { } players) players.MaxTeam = 0;
        ShowOnlinePrompts(false);
        ShowNotice("", hideAfter: 0.5f);
        SaveCachedData();
    }

    protected override void OnDestroyed()
    {
        if (type == MenuType.Online) StopFollowingLobby();
    }

    static void ShowNotice(string key, float hideAfter, bool isError = false) =>
        NotificationTicker.Instance.Live()?.ShowMessage(key, isError, hideAfter, broadcastToLobby: BasePlatformManager.Instance != null);

    void Open()
    {
        LobbyParts.Announce(LobbyState.SetStates.LobbyIdle);
        LoadCachedSettings();
        SetTeamSize();
        GenerateUI();
        SetCachedData();
    }

    List<string> StagesOf(GameModeEnum mode) =>
        tracker.Live()?.Maps.GetMapsFor(mode, local: type == MenuType.Local).ConvertAll(static stage => stage.MapName) ?? [];

    void FillScoreRow()
    {
        var target = GameModes.Of(CurrentGamemode).Target;
        winsSetup.GameObject.SetActive(target is not null);
        if (target is null) return;
        winsSetup.UpdateTitle(target.Title);
        if (target.Labels is { } labels)
        {
            winsSetup.KZUsarEtiquetas(labels);
            winsSetup.KZAjustarEstilo(mapSetup.mapValueText);
        }
        else
        {
            winsSetup.UpdateAllowedValues(target.Values);
        }
    }
}

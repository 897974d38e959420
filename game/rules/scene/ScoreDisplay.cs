using System.Globalization;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Game;
using KZ.Networking;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.UI.Menu;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace KZ.Gamemodes;

/// <summary>Shows a crew's goals in the label beside it, except behind the loading screen and the pause.</summary>
[Needs(typeof(Label))]
public sealed class ScoreDisplay : Component
{
    /// <summary>Has no effect: the display works in football only. It is a note for whoever builds a stage.</summary>
    public GameModeEnum supportedGameModes = GameModeEnum.Football;

    public int crewID;

    Label text = null!;
    SessionWatch? sessions;
    NetModel? followed;
    bool active, visible;

    protected override void OnStarted()
    {
        text = Get<Label>()!;
        PauseManager.OnPauseToggled += OnPauseToggled;
        Scenes.ActiveChanged += OnSceneChanged;
        LoadScreenSystem.OnLoadingScreenShown += Hide;
        LoadScreenSystem.OnLoadingScreenHidden += Reveal;
        (sessions = new SessionWatch(OnSessionStarted, OnSessionStarted)).Begin();
        OnMode(null);
        // A display that belongs to a stage is created long after the session has begun.
        if (NetworkServer.active || NetworkClient.active) OnSessionStarted();
        GameObject.SetActive(visible);
    }

    protected override void OnDestroyed()
    {
        PauseManager.OnPauseToggled -= OnPauseToggled;
        Scenes.ActiveChanged -= OnSceneChanged;
        LoadScreenSystem.OnLoadingScreenShown -= Hide;
        LoadScreenSystem.OnLoadingScreenHidden -= Reveal;
        sessions?.End();
        Follow(null);
    }

    void OnSessionStarted()
    {
        Follow(NetUtils.Model);
        OnSceneChanged(Scenes.Active, Scenes.Active);
    }

    void Follow(NetModel? model)
    {
        followed.Live()?.Unsubscribe<NetString>(KZModelKeys.GAME_CONFIG_MODE, OnMode);
        followed.Live()?.Unsubscribe<NetCrew>(KZModelKeys.NET_CREWS, OnCrew, OnCrew, null);
        followed = model;
        followed.Live()?.Subscribe<NetString>(KZModelKeys.GAME_CONFIG_MODE, OnMode);
        followed.Live()?.Subscribe<NetCrew>(KZModelKeys.NET_CREWS, OnCrew, OnCrew, null);
    }

    void OnSceneChanged(Scene before, Scene now) => OnMode(now.Name.Equals(Global.MENU_SCENE_NAME, StringComparison.OrdinalIgnoreCase)
        ? null
        : NetUtils.Model.Live()?.GetItem<NetString>(KZModelKeys.GAME_CONFIG_MODE));

    void OnMode(NetString? mode)
    {
        active = mode?.Value == GameMode_Football.ID;
        if (!active) text.Text = "";
        else if (KZNetUtils.GetCrewByID(crewID) is { } crew) OnCrew(crew);
    }

    void OnCrew(NetCrew crew)
    {
        if (!active || crew.CrewID != crewID) return;
        text.Colour = crew.CrewColor;
        text.Text = crew.CrewMapScore.ToString(CultureInfo.InvariantCulture);
    }

    void Hide() => SetVisible(false);
    void Reveal() => SetVisible(true);
    void OnPauseToggled() => SetVisible(!PauseManager.IsPaused);

    void SetVisible(bool value)
    {
        visible = value;
        if (active) GameObject.SetActive(visible);
    }
}

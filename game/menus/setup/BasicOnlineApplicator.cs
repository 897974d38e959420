/*
 * Holds the index of the chosen mode and derives the mode, its name and its number of players from
 * it. OnCreated restores the index from the preferences, and ChangeValue moves it through the
 * setter, which reports a change. BeginCountdown hands BeginSearching to the countdown, so the
 * search starts only when that calls back.
 */
using KZ.Data;
using KZ.Gamemodes;
using KZ.Platform.Lobby;
using KZ.UI.Lobby;
using KZ.Utils;

namespace KZ.UI.Online;

/// <summary>The settings of a quick match: a mode with its number of players. The search begins after a countdown.</summary>
public sealed class BasicOnlineApplicator : Component
{
    public enum Setting { None, GameMode, MaxPlayers }

    public readonly record struct GamemodeInfo(GameModeEnum GameMode, int MaxPlayers);

    /// <summary>Raised when the search begins.</summary>
    public readonly Bindable StartQuickMatch = new();

    public LobbyCountdown? _countdownHandler;
    public float _countdownTime = 5.5f;
    public GamemodeInfo[] _gameModes = new GamemodeInfo[1];

    public event Action<Setting>? OnSettingChanged;

    /// <summary>Never raised.</summary>
    public event Action? OnPreGameStart { add { } remove { } }

    /// <summary>The index of the chosen mode, which wraps round.</summary>
    public int GameMode
    {
        get;
        set
        {
            var index = KZMath.Loop(value, 0, _gameModes.Length - 1);
            // Setting the same index again raises no event. The field starts at 0, so a stored 0
            // is restored in silence.
            if (index == field) return;
            field = index;
            SafeCall.Raise(OnSettingChanged, Setting.GameMode);
        }
    }

    public GameModeEnum EnumMode => _gameModes.ElementAtOrDefault(GameMode).GameMode;
    public string ModeName => EnumMode.ToString();
    /// <summary>
    /// An empty list of modes gives 0 here, as the default entry is used.
    /// </summary>
    public int MaxPlayers => _gameModes.ElementAtOrDefault(GameMode).MaxPlayers;

    public string GetValueString(Setting setting) => setting switch
    {
        Setting.GameMode => ModeName,
        Setting.MaxPlayers => $"{MaxPlayers}",
        _ => "",
    };

    public void ChangeValue(Setting setting, int amount)
    {
        // The number of players can't be changed by itself, since it belongs to the mode.
        if (setting == Setting.GameMode) GameMode += amount;
    }

    public void BeginCountdown() => _countdownHandler.Live()?.StartCountdown(_countdownTime, BeginSearching);

    public void BeginSearching()
    {
        // The lobby's state is announced first, so handlers of StartQuickMatch run after the
        // announcement.
        LobbyParts.Announce(LobbyState.SetStates.Searching);
        StartQuickMatch.Raise();
    }

    protected override void OnCreated() => GameMode = PrefManager.Read(@"Temp\UI\MENU_ONLINE_GAMESETTINGS_MODE", 0);
}

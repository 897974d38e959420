using KZ.Data;
using KZ.UI.Bruisers;
using PlayerState = KZ.UI.Bruisers.BruiserUtils.PlayerState;

namespace KZ.Platform.Lobby;

/// <summary>The choices of the player with one controller: costume, colour and team.</summary>
/// <remarks>The choices are saved in the settings. They are -1 until the settings have been read.</remarks>
public sealed class LocalPlayerInfomationCache
{
    const int Teams = 8;

    readonly string _playerPrefCode;
    PlayerState _state;
    int _costumeIndex = -1, _colourIndex = -1, _teamIndex = -1;

    /// <summary>Whether the player only holds a place, and is moved as a puppet.</summary>
    public bool dummy;

    public LocalPlayerInfomationCache(int controller)
    {
        PlayerID = controller;
        _playerPrefCode = $@"Players\{controller}\Temp\";
        LoadLastSettings();
    }

    /// <summary>Raised with the record, the old value and the new one.</summary>
    public event Action<LocalPlayerInfomationCache, PlayerState, PlayerState>? OnStateChange;
    public event Action<LocalPlayerInfomationCache, int, int>? OnCostumeChange, OnColourChange, OnTeamChange;

    /// <summary>The player's id, which is also the index of the controller.</summary>
    public int PlayerID { get; }

    public PlayerState CurrentState
    {
        get => _state;
        set
        {
            if (value == _state) return;
            var old = _state;
            _state = value;
            SafeCall.Raise(OnStateChange, this, old, value);
        }
    }

    /// <summary>An index of the costume pool, which wraps.</summary>
    public int CostumeIndex
    {
        get => _costumeIndex;
        set
        {
            if (value != _costumeIndex) Choose(ref _costumeIndex, value, "Costume", OnCostumeChange);
        }
    }

    /// <summary>An index of the players' colours. The colour locker sets it, so that all differ.</summary>
    public int ColourIndex
    {
        get => _colourIndex;
        set
        {
            if (value != _colourIndex) Choose(ref _colourIndex, value, "Colour", OnColourChange);
        }
    }

    /// <summary>Whether the settings hold a colour for this controller.</summary>
    public bool HasSavedColour => PrefManager.HasKey(_playerPrefCode + "Colour");

    /// <summary>The team, wrapped into 0 to 7.</summary>
    public int TeamIndex
    {
        get => _teamIndex;
        set
        {
            if (value != _teamIndex) Choose(ref _teamIndex, BruiserUtils.TeamLoop(value, Teams), "Team", OnTeamChange);
        }
    }

    /// <summary>Reads the choices from the settings, without raising events.</summary>
    public void LoadLastSettings()
    {
        if (BruiserUtils.PlayerIDNone(PlayerID) || !PrefManager.Initialised) return;
        _costumeIndex = PrefManager.Read(_playerPrefCode + "Costume", 0);
        _colourIndex = PrefManager.Read(_playerPrefCode + "Colour", 0);
        _teamIndex = PrefManager.Read(_playerPrefCode + "Team", BruiserUtils.TeamLoop(PlayerID, 2));
    }

    void Choose(ref int choice, int value, string name, Action<LocalPlayerInfomationCache, int, int>? changed)
    {
        var old = choice;
        choice = value;
        PrefManager.Write(_playerPrefCode + name, value);
        SafeCall.Raise(changed, this, old, value);
    }
}

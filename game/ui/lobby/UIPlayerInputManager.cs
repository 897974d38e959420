using KZ.Platform.Lobby;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI;

/// <summary>Lets only players who are ready use the menu, so that a stick that changes a costume doesn't move the selection.</summary>
public sealed class UIPlayerInputManager : Component
{
    /// <summary>Raised at every change of a player's state: the first if somebody can use the menu, the second if nobody can.</summary>
    public readonly Bindable OnReady = new(), OnUnready = new();

    /// <summary>Lets all players who are ready use the menu, instead of the first one only.</summary>
    public bool _multiMasters = true;

    readonly List<int> _uiMasterList = [];
    int _uiMaster = PlayerID_None;

    public void ResendOnReady()
    {
        if (_uiMasterList.Count > 0) OnReady.Raise();
    }

    public void CheckUIInputAllowed(bool forceEvent)
    {
        var anyBefore = _uiMasterList.Count > 0;
        _uiMasterList.Clear();
        LobbyParts.Local.Live()?.PlayersInState(PlayerState.Ready, _uiMasterList);
        if (!_multiMasters)
        {
            CheckMaster();
            return;
        }
        var any = _uiMasterList.Count > 0;
        if (forceEvent || any != anyBefore) (any ? OnReady : OnUnready).Raise();
        Allow([.. _uiMasterList]);
    }

    protected override void OnEnabled()
    {
        LocalBruiserSetupTracker.OnStateChange += OnStateChange;
        CheckUIInputAllowed(forceEvent: true);
    }

    protected override void OnDisabled()
    {
        LocalBruiserSetupTracker.OnStateChange -= OnStateChange;
        KZUIInputHandler.Current.Live()?.ResetActivePlayersToDefault();
    }

    static void Allow(params int[] players) => KZUIInputHandler.Current.Live()?.AllowedInputPlayerID = players;

    void OnStateChange(LocalPlayerInfomationCache player, PlayerState old) => CheckUIInputAllowed(forceEvent: true);

    void CheckMaster()
    {
        var state = LobbyParts.Local.Live()?.GetPlayerInfo(_uiMaster)?.CurrentState ?? PlayerState.InActive;
        if (state == PlayerState.InActive) _uiMaster = _uiMasterList.Count > 0 ? _uiMasterList[0] : PlayerID_None;
        else if (state == PlayerState.Designing) _uiMaster = PlayerID_None;

        Allow(_uiMaster < 0 ? [] : [_uiMaster]);
        if (_uiMaster >= 0) OnReady.Raise();
        else if (state == PlayerState.Designing) OnUnready.Raise();
    }
}

/*
 * Keeps one PointState for each spawn point and tells it which player to follow. When the manager
 * assigns a point, the player is linked first; the manager then asks the spawner for the actor,
 * and if that creates one, OnBruiserGenerated hands it to the state, which applies the stored
 * choices. A change in the number of teams is passed to all points.
 */
using KZ.Platform.Lobby;
using Voriz;

namespace KZ.UI.Bruisers;

/// <summary>Shows the players' choices on the menu's bruisers: colours, costumes and raised hands. It never changes a choice.</summary>
public sealed partial class BruiserMenuState : Component
{
    public BruiserMenuSpawner? _bruiserSpawnPoints;
    public BruiserMenuManager? _bruiserManager;

    PointState[] _pointStates = [];

    protected override void OnCreated()
    {
        if (_bruiserSpawnPoints == null) return;
        _pointStates = [.. Enumerable.Range(0, _bruiserSpawnPoints.TotalPoints).Select(static _ => new PointState())];
        _bruiserManager_OnShowTeams();
        _bruiserSpawnPoints.OnBruiserGenerated += OnBruiserGenerated;
        if (_bruiserManager != null) _bruiserManager.OnPositionPlayerChanged += _bruiserManager_OnPositionPlayerChanged;
        LocalBruiserSetupTracker.OnMaxTeamChange += _bruiserManager_OnShowTeams;
    }

    protected override void OnDestroyed()
    {
        foreach (var point in _pointStates) point.ClearLinks(updateDraw: true);
        if (_bruiserSpawnPoints != null) _bruiserSpawnPoints.OnBruiserGenerated -= OnBruiserGenerated;
        if (_bruiserManager != null) _bruiserManager.OnPositionPlayerChanged -= _bruiserManager_OnPositionPlayerChanged;
        LocalBruiserSetupTracker.OnMaxTeamChange -= _bruiserManager_OnShowTeams;
    }

    void OnBruiserGenerated(int point, Actor actor) => _pointStates[point].Bruiser = actor;

    void _bruiserManager_OnPositionPlayerChanged(int point, int playerID)
    {
        var state = _pointStates[point];
        // A freed point arrives as -1 and takes the last branch, where a lookup that returns null
        // unlinks the point and hides its bruiser.
        if (BruiserUtils.PlayerIDAI(playerID)) state.ClearLinks(updateDraw: true);
        else if (BruiserUtils.PlayerIDLobby(playerID)) state.SetLink(LobbyParts.Remote.Live()?.GetPlayerInfo(playerID));
        else state.SetLink(LobbyParts.Local.Live()?.GetPlayerInfo(playerID));
    }

    void _bruiserManager_OnShowTeams()
    {
        var teams = LobbyParts.MaxTeam;
        foreach (var point in _pointStates)
        {
            // The count comes first because the team colour wraps at it, and the override last so
            // that turning it on paints with the new colour.
            point.AvailableTeams = teams;
            point.UpdateTeamColour();
            point.TeamOverride = teams > 0;
        }
    }
}

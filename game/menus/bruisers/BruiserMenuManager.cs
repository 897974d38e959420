using KZ.Platform.Lobby;
using LV.CorePlatform;
using Voriz;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI.Bruisers;

/// <summary>
/// Assigns players to the spawn points of the menu, and pins their bruisers' feet. The selection screens tell it who joins and leaves.
/// </summary>
public sealed class BruiserMenuManager : Component
{
    const float PinDistance = 0.05f;

    /// <summary>The spawn points of a team, in order of preference.</summary>
    public readonly record struct SpawnOrder(params int[] Order);

    struct PointInformation(int index, Action<int, int> onAssignedChanged)
    {
        int _playerAssigned = PlayerID_None;

        public readonly int PointIndex => index;

        public int PlayerAssigned
        {
            readonly get => _playerAssigned;
            set
            {
                if (value == _playerAssigned) return;
                _playerAssigned = value;
                RefreshPoint();
            }
        }

        public readonly void RefreshPoint() => onAssignedChanged(index, _playerAssigned);
    }

    public BruiserMenuSpawner _bruiserSpawnPoints = null!;

    /// <summary>The spawn order of each team.</summary>
    public SpawnOrder[]? _spawnOrder;

    readonly List<Actor> actorsToPin = [];
    PointInformation[] _pointInfo = [];
    Routine? pinRoutine;

    /// <summary>Raised when all points have been cleared.</summary>
    public event Action? OnPositionClear;

    /// <summary>Raised whenever a point's player changes. Arguments: the point, and the player or -1.</summary>
    public event Action<int, int>? OnPositionPlayerChanged;

    /// <summary>Raised when a player gets a point, and when a player who leaves frees one. Arguments: the point and the player.</summary>
    public event Action<int, int>? OnPositionSet, OnPositionCleared;

    public bool Setup()
    {
        if (_pointInfo.Length == 0 && _bruiserSpawnPoints != null)
            _pointInfo = [.. Enumerable.Range(0, _bruiserSpawnPoints.TotalPoints).Select(i => new PointInformation(i, PositionAssignedChanged))];
        return true;
    }

    /// <summary>Puts a player on the best free point of a team. If all points are taken, the player gets none.</summary>
    public void SpawnBruiser(int playerID, int teamIndex)
    {
        if (_spawnOrder is null)
        {
            LogLV.LogFormatW("No spawn order found");
            return;
        }
        var point = GetSpawn(playerID, teamIndex);
        var held = PointOf(playerID);
        if (held >= 0 && held == point)
        {
            _pointInfo[point].RefreshPoint();
            PinActor(_bruiserSpawnPoints.GetActor(point));
            return;
        }
        if (held >= 0) _pointInfo[held].PlayerAssigned = PlayerID_None;
        if (point < 0) return;
        _pointInfo[point].PlayerAssigned = playerID;
        PinActor(_bruiserSpawnPoints.GetActor(point));
        SafeCall.Raise(OnPositionSet, _pointInfo[point].PointIndex, playerID);
    }

    /// <summary>Frees a player's point. In a game with teams, the others are rearranged.</summary>
    public void DespawnBruiser(int playerID)
    {
        var point = PointOf(playerID);
        if (point < 0) return;
        _pointInfo[point].PlayerAssigned = PlayerID_None;
        SafeCall.Raise(OnPositionCleared, point, playerID);
        if (LobbyParts.MaxTeam != 0) ResetPositions();
    }

    public void ClearPositions()
    {
        Setup();
        for (var i = 0; i < _pointInfo.Length; i++) _pointInfo[i].PlayerAssigned = PlayerID_None;
        SafeCall.Raise(OnPositionClear);
    }

    /// <summary>Assigns all points again, beginning with this machine's players.</summary>
    public void ResetPositions()
    {
        ClearPositions();
        foreach (var (player, team) in ActivePlayers()) SpawnBruiser(player, team);
    }

    /// <summary>The point that a player would get: a free one of the team or, failing that, any free one; -1 if there is none.</summary>
    public int GetSpawn(int playerID, int teamIndex)
    {
        Setup();
        var teams = LobbyParts.MaxTeam;
        if (teams > 0 && TeamLoop(teamIndex, teams) is var team && team < _spawnOrder?.Length)
        {
            foreach (var point in _spawnOrder[team].Order)
                if (IsOpenTo(point, playerID)) return point;
        }
        for (var point = 0; point < _pointInfo.Length; point++)
            if (IsOpenTo(point, playerID)) return point;
        return -1;
    }

    /// <summary>The player on a point; -1 if the point is free or doesn't exist.</summary>
    public int GetPointPlayerID(int point) => point >= 0 && point < _pointInfo.Length ? _pointInfo[point].PlayerAssigned : PlayerID_None;

    public bool KZTienePunto(int playerID) => PointOf(playerID) >= 0;

    /// <summary>The first point of a player, or -1.</summary>
    public int PointOf(int playerID)
    {
        Setup();
        for (var point = 0; point < _pointInfo.Length; point++)
            if (_pointInfo[point].PlayerAssigned == playerID) return point;
        return -1;
    }

    public int GetLobbyBruiserTeamCount() => ActivePlayers().DistinctBy(static player => player.Team).Count();

    /// <summary>Pins a bruiser's feet as soon as the right foot touches the ground.</summary>
    public void PinActor(Actor? actor)
    {
        if (actor == null) return;
        if (!actorsToPin.Contains(actor)) actorsToPin.Add(actor);
        StartPinRoutine();
    }

    public void StartPinRoutine()
    {
        if (pinRoutine is not { Finished: false } && ActiveAndEnabled) pinRoutine = Run(PinBruisersRoutine());
    }

    public void EndPinRoutine()
    {
        Stop(pinRoutine);
        pinRoutine = null;
    }

    protected override void OnCreated()
    {
        Setup();
        LocalBruiserSetupTracker.OnTeamChange += BruiserTeamChange;
        LocalBruiserSetupTracker.OnMaxTeamChange += ResetPositions;
        OnlineBruiserSetupTracker.OnTeamChange += OnlineBruiserTeamChange;
    }

    protected override void OnStarted() => LobbyPlayerManager.OnPlayerLeft += LobbyPlayerManager_OnPlayerLeft;

    protected override void OnDestroyed()
    {
        LocalBruiserSetupTracker.OnTeamChange -= BruiserTeamChange;
        LocalBruiserSetupTracker.OnMaxTeamChange -= ResetPositions;
        OnlineBruiserSetupTracker.OnTeamChange -= OnlineBruiserTeamChange;
        LobbyPlayerManager.OnPlayerLeft -= LobbyPlayerManager_OnPlayerLeft;
        EndPinRoutine();
    }

    static IEnumerable<(int Player, int Team)> ActivePlayers()
    {
        foreach (var player in LobbyParts.Local.Live()?.PlayerInfo ?? [])
            if (player.CurrentState != PlayerState.InActive) yield return (player.PlayerID, player.TeamIndex);
        for (var i = 0; LobbyParts.Remote.Live()?.GetActiveBruiser(i) is { } player; i++)
            if (player.State != PlayerState.InActive) yield return (player.PlayerID, player.TeamIndex);
    }

    bool IsOpenTo(int point, int playerID) => point >= 0 && point < _pointInfo.Length
        && (_pointInfo[point].PlayerAssigned < 0 || _pointInfo[point].PlayerAssigned == playerID) && !_bruiserSpawnPoints.GetLock(point);

    void PositionAssignedChanged(int point, int playerID) => SafeCall.Raise(OnPositionPlayerChanged, point, playerID);

    void BruiserTeamChange(LocalPlayerInfomationCache player, int oldTeam)
    {
        if (player.CurrentState != PlayerState.InActive) SpawnBruiser(player.PlayerID, player.TeamIndex);
    }

    void OnlineBruiserTeamChange(OnlinePlayerInfomationCache player, int team)
    {
        if (player.State != PlayerState.InActive) SpawnBruiser(player.PlayerID, player.TeamIndex);
    }

    void LobbyPlayerManager_OnPlayerLeft(BaseUserInfo user) => ResetPositions();

    IEnumerator<Wait> PinBruisersRoutine()
    {
        while (actorsToPin.Count > 0)
        {
            actorsToPin.RemoveAll(static actor => actor == null || TryPin(actor.bodyHandeler));
            yield return Wait.NextFrame;
        }
    }

    static bool TryPin(BodyHandeler body)
    {
        if (!Physics.Ray(body.RightFoot.Position, -Vector3.UnitY, out var hit, PinDistance)) return false;
        if (hit.Collider.Transform == body.RightLeg.PartTransform || hit.Collider.Transform == body.RightFoot.PartTransform) return false;
        body.LeftFoot.PartRigidbody!.Kinematic = body.RightFoot.PartRigidbody!.Kinematic = true;
        return true;
    }
}

using KZ.Platform.Lobby.Utils;
using KZ.UI.Bruisers;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;

namespace KZ.Platform.Lobby;

/// <summary>The slots of a lobby: which controllers of which users take part.</summary>
/// <remarks>Player ids differ between members, because each assigns them in the order in which it learns of the users.</remarks>
public sealed partial class LobbyPlayerManager : LobbyPart
{
    readonly Dictionary<BaseUserInfo, AllowanceCarrier> _playerAllowance = [];

    /// <summary>Raised when the local user has got their first slot, before <see cref="OnPlayerJoined"/>.</summary>
    public static event Action? OnMeJoined;

    /// <summary>Raised when a user has got their first slot, with their first player id.</summary>
    public static event Action<BaseUserInfo, int>? OnPlayerJoined;

    /// <summary>
    /// Raised when a slot has changed: the user, the slot's player id, whether it is held now, and the player's online id.
    /// </summary>
    public static event Action<BaseUserInfo, int, bool, OnlineID>? OnAllawanceChange;

    /// <summary>Raised when a user has got a slot, with their first player id.</summary>
    public static event Action<BaseUserInfo, int>? OnPlayerAllowed;

    /// <summary>Raised when a user has lost their last slot.</summary>
    public static event Action<BaseUserInfo>? OnPlayerLeft;

    /// <summary>Raised when the local user was refused their first slot.</summary>
    public static event Action? OnNoRoomForMe;

    /// <summary>The number of slots that are held in the whole lobby.</summary>
    public int TotalCache => GetBruiserCount();

    /// <summary>The reason why this member had to leave, as one of <see cref="LobbyCodes"/>.</summary>
    public string? LeaveReason { get; set; }

    /// <summary>The number of slots of the lobby. Lowering it removes nobody.</summary>
    public int MaxAllawed
    {
        get;
        set
        {
            if (value != field && value < TotalCache)
                Debug.LogError("[PlayerManager] Ugh not sure what to do | Player: {0}/{1}", TotalCache, value);
            field = value;
        }
    } = 8;

    public Permission GetPermission(int playerID)
    {
        if (BruiserUtils.PlayerIDLocal(playerID)) return GetPermission(Manager.MeCache, playerID);
        foreach (var record in _playerAllowance.Values)
            if (playerID - record.PlayerID is >= 0 and < BruiserUtils.BlockSize and var controller) return record.GetAllowed(controller);
        return Permission.Out;
    }

    public Permission GetPermission(BaseUserInfo user, int controller) => Record(user)?.GetAllowed(controller) ?? Permission.Out;

    /// <summary>Whether the user holds any slot.</summary>
    public bool GetPermission(BaseUserInfo user) => Record(user)?.TotalJoined > 0;

    public bool IAmIn() => GetPermission(Manager.MeCache);
    public Dictionary<BaseUserInfo, AllowanceCarrier>.Enumerator GetPlayerEnumer() => _playerAllowance.GetEnumerator();

    /// <summary>The number of users.</summary>
    public int GetPlayerCount() => _playerAllowance.Count;

    public int GetBruiserCount()
    {
        var total = 0;
        foreach (var record in _playerAllowance.Values) total += record.TotalJoined;
        return total;
    }

    /// <summary>The user's first player id, or -1.</summary>
    public int GetPlayerID(BaseUserInfo user) => Record(user)?.PlayerID ?? BruiserUtils.PlayerID_None;

    /// <summary>The rank of a controller among those of its user that have a slot, from 0; -1 without a slot.</summary>
    public int GetPlayerNumber(BaseUserInfo user, int controller) => GetPlayerControllers(user)?.IndexOf(controller) ?? -1;

    /// <summary>The controller that plays under the user's own id; -1 for none.</summary>
    public int GetPlayerMain(BaseUserInfo user)
    {
        if (Record(user) is not { } record) return -1;
        for (var controller = 0; controller < record.TotalAllowed; controller++)
            if (record.GetAllowed(controller) != Permission.Out && record.GetID(controller) == new OnlineID(user.userID)) return controller;
        return -1;
    }

    /// <summary>The name that a player joined with, or else the user's, numbered from the second player on.</summary>
    public string GetPlayerName(BaseUserInfo user, int controller)
    {
        if (Record(user) is not { } record) return "Unknown";
        if (record.GetName(controller) is { Length: > 0 } name) return name;
        return GetPlayerNumber(user, controller) is > 0 and var number ? $"{user.userName} ({number})" : user.userName;
    }

    public OnlineID GetPlayerOnlineID(BaseUserInfo user, int controller) => Record(user)?.GetID(controller) ?? new OnlineID(user.userID);

    /// <summary>The user's controllers with a slot, in ascending order; null for an unknown user.</summary>
    public List<int>? GetPlayerControllers(BaseUserInfo user) => Record(user) is { } record
        ? [.. Enumerable.Range(0, record.TotalAllowed).Where(controller => record.GetAllowed(controller) == Permission.In)]
        : null;

    /// <summary>Always false, because only the host can grant a slot.</summary>
    public bool TryJoin(Messages.JoinRequest request) => false;

    // Without effect: no snapshots are sent, because every member sends its own slots to newcomers.
    public void SendLobbySnapshot(BaseUserInfo user) { }
    public void RecievedCompleteState(BaseUserInfo user, Messages.LobbySnapshot snapshot) { }
    public void RecievedCompleteLobbyStateRequest(BaseUserInfo user, Messages.LobbyMessage request) { }

    public override void ClearData() => _playerAllowance.Clear();

    public override void DrawInspector() => DeveloperGui.Box(() =>
    {
        DeveloperGui.Label($"Max Players: {MaxAllawed}");
        DeveloperGui.Label($"Tot Players: {TotalCache}");
        DeveloperGui.Label($"Connections: {GetPlayerCount()}");
        foreach (var (user, record) in _playerAllowance)
        {
            DrawRow(user.userName, record.PlayerID, record.TotalJoined, record.TotalAllowed);
            for (var controller = 0; controller < record.TotalAllowed; controller++)
            {
                var slot = record.GetAllowed(controller);
                DrawRow(
                    record.PlayerID + controller, controller,
                    slot == Permission.Out, slot == Permission.Requesting, slot == Permission.In, slot == Permission.Leaving,
                    record.GetName(controller), record.GetID(controller));
            }
        }
    });

    AllowanceCarrier? Record(BaseUserInfo user) => _playerAllowance.GetValueOrDefault(user);

    internal static void ResetStatics()
    {
        OnMeJoined = OnNoRoomForMe = null;
        OnPlayerJoined = OnPlayerAllowed = null;
        OnAllawanceChange = null;
        OnPlayerLeft = null;
    }
}

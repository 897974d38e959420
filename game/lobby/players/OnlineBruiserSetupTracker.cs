using KZ.Platform.Lobby.Messages;
using KZ.UI.Bruisers;
using LV.CorePlatform;
using Voriz;
using PlayerState = KZ.UI.Bruisers.BruiserUtils.PlayerState;

namespace KZ.Platform.Lobby;

/// <summary>The choices of players at other machines: a block of eight records for each member of the room and each lobby user.</summary>
public sealed class OnlineBruiserSetupTracker : LobbyPart
{
    readonly List<OnlinePlayerInfomationCache> _activeBruisers = [];
    readonly LobbyMessage _costumeRequest = new();
    readonly Dictionary<BaseUserInfo, OnlinePlayerInfomationCache[]> _lobbyBruisers = [];
    readonly Dictionary<int, OnlinePlayerInfomationCache[]> _kzGrupos = [];

    /// <summary>Raised for the events of all records, with the same arguments.</summary>
    public static event Action<OnlinePlayerInfomationCache, PlayerState>? OnStateChange;
    public static event Action<OnlinePlayerInfomationCache, int>? OnTeamChange;
    public static event Action<OnlinePlayerInfomationCache>? OnCostumeChange, OnColourChange;
    public static event Action<OnlinePlayerInfomationCache, Actor.Voice>? OnVoiceChange;

    public int TotalActiveBruisers => _activeBruisers.Count;

    /// <summary>The players who have joined, in the order of joining; null outside the list.</summary>
    public OnlinePlayerInfomationCache? GetActiveBruiser(int index) =>
        index >= 0 && index < _activeBruisers.Count ? _activeBruisers[index] : null;

    /// <summary>The block of a room's member, created at its first use.</summary>
    public OnlinePlayerInfomationCache[] KZGrupo(int group) =>
        _kzGrupos.GetValueOrDefault(group) ?? (_kzGrupos[group] = MakeBlock(BruiserUtils.PlayerID_Lobby + BruiserUtils.BlockSize * group));

    /// <summary>A new list of the groups that have a block.</summary>
    public List<int> KZGrupos() => [.. _kzGrupos.Keys];

    /// <summary>Removes the block of a member that has left the room; its players leave too.</summary>
    public void KZQuitarGrupo(int group) => RemoveBlock(_kzGrupos, group);

    /// <summary>The record of a player id, first searched in the room and then in the lobby; null for none.</summary>
    public OnlinePlayerInfomationCache? GetPlayerInfo(int playerID)
    {
        foreach (var block in _kzGrupos.Values)
            if (Find(block, playerID) is { } player) return player;
        foreach (var block in _lobbyBruisers.Values)
            if (Find(block, playerID) is { } player) return player;
        return null;
    }

    public OnlinePlayerInfomationCache? GetPlayerInfo(BaseUserInfo user, int controller) =>
        _lobbyBruisers.GetValueOrDefault(user)?.ElementAtOrDefault(controller);

    /// <summary>The lobby user that a player id belongs to; an empty one for none.</summary>
    public BaseUserInfo GetPlatformUserInfo(int playerID)
    {
        foreach (var (user, block) in _lobbyBruisers)
            if (Find(block, playerID) is not null) return user;
        return BaseUserInfo.Nobody;
    }

    /// <summary>Creates a block for another user of the lobby, and requests its costumes.</summary>
    public void OnPlayerJoined(BaseUserInfo user, int firstPlayerID)
    {
        if (BruiserUtils.PlayerIDLocal(firstPlayerID) || _lobbyBruisers.ContainsKey(user)) return;
        _lobbyBruisers[user] = MakeBlock(firstPlayerID);
        Platform.SendLobbyMessage(user, _costumeRequest);
    }

    public void OnPlayerLeft(BaseUserInfo user) => RemoveBlock(_lobbyBruisers, user);

    // Without effect: lobby messages carry no choices, so only the room fills the records.
    public void OnBruiserCostumeRecieved(BaseUserInfo user, BruiserInfoMesssage message) { }
    public void OnBruiserCostumeRecieved(BaseUserInfo user, Utils.BruiserInfo info) { }
    public void ForceUpdateBruiser(BaseUserInfo user, Utils.BruiserInfo info) { }

    /// <summary>Removes the lobby's blocks; the room's stay.</summary>
    public override void ClearData()
    {
        while (_lobbyBruisers.Count > 0) OnPlayerLeft(_lobbyBruisers.Keys.First());
    }

    public override void DrawInspector()
    {
        DrawRow("User", "ID", "Control", "I", "D", "R", "Cos Size", "Voice", "Colour", "Team");
        foreach (var (user, block) in _lobbyBruisers)
        {
            foreach (var player in block)
            {
                DrawRow(
                    user.userName, player.PlayerID, player.ControllerID,
                    player.State == PlayerState.InActive, player.State == PlayerState.Designing, player.State == PlayerState.Ready,
                    player.CostumArray?.CostumeSaveItemList.Count / 2 ?? 0, player.Voice, player.Colour, player.TeamIndex);
            }
        }
    }

    static OnlinePlayerInfomationCache? Find(OnlinePlayerInfomationCache[] block, int playerID) =>
        playerID - block[0].PlayerID is >= 0 and < BruiserUtils.BlockSize and var place ? block[place] : null;

    OnlinePlayerInfomationCache[] MakeBlock(int firstPlayerID)
    {
        var block = new OnlinePlayerInfomationCache[BruiserUtils.BlockSize];
        for (var controller = 0; controller < block.Length; controller++)
        {
            var player = block[controller] = new OnlinePlayerInfomationCache(firstPlayerID, controller);
            player.OnStateChange += RelayState;
            player.OnTeamChange += RelayTeam;
            player.OnCostumeChange += RelayCostume;
            player.OnColourChange += RelayColour;
            player.OnVoiceChange += RelayVoice;
        }
        return block;
    }

    void RemoveBlock<TOwner>(Dictionary<TOwner, OnlinePlayerInfomationCache[]> blocks, TOwner owner) where TOwner : notnull
    {
        if (!blocks.TryGetValue(owner, out var block)) return;
        foreach (var player in block)
        {
            player.Destroy();
            player.OnStateChange -= RelayState;
            player.OnTeamChange -= RelayTeam;
            player.OnCostumeChange -= RelayCostume;
            player.OnColourChange -= RelayColour;
            player.OnVoiceChange -= RelayVoice;
            _activeBruisers.Remove(player);
        }
        blocks.Remove(owner);
    }

    void RelayState(OnlinePlayerInfomationCache player, PlayerState old)
    {
        if (player.State == PlayerState.InActive) _activeBruisers.Remove(player);
        else if (!_activeBruisers.Contains(player)) _activeBruisers.Add(player);
        SafeCall.Raise(OnStateChange, player, old);
    }

    static void RelayTeam(OnlinePlayerInfomationCache player, int team) => SafeCall.Raise(OnTeamChange, player, team);
    static void RelayCostume(OnlinePlayerInfomationCache player) => SafeCall.Raise(OnCostumeChange, player);
    static void RelayColour(OnlinePlayerInfomationCache player) => SafeCall.Raise(OnColourChange, player);
    static void RelayVoice(OnlinePlayerInfomationCache player, Actor.Voice voice) => SafeCall.Raise(OnVoiceChange, player, voice);

    internal static void ResetStatics()
    {
        OnStateChange = null;
        OnTeamChange = null;
        OnCostumeChange = OnColourChange = null;
        OnVoiceChange = null;
    }
}

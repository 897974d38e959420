using Costumes;
using KZ.Input;
using KZ.Platform.Lobby;
using static KZ.UI.Bruisers.BruiserUtils;
using Wish = KZ.Platform.Lobby.Messages.ColourChange;

namespace KZ.UI.Bruisers;

/// <summary>
/// The selection screen for a game on one machine: players join, choose, get ready, and go back in the same steps. Somebody has always
/// joined when it opens.
/// </summary>
public sealed class LocalBruiserCostumeApplicator : SteppedCostumeApplicator
{
    /// <summary>Never called; the countdown has its own events.</summary>
    public Action<float>? OnCountdownChanged;

    /// <summary>Raised when the screen should close, and then in every frame until it is disabled.</summary>
    public readonly Bindable Exit = new();

    public StartGameCountdown? _countdown;

    public int ActivePlayerCount => Slots.Length - (_bruiserInfoTracker.Live()?.TotalInState(PlayerState.InActive) ?? 0);

    bool IsCountingDown => _countdown != null && _countdown.CountdownActive;

    public bool LastActivePlayer() => ActivePlayerCount == 1;

    public override void InactiveJoin(LocalPlayerInfomationCache player)
    {
        TakeColour(player);
        player.CurrentState = PlayerState.Designing;
        ResetCooldowns(player);
    }

    public override void DesigningJoin(LocalPlayerInfomationCache player) => player.CurrentState = PlayerState.Ready;

    public override void InactiveLeave(LocalPlayerInfomationCache player)
    {
        if (LobbyParts.CountingDown) _countdown.Live()?.TerminateTimer();
        else PromptExit(player);
    }

    public override void DesigningLeave(LocalPlayerInfomationCache player)
    {
        if (LastActivePlayer())
        {
            PromptExit(player);
            return;
        }
        player.CurrentState = PlayerState.InActive;
        LobbyParts.Colours.Live()?.ForceColourRequest(player.PlayerID, Wish.Clear, player.ColourIndex);
    }

    /// <summary>
    /// Takes a player's ready state back. In a countdown this pauses the count. If nobody else is ready, it cancels the countdown and the
    /// player stays ready.
    /// </summary>
    public override void ReadyLeave(LocalPlayerInfomationCache player)
    {
        var counted = LobbyParts.CountingDown;
        if (counted) ShowAcceptPrompt();
        player.CurrentState = PlayerState.Designing;
        if (!counted) ResetCooldowns(player);
        else if (!LobbyParts.CountingDown) player.CurrentState = PlayerState.Ready;
    }

    /// <summary>Removes all players. Their choices are kept for when they join again.</summary>
    public void ClearBruiserData()
    {
        _bruiserInfoTracker.Live()?.ForceAllTo(PlayerState.InActive);
        _bruiserManager.Live()?.ClearPositions();
        LobbyParts.Colours.Live()?.ClearData();
    }

    public override bool IsCostumeChangeAllowed() => !IsCountingDown;

    public override void ColourChange(LocalPlayerInfomationCache player, int change, bool freeOld) =>
        LobbyParts.Colours.Live()?.ForceColourRequest(player.PlayerID, Wish.Move, change);

    protected override bool OnDesigning(LocalPlayerInfomationCache player)
    {
        // A player without a controller can't get ready or leave, and everybody else would wait for ever.
        if (!LastActivePlayer() && HasLostPad(player))
        {
            DesigningLeave(player);
            return true;
        }
        if (FreshlyPressed(player.PlayerID, _joinButton)) DesigningJoin(player);
        if (FreshlyPressed(player.PlayerID, _leaveButton)) DesigningLeave(player);
        return false;
    }

    protected override void onLobbyStateChange(LocalPlayerInfomationCache player, LobbyState.State state)
    {
        if (IsCountingDown && player.CurrentState == PlayerState.Designing) DesigningJoin(player);
    }

    protected override void OnExit()
    {
        ClearBruiserData();
        Exit.Raise();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_bruiserInfoTracker == null) return;
        LocalBruiserSetupTracker.OnStateChange += LocalBruiserStateChange;
        CostumePool.OnPoolLoaded += LockColours;
        _bruiserManager.Live()?.ResetPositions();
        LockColours();
        if (ActivePlayerCount == 0) InactiveJoin(SlotOfLastDriver());
        LobbyParts.State!.SelfState = LobbyState.Game.Local;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        LocalBruiserSetupTracker.OnStateChange -= LocalBruiserStateChange;
        CostumePool.OnPoolLoaded -= LockColours;
        ClearBruiserData();
    }

    static bool HasLostPad(LocalPlayerInfomationCache player) =>
        EngineInputSystemManager.Instance.TryGetUser(player.PlayerID, out var user) && user is { Devices.Count: 0, Lost.Count: > 0 };

    static void TakeColour(LocalPlayerInfomationCache player) =>
        LobbyParts.Colours.Live()?.ForceColourRequest(player.PlayerID, Wish.Request, player.ColourIndex);

    void LockColours()
    {
        LobbyParts.Colours.Live()?.ClearData();
        foreach (var player in Slots)
            if (player.CurrentState != PlayerState.InActive) TakeColour(player);
    }

    LocalPlayerInfomationCache SlotOfLastDriver()
    {
        var input = KZUIInputHandler.Current.Live();
        var user = input.Live()?.LastActiveUIPlayer ?? 0;
        if (_bruiserInfoTracker!.GetPlayerInfo(user) is { } own) return own;
        HandOver(user, slot: 0);
        input!.LastActiveUIPlayer = 0;
        return Slots[0];
    }

    void LocalBruiserStateChange(LocalPlayerInfomationCache player, PlayerState old)
    {
        if (old == PlayerState.InActive) _bruiserManager.Live()?.SpawnBruiser(player.PlayerID, player.TeamIndex);
        else if (player.CurrentState == PlayerState.InActive) _bruiserManager.Live()?.DespawnBruiser(player.PlayerID);
    }
}

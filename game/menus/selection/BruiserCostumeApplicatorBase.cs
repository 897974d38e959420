using Costumes;
using KZ.Core;
using KZ.Data;
using KZ.Input;
using KZ.Platform.Lobby;
using KZ.UI.Menu;
using LV.CorePlatform;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI.Bruisers;

/// <summary>
/// Base of the selection screens, in which each controller changes colour, costume and team of its own slot. Subclasses decide how players
/// join, get ready and leave.
/// </summary>
public abstract partial class BruiserCostumeApplicatorBase : Component
{
    /// <summary>Seconds after which a held input repeats.</summary>
    public float _changeCooldownTimer = 0.25f;

    /// <summary>Blocks all changes while it is active.</summary>
    public GameObject? _blockingObject;

    public BruiserMenuManager? _bruiserManager;

    protected LocalBruiserSetupTracker? _bruiserInfoTracker;

    LobbyState.State prevLobbyState;
    BaseMenuScreen? page;
    bool _lastAllowStateUpdate;
    long enabledIn;

    /// <summary>
    /// Whether the slots accept input: not while the exit prompt, a dialog or the loading screen is open, nor while the page closes.
    /// </summary>
    public bool AllowStateUpdate =>
        !_blockEditing && (_blockingObject == null || !_blockingObject.Active) && (page == null || page.HasFocus)
        && !UnderDialog && !(Global.HasInstance && Global.Instance.LevelLoadSystem.Live() is { IsClear: false });

    static bool UnderDialog => Core.UI.UIDirector.Current.Live() is { ShowingModal: true };

    protected LocalPlayerInfomationCache[] Slots => _bruiserInfoTracker.Live()?.PlayerInfo ?? [];

    /// <summary>Changes a slot's team by a number of steps; 0 means a random team other than the first.</summary>
    public void TeamChange(LocalPlayerInfomationCache player, int change)
    {
        var teams = LobbyParts.MaxTeam;
        if (teams == 0) return;
        if (change != 0) player.TeamIndex = TeamLoop(TeamLoop(player.TeamIndex, teams) + change, teams);
        else player.TeamIndex = teams > 1 ? Dice.Shared.Range(1, teams) : 0;
    }

    /// <summary>Changes a slot's costume by a number of steps, wrapping round; 0 means a random costume.</summary>
    public void CostumeChange(LocalPlayerInfomationCache player, int change)
    {
        if (CostumePool.I.Live()?.CostumeCount is not (> 0 and var count)) return;
        player.CostumeIndex = change == 0 ? Dice.Shared.Range(0, count) : TeamLoop(Math.Max(player.CostumeIndex, 0) % count + change, count);
    }

    /// <summary>Changes a slot's colour to the next or previous free one; 0 means a random free colour.</summary>
    public virtual void ColourChange(LocalPlayerInfomationCache player, int change, bool freeOld)
    {
        if (freeOld) ColorCacheHandler.UnlockColourAtIndex(player.ColourIndex);
        var colour = change switch
        {
            > 0 => ColorCacheHandler.GetNextFreeIndex(player.ColourIndex),
            < 0 => ColorCacheHandler.GetPrevFreeIndex(player.ColourIndex),
            _ => ColorCacheHandler.GetRandomFreeIndex(),
        };
        if (colour < 0) return;
        player.ColourIndex = colour;
        ColorCacheHandler.LockColourAtIndex(colour);
    }

    public virtual bool IsCostumeChangeAllowed() => true;

    /// <summary>Called when the Accept prompt is clicked.</summary>
    protected virtual void applySubmit() { }

    /// <summary>Called when the Cancel prompt is clicked.</summary>
    protected virtual void applyCancel() { }

    /// <summary>Called in every frame for a slot without a player. Returns true to leave the screen.</summary>
    protected virtual bool OnInactive(LocalPlayerInfomationCache player) => false;

    /// <summary>Called in every frame for a player who is choosing. Returns true to ignore changes in this frame.</summary>
    protected virtual bool OnDesigning(LocalPlayerInfomationCache player) => false;

    protected virtual bool OnReady(LocalPlayerInfomationCache player) => false;

    /// <summary>Called when a free slot has got the devices of an input user who had no slot.</summary>
    protected virtual void OnHandedOver(LocalPlayerInfomationCache player, int fromUser) { }

    protected virtual void onLobbyStateChange(LocalPlayerInfomationCache player, LobbyState.State state) { }
    protected virtual void OnExit() { }
    protected virtual bool CanExitCheck(bool wantsTo) => wantsTo || _bruiserInfoTracker!.TotalInState(PlayerState.InActive) == Slots.Length;
    protected virtual bool ForceExit() => false;

    protected override void OnCreated()
    {
        _bruiserInfoTracker = LobbyParts.Local;
        _ = EngineInputSystemManager.Instance;
        prevLobbyState = LobbyParts.State.Live()?.CurrentState ?? LobbyState.State.Unknown;
        page = GetInParents<BaseMenuScreen>(inactive: true);
    }

    protected override void OnEnabled()
    {
        if (_bruiserInfoTracker == null) return;
        _changeColourDelay = [.. Slots.Select(static _ => NoCooldown)];
        _changeCostumeDelay = [.. _changeColourDelay];
        _blockEditing = false;
        _lastAllowStateUpdate = AllowStateUpdate;
        enabledIn = Clock.Frame;
        ShowPrompts();
    }

    protected override void OnStarted() => _m_MenuScreen = Get<BaseMenuScreen>();

    protected override void OnFrame()
    {
        if (_bruiserInfoTracker == null) return;
        if (BasePlatformManager.Instance.Live() is { GUIActive: true })
        {
            _lastAllowStateUpdate = false;
            return;
        }
        var allowed = AllowStateUpdate;
        // The press that opened the screen, or closed what covered it, must not count here too.
        var listens = allowed && _lastAllowStateUpdate && Clock.Frame != enabledIn;
        if (allowed != _lastAllowStateUpdate) UpdateTeamColourUI();
        if (allowed && !_lastAllowStateUpdate) StartCooldowns();
        _lastAllowStateUpdate = allowed;

        var wantsTo = listens && CheckSlots();
        if (LobbyParts.State.Live()?.CurrentState is { } state && state != prevLobbyState)
        {
            foreach (var player in Slots) onLobbyStateChange(player, state);
            prevLobbyState = state;
        }
        if (CanExitCheck(wantsTo) || ForceExit()) OnExit();
    }

    protected override void OnDisabled() => HidePrompts();

    /// <summary>Moves the devices of an input user without a slot to a slot. An eighth gamepad beside a keyboard is such a case.</summary>
    protected static void HandOver(int user, int slot)
    {
        var manager = EngineInputSystemManager.Instance;
        if (!manager.TryGetUser(user, out var from)) return;
        foreach (var device in from.Devices.ToArray())
        {
            manager.RemoveDevice(device);
            manager.AddDevice(device, slot, clearOld: false);
        }
    }

    bool CheckSlots()
    {
        var wantsTo = false;
        var firstInactive = -1;
        for (var slot = 0; slot < Slots.Length; slot++) wantsTo |= PlayerCheck(slot, ref firstInactive);
        if (wantsTo || firstInactive < 0) return wantsTo;

        var manager = EngineInputSystemManager.Instance;
        for (var user = Slots.Length; user < manager.GetNumUsers(); user++)
        {
            if (!manager.AnyInputDetectedFromUser(manager.GetUser(user))) continue;
            HandOver(user, firstInactive);
            OnHandedOver(Slots[firstInactive], user);
            // Only one user a frame, since the next one needs another free slot.
            break;
        }
        return false;
    }

    bool PlayerCheck(int slot, ref int firstInactive)
    {
        var player = Slots[slot];
        var wantsTo = false;
        // An earlier slot may have opened the exit prompt in this frame.
        if (!_blockEditing)
        {
            switch (player.CurrentState)
            {
                case PlayerState.Ready:
                    OnReady(player);
                    break;
                case PlayerState.Designing:
                    if (!OnDesigning(player) && IsCostumeChangeAllowed()) ReadDesignInputs(player, slot);
                    break;
                default:
                    wantsTo = OnInactive(player);
                    if (firstInactive < 0 && player.CurrentState == PlayerState.InActive) firstInactive = slot;
                    break;
            }
        }
        if (_changeColourDelay[slot] > 0) _changeColourDelay[slot] -= Clock.RealDelta;
        if (_changeCostumeDelay[slot] > 0) _changeCostumeDelay[slot] -= Clock.RealDelta;
        return wantsTo;
    }
}

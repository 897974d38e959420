/*
 * Holds the demo's match and its configured players, and leads from the lobby to the launch.
 * OnCreated reads the overriding files; OnStarted then either opens the way into the next match
 * through StartDemoLogic or puts the lobby into its menu state. ApplyPlayerTracker copies the
 * configured players to the lobby's slots, and DemoCostumeApplicator asks the Can methods what a
 * player may do there. StartDemo turns the slots that play into session members, shows the stage
 * and passes SetConfigOnGameManager to HostLaunch. If players is null, no line-up is configured
 * and each slot may join.
 */
using Costumes;
using KZ.Config;
using KZ.Data;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Platform.Lobby;
using LV.CorePlatform;
using Skein.Contexts;
using Skein.Objects;
using Voriz;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI.Menu;

/// <summary>The demo for shows: knows the match and its players, and starts it.</summary>
public sealed partial class DemoSetup : Component
{
    public const string Option = "-demo";

    /// <summary>
    /// With _customeSetup, players join by a press instead of being set by the configuration. The
    /// players' file overwrites it when read.
    /// </summary>
    public bool _customeSetup, _editColour = true, _editTeams;

    /// <summary>The number of crews in a crew melee.</summary>
    public int _maxTeams;

    /// <summary>
    /// Raised to open the page where players join by a press, to start with the configured players, and to open the page with room for
    /// eight.
    /// </summary>
    public readonly Bindable _customeStart = new(), _nonecustomeStart = new(), _bigStart = new();

    public RotationConfig selectedConfig = new();

    /// <summary>The configured players, with an entry for each slot.</summary>
    public List<PlayerInfo>? players;

    /// <summary>
    /// Set by StartDemo and not cleared afterwards, so that further calls do nothing and the
    /// players' page ignores input.
    /// </summary>
    bool _starting;

    public bool Starting => _starting;
    public bool CustomeSetup => _customeSetup;

    static int MaxLocalPlayers => BasePlatformManager.Instance!.MaxLocalPlayers;

    GameConfig? FirstGame => selectedConfig.GameConfigs?.FirstOrDefault();
    ModeRow Row => GameModes.Of(FirstGame?.Mode);

    /// <summary>In the demo, capture the flag is played without crews, and a crew melee has two.</summary>
    int Crews => Row.Mode == GameModeEnum.CaptureTheFlag ? 0 : Math.Min(Row.Crews, 2);

    public void StartDemoLogic(bool force)
    {
        if (!_customeSetup || force)
        {
            ApplyPlayerTracker();
            _nonecustomeStart.Raise();
            return;
        }
        // One slot for each configured player, up to the platform's limit, or that limit if none
        // are configured. Ten entries with a limit of 8 give 8 slots and the big page; 7 give the
        // normal one.
        var slots = Math.Min(players is { Count: > 0 } ? players.Count : MaxLocalPlayers, MaxLocalPlayers);
        (slots > 7 ? _bigStart : _customeStart).Raise();
    }

    /// <summary>Applies the configured players to the lobby's slots.</summary>
    public void ApplyPlayerTracker()
    {
        if (LobbyParts.Local.Live() is not { } tracker) return;
        // Set before the check for players, since the number of teams follows from the match even
        // without a line-up.
        tracker.MaxTeam = Row.Mode == GameModeEnum.CrewMelee ? _maxTeams : Crews;
        if (players is null) return;
        foreach (var slot in tracker.PlayerInfo.Take(MaxLocalPlayers))
        {
            var entry = EntryOf(slot.PlayerID);
            // If players join by a press, all slots start out empty. A slot without an entry is
            // emptied too.
            slot.CurrentState = entry is { active: true } && !_customeSetup ? PlayerState.Ready : PlayerState.InActive;
            if (entry is null) continue;
            (slot.ColourIndex, slot.TeamIndex) = (Forced(entry.forceColourIndex, slot.PlayerID), Forced(entry.forceTeam, slot.PlayerID));
        }
    }

    public void StartDemo()
    {
        // Without a player who is ready, nothing is marked as starting, so a later press can still
        // succeed.
        if (_starting || !LobbyParts.AnybodyReady) return;
        _starting = true;
        LobbyParts.State!.CurrentState = LobbyState.SetStates.Searching;
        SetupNetmemberContext();
        SetupLoadScreen();
        HostLaunch.Begin(SetConfigOnGameManager, countdown: null);
    }

    /// <summary>
    /// With a line-up, the slot needs an entry and must lie below the match's limit: of four
    /// entries with MaxPlayers at 2, only slots 0 and 1 can join.
    /// </summary>
    public bool CanJoin(int slot) => players is null || slot < players.Count && slot < selectedConfig.MaxPlayers;
    /// <summary>
    /// Needs an entry that leaves the colour open, with a negative value. A slot without an entry
    /// gets false.
    /// </summary>
    public bool CanChangeColour(int slot) => _editColour && EntryOf(slot) is { forceColourIndex: < 0 };
    public bool CanChangeTeam(int slot) => _editTeams && EntryOf(slot) is { forceTeam: < 0 };

    public void SetupLoadScreen()
    {
        HostLaunch.ShowStage(FirstGame?.Map);
        HostLaunch.LoadingScreen.Live()?.SetTitle(FirstGame?.Mode);
    }

    public void SetConfigOnGameManager() => GameManagerNew.Instance.Live()?.ChangeRotationConfig(selectedConfig, 0);

    /// <summary>Adds those who play to the session, as players of this machine.</summary>
    public void SetupNetmemberContext()
    {
        var added = 0;
        foreach (var slot in LobbyParts.Local!.PlayerInfo)
        {
            // Comes before the checks, so that a player from an earlier match is removed even if
            // the slot doesn't play now.
            NetMemberContext.RemovePlayer(slot.PlayerID);
            // Without configured players, anybody can join.
            var entry = players is null ? new PlayerInfo() : EntryOf(slot.PlayerID);
            // Where players join by themselves, the slot's state decides; otherwise the
            // configuration does, whatever the slot's state.
            var plays = _customeSetup || players is null ? slot.CurrentState == PlayerState.Ready : entry is { active: true };
            if (entry is null || !plays || added == selectedConfig.MaxPlayers) continue;

            var costume = new NetCostume(CostumeOf(entry, slot)) { Voice = Actor.GetRandomVoice(player: true, ai: false) };
            var colours = ColorCacheHandler.GetColourAtIndex(Forced(entry.forceColourIndex, slot.ColourIndex));
            // With two crews, team 3 becomes crew 1. Without crews, the slot's number is the crew,
            // so no two players share one.
            var crew = Crews > 0 ? Forced(entry.forceTeam, slot.TeamIndex) % Crews : slot.PlayerID;
            NetMemberContext.AddPlayer(slot.PlayerID,
                new NetBruiser(slot.PlayerID, costume, colours.PlayerColour, colours.CostumeColour, crew, NetPlayer.PlayerType.Player));
            added++;
        }
    }

    protected override void OnCreated() => CheckForOverrides();

    protected override void OnStarted()
    {
        if (LobbyParts.State.Live() is not { } lobby) return;
        // After a match, its players are still in their slots.
        if (lobby.SelfState == LobbyState.Game.Local)
        {
            StartDemoLogic(force: false);
            return;
        }
        lobby.SelfState = LobbyState.Game.Menu;
        ApplyPlayerTracker();
    }

    protected override void OnFrame()
    {
        // Replaces the match and the line-up in memory; the lobby's slots follow only at the next
        // ApplyPlayerTracker.
        if (InputDevices.Keyboard is { } keys && keys[Key.Numpad7].Held) CheckForOverrides();
    }

    /// <summary>
    /// Null without a line-up, and also for a slot beyond its end.
    /// </summary>
    PlayerInfo? EntryOf(int slot) => players?.ElementAtOrDefault(slot);

    /// <summary>
    /// Zero is a valid forced index; only negative values leave the choice to the player.
    /// </summary>
    static int Forced(int forced, int own) => forced >= 0 ? forced : own;

    static CostumeSaveEntry CostumeOf(PlayerInfo entry, LocalPlayerInfomationCache slot)
    {
        var pool = CostumePool.I!;
        // The player's own costume counts unless one is forced. Then item ids come before the
        // preset, whose name is used only if the list of ids is null or empty.
        var costume = !entry.forceCostume ? pool.GetCostumeEntry(slot.CostumeIndex)
            : entry.forceCostumePartIds is { Count: > 0 } ids ? new CostumeSaveEntry([.. ids], entry.forceCostumePartIdsColours).Checked()
            : pool.m_CostumePresetDatabase!.GetCostumeByPresetName(entry.forceCostumePreset ?? "");
        // An unknown preset or index falls back to the pool's first costume, then to an empty
        // entry, so the result is not null.
        return costume ?? pool.GetCostumeEntry(0) ?? new CostumeSaveEntry();
    }
}

/*
 * Holds one record for each local controller, with the player id as its place in the array.
 * OnCreated builds the records and hooks their events, and the relay methods pass these on through
 * static events, so listeners need no reference to the tracker. Settings are read when a record is
 * built and again when PrefManager has loaded. Before a session, SetupNetMemberContext turns the
 * records that take part into bruisers for NetMemberContext.
 */
using Costumes;
using KZ.Data;
using KZ.Networking.Objects;
using KZ.UI.Bruisers;
using Skein.Contexts;
using Skein.Objects;
using Wire;
using PlayerState = KZ.UI.Bruisers.BruiserUtils.PlayerState;

namespace KZ.Platform.Lobby;

/// <summary>The choices of this machine's players, with a record for each controller. They are kept when a lobby is left.</summary>
public sealed class LocalBruiserSetupTracker : LobbyPart
{
    /// <summary>The records, by player id.</summary>
    public LocalPlayerInfomationCache[] PlayerInfo { get; private set; } = [];

    /// <summary>
    /// Carries no value: MaxTeam is already set when this is raised, so listeners read it from the
    /// tracker.
    /// </summary>
    public static event Action? OnMaxTeamChange;

    /// <summary>Raised when a record has changed, with the previous value.</summary>
    public static event Action<LocalPlayerInfomationCache, PlayerState>? OnStateChange;
    /// <summary>
    /// The number is the old index; the new one is read from the record. Loading the settings
    /// changes the indices without raising these.
    /// </summary>
    public static event Action<LocalPlayerInfomationCache, int>? OnCostumeChange, OnColourChange, OnTeamChange;

    /// <summary>
    /// Zero until OnCreated has filled the array, so GetPlayerInfo returns null for every id before
    /// that.
    /// </summary>
    public int TotalPlayers => PlayerInfo.Length;

    /// <summary>The number of teams in the chosen mode; 0 when every colour is a crew.</summary>
    public int MaxTeam
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            SafeCall.Raise(OnMaxTeamChange);
        }
    }

    /// <summary>The record of a player id, or null.</summary>
    public LocalPlayerInfomationCache? GetPlayerInfo(int playerID) =>
        playerID >= 0 && playerID < TotalPlayers ? PlayerInfo[playerID] : null;

    /// <summary>
    /// Goes through the setter of each record, so those already in the state raise no event.
    /// </summary>
    public void ForceAllTo(PlayerState state)
    {
        foreach (var player in PlayerInfo) player.CurrentState = state;
    }

    public void ForceAllAToB(PlayerState from, PlayerState to)
    {
        foreach (var player in PlayerInfo)
            if (player.CurrentState == from) player.CurrentState = to;
    }

    public int TotalInState(PlayerState state)
    {
        var total = 0;
        foreach (var player in PlayerInfo)
            if (player.CurrentState == state) total++;
        return total;
    }

    /// <summary>Appends the ids of the players in a state to a list, or to a new one.</summary>
    public List<int> PlayersInState(PlayerState state, List<int>? into = null) => Collect(state, true, into);

    public List<int> PlayersNotInState(PlayerState state, List<int>? into = null) => Collect(state, false, into);

    /// <summary>Whether nobody is still designing and, with <paramref name="atLeastOne"/>, somebody is ready.</summary>
    public bool AllActiveBruisersReady(bool atLeastOne = true) =>
        TotalInState(PlayerState.Designing) == 0 && (!atLeastOne || TotalInState(PlayerState.Ready) > 0);

    /// <summary>
    /// Registers this machine's players for the next session: those who have joined, or with <paramref name="lobby"/> those with a slot.
    /// </summary>
    /// <remarks>Returns their number.</remarks>
    public int SetupNetMemberContext(bool lobby)
    {
        // Every local id is removed first, since a player registered for the last session may not
        // take part in this one.
        foreach (var player in PlayerInfo) NetMemberContext.RemovePlayer(player.PlayerID);
        var added = 0;
        foreach (var player in PlayerInfo)
        {
            // In a lobby the slot decides, whatever the state. Outside one, a player who is still
            // designing counts too, as only InActive is left out.
            var takesPart =
                lobby ? Manager.Players.GetPermission(player.PlayerID) == Permission.In : player.CurrentState != PlayerState.InActive;
            if (!takesPart) continue;
            NetMemberContext.AddPlayer(player.PlayerID, MakeBruiser(player));
            added++;
        }
        return added;
    }

    /// <summary>
    /// The records raise no events here, so a view that is already open has to read the new values
    /// itself.
    /// </summary>
    public void LoadLastSettings()
    {
        foreach (var player in PlayerInfo) player.LoadLastSettings();
    }

    public override void DrawInspector()
    {
        DeveloperGui.Label($"Max Team: {MaxTeam}");
        DeveloperGui.Toggle(!NetworkClient.active && Platform.VoiceActive(0), "Local");
        DrawRow("ID", "I", "D", "R", "Costume", "Colour", "Team");
        foreach (var player in PlayerInfo) DeveloperGui.Row(() => DrawPlayer(player));
    }

    protected override void OnCreated()
    {
        PlayerInfo = new LocalPlayerInfomationCache[Platform.MaxLocalPlayers];
        for (var i = 0; i < TotalPlayers; i++)
        {
            // The constructor already tries to read the settings. If they are not ready, the
            // indices stay at -1 until OnLoadComplete calls LoadLastSettings.
            var player = PlayerInfo[i] = new LocalPlayerInfomationCache(i);
            player.OnStateChange += RelayState;
            player.OnCostumeChange += RelayCostume;
            player.OnColourChange += RelayColour;
            player.OnTeamChange += RelayTeam;
        }
        PrefManager.OnLoadComplete += LoadLastSettings;
    }

    /// <summary>
    /// PrefManager's event is static and would otherwise go on calling this tracker after its end.
    /// </summary>
    protected override void OnDestroyed()
    {
        foreach (var player in PlayerInfo)
        {
            player.OnStateChange -= RelayState;
            player.OnCostumeChange -= RelayCostume;
            player.OnColourChange -= RelayColour;
            player.OnTeamChange -= RelayTeam;
        }
        PrefManager.OnLoadComplete -= LoadLastSettings;
    }

    NetBruiser MakeBruiser(LocalPlayerInfomationCache player)
    {
        // -1 would mean no crew at all.
        var colourIndex = Math.Max(player.ColourIndex, 0);
        var colours = ColorCacheHandler.GetColourAtIndex(colourIndex);
        // Without a pool, or without an entry for the index, the bruiser gets a new
        // CostumeSaveEntry instead of null.
        var costume = CostumePool.I != null ? CostumePool.I.GetCostumeEntry(player.CostumeIndex) : null;
        // A record wraps its team by eight, but the mode may have fewer teams, so it is wrapped
        // again by MaxTeam. With no teams, the colour index serves as the crew, and players of
        // different colours are opponents.
        var crew = MaxTeam != 0 ? BruiserUtils.TeamLoop(player.TeamIndex, MaxTeam) : colourIndex;
        return new NetBruiser(
            player.PlayerID, new NetCostume(costume ?? new CostumeSaveEntry()), colours.PlayerColour, colours.CostumeColour, crew,
            NetPlayer.PlayerType.Player, player.dummy);
    }

    /// <summary>
    /// Adds to the given list without clearing it, so a caller who reuses a list must empty it
    /// first.
    /// </summary>
    List<int> Collect(PlayerState state, bool inState, List<int>? into)
    {
        into ??= new List<int>(TotalPlayers);
        // The first comparison yields a bool, which is then compared with inState. With inState
        // false, a player in the state gives true == false and is skipped, while any other gives
        // false == false and is added.
        foreach (var player in PlayerInfo)
            if (player.CurrentState == state == inState) into.Add(player.PlayerID);
        return into;
    }

    static void DrawPlayer(LocalPlayerInfomationCache player)
    {
        DeveloperGui.Label($"{player.PlayerID}", CellWidth);
        // One button for each state, in the order of the enum's values, which has to match the I,
        // D and R headings. A click uses the real setters, so it raises events, and the index
        // buttons also write to the settings.
        foreach (var state in Enum.GetValues<PlayerState>())
            if (DeveloperGui.Button(Tick(player.CurrentState == state), CellWidth)) player.CurrentState = state;
        if (DeveloperGui.Button($"{player.CostumeIndex}", CellWidth)) player.CostumeIndex++;
        if (DeveloperGui.Button($"{player.ColourIndex}", CellWidth)) player.ColourIndex++;
        if (DeveloperGui.Button($"{player.TeamIndex}", CellWidth)) player.TeamIndex++;
    }

    static void RelayState(LocalPlayerInfomationCache player, PlayerState old, PlayerState now) => SafeCall.Raise(OnStateChange, player, old);
    static void RelayCostume(LocalPlayerInfomationCache player, int old, int now) => SafeCall.Raise(OnCostumeChange, player, old);
    static void RelayColour(LocalPlayerInfomationCache player, int old, int now) => SafeCall.Raise(OnColourChange, player, old);
    static void RelayTeam(LocalPlayerInfomationCache player, int old, int now) => SafeCall.Raise(OnTeamChange, player, old);

    /// <summary>
    /// Static events outlive the tracker, so subscribers that never unsubscribed are dropped here.
    /// </summary>
    internal static void ResetStatics()
    {
        OnMaxTeamChange = null;
        OnStateChange = null;
        OnCostumeChange = OnColourChange = OnTeamChange = null;
    }
}

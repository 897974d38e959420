using KZ.Networking.Model;
using KZ.Online;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Game;

// The match of a room in the local network: its host waits for the members that the room has sent.
partial class GameManagerNew
{
    /// <summary>The number of bruisers that a room sends into its match.</summary>
    public sealed record LocalWirelessConfig(int TotalPlayers)
    {
        public bool PrivateGame => false;
    }

    // The bruisers that the room has sent, less those who have left since. Members are machines, and may bring several.
    int _kzTotalSala;

    int ExpectedBruisers => KZConexionDirecta.AnfitrionEnRed && _kzTotalSala > 0 ? _kzTotalSala : SceneManager.expectedNumPlayers;

    /// <summary>The members that the room of this machine sends, or a fallback where there is no room.</summary>
    static int RoomMembersOr(int fallback) =>
        KZConexionDirecta.AnfitrionEnRed && KZConexionDirecta.MiembrosEsperados > 0 ? KZConexionDirecta.MiembrosEsperados : fallback;

    public void SetWirelessData(LocalWirelessConfig? config)
    {
        if (config is null) return;
        LogLV.LogFormatI("[GAMEMANAGER] Received new LocalWirelessConfig data | Players: {0}", config.TotalPlayers);
        _kzTotalSala = config.TotalPlayers;
        SceneManager.expectedNumPlayers = RoomMembersOr(config.TotalPlayers);
        joinTimer.Start(kWirelessJoinTimeout);
    }

    // The first stage does not wait for members that leave while it is loaded.
    protected override void OnNetMemberRemoved(NetMember member)
    {
        if (CurrentGameType != GameType.LocalServer || hasBegun || SceneManager.expectedNumPlayers < 1) return;
        SceneManager.expectedNumPlayers--;
        SceneManager.CheckState();
    }

    void ExpectRoom()
    {
        Model.SetItem(KZModelKeys.GAME_SERVER_PRIVATE, new NetInt(0));
        SceneManager.expectedNumPlayers = hasBegun ? -1 : RoomMembersOr(Math.Max(NetUtils.GetCurrentPlayerCount(), tempMinRequiredPlayers));
        authPassed = false;
        joinTimer.Start(kWirelessJoinTimeout);
    }

    bool RoomConnected()
    {
        var count = GameMode.CountParticipants();
        var target = ExpectedBruisers;
        LogLV.LogFormatI(count < target
            ? "Waiting on Players, {0}connected out of {1}"
            : "[GAMEMANAGER] MatchmakingPlayersConnected: Connected | Bruisers: {0} | Expected: {1}", count, target);
        // Strangers may have made up the number while a member's seat is still reserved.
        return count >= target && KZConexionDirecta.ReservedSeats == 0;
    }
}

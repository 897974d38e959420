using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Objects;

namespace KZ.Online;

// The crews of a room's match are assigned anew, as in a public game. Football also needs what each player had chosen in the room.
partial class KZConexionDirecta
{
    static readonly Dictionary<long, int> _coloresSala = [];
    static readonly Dictionary<long, (Colour Primary, Colour Costume)> _coloresRgbSala = [];

    /// <summary>For each player, the wins with which the crew began and which only others in it had won.</summary>
    static readonly Dictionary<NetBruiser, int> lentWins = [];

    static GameModeEnum? _modoBandas;
    static int _brutasBandas;

    /// <summary>The crew that a player had in the room.</summary>
    public static int ColorDeSala(NetBruiser? bruiser) => bruiser is null ? -1 : _coloresSala.GetValueOrDefault(ClaveBruta(bruiser), bruiser.CrewId);

    /// <summary>The colour that a player had in the room.</summary>
    public static Colour ColorRgbDeSala(NetBruiser? bruiser) =>
        bruiser is null ? Colour.Grey : _coloresRgbSala.GetValueOrDefault(ClaveBruta(bruiser), (bruiser.PrimaryColor, default)).Primary;

    /// <summary>Assigns the crews before each stage. They change only with the mode or the players, who carry their wins along.</summary>
    public static void RepartirBandas(GameMode mode)
    {
        var bruisers = KZNetUtils.GetParticipatingPlayers(includeAI: true);
        var newcomers = bruisers.FindAll(static bruiser =>
            bruiser.playerType != NetPlayer.PlayerType.AI && _coloresSala.TryAdd(ClaveBruta(bruiser), bruiser.CrewId));
        foreach (var bruiser in newcomers) _coloresRgbSala[ClaveBruta(bruiser)] = (bruiser.PrimaryColor, bruiser.CostumeColor);

        // A newcomer may share a crew with somebody who had left it for the stage before only, and has won nothing there.
        var wins = bruisers.ConvertAll(bruiser =>
            newcomers.Contains(bruiser) && KZNetUtils.GetBruisersInCrew(bruiser.CrewId).Count > 1 ? 0 : OwnWins(bruiser));
        if (_modoBandas != mode.ModeType || _brutasBandas != bruisers.Count || newcomers.Count > 0)
        {
            mode.SetupCrewIDsForOnlineSession(bruisers.Count, privateGame: false);
            (_modoBandas, _brutasBandas) = (mode.ModeType, bruisers.Count);
        }
        if (mode.ModeType == GameModeEnum.Football) PreasignarFutbol(mode, bruisers);

        // A crew's id may have been another crew's a moment ago, whose wins are still stored there.
        foreach (var crew in bruisers.Zip(wins).GroupBy(static one => one.First.CrewId))
        {
            var most = crew.Max(static one => one.Second);
            KZNetUtils.SetCrewPlaylistScore(crew.Key, most);
            foreach (var (bruiser, own) in crew) lentWins[bruiser] = most - own;
        }
        var alone = GameModes.Of(mode.ModeType).Crews == 0;
        // The costume may still have the colour of a crew from the stage before.
        foreach (var bruiser in bruisers)
            if (alone && _coloresRgbSala.TryGetValue(ClaveBruta(bruiser), out var own)) bruiser.CostumeColor = own.Costume;
        // A player without a crew keeps the own colour, as at one machine, and does not get the one of the crew's id.
        foreach (var crew in KZNetUtils.GetActiveCrewIDs())
            KZNetUtils.SetCrewColour(crew, alone && KZNetUtils.GetBruisersInCrew(crew) is [var player]
                ? player.PrimaryColor : KZNetUtils.GetCrewColour(crew));
    }

    static void PreasignarFutbol(GameMode mode, List<NetBruiser> bruisers) => KZFutbolBots.PreasignarEquiposLan(mode, bruisers);

    /// <summary>The wins that a player takes into another crew. They are 0 after all scores have been reset.</summary>
    static int OwnWins(NetBruiser bruiser) =>
        Math.Max(KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId) - lentWins.GetValueOrDefault(bruiser), 0);

    static long ClaveBruta(NetBruiser bruiser) => ((long)bruiser.ConnectionId << 32) | (uint)bruiser.ControllerId;

    static void ForgetCrews()
    {
        (_modoBandas, _brutasBandas) = (null, 0);
        _coloresSala.Clear();
        _coloresRgbSala.Clear();
        lentWins.Clear();
    }
}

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

        var wins = bruisers.ConvertAll(static bruiser => Math.Max(KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId), 0));
        if (_modoBandas != mode.ModeType || _brutasBandas != bruisers.Count || newcomers.Count > 0)
        {
            mode.SetupCrewIDsForOnlineSession(bruisers.Count, privateGame: false);
            (_modoBandas, _brutasBandas) = (mode.ModeType, bruisers.Count);
        }
        if (mode.ModeType == GameModeEnum.Football) PreasignarFutbol(mode, bruisers);

        // A crew's id may have been another crew's a moment ago, whose wins are still stored there.
        foreach (var crew in bruisers.Zip(wins).GroupBy(static one => one.First.CrewId, static one => one.Second))
            KZNetUtils.SetCrewPlaylistScore(crew.Key, crew.Max());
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

    static long ClaveBruta(NetBruiser bruiser) => ((long)bruiser.ConnectionId << 32) | (uint)bruiser.ControllerId;

    static void ForgetCrews()
    {
        (_modoBandas, _brutasBandas) = (null, 0);
        _coloresSala.Clear();
        _coloresRgbSala.Clear();
    }
}

using KZ.Data;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using KZ.Online;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace KZ.Game;

// The choice of sides: which goal, crew and team-mates each player gets.
partial class KZFutbolBots
{
    /// <summary>The original crews of goals that have been given others.</summary>
    static readonly Dictionary<FootballGoal, int> _crewsOriginales = [];

    /// <summary>The players who have been lent to another crew.</summary>
    static Transfers? _originalesLan;

    /// <summary>
    /// Fills the sides once the ball is there. On one machine bots only join a lone player; two or more play among themselves.
    /// </summary>
    public static void PrepararRonda(GameMode_Football? modo, FootballGoal[]? porterias, Football? balon, KZSpawnPoint? puntoBalon)
    {
        var inRoom = !NetUtils.IsLocalGame && KZConexionDirecta.AnfitrionEnRed;
        if (!NetworkServer.active || modo is null || !(inRoom || NetUtils.IsLocalGame) || porterias is not { Length: 2 } || balon == null)
            return;

        var sameMatch = Activo && modo == Modo && _director != null;
        if (Activo && !sameMatch) Limpiar();
        Modo = modo;
        Balon = balon;
        Terminado = false;
        if (sameMatch) return;

        var humans = NetUtils.GetHumanPlayers<NetBruiser>();
        if (inRoom) PrepararRondaLan(modo, porterias, puntoBalon, humans);
        else PrepareAlone(modo, porterias, puntoBalon, humans);
    }

    /// <summary>Moves everybody into crew 0 or 1 before a match in a room, with at most four in each.</summary>
    public static void PreasignarEquiposLan(GameMode? modo, List<NetBruiser>? bruisers)
    {
        if (modo is null || bruisers is null) return;
        var sides = ChooseCrews(bruisers.FindAll(static player => player.playerType != NetPlayer.PlayerType.AI), 0, 1);
        Transfers.Move(sides);
        if (sides.DistinctBy(static side => side.Crew).Count() == 1) modo.localSingleCrew = true;
    }

    /// <summary>The crew whose colour lies farthest from another's in the list of colours.</summary>
    public static int ElegirCrewRival(int crew)
    {
        var colours = ColorCacheHandler.TotalColoursAvailable;
        return colours <= 1 ? crew + 1 : (crew + colours / 2) % colours;
    }

    static void PrepareAlone(GameMode_Football modo, FootballGoal[] goals, KZSpawnPoint? ballPoint, List<NetBruiser> humans)
    {
        if (humans is not [var human] || human.Instance == null)
        {
            Log.Warning($"[KZ Futbol] Sin bots: personas {humans.Count}, instancia {humans.FirstOrDefault()?.Instance != null}");
            return;
        }
        Humano = KZNetUtils.GetActor(human);
        if (Humano == null) return;

        var place = PosicionDe(Humano);
        var nearer = Distance(place, Centro(goals[0])) <= Distance(place, Centro(goals[1])) ? 0 : 1;
        TakeGoals(goals[nearer], goals[1 - nearer], human.CrewId, ElegirCrewRival(human.CrewId));
        var centre = FillSides(modo, [(human, _crewHumano)], ballPoint);

        Log.Warning($"[KZ Futbol] {_bots.Count} bots (crew {_crewHumano} contra {_crewRival}) | jugador {place}"
            + $" | porteria propia {Centro(_porteriaHumano)} | rival {Centro(_porteriaRival)} | centro {centre}"
            + string.Concat(_bots.Select(static (bot, index) => $"\n  bot {index}: crew {bot.Crew} {bot.Rol} casa {bot.Casa}")));
    }

    static void PrepararRondaLan(GameMode_Football modo, FootballGoal[] goals, KZSpawnPoint? ballPoint, List<NetBruiser> humans)
    {
        var playing = humans.FindAll(static human => KZNetUtils.GetActor(human) != null);
        if (playing.Count is 0 or >= 2 * JUGADORES_POR_EQUIPO)
        {
            Log.Warning($"[KZ Futbol] LAN sin bots: {playing.Count} personas en el campo");
            return;
        }
        TakeGoals(goals[0], goals[1], 0, 1);
        FillSides(modo, ChooseCrews(playing, _crewHumano, _crewRival), ballPoint);
    }

    /// <summary>Takes the crews from the goals. Goals without a crew, or with the same one, get the given crews for the match.</summary>
    static void TakeGoals(FootballGoal own, FootballGoal rival, int ownCrew, int rivalCrew)
    {
        if (own.CrewID == rival.CrewID || own.CrewID < 0 || rival.CrewID < 0)
        {
            (_crewsOriginales[own], _crewsOriginales[rival]) = (own.CrewID, rival.CrewID);
            (own.CrewID, rival.CrewID) = (ownCrew, rivalCrew);
        }
        _porteriaHumano = own;
        _porteriaRival = rival;
        _crewHumano = own.CrewID;
        _crewRival = rival.CrewID;
    }

    /// <summary>Gives each player the crew of their choice, or the other one when that is full.</summary>
    static List<(NetBruiser Player, int Crew)> ChooseCrews(List<NetBruiser> players, int first, int second)
    {
        var sides = new List<(NetBruiser Player, int Crew)>();
        foreach (var player in players)
        {
            var crew = first is 0 or 1 && second is 0 or 1 ? EquipoElegido(player) : NearerInColour(player, first, second);
            var isFull = sides.Count(side => side.Crew == crew) >= JUGADORES_POR_EQUIPO;
            sides.Add((player, isFull ? first + second - crew : crew));
        }
        return sides;
    }

    static int EquipoElegido(NetBruiser player) =>
        KZConexionDirecta.ColorDeSala(player) is var team and (0 or 1) ? team : NearerInColour(player, 0, 1);

    static int NearerInColour(NetBruiser player, int first, int second)
    {
        var colour = KZConexionDirecta.ColorRgbDeSala(player);
        return Off(first) <= Off(second) ? first : second;

        float Off(int crew) => DistanciaColor(colour, KZNetUtils.GetCrewColour(crew));
    }

    static float DistanciaColor(Colour one, Colour other) => ((Vector4)(one - other).WithAlpha(0)).LengthSquared();

    /// <summary>Puts the players on their sides and fills up with bots. Returns the centre of the pitch.</summary>
    static Vector3 FillSides(GameMode_Football modo, List<(NetBruiser Player, int Crew)> people, KZSpawnPoint? ballPoint)
    {
        AsignarEquipoLan(people);
        modo.localSingleCrew = false;

        var centre = ballPoint != null ? ballPoint.Transform.Position : (Centro(_porteriaHumano) + Centro(_porteriaRival)) / 2;
        BarajarPelos();
        foreach (var crew in (ReadOnlySpan<int>)[_crewHumano, _crewRival])
        {
            KZNetUtils.GetCrewByID(crew, createIfMissing: true);
            KZNetUtils.SetCrewMapScore(crew, 0);
            var humans = people.Count(one => one.Crew == crew);
            if (humans == 0) KZNetUtils.SetCrewPlaylistScore(crew, GameManagerNew.Instance.Live()?.BotWins ?? 0);
            CrearEquipoLan(crew, JUGADORES_POR_EQUIPO - humans, centre);
        }
        if (_director == null) _director = new GameObject("KZFutbolBots").Add<KZFutbolBotsDirector>();
        return centre;
    }

    static void AsignarEquipoLan(List<(NetBruiser Player, int Crew)> people)
    {
        (_originalesLan ??= new Transfers()).Lend(people);
        _humanos.AddRange(people.Select(static one => KZNetUtils.GetActor(one.Player)!));
    }

    static void CrearEquipoLan(int crew, int places, Vector3 centre)
    {
        for (var role = 0; role < places; role++) CrearBot(crew, (Rol)role, centre);
    }
}

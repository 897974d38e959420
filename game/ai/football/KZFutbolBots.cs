using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Model;
using Skein.Utils;
using Voriz;
using Wire;

namespace KZ.Game;

/// <summary>Fills both sides of a football match up to four with bots, for a lone player or for a room. Runs on the server only.</summary>
/// <remarks>
/// This file holds the state of the match that the bots play by. "Sides" chooses the sides, and "Spawning" creates the bots.
/// </remarks>
public static partial class KZFutbolBots
{
    public const int TOTAL_BOTS = 7, JUGADORES_POR_EQUIPO = 4, CONTROLLER_INICIAL = 300;

    /// <summary>The seconds from a bot's death to its respawn.</summary>
    public const float ESPERA_REAPARICION = 2;

    /// <summary>The roles, in the order in which a side is filled: keeper, attacker, support and defender.</summary>
    public enum Rol { Portero, Atacante, Apoyo, Defensa }

    /// <summary>A bot, which outlives its bruisers.</summary>
    public sealed class Bot
    {
        public NetBruiser? Bruiser;
        public int Crew;

        /// <summary>Whether the bot plays on the lone player's side, or in a room for the first goal.</summary>
        public bool EquipoHumano;

        public Rol Rol;

        /// <summary>The position in which the bot waits for the ball, and its rotation there.</summary>
        public Vector3 Casa;
        public Quaternion Giro;

        public KZBotFutbol? Cerebro;

        /// <summary>Seconds without a living bruiser.</summary>
        public float TiempoMuerto;

        /// <summary>The last position at which the bot's bruiser was alive, and the time at which that bruiser was created.</summary>
        public Vector3 UltimaPosicion;
        public double VivoDesde;
    }

    static readonly List<Bot> _bots = [];

    /// <summary>The human players. Bots leave the ball to them.</summary>
    static readonly List<Actor> _humanos = [];

    static FootballGoal? _porteriaHumano, _porteriaRival;
    static int _crewHumano, _crewRival;
    static KZFutbolBotsDirector? _director;

    public static bool Activo => _bots.Count > 0;

    /// <summary>Whether the round is over. Bots then stand still, and don't respawn.</summary>
    public static bool Terminado { get; private set; }

    public static GameMode_Football? Modo { get; private set; }
    public static Football? Balon { get; private set; }

    /// <summary>The player of a match against bots alone.</summary>
    public static Actor? Humano { get; private set; }

    public static IReadOnlyList<Bot> Bots => _bots;

    public static void FinRonda() => Terminado = true;

    /// <summary>Removes the bots, and returns players and goals to their crews.</summary>
    public static void Limpiar()
    {
        if (NetworkServer.active && NetUtils.Model.Live() is { } model)
        {
            // A crew is removed with its last bot, so the bots' wins are kept elsewhere.
            var people = NetUtils.GetHumanPlayers<NetBruiser>();
            if (_bots.Find(bot => !people.Exists(human => human.CrewId == bot.Crew)) is { Crew: var alone })
                GameManagerNew.Instance.Live()?.BotWins = Math.Max(KZNetUtils.GetCrewPlaylistScore(alone), 0);
            foreach (var bot in _bots)
            {
                if (bot.Bruiser is not { } record) continue;
                RemoveFigure(record);
                if (NetUtils.GetPlayers<NetBruiser>().Contains(record)) model.Remove(NetModelKeys.NET_PLAYERS, record);
            }
            foreach (var id in _bots.Select(static bot => bot.Crew).Distinct())
                if (KZNetUtils.GetBruisersInCrew(id).Count == 0 && KZNetUtils.GetCrewByID(id) is { } crew)
                    model.Remove(KZModelKeys.NET_CREWS, crew);
        }
        _originalesLan?.Restore();
        foreach (var (goal, crew) in _crewsOriginales) goal.CrewID = crew;
        if (_director != null) _director.GameObject.Destroy();
        ResetStatics();
    }

    /// <summary>The position of the bruiser's hips.</summary>
    public static Vector3 PosicionDe(Actor? actor) => actor == null ? Vector3.Zero
        : actor.bodyHandeler != null && actor.bodyHandeler.hasSetup ? actor.bodyHandeler.Hips.Position : actor.Transform.Position;

    public static Vector3 Centro(FootballGoal? goal) =>
        goal == null ? Vector3.Zero : goal.Get<Collider>() is { } mouth ? mouth.Bounds.Centre : goal.Transform.Position;

    public static FootballGoal? PorteriaPropia(int crew) => crew == _crewHumano ? _porteriaHumano : _porteriaRival;
    public static FootballGoal? PorteriaContraria(int crew) => crew == _crewHumano ? _porteriaRival : _porteriaHumano;

    public static bool Vivo(Actor? actor) => actor != null && actor.initialized && actor.actorState != Actor.ActorState.Dead;

    public static Vector3 Plano(Vector3 vector) => vector with { Y = 0 };

    /// <summary>
    /// Whether a bot goes for the ball. A keeper does so near its goal, and the others unless a team-mate is better placed.
    /// </summary>
    public static bool EsPerseguidor(Bot bot, Vector3 balon)
    {
        if (FigureOf(bot).Live() is not { } self) return false;
        if (bot.Rol == Rol.Portero)
        {
            var goal = Centro(PorteriaPropia(bot.Crew));
            return Distance(goal, balon) < Math.Min(0.35f * Distance(goal, Centro(PorteriaContraria(bot.Crew))), 8);
        }

        var own = Distance(PosicionDe(self), balon);
        foreach (var human in _humanos)
            if (Vivo(human) && human.crewID == bot.Crew && Distance(PosicionDe(human), balon) + 1.5f < own) return false;
        foreach (var mate in _bots)
        {
            if (mate == bot || mate.Crew != bot.Crew || mate.Rol == Rol.Portero || !Vivo(FigureOf(mate))) continue;
            var lead = own - Distance(PosicionDe(FigureOf(mate)), balon);
            if (lead > 0.5f || (lead >= -0.5f && mate.Rol == Rol.Atacante)) return false;
        }
        return true;
    }

    /// <summary>The distance as seen from above.</summary>
    internal static float Distance(Vector3 from, Vector3 to) => Plano(to - from).Length();

    /// <summary>The horizontal direction to a point. Null when the point is nearer than the given distance.</summary>
    internal static Vector3? DirectionTo(Vector3 from, Vector3 to, float least) =>
        Distance(from, to) > least ? Vector3.Normalize(Plano(to - from)) : null;

    internal static Vector3 RightOf(Vector3 direction) => new(direction.Z, 0, -direction.X);

    /// <summary>The pitch from the view of a crew: its own goal, the direction of its attack, and the distance between the goals.</summary>
    internal static (Vector3 Goal, Vector3 Ahead, float Length) PitchOf(int crew)
    {
        var (own, other) = (Centro(PorteriaPropia(crew)), Centro(PorteriaContraria(crew)));
        return (own, DirectionTo(own, other, 0.01f) ?? Vector3.UnitZ, Distance(own, other));
    }

    /// <summary>The distance at which a keeper stands in front of its goal.</summary>
    internal static float KeeperDistance(float pitchLength) => Math.Min(0.1f * pitchLength, 2.5f);

    static Actor? FigureOf(Bot bot) => bot.Cerebro.Live()?.Actor;

    internal static void ResetStatics()
    {
        _bots.Clear();
        _humanos.Clear();
        _crewsOriginales.Clear();
        _pelosPartida.Clear();
        Modo = null;
        Balon = null;
        Humano = null;
        Terminado = false;
        _director = null;
        _originalesLan = null;
        _porteriaHumano = null;
        _porteriaRival = null;
        _crewHumano = 0;
        _crewRival = 0;
    }
}

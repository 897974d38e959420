using System.Net;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Game;
using KZ.Networking;
using KZ.Platform.Lobby;
using KZ.UI;
using Skein.Contexts;
using Wire;
using static KZ.UI.Bruisers.BruiserUtils;
using NetworkManager = Skein.NetworkManager;

namespace KZ.Online;

/// <summary>
/// Connects rooms with the matches that they host and join: starts the host, joins by address, and resets everything after a match.
/// </summary>
public static partial class KZConexionDirecta
{
    public const int JugadoresSalaGrande = 4, PaquetesSalaGrande = 256;

    static int _totalEsperado;
    static bool _avisarAlArrancar;

    /// <summary>Whether this process hosts a match for a room.</summary>
    public static bool AnfitrionEnRed { get; set; }

    /// <summary>Whether this process has joined a match by its address.</summary>
    public static bool ClienteEnRed { get; private set; }

    /// <summary>The number of machines that the room sends into its match; 0 without a room.</summary>
    public static int MiembrosEsperados { get; set; }

    /// <summary>The latest state as a text, for developers.</summary>
    public static string UltimoEstado { get; internal set; } = "";

    public static bool DiagnosticoActivo => AnfitrionEnRed || ClienteEnRed || KZSalaRed.Activa;
    public static bool EnMenu => Scenes.Active.Name == Global.MENU_SCENE_NAME;

    /// <summary>The number of players that have joined at this machine.</summary>
    public static int JugadoresLocales =>
        LobbyParts.Local.Live() is { } players ? players.TotalPlayers - players.TotalInState(PlayerState.InActive) : 0;

    /// <summary>Called before every launch of a host. In a room, it makes the match the room's.</summary>
    public static void PrepararAnfitrion()
    {
        AnfitrionEnRed = false;
        ForgetCrews();
        ReleaseSeats();
        if (!KZSalaRed.EsAnfitrion) return;
        var room = KZSalaRed.Instancia;
        room.ReserveSeats();
        // A player may have joined at a member's machine since the countdown, but the match has no place for a ninth.
        ExpectRoom(room.Miembros.Count, Math.Clamp(room.TotalBrutas, 1, KZSalaRed.MaxBrutas), room.Puerto);
    }

    /// <summary>Makes the next host listen on a port, and wait for a number of machines and bruisers.</summary>
    public static void ExpectRoom(int members, int bruisers, int port)
    {
        if (LobbyParts.State.Live() is not { } lobby) return;
        EngancharEventosServidor();
        (_totalEsperado, MiembrosEsperados) = (bruisers, members);
        GameManagerNew.OnGameManagerCreated -= AlCrearGameManager;
        GameManagerNew.OnGameManagerCreated += AlCrearGameManager;
        _avisarAlArrancar = true;
        lobby.SelfState = LobbyState.Game.Wireless;
        NetMemberContext.LocalHostedGame = false;
        AnfitrionEnRed = true;
        // A cup leaves the lobby in its countdown. The host would then take the match for another lobby's, and leave it.
        lobby.CurrentState = LobbyState.SetStates.Playing;
        Puerto = port;
        UltimoEstado = $"Hospedando en el puerto {Puerto} (UDP).";
        Log.Info($"[Red] {UltimoEstado} IPs de este equipo: {string.Join(", ", IpsLocales())}");
    }

    /// <summary>
    /// Subscribes to the current networking object, after all others, because the port is set in a configuration that they load.
    /// </summary>
    public static void EngancharEventosServidor()
    {
        NetworkManager.OnServerPreLoad -= AlPrecargarServidor;
        NetworkManager.OnServerPreLoad += AlPrecargarServidor;
        NetworkManager.OnServerStarted -= AlArrancarServidor;
        NetworkManager.OnServerStarted += AlArrancarServidor;
        NetworkManager.OnServerStopped -= AlPararServidor;
        NetworkManager.OnServerStopped += AlPararServidor;
        NetworkManager.OnClientStopped -= AlPararCliente;
        NetworkManager.OnClientStopped += AlPararCliente;
        NetworkManager.OnConnectFailed -= OnServerFailed;
        NetworkManager.OnConnectFailed += OnServerFailed;
    }

    /// <summary>Joins a match on another machine with this machine's players; without any, with the one who used the menu last.</summary>
    /// <param name="resolved">
    /// The address of a host name. Looking it up takes time, so the caller does it: see <see cref="LanReach.Resolve"/>.
    /// </param>
    /// <param name="timing">The timing of the connection, if not the usual one.</param>
    public static bool Unirse(string? ip, int puerto, IPAddress? resolved = null, ConnectionConfig? timing = null)
    {
        EngancharEventosServidor();
        ip = ip?.Trim() ?? "";
        if ((resolved ?? LanReach.Literal(ip)) is not { } address || !LanReach.Allows(address)) return Refuse($"IP no valida: {ip}");
        if (NetworkClient.active || NetworkServer.active) return Refuse("Ya hay una partida en marcha.");
        if (!Global.HasInstance || Global.Instance.WireManager == null || LobbyParts.State == null || LobbyParts.Local.Live() is not { } players)
            return Refuse("El juego aun no esta listo.");

        (Ip, Puerto) = (ip, puerto);
        var presser = JugadoresLocales > 0 ? null
            : players.GetPlayerInfo(KZUIInputHandler.Current.Live()?.LastActiveUIPlayer ?? 0) ?? players.GetPlayerInfo(0);
        presser?.CurrentState = PlayerState.Ready;
        var count = players.SetupNetMemberContext(lobby: false);
        // The slot is freed here, because no page is open that would do it.
        presser?.CurrentState = PlayerState.InActive;

        (LobbyParts.State.SelfState, ClienteEnRed) = (LobbyState.Game.Online, true);
        UltimoEstado = $"Conectando a {ip}:{puerto} con {count} jugador(es)...";
        Log.Info($"[Red] {UltimoEstado}");
        RemoteGame.Join(address.ToString(), puerto, LoadingTimes.Joining, timing);
        return true;

        static bool Refuse(string why)
        {
            UltimoEstado = why;
            return false;
        }
    }

    /// <summary>Enlarges the send queue to a member of a large room.</summary>
    public static void AjustarEnviosSalaGrande(NetworkConnection? connection)
    {
        if (!AnfitrionEnRed || connection is null or { connectionId: 0 } || _totalEsperado < JugadoresSalaGrande) return;
        for (var channel = 0; channel < NetworkServer.numChannels; channel++)
            connection.SetChannelOption(channel, ChannelOption.MaxPendingBuffers, PaquetesSalaGrande);
        Log.Info($"[Red] Sala de {_totalEsperado} jugadores: margen de envio ampliado en la conexion {connection.connectionId}");
    }

    /// <summary>Ignores the framework's diagnostic lines.</summary>
    public static void Diagnostico(string text) { }

    /// <summary>Resets everything when the menu is back after a network match.</summary>
    public static void ReiniciarTrasVolverAlMenu()
    {
        AnfitrionEnRed = false;
        ClienteEnRed = false;
        MiembrosEsperados = 0;
        _avisarAlArrancar = false;
        ForgetCrews();
        ReleaseSeats();
    }

    static void AlPrecargarServidor()
    {
        if (AnfitrionEnRed) NetworkManager.NetServerConfig?.ServerPort = Puerto;
    }

    static void AlArrancarServidor()
    {
        if (!AnfitrionEnRed || !_avisarAlArrancar || !KZSalaRed.EsAnfitrion) return;
        _avisarAlArrancar = false;
        KZSalaRed.Instancia.EnviarEmpezar(Puerto, _totalEsperado);
    }

    static void OnServerFailed()
    {
        if (!AnfitrionEnRed || !_avisarAlArrancar) return;
        AlPararServidor();
        KZSalaRed.Instancia.ReopenAdmission();
        KZSalaRed.Instancia.PonerEstado(KZTextosRed.T("no_abrir", Puerto), error: true);
    }

    static void AlPararServidor()
    {
        if (!AnfitrionEnRed) return;
        (AnfitrionEnRed, UltimoEstado) = (false, "Partida en red terminada.");
        if (LobbyParts.State.Live() is { SelfState: LobbyState.Game.Wireless } lobby) lobby.SelfState = LobbyState.Game.Local;
    }

    static void AlPararCliente()
    {
        if (!ClienteEnRed) return;
        (ClienteEnRed, UltimoEstado) = (false, "Desconectado.");
        if (!EnMenu || LobbyParts.State.Live() is not { } lobby) return;
        // The client has never left the menu, whose page is still open.
        (lobby.SelfState, lobby.CurrentState) = (JugadoresLocales > 0 ? LobbyState.Game.Local : LobbyState.Game.Menu, LobbyState.SetStates.LobbyIdle);
    }

    static void AlCrearGameManager()
    {
        GameManagerNew.OnGameManagerCreated -= AlCrearGameManager;
        if (!AnfitrionEnRed || GameManagerNew.Instance == null) return;
        GameManagerNew.Instance.SetWirelessData(new GameManagerNew.LocalWirelessConfig(_totalEsperado));
        Log.Info($"[Red] El servidor espera {_totalEsperado} brutas.");
    }

    internal static void ReiniciarEstaticos()
    {
        ReiniciarTrasVolverAlMenu();
        UltimoEstado = "";
        _totalEsperado = 0;
        _ipsCache = null;
        _ipsCacheHasta = 0;
    }
}

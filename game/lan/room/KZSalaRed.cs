using KZ.Movil;
using KZ.Networking.Utils;
using KZ.UI;
using Wire;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

/// <summary>The room in which machines gather before a match, as its host or as a joiner. The component lasts for the whole run.</summary>
public sealed partial class KZSalaRed : Component
{
    public const byte MsgHola = 1, MsgBrutas = 2, MsgSala = 3, MsgEmpezar = 4, MsgExpulsar = 5, MsgOpciones = 6, MsgDesconectado = 250;
    public const int MaxBrutas = 8;
    public const string ClaveNombre = "KZ_RED_NOMBRE";

    /// <summary>
    /// Seconds after which the other side is dropped: without a hello, without any message, without reading, and after its expulsion.
    /// </summary>
    public const double HelloTime = 10, SilenceTime = 15, StuckTime = 5, ExpelTime = 1;

    const double SendInterval = 1, ReadInterval = 0.25;

    static KZSalaRed? _instancia;

    readonly Miembro _yo = new();
    readonly Dictionary<int, Miembro> _miembros = [];
    RoomSockets? sockets;
    double _proximoEnvio;
    bool _enPausa, membersChanged, sendDue;

    public static KZSalaRed Instancia => _instancia != null ? _instancia : _instancia = Persistent.Make<KZSalaRed>("KZ Sala Red");

    public static bool Activa => _instancia != null && _instancia.RolActual != Rol.Ninguno;
    public static bool EsAnfitrion => _instancia != null && _instancia.RolActual == Rol.Anfitrion;
    public static bool EsCliente => _instancia != null && _instancia.RolActual == Rol.Cliente;

    /// <summary>The name of this machine for the others: the player's choice, or else that of the user or the phone.</summary>
    public static string Nombre
    {
        get
        {
            var name = Preferences.Get(ClaveNombre, "");
            if (name == "") name = KZPlataforma.EsMovil ? StandInDevice.Model : System.Environment.UserName;
            return name == "" ? T("jugador") : ForeignText.Clean(name);
        }
        set
        {
            Preferences.Set(ClaveNombre, value?.Trim() ?? "");
            Preferences.Flush();
        }
    }

    public Rol RolActual { get; private set; }

    /// <summary>The latest news as plain text, which may quote another machine.</summary>
    public string Estado { get; private set; } = "";
    public bool EstadoEsError { get; private set; }

    public string IpAnfitrion { get; private set; } = "";
    public int Puerto { get; private set; } = KZConexionDirecta.PuertoPorDefecto;

    /// <summary>The group number of this machine: 0 on the host, and -1 on a joiner until it is admitted.</summary>
    public int MiGrupo { get; private set; }

    /// <summary>Counted up whenever something that a menu shows of the room may have changed.</summary>
    public int Revision { get; private set; }

    /// <summary>A new list of all members, this machine included, sorted by group.</summary>
    public List<Miembro> Miembros
    {
        get
        {
            _yo.grupo = MiGrupo;
            _yo.nombre = Nombre;
            return [.. _miembros.Values.Concat(RolActual == Rol.Ninguno ? [] : [_yo]).OrderBy(static member => member.grupo)];
        }
    }

    public int TotalBrutas => _yo.brutas.Count + _miembros.Values.Sum(static member => member.brutas.Count);

    /// <summary>The number of network events that wait for the next frame.</summary>
    internal int Unhandled => sockets?.Waiting ?? 0;

    static double Now => Clock.RealNow;

    public bool EsYo(Miembro member) => member == _yo;

    /// <summary>Leaves the room or closes it.</summary>
    /// <param name="cancelarVuelta">Whether to end the retries after a match, too.</param>
    public void Salir(bool limpiarEstado, bool cancelarVuelta = true)
    {
        if (cancelarVuelta && returnState != ReturnState.Match) returnState = ReturnState.None;
        Stop(closing);
        sockets?.Dispose();
        sockets = null;
        _servidor = null;
        _clientes.Clear();
        _miembros.Clear();
        QuitarBrutasRemotas();
        _yo.brutas = [];
        _firmaLocal = "";
        hostOptions = RoomProtocol.Options.None;
        OpcionModo = OpcionMapa = OpcionVictorias = TargetTitle = "";
        membersChanged = sendDue = starting = false;
        RolActual = Rol.Ninguno;
        Revision++;
        if (limpiarEstado) PonerEstado("");
    }

    public void PonerEstado(string? texto, bool error = false)
    {
        (Estado, EstadoEsError) = (texto ?? "", error);
        Revision++;
        if (Estado != "") Log.Info($"[Sala] {Estado}");
    }

    protected override void OnCreated() => StandInDevice.Paused += OnApplicationPause;

    protected override void OnFrame()
    {
        KZWifiBajaLatencia.Actualizar(!_enPausa && KZConexionDirecta.DiagnosticoActivo);
        ReintentarVuelta();
        // Received messages are handled before anybody is judged silent, or one long frame would drop all members.
        Drain();
        if (RolActual == Rol.Anfitrion) DropOverdue();
        else if (_servidor is not null && IsOverdue(_servidor)) LoseHost(T("perdida"));
        if (membersChanged) AplicarMiembrosRemotos();
        if (RolActual == Rol.Ninguno || !KZConexionDirecta.EnMenu || NetworkClient.active || NetworkServer.active) return;

        sendDue |= LeerBrutasLocales(forzar: false);
        if (Now >= _proximasOpciones)
        {
            _proximasOpciones = Now + ReadInterval;
            sendDue |= LeerOpciones();
        }
        if (!sendDue && Now < _proximoEnvio) return;
        (sendDue, _proximoEnvio) = (false, Now + SendInterval);
        if (RolActual == Rol.Anfitrion) DifundirSala();
        else _servidor?.SendNewest(RoomProtocol.Bruisers(_yo.brutas));
    }

    protected override void OnQuitting() => Salir(limpiarEstado: true);

    protected override void OnDestroyed()
    {
        StandInDevice.Paused -= OnApplicationPause;
        Salir(limpiarEstado: true);
    }

    static string DisplayName(Miembro member) => member.nombre == "" ? T("un_jugador") : member.nombre;

    static bool IsOverdue(Conexion connection) =>
        connection.StuckFor(Now) > StuckTime || Now - connection.LastHeard > SilenceTime || Now > connection.Deadline;

    static void Chime(bool came) => LobbyAudio.Instance.Live()?.PlayAudioClip(came ? "join" : "leave", broadcastToLobby: false);

    void OnApplicationPause(bool paused)
    {
        _enPausa = paused;
        KZWifiBajaLatencia.Actualizar(!paused && KZConexionDirecta.DiagnosticoActivo);
    }

    // Handles only the events that were there when the frame began, because a flood refills the queue as fast as it is emptied.
    void Drain()
    {
        if (sockets is not { } source) return;
        for (var left = source.Waiting; left > 0 && sockets == source && source.TryTake(out var next); left--)
        {
            if (next.From is { } from) from.LastHeard = Now;
            try
            {
                if (RolActual == Rol.Anfitrion) HandleAsHost(next);
                else HandleAsJoiner(next);
            }
            catch (InvalidDataException error)
            {
                if (!next.From!.Complained) Log.Warning($"[Sala] Mensaje {next.Type} descartado (conexion {next.From.grupo}): {error.Message}");
                next.From.Complained = true;
            }
        }
    }

    internal static void ReiniciarEstaticos() => _instancia = null;
}

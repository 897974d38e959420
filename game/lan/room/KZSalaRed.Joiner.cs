using System.Text;
using Wire;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// A joiner's side of a room: introduces itself, and mirrors the host's state.
partial class KZSalaRed
{
    /// <summary>
    /// The timing of the way from the room into its match. The host answers nobody while it builds the stage, which takes a slow one long,
    /// and a member that gives up keeps all others waiting.
    /// </summary>
    static readonly ConnectionConfig IntoMatch = new() { ConnectTimeout = 40_000 };

    Conexion? _servidor;

    string HostAndPort => $"{IpAnfitrion}:{Puerto}";

    /// <summary>Starts joining the room at an address or a host name.</summary>
    public void Conectar(string? ip, int puerto, bool cancelarVuelta = true)
    {
        Salir(limpiarEstado: true, cancelarVuelta);
        RolActual = Rol.Cliente;
        MiGrupo = -1;
        IpAnfitrion = ip?.Trim() ?? "";
        Puerto = puerto;
        PonerEstado(T("conectando_a", HostAndPort));
        sockets = RoomSockets.Connect(IpAnfitrion, puerto);
    }

    static string Reason(RoomEvent next) => Resolver(Encoding.UTF8.GetString(next.Payload.Span));

    void HandleAsJoiner(RoomEvent next)
    {
        switch (next.Kind, next.Type)
        {
            case (RoomEventKind.Connected, _):
                Greet(next.From!);
                break;
            case (RoomEventKind.Unreachable, _):
                Log.Warning($"[Sala] No se pudo conectar: {next.Reason}");
                LoseHost(T("no_conectar", HostAndPort));
                break;
            case (RoomEventKind.Lost, _) or (_, MsgDesconectado):
                LoseHost(Reason(next) is { Length: > 0 } reason ? reason : T("perdida"));
                break;
            case (_, MsgSala):
                Mirror(RoomProtocol.ReadRoom(next.Payload.Span));
                break;
            case (_, MsgOpciones):
                hostOptions = RoomProtocol.ReadSetUp(next.Payload.Span);
                _proximasOpciones = 0;
                break;
            case (_, MsgEmpezar):
                FollowIntoMatch(next.From!, RoomProtocol.ReadStart(next.Payload.Span));
                break;
            case (_, MsgExpulsar):
                Salir(limpiarEstado: false);
                PonerEstado(Reason(next) is { Length: > 0 } why ? why : T("perdida"), error: true);
                break;
        }
    }

    void Greet(Conexion host)
    {
        _servidor = host;
        host.Enviar(RoomProtocol.Hello(KZDescubrimientoLan.VersionRed, Nombre));
        PonerEstado(T("conectado_sala"));
        _firmaLocal = "";
        if (!IsReturning) return;
        returnState = ReturnState.None;
        ShowRoom();
    }

    void Mirror((int Recipient, List<Miembro> Members) room)
    {
        var (before, wasIn) = (_miembros.Count, MiGrupo > 0);
        _miembros.Clear();
        foreach (var member in room.Members)
            if (member.grupo != room.Recipient) _miembros[member.grupo] = member;
        if (wasIn && !membersChanged && _miembros.Count != before) Chime(came: _miembros.Count > before);
        (MiGrupo, membersChanged) = (room.Recipient, true);
    }

    // Everything happens in one call, because a frame later the set-up would have reset the number of teams.
    void FollowIntoMatch(Conexion host, (int Port, int Total) start)
    {
        Log.Info($"[Sala] El anfitrion empieza ({start.Total} brutas). Conectando a la partida...");
        if (hostOptions.Mode >= 0) LeerOpciones();
        RememberCalled();
        Salir(limpiarEstado: false);
        if (!KZConexionDirecta.Unirse(IpAnfitrion, start.Port, host.Address, IntoMatch))
        {
            PonerEstado(T("no_conectar", $"{IpAnfitrion}:{start.Port}"), error: true);
            return;
        }
        RememberRoom(Rol.Cliente);
        PonerEstado(T("empezo"));
    }

    void LoseHost(string reason)
    {
        Salir(limpiarEstado: false, cancelarVuelta: false);
        if (IsReturning) PonerEstado(T("conectando_a", $"{_vueltaIp}:{_vueltaPuerto}"));
        else PonerEstado(reason, error: true);
    }
}

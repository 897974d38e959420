using System.Net.Sockets;
using KZ.Gamemodes;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// The host's side of a room: admission, broadcasts to all members, and the start of the match.
partial class KZSalaRed
{
    /// <summary>
    /// Seconds from the start until the room closes: the fewest, and the most for members whose line is silent. The start has not reached
    /// those who have not closed their side, and would be lost with the connection.
    /// </summary>
    const float CloseAfterStart = 1.5f, LongestStart = 15;

    readonly HashSet<Conexion> _clientes = [];
    int _siguienteGrupo;
    Routine? closing;

    /// <summary>Set when the match has been decided on. From then on nobody is admitted.</summary>
    bool starting;

    /// <summary>Whether a match may start, and if not, why. Without a room it may.</summary>
    public static bool PuedeEmpezar(out string motivo)
    {
        motivo = EsCliente ? T("solo_anfitrion") : EsAnfitrion ? Instancia.Objection() : "";
        return motivo == "";
    }

    /// <summary>The same for a match in a certain mode, which may need rivals.</summary>
    public static bool MayStart(GameModeEnum mode, out string motivo)
    {
        if (!PuedeEmpezar(out motivo)) return false;
        // A match without rivals would end at once, and the room with it.
        if (EsAnfitrion && Instancia.TotalBrutas < 2 && GameModes.Of(mode).NeedsRivals) motivo = T("nadie_mas");
        return motivo == "";
    }

    /// <summary>Closes the room for newcomers at the end of the countdown, if the match may still start and its port is free.</summary>
    public static bool CloseAdmission(GameModeEnum mode, out string motivo)
    {
        if (!MayStart(mode, out motivo)) return false;
        if (!EsAnfitrion) return true;
        if (!LanReach.IsUdpPortFree(Instancia.Puerto)) motivo = T("no_abrir", Instancia.Puerto);
        return Instancia.starting = motivo == "";
    }

    /// <summary>Admits newcomers again, because the match has not started.</summary>
    public void ReopenAdmission() => starting = false;

    public bool Hospedar(int puerto)
    {
        Salir(limpiarEstado: true);
        try
        {
            sockets = RoomSockets.Listen(puerto);
        }
        catch (Exception error) when (error is SocketException or ArgumentOutOfRangeException)
        {
            Log.Warning($"[Sala] No se pudo abrir la sala: {error.Message}");
            PonerEstado(T("no_abrir", puerto), error: true);
            return false;
        }
        RolActual = Rol.Anfitrion;
        Puerto = puerto;
        MiGrupo = 0;
        _siguienteGrupo = 1;
        PonerEstado(T("abierta"));
        Log.Info($"[Sala] Abierta en el puerto TCP {puerto}");
        return true;
    }

    /// <summary>Calls all members into the match that now runs here, and closes the room behind them.</summary>
    public void EnviarEmpezar(int puertoJuego, int total)
    {
        if (RolActual != Rol.Anfitrion) return;
        starting = true;
        var start = RoomProtocol.Start(puertoJuego, total);
        foreach (var connection in _clientes) connection.Enviar(start);
        RememberCalled();
        Log.Info($"[Sala] Empezar: total {total} brutas.");
        RememberRoom(Rol.Anfitrion);
        Stop(closing);
        closing = Run(CerrarTrasEmpezar());
    }

    /// <summary>Reserves everybody's seats in the coming match.</summary>
    internal void ReserveSeats()
    {
        KZConexionDirecta.ReserveSeats(Wire.LocalConnection.Address, _yo.brutas.Count);
        foreach (var connection in _clientes)
            if (_miembros.TryGetValue(connection.grupo, out var member)) KZConexionDirecta.ReserveSeats($"{connection.Address}", member.brutas.Count);
    }

    IEnumerator<Wait> CerrarTrasEmpezar()
    {
        var last = Now + LongestStart;
        yield return Wait.RealSeconds(CloseAfterStart);
        yield return Wait.Until(() => _miembros.Count == 0 || Now >= last || !Wire.NetworkServer.active);
        // A short match may be over by now, and the way back into the room must stay open.
        Salir(limpiarEstado: false, cancelarVuelta: false);
    }

    string Objection()
    {
        sendDue |= LeerBrutasLocales(forzar: true);
        if (TotalBrutas > MaxBrutas) return T("max_brutas", TotalBrutas, MaxBrutas);
        return _miembros.Values.FirstOrDefault(static member => !member.Listo) is { } late ? T("no_listo", DisplayName(late)) : "";
    }

    void HandleAsHost(RoomEvent next)
    {
        var from = next.From!;
        if (next.Kind == RoomEventKind.Connected)
        {
            _clientes.Add(from);
            from.Deadline = Now + HelloTime;
        }
        else if (next.Kind == RoomEventKind.Lost || next.Type == MsgDesconectado)
        {
            Drop(from);
        }
        else if (next.Type == MsgHola && !from.Expelled && _clientes.Contains(from))
        {
            Admit(from, RoomProtocol.ReadHello(next.Payload.Span));
        }
        else if (next.Type == MsgBrutas && _miembros.TryGetValue(from.grupo, out var member))
        {
            member.brutas = RoomProtocol.ReadBruisers(next.Payload.Span);
            membersChanged = sendDue = true;
        }
    }

    void Admit(Conexion from, (double Version, string Name) hello)
    {
        var refusal = !RoomProtocol.SameVersion(hello.Version, KZDescubrimientoLan.VersionRed) ? "version"
            : starting || from.grupo == 0 && _siguienteGrupo >= RoomProtocol.Groups ? "sala_llena" : null;
        if (refusal is not null)
        {
            from.Expelled = true;
            from.Deadline = Now + ExpelTime;
            from.Enviar(RoomProtocol.Expel(Codificar(refusal)));
            return;
        }
        // Group numbers are given only to admitted members, so that a port scan can't use them up.
        if (from.grupo == 0) from.grupo = _siguienteGrupo++;
        var isNew = !_miembros.ContainsKey(from.grupo);
        var member = _miembros[from.grupo] = new Miembro { grupo = from.grupo, nombre = hello.Name };
        from.Deadline = double.PositiveInfinity;
        membersChanged = sendDue = true;
        if (!isNew) return;
        PonerEstado(T("entro", DisplayName(member)));
        Chime(came: true);
    }

    void DropOverdue()
    {
        foreach (var connection in _clientes)
            if (IsOverdue(connection)) Drop(connection);
    }

    void Drop(Conexion connection)
    {
        sockets!.Drop(connection);
        _clientes.Remove(connection);
        if (!_miembros.Remove(connection.grupo, out var member)) return;
        membersChanged = sendDue = true;
        // The members are on their way into the match, and have not left the room.
        if (closing is { Finished: false }) return;
        PonerEstado(T("salio", DisplayName(member)));
        Chime(came: false);
    }

    void DifundirSala()
    {
        if (_miembros.Count == 0) return;
        var options = RoomProtocol.SetUp(hostOptions);
        var members = RoomProtocol.Members(Miembros);
        foreach (var connection in _clientes)
            if (_miembros.ContainsKey(connection.grupo)) connection.SendNewest(options, RoomProtocol.RoomHead(connection.grupo, members), members);
    }
}

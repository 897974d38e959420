using KZ.Offline;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// After a match that was played to its end the host opens the room again, and the others knock until it has.
partial class KZSalaRed
{
    /// <summary>Where this machine is on its way from a room through the match and back.</summary>
    enum Way
    {
        /// <summary>No match has come of a room, or the way back has ended.</summary>
        None,

        /// <summary>The room has become a match. A player who leaves that by choice leaves the room, too.</summary>
        Match,

        /// <summary>The match was played to its end. Soon after the menu has started the host opens the room again, and a joiner knocks.</summary>
        Complete,

        /// <summary>The match has ended otherwise. Soon after the menu has started a joiner reads that the connection is lost.</summary>
        Broken,

        /// <summary>A joiner tries to get in until it is connected, has waited for too long, or does something else.</summary>
        Knocking,
    }

    public const double TiempoVuelta = 45;

    const string GameComplete = "DISCONNECT_GAME_COMPLETE";
    const double MenuSettles = 0.75, RetryInterval = 3;

    Way way;
    Rol _vueltaRol;
    string _vueltaIp = "";
    int _vueltaPuerto;

    /// <summary>When the next step on the way back is due, and when a joiner gives up.</summary>
    double _proximoReintento, _reintentarHasta;

    /// <summary>A joiner is trying to get back into its room.</summary>
    public bool IsReturning => way == Way.Knocking;

    /// <summary>A session has ended, with the key of its reason.</summary>
    public static void AlTerminarPartidaRed(string reason)
    {
        if (_instancia.Live() is not { way: Way.Match or Way.Broken } room) return;
        if (reason == GameComplete)
        {
            room.way = Way.Complete;
            return;
        }
        room.Salir(limpiarEstado: false);
        Log.Info($"[Sala] Partida en red interrumpida ({reason}): sala cerrada.");
        room.way = KZConexionDirecta.EnMenu ? Way.None : Way.Broken;
        // The match was never reached, so no menu will start anew.
        if (room.way == Way.None) room.PonerEstado("");
    }

    /// <summary>The menu has started.</summary>
    public static void VolverTrasPartida()
    {
        if (_instancia.Live() is not { way: Way.Match or Way.Complete or Way.Broken } room) return;
        room.PonerEstado("");
        room._proximoReintento = Now + MenuSettles;
        if (room.way == Way.Complete) return;
        Log.Info($"[Sala] La partida no termino normalmente: no se vuelve a la sala (rol {(int)room._vueltaRol}).");
        if (room.way == Way.Match || room._vueltaRol == Rol.Anfitrion) room.way = Way.None;
    }

    /// <summary>Ends the tries to get in, for a match of one's own. A machine that was let in stays a member.</summary>
    public static void StopKnocking()
    {
        if (_instancia.Live() is { } room && (room.IsReturning || (EsCliente && room.MiGrupo < 0))) room.Salir(limpiarEstado: true);
    }

    /// <summary>The room has become a match, after which this machine takes up its role again.</summary>
    void RememberRoom(Rol role)
    {
        (way, _proximoReintento) = (Way.Match, double.PositiveInfinity);
        _vueltaRol = role;
        _vueltaIp = IpAnfitrion;
        _vueltaPuerto = Puerto;
    }

    /// <summary>Takes the next step on the way back, if it is due.</summary>
    void ReintentarVuelta()
    {
        switch (way)
        {
            case Way.Complete when Now >= _proximoReintento:
                EjecutarVuelta();
                break;
            case Way.Broken when Now >= _proximoReintento:
                AbrirSalaTrasDesconexion();
                break;
            case Way.Knocking:
                Knock();
                break;
        }
    }

    void EjecutarVuelta()
    {
        way = Way.None;
        if (!KZConexionDirecta.EnMenu) return;
        if (_vueltaRol == Rol.Cliente)
        {
            Log.Info($"[Sala] Partida terminada: volviendo a la sala de {_vueltaIp}");
            way = Way.Knocking;
            _reintentarHasta = Now + TiempoVuelta;
            _proximoReintento = 0;
        }
        else if (Hospedar(_vueltaPuerto))
        {
            Log.Info($"[Sala] Partida terminada: sala reabierta en el puerto {_vueltaPuerto}");
            ShowRoom();
        }
    }

    void AbrirSalaTrasDesconexion()
    {
        way = Way.None;
        if (!KZConexionDirecta.EnMenu || RolActual != Rol.Ninguno) return;
        ShowRoom();
        PonerEstado(T("perdida"), error: true);
    }

    void Knock()
    {
        if (Now > _reintentarHasta || !KZConexionDirecta.EnMenu)
        {
            way = Way.None;
            if (RolActual == Rol.Ninguno && KZConexionDirecta.EnMenu) PonerEstado(T("no_conectar", HostAndPort), error: true);
        }
        else if (RolActual == Rol.Ninguno && Now >= _proximoReintento)
        {
            _proximoReintento = Now + RetryInterval;
            Conectar(_vueltaIp, _vueltaPuerto, cancelarVuelta: false);
        }
    }

    /// <summary>Leads to the page of the room or of the rooms, but takes nobody away from a costume or a setting that is being changed.</summary>
    static void ShowRoom()
    {
        if (RoomPanelLink.Focused != null) KZMenuRed.Abrir(KZOfflineMode.BotonOnline);
    }
}

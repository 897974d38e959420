using KZ.Offline;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// The return to the room after a match that was played to its end: the host opens the room again, and joiners retry until it has.
partial class KZSalaRed
{
    /// <summary>The stages on the way from a room through a match and back.</summary>
    enum ReturnState
    {
        /// <summary>There was no match, or the return has ended.</summary>
        None,

        /// <summary>The room has become a match. A player who leaves the match by choice also leaves the room.</summary>
        Match,

        /// <summary>
        /// The match was played to its end. Soon after the menu has loaded, the host opens the room again and a joiner starts its retries.
        /// </summary>
        Complete,

        /// <summary>The match has ended early. Soon after the menu has loaded, a joiner is told that the connection was lost.</summary>
        Broken,

        /// <summary>A joiner retries until it is connected, its time is over, or the player does something else.</summary>
        Retrying,
    }

    public const double TiempoVuelta = 45;

    const string GameComplete = "DISCONNECT_GAME_COMPLETE";
    const double MenuSettles = 0.75, RetryInterval = 3;

    ReturnState returnState;
    Rol _vueltaRol;
    string _vueltaIp = "";
    int _vueltaPuerto;

    /// <summary>The time of the next step, and the time at which a joiner gives up.</summary>
    double _proximoReintento, _reintentarHasta;

    /// <summary>Whether a joiner is trying to get back into its room.</summary>
    public bool IsReturning => returnState == ReturnState.Retrying;

    /// <summary>Called when a session has ended, with the text key of the reason.</summary>
    public static void AlTerminarPartidaRed(string reason)
    {
        if (_instancia.Live() is not { returnState: ReturnState.Match or ReturnState.Broken } room) return;
        if (reason == GameComplete)
        {
            room.returnState = ReturnState.Complete;
            return;
        }
        room.Salir(limpiarEstado: false);
        Log.Info($"[Sala] Partida en red interrumpida ({reason}): sala cerrada.");
        room.returnState = KZConexionDirecta.EnMenu ? ReturnState.None : ReturnState.Broken;
        // The match was never reached, so the menu will not load again and reset this.
        if (room.returnState == ReturnState.None) room.PonerEstado("");
    }

    /// <summary>Called when the menu has loaded.</summary>
    public static void VolverTrasPartida()
    {
        if (_instancia.Live() is not { returnState: ReturnState.Match or ReturnState.Complete or ReturnState.Broken } room) return;
        room.PonerEstado("");
        room._proximoReintento = Now + MenuSettles;
        if (room.returnState == ReturnState.Complete) return;
        Log.Info($"[Sala] La partida no termino normalmente: no se vuelve a la sala (rol {(int)room._vueltaRol}).");
        if (room.returnState == ReturnState.Match || room._vueltaRol == Rol.Anfitrion) room.returnState = ReturnState.None;
    }

    /// <summary>Ends the retries, because the player starts a match alone. A machine that has been admitted stays a member.</summary>
    public static void StopRejoining()
    {
        if (_instancia.Live() is { } room && (room.IsReturning || (EsCliente && room.MiGrupo < 0))) room.Salir(limpiarEstado: true);
    }

    /// <summary>Remembers the room and this machine's role in it, for the return after the match.</summary>
    void RememberRoom(Rol role)
    {
        returnState = ReturnState.Match;
        _proximoReintento = double.PositiveInfinity;
        _vueltaRol = role;
        _vueltaIp = IpAnfitrion;
        _vueltaPuerto = Puerto;
    }

    /// <summary>Takes the next step of the return, if it is due.</summary>
    void ReintentarVuelta()
    {
        switch (returnState)
        {
            case ReturnState.Complete when Now >= _proximoReintento:
                EjecutarVuelta();
                break;
            case ReturnState.Broken when Now >= _proximoReintento:
                AbrirSalaTrasDesconexion();
                break;
            case ReturnState.Retrying:
                RetryJoin();
                break;
        }
    }

    void EjecutarVuelta()
    {
        returnState = ReturnState.None;
        if (!KZConexionDirecta.EnMenu) return;
        if (_vueltaRol == Rol.Cliente)
        {
            Log.Info($"[Sala] Partida terminada: volviendo a la sala de {_vueltaIp}");
            returnState = ReturnState.Retrying;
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
        returnState = ReturnState.None;
        if (!KZConexionDirecta.EnMenu || RolActual != Rol.Ninguno) return;
        ShowRoom();
        PonerEstado(T("perdida"), error: true);
    }

    void RetryJoin()
    {
        if (Now > _reintentarHasta || !KZConexionDirecta.EnMenu)
        {
            returnState = ReturnState.None;
            if (RolActual == Rol.Ninguno && KZConexionDirecta.EnMenu) PonerEstado(T("no_conectar", HostAndPort), error: true);
        }
        else if (RolActual == Rol.Ninguno && Now >= _proximoReintento)
        {
            _proximoReintento = Now + RetryInterval;
            Conectar(_vueltaIp, _vueltaPuerto, cancelarVuelta: false);
        }
    }

    /// <summary>Opens the page of the room or of the rooms, unless the player is changing a costume or a setting.</summary>
    static void ShowRoom()
    {
        if (RoomPanelLink.Focused != null) KZMenuRed.Abrir(KZOfflineMode.BotonOnline);
    }
}

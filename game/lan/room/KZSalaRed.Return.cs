using KZ.Offline;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// After a match that was played to its end the host opens the room again, and the others knock until it has.
partial class KZSalaRed
{
    public const double TiempoVuelta = 45;

    const string GameComplete = "DISCONNECT_GAME_COMPLETE";
    const float MenuSettles = 0.75f, RetryInterval = 3;

    static Rol _vueltaRol;
    static string _vueltaIp = "";
    static int _vueltaPuerto;
    /// <summary>How the match has ended; neither when the player has left by choice.</summary>
    static bool _partidaCompletada, brokenOff;

    Routine? returning;
    double _reintentarHasta, _proximoReintento;

    /// <summary>A joiner is trying to get back into its room.</summary>
    public bool IsReturning => _reintentarHasta > 0;

    /// <summary>A session has ended, with the key of its reason.</summary>
    public static void AlTerminarPartidaRed(string reason)
    {
        if (_vueltaRol == Rol.Ninguno || _partidaCompletada) return;
        _partidaCompletada = reason == GameComplete;
        if (_partidaCompletada) return;
        Instancia.Stop(Instancia.returning);
        Instancia.Salir(limpiarEstado: false);
        Log.Info($"[Sala] Partida en red interrumpida ({reason}): sala cerrada.");
        brokenOff = !KZConexionDirecta.EnMenu;
        if (brokenOff) return;
        // The match was never reached. No menu will start anew, and the next match here has nothing to do with this room.
        _vueltaRol = Rol.Ninguno;
        Instancia.PonerEstado("");
    }

    /// <summary>The menu has started.</summary>
    public static void VolverTrasPartida()
    {
        var (completed, lost) = (_partidaCompletada, brokenOff);
        _partidaCompletada = brokenOff = false;
        if (_vueltaRol == Rol.Ninguno) return;
        var room = Instancia;
        room.PonerEstado("");
        if (completed)
        {
            room.Schedule(ref room.returning, MenuSettles, room.EjecutarVuelta);
            return;
        }
        Log.Info($"[Sala] La partida no termino normalmente: no se vuelve a la sala (rol {(int)_vueltaRol}).");
        if (_vueltaRol == Rol.Cliente && lost) room.Schedule(ref room.returning, MenuSettles, room.AbrirSalaTrasDesconexion);
        _vueltaRol = Rol.Ninguno;
    }

    void AbrirSalaTrasDesconexion()
    {
        if (!KZConexionDirecta.EnMenu || RolActual != Rol.Ninguno) return;
        KZMenuRed.Abrir(KZOfflineMode.BotonOnline);
        PonerEstado(T("perdida"), error: true);
    }

    void EjecutarVuelta()
    {
        (var role, _vueltaRol) = (_vueltaRol, Rol.Ninguno);
        if (!KZConexionDirecta.EnMenu) return;
        if (role == Rol.Cliente && _vueltaIp != "")
        {
            Log.Info($"[Sala] Partida terminada: volviendo a la sala de {_vueltaIp}");
            (_reintentarHasta, _proximoReintento) = (Now + TiempoVuelta, 0);
        }
        else if (role == Rol.Anfitrion && Hospedar(_vueltaPuerto))
        {
            Log.Info($"[Sala] Partida terminada: sala reabierta en el puerto {_vueltaPuerto}");
            KZMenuRed.Abrir(KZOfflineMode.BotonOnline);
        }
    }

    void ReintentarVuelta()
    {
        if (!IsReturning) return;
        if (Now > _reintentarHasta || !KZConexionDirecta.EnMenu)
        {
            _reintentarHasta = 0;
            if (RolActual == Rol.Ninguno && KZConexionDirecta.EnMenu) PonerEstado(T("no_conectar", HostAndPort), error: true);
        }
        else if (RolActual == Rol.Ninguno && Now >= _proximoReintento)
        {
            _proximoReintento = Now + RetryInterval;
            Conectar(_vueltaIp, _vueltaPuerto, cancelarVuelta: false);
        }
    }
}

using KZ.Movil;

namespace KZ.Online;

/// <summary>Keeps a phone's Wi-Fi radio awake during a room or a match, because its power saving would delay every packet.</summary>
public static class KZWifiBajaLatencia
{
    public const int ModoAltoRendimiento = 3, ModoBajaLatencia = 4, AndroidConBajaLatencia = 29;

    static RadioLock? _bloqueo;
    static bool _activo;

    public static void Actualizar(bool querido)
    {
        if (querido == _activo || !KZPlataforma.EsMovil) return;
        _activo = querido;
        if (querido) (_bloqueo ??= Crear()).Acquire();
        else _bloqueo?.Release();
    }

    static RadioLock Crear()
    {
        var mode = StandInDevice.Facts.SystemLevel < AndroidConBajaLatencia ? ModoAltoRendimiento : ModoBajaLatencia;
        Log.Info($"[LAN] Bloqueo de Wi-Fi activo (modo {mode}, Android API {StandInDevice.Facts.SystemLevel})");
        return StandInDevice.CreateWifiLock(mode, "KZPartidaLan");
    }

    internal static void ReiniciarEstaticos() => (_bloqueo, _activo) = (null, false);
}

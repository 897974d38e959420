using System.Net;

namespace KZ.Online;

// The saved address of the last match, and the addresses of this machine.
partial class KZConexionDirecta
{
    public const string ClaveHospedar = "KZ_RED_HOSPEDAR", ClaveIp = "KZ_RED_IP", ClavePuerto = "KZ_RED_PUERTO";
    public const int PuertoPorDefecto = 5999;

    /// <summary>The tags behind an own address that looks like one of a home network, or of a private tunnel.</summary>
    public const string LocalTag = " (red local)", TunnelTag = " (VPN)";

    const double AddressesLast = 5;

    static List<string>? _ipsCache;
    static double _ipsCacheHasta;

    /// <summary>The saved choice between hosting and joining.</summary>
    public static bool HospedarEnRed
    {
        get => Preferences.Get(ClaveHospedar, 0) == 1;
        set => Guardar(value, Ip, Puerto);
    }

    public static string Ip
    {
        get => Preferences.Get(ClaveIp, "127.0.0.1");
        set => Guardar(HospedarEnRed, value?.Trim() ?? "", Puerto);
    }

    public static int Puerto
    {
        get => Math.Clamp(Preferences.Get(ClavePuerto, LanReach.DefaultRoomPort), 1, IPEndPoint.MaxPort);
        set => Guardar(HospedarEnRed, Ip, Math.Clamp(value, 1, IPEndPoint.MaxPort));
    }

    /// <summary><see cref="IpsLocales"/>, cached for a few seconds.</summary>
    public static List<string> IpsLocalesCache
    {
        get
        {
            if (_ipsCache is null || Clock.RealNow >= _ipsCacheHasta) (_ipsCache, _ipsCacheHasta) = (IpsLocales(), Clock.RealNow + AddressesLast);
            return _ipsCache;
        }
    }

    /// <summary>The IPv4 addresses of this machine, each with its tag.</summary>
    public static List<string> IpsLocales() =>
        LanReach.OwnAddresses(static error => Log.Warning($"[Red] No se pudieron leer las IPs: {error}")).ConvertAll(static own => Tagged(own.Address));

    internal static string Tagged(IPAddress address) => address + address.GetAddressBytes() switch
    {
        [26 or 100, ..] => TunnelTag,
        [192, 168, ..] or [10 or 172, ..] => LocalTag,
        _ => "",
    };

    static void Guardar(bool hosting, string ip, int port)
    {
        Preferences.Set(ClaveHospedar, hosting ? 1 : 0);
        Preferences.Set(ClaveIp, ip);
        Preferences.Set(ClavePuerto, port);
        Preferences.Flush();
    }
}

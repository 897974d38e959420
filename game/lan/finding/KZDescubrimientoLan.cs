/*
 * Runs two independent halves in one component. Listening starts with EmpezarEscucha, whose
 * RoomFinder collects rooms on its own thread until PararEscucha; Salas takes its list from there.
 * Sending needs no call: OnFrame decides each frame whether this machine has a room to announce,
 * and Anunciar sends it to a cached list of destinations. OnFrame also hands the clock to the
 * finder, which stamps and expires rooms by it.
 */
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using KZ.Config;
using KZ.Movil;
using Wire;

namespace KZ.Online;

/// <summary>LAN discovery: announces this machine's room by broadcast, and lists the rooms of others.</summary>
public sealed partial class KZDescubrimientoLan : Component
{
    public const int PuertoDescubrimiento = 5998;

    /// <summary>Seconds between announcements, and seconds after which a silent room is removed.</summary>
    public const double Intervalo = 1, Caducidad = 4;

    /// <summary>
    /// Seconds for which the destinations are reused, so about ten announcements share one reading
    /// of the networks, and a new network is noticed up to that much later.
    /// </summary>
    const double DestinationsLast = 10;

    static KZDescubrimientoLan? _instancia;

    RoomFinder? finder;
    Socket? _envio;
    RadioLock? _bloqueoMulticast;
    List<IPAddress> _destinos = [];
    double _proximoAnuncio, _destinosHasta;

    public static KZDescubrimientoLan Instancia =>
        _instancia != null ? _instancia : _instancia = Persistent.Make<KZDescubrimientoLan>("KZ Descubrimiento LAN");

    public static bool Escuchando => _instancia != null && _instancia.finder is not null;
    public static double VersionRed => KZConfigResourceLoader.ConfigData.Live()?.NetworkVersion ?? 0;

    /// <summary>The reason why listening could not start, or an empty text.</summary>
    public string ErrorEscucha { get; private set; } = "";

    /// <summary>A new list of the discovered rooms, sorted by name.</summary>
    public List<Sala> Salas =>
        [.. (finder?.Rooms() ?? []).OrderBy(static room => room.nombre, StringComparer.OrdinalIgnoreCase).ThenBy(static room => room.Key)];

    public static void Crear()
    {
        if (!Application.Headless) _ = Instancia;
    }

    /// <summary>The broadcast addresses for a machine with these addresses and masks.</summary>
    /// <remarks>Without a default route only the directed broadcasts get out, and without any network only the one of loopback.</remarks>
    public static List<IPAddress> Destinos(IEnumerable<(IPAddress Address, IPAddress Mask)> networks) =>
    [
        .. networks.Where(static network => !network.Mask.Equals(IPAddress.Any))
            .Select(static network => network.Address.GetAddressBytes().Zip(network.Mask.GetAddressBytes(), static (own, mask) => (byte)(own | ~mask)))
            .Select(static bytes => new IPAddress([.. bytes]))
            .Prepend(IPAddress.Broadcast).Append(new IPAddress([127, 255, 255, 255])).Distinct(),
    ];

    public void EmpezarEscucha()
    {
        if (finder is not null) return;
        (ErrorEscucha, var port) = ("", LanReach.DiscoveryPort);
        try
        {
            // The constructor throws if the port can't be bound, which leaves finder null, so a
            // later call tries again. The own addresses and the version are read once, and hold
            // until listening is restarted.
            finder = new RoomFinder(new(LanReach.ListenAddress, port), VersionRed, [.. Networks().Select(static own => own.Address)], Clock.RealNow);
        }
        catch (SocketException error)
        {
            ErrorEscucha = KZTextosRed.T("no_buscar", port);
            Log.Warning($"[LAN] {ErrorEscucha} {error.Message}");
            return;
        }
        BloqueoMulticast(true);
        Log.Info($"[LAN] Buscando salas en el puerto UDP {port}");
    }

    public void PararEscucha()
    {
        // Closing the socket ends the thread's blocked receive; with finder null, Salas is empty
        // at once.
        finder?.Dispose();
        finder = null;
        BloqueoMulticast(false);
    }

    protected override void OnCreated() => StandInDevice.Paused += OnApplicationPause;

    protected override void OnFrame()
    {
        finder?.Now = Clock.RealNow;
        // Once a match starts or the menu is left, announcements stop, and other machines drop the
        // room after Caducidad, 4 seconds.
        if (!KZSalaRed.EsAnfitrion || !KZConexionDirecta.EnMenu || NetworkServer.active)
        {
            CloseSender();
        }
        else if (Clock.RealNow >= _proximoAnuncio)
        {
            // Set before sending, so a failure too waits a full interval. It counts from now,
            // without catching up: an announcement due at 10.0 but sent at 10.3 is followed by one
            // at 11.3.
            _proximoAnuncio = Clock.RealNow + Intervalo;
            Anunciar();
        }
    }

    protected override void OnDestroyed()
    {
        StandInDevice.Paused -= OnApplicationPause;
        PararEscucha();
        CloseSender();
    }

    static List<UnicastIPAddressInformation> Networks() =>
        LanReach.OwnAddresses(static error => Log.Warning($"[LAN] No se pudieron leer las redes: {error}"));

    void Anunciar()
    {
        try
        {
            // Without EnableBroadcast the system refuses broadcast destinations. A non-blocking
            // send throws when it can't proceed, instead of holding up the frame.
            _envio ??= new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { EnableBroadcast = true, Blocking = false };
        }
        catch (SocketException error)
        {
            Log.Warning($"[LAN] No se pudo anunciar la sala: {error.Message}");
            return;
        }
        if (Clock.RealNow >= _destinosHasta)
        {
            // Destinos sets the host bits of each address: a last byte of 20 under a mask byte of
            // 0 becomes 20 | 255 = 255. When LanReach is not open, only this machine is told.
            _destinos = LanReach.IsOpen ? Destinos(Networks().Select(static own => (own.Address, own.IPv4Mask))) : [IPAddress.Loopback];
            _destinosHasta = Clock.RealNow + DestinationsLast;
        }
        var room = KZSalaRed.Instancia;
        var platform = KZPlataforma.EsMovil ? Phone : Computer;
        var datagram = Announcement(VersionRed, room.Puerto, room.Miembros.Count, room.TotalBrutas, platform, KZSalaRed.Nombre);
        foreach (var destination in _destinos)
        {
            try
            {
                _envio.SendTo(datagram, new IPEndPoint(destination, LanReach.DiscoveryPort));
            }
            catch (SocketException)
            {
                // There is no route to that network, but there may be one to the next.
            }
        }
    }

    void CloseSender()
    {
        _envio?.Dispose();
        // Null makes the next Anunciar open a new socket, and lets OnFrame call this in every idle
        // frame without effect.
        _envio = null;
    }

    /// <summary>
    /// Lets go of the lock while the app is paused, and takes it again on return only if listening
    /// is still on.
    /// </summary>
    void OnApplicationPause(bool paused) => BloqueoMulticast(!paused && finder is not null);

    // Without this lock a phone's radio may drop broadcasts.
    void BloqueoMulticast(bool hold)
    {
        if (!hold) _bloqueoMulticast?.Release();
        else if (KZPlataforma.EsMovil) (_bloqueoMulticast ??= StandInDevice.CreateMulticastLock("KZSalaLan")).Acquire();
    }

    internal static void ReiniciarEstaticos() => _instancia = null;
}

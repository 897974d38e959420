using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace KZ.Online;

/// <summary>
/// The reach of rooms. Only the program itself opens the network; tests and tools stay on loopback, with ports of their own.
/// </summary>
public static class LanReach
{
    static int discoveryPort, roomPort;

    /// <summary>Whether the network is open. If not, only loopback is used, and no host name is looked up.</summary>
    public static bool IsOpen { get; private set; }

    public static IPAddress ListenAddress => IsOpen ? IPAddress.Any : IPAddress.Loopback;

    /// <summary>The port for announcements. Processes that are to find each other on loopback set the same one.</summary>
    public static int DiscoveryPort
    {
        get => IsOpen ? KZDescubrimientoLan.PuertoDescubrimiento : discoveryPort > 0 ? discoveryPort : discoveryPort = FreePort();
        set => discoveryPort = value;
    }

    /// <summary>The port of a room, unless the player chooses another.</summary>
    public static int DefaultRoomPort => IsOpen ? KZConexionDirecta.PuertoPorDefecto : roomPort > 0 ? roomPort : roomPort = FreePort();

    public static void Open() => IsOpen = true;

    public static bool IsPort(int port) => port is >= 1 and <= IPEndPoint.MaxPort;

    public static bool Allows(IPAddress address) => IsOpen || IPAddress.IsLoopback(address);

    /// <summary>
    /// Parses an address of four decimal numbers, or returns null. The framework would also accept fewer, and read a leading 0 as octal.
    /// </summary>
    public static IPAddress? Literal(string text)
    {
        if (text.Equals("localhost", StringComparison.OrdinalIgnoreCase)) return IPAddress.Loopback;
        if (text.Split('.') is not { Length: 4 } numbers) return null;
        var bytes = new byte[4];
        for (var i = 0; i < bytes.Length; i++)
            if (!byte.TryParse(numbers[i], NumberStyles.None, CultureInfo.InvariantCulture, out bytes[i])) return null;
        return new IPAddress(bytes);
    }

    /// <summary>The IPv4 address of a literal or a host name; null when there is none within reach.</summary>
    public static async Task<IPAddress?> Resolve(string text, CancellationToken cancel = default)
    {
        if (Literal(text) is { } literal) return Allows(literal) ? literal : null;
        var numeric = IPAddress.TryParse(text, out _) || text.All(static letter => letter is '.' or (>= '0' and <= '9'));
        if (!IsOpen || numeric || Uri.CheckHostName(text) != UriHostNameType.Dns) return null;
        try
        {
            return (await Dns.GetHostAddressesAsync(text, AddressFamily.InterNetwork, cancel).ConfigureAwait(false)).FirstOrDefault();
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>The IPv4 addresses of the active network interfaces, without loopback. An error ends the list and is reported.</summary>
    public static List<UnicastIPAddressInformation> OwnAddresses(Action<string> failed)
    {
        var found = new List<UnicastIPAddressInformation>();
        try
        {
            foreach (var card in NetworkInterface.GetAllNetworkInterfaces())
            {
                // Tunnels do not report whether they are up.
                if (card.OperationalStatus is not (OperationalStatus.Up or OperationalStatus.Unknown)) continue;
                if (card.NetworkInterfaceType == NetworkInterfaceType.Loopback) continue;
                found.AddRange(card.GetIPProperties().UnicastAddresses.Where(static own => own.Address.AddressFamily == AddressFamily.InterNetwork));
            }
        }
        catch (Exception error) when (error is NetworkInformationException or IOException or PlatformNotSupportedException)
        {
            failed(error.Message);
        }
        return found;
    }

    /// <summary>Whether a match could open this port now.</summary>
    public static bool IsUdpPortFree(int port)
    {
        try
        {
            using var probe = new UdpClient(new IPEndPoint(ListenAddress, port));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    static int FreePort()
    {
        while (true)
        {
            using var probe = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            probe.Bind(new IPEndPoint(IPAddress.Loopback, 0));
            var port = ((IPEndPoint)probe.LocalEndPoint!).Port;
            if (IsUdpPortFree(port)) return port;
        }
    }

    internal static void ResetStatics()
    {
        IsOpen = false;
        discoveryPort = 0;
        roomPort = 0;
    }
}

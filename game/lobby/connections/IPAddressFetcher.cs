using System.Net;
using System.Net.Sockets;

namespace KZ.Platform.Lobby.Utils;

public static class IPAddressFetcher
{
    /// <summary>The IPv4 address of this machine's default route. Throws a <see cref="SocketException"/> without a network.</summary>
    public static string GetIPAddress()
    {
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        // Connecting a UDP socket sends nothing, and only picks the route.
        socket.Connect(new IPAddress([192, 0, 2, 1]), 65530);
        return ((IPEndPoint)socket.LocalEndPoint!).Address.ToString();
    }
}

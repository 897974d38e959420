/*
 * Turns the process into a dedicated host when the command line asks for it, and checks its
 * settings before a server depends on them. ReadOptions sets the flag and the frame cap, then
 * FindMistake goes through password, port and configuration and ends with TryPort. The first
 * mistake found is logged and quits the process with the Failure code. Describe words the line
 * that OnAttached logs later.
 */
using System.Net;
using System.Net.Sockets;
using KZ.Config;
using KZ.Core.Bootstrappers;
using Skein.Config;

namespace KZ.Networking;

// The command line of a dedicated host. A mistake in it is reported in one line, before anything is loaded.
partial class DedicatedServer
{
    /// <summary>The option that makes this process a dedicated host.</summary>
    public const string Option = "-server";

    /// <summary>Makes this process a dedicated host if the command line says so. Call it when the log's filter has been set.</summary>
    public static void ReadOptions()
    {
        var options = CommandLineParser.Instance;
        if (!options.KeyExists(Option) || Application.Quitting) return;
        NetworkBootstrapper.IsDedicatedServer = true;
        // A cap that is missing, unreadable, zero or negative falls back to FrameRate: "-fpscap 0"
        // gives 60, "-fpscap 30" gives 30.
        Application.FrameCap = int.TryParse(options.GetValueForKey("-fpscap"), out var cap) && cap > 0 ? cap : FrameRate;
        if (FindMistake(options) is not { } mistake) return;
        Log.Error(mistake);
        Engine.Quit(Failure);
    }

    static string? FindMistake(CommandLineParser options)
    {
        // An empty password counts as none, so going on would start an open server although a
        // password was asked for.
        if (options.KeyExists(CommandLineParser.PasswordKey) && options.GetValueForKey(CommandLineParser.PasswordKey).Length == 0)
            return $"{CommandLineParser.PasswordKey} needs a password behind it, and one that does not begin with a dash.";
        if (options.KeyExists("-port") && !(ushort.TryParse(options.GetValueForKey("-port"), out var port) && port > 0))
            return "-port needs a number from 1 to 65535.";
        if (NetConfigLoader.LoadServerConfig() is not { ServerPort: > 0 and <= ushort.MaxValue } config)
            return $"-cfgfile \"{options.GetValueForKey("-cfgfile")}\" is missing, or is no server configuration in JSON.";
        // Unknown keys are reported but do not stop the start.
        KZConfigLoader.ReportUnknown("-cfgfile", [.. config.Unknown.Keys]);
        return TryPort(config);
    }

    static string? TryPort(ServerConfig config)
    {
        var foreign = $"\"{config.Ip}\" is no address of this machine: give -ip one of its IPv4 addresses, or 0.0.0.0 for all.";
        if (!IPAddress.TryParse(config.Ip, out var address) || address.AddressFamily != AddressFamily.InterNetwork) return foreign;
        try
        {
            using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            // Binding is the test itself: it shows whether the address belongs to this machine and
            // the UDP port is free. Leaving the method disposes the socket, which frees the port
            // for the real server.
            socket.Bind(new IPEndPoint(address, config.ServerPort));
            return null;
        }
        catch (SocketException error)
        {
            if (error.SocketErrorCode == SocketError.AddressNotAvailable) return foreign;
            return $"Port {config.ServerPort} on {address} cannot be had ({error.Message}): choose another with -port.";
        }
    }

    static string Describe(ServerConfig config)
    {
        var door = string.IsNullOrEmpty(config.Password) ? "without a password" : "behind a password";
        var reach = IPAddress.TryParse(config.Ip, out var address) && IPAddress.IsLoopback(address)
            ? " Only this machine can join: -ip 0.0.0.0 lets others in."
            : "";
        return $"[Server] \"{config.ServerName}\" listens on {config.Ip}:{config.ServerPort}, {door}.{reach}";
    }
}

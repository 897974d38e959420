/*
 * Starts one echo request on a background task as soon as it is created, and offers the outcome to
 * a caller that polls IsDone.
 */
using System.Net;
using System.Net.NetworkInformation;

namespace KZ.Platform.Lobby.Utils;

/// <summary>A ping through the operating system. Without an answer its time is <see cref="LobbyConnections.NoPing"/>.</summary>
sealed class EchoPing(IPAddress address) : IPing
{
    readonly Task<int> trip = Task.Run(() => Measure(address));

    public bool IsDone => trip.IsCompleted;
    /// <summary>
    /// Blocks until the task ends, so read it only once IsDone is true.
    /// </summary>
    public int Time => trip.Result;

    static async Task<int> Measure(IPAddress address)
    {
        try
        {
            using var ping = new Ping();
            // NoPing serves as the timeout too, so a request waits at most about 999 milliseconds
            // for its reply.
            var reply = await ping.SendPingAsync(address, LobbyConnections.NoPing).ConfigureAwait(false);
            return reply.Status == IPStatus.Success ? (int)reply.RoundtripTime : LobbyConnections.NoPing;
        }
        catch (Exception error) when (error is PingException or PlatformNotSupportedException)
        {
            return LobbyConnections.NoPing;
        }
    }
}

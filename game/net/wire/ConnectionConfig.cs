namespace Wire;

/// <summary>
/// The timing of remote connections. Packet size and the two channels are part of the protocol: see <see cref="Transport"/>.
/// </summary>
public sealed record ConnectionConfig
{
    /// <summary>Milliseconds between two pings.</summary>
    public int PingTimeout { get; init; } = 500;

    /// <summary>
    /// Milliseconds that a client waits for the server's first answer, and the server for the client's greeting. A host that is opening
    /// its first stage answers nobody for seconds.
    /// </summary>
    public int ConnectTimeout { get; init; } = 6000;

    /// <summary>Milliseconds of silence after which a connection times out.</summary>
    public int DisconnectTimeout { get; init; } = 4000;

    /// <summary>Seconds for which messages are batched before a packet that isn't full is sent; 0 sends it at each update.</summary>
    public double MaxDelay { get; init; } = 0.01;

    /// <summary>
    /// Milliseconds of the game's time after which a lost packet is sent again, for a game that runs faster or slower than the wall clock.
    /// With null the delay follows the round trip.
    /// </summary>
    public int? ResendByGameClock { get; init; }
}

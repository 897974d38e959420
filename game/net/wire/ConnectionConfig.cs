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

    /// <summary>Milliseconds of silence after which a connection is lost.</summary>
    public int DisconnectTimeout { get; init; } = 4000;

    /// <summary>Seconds between two packets that are not full; with 0 each update sends what it has.</summary>
    public double MaxDelay { get; init; } = 0.01;

    /// <summary>
    /// Milliseconds of the game's time after which a lost packet is sent again, for a game that runs faster or slower than the wall clock.
    /// Null goes by the round trip.
    /// </summary>
    public int? ResendByGameClock { get; init; }
}

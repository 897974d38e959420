/*
 * Sends a text by UDP at an interval and hands received texts to a handler, through one socket
 * that both uses share. The two start methods open the socket on demand, and the stop methods
 * release it once neither use is active. OnFrame does the timed work: it sends, delivers the
 * waiting text, then ends what has run out of time. Receive runs beside the frames and hands over
 * through the waiting field.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Skein.Utils;

/// <summary>Broadcasts a text on the local network at intervals, and reports received ones. Rooms have an announcer of their own.</summary>
public sealed class UDPBroadcaster : BehaviourSingleton<UDPBroadcaster>
{
    sealed record RecievedMessage(string senderIP, string message);

    public string broadcastUDPMessage = "ActiveServer";
    public float broadcastMessageSendInterval = 1;
    public int udpPort = 6001;

    /// <summary>Restricts sending and listening to this machine.</summary>
    public bool LoopbackOnly;

    UdpClient? udpClient;
    CancellationTokenSource? search;
    Action<string, string>? messageReceivedDelegate;
    RecievedMessage? waiting;
    /// <summary>
    /// Minus infinity makes the first send due at once: any time minus it exceeds the interval.
    /// </summary>
    double broadcastTimeLastMessageSent = double.NegativeInfinity, broadcastEnds, searchEnds;

    public bool IsBroadcasting { get; private set; }
    public bool IsSearching => search is not null;

    /// <param name="sendFrequency">Has no effect; the pace is <see cref="broadcastMessageSendInterval"/>.</param>
    public void StartBroadcasting(bool indefinitely, float sendFrequency = 1, float timeToSearch = 5)
    {
        IsBroadcasting = Open();
        broadcastEnds = indefinitely ? double.PositiveInfinity : Clock.Now + timeToSearch;
    }

    public void StopBroadcast()
    {
        IsBroadcasting = false;
        CloseWhenIdle();
    }

    /// <param name="handler">Gets text and sender's address, on the main thread. Of several texts in a frame only the last is reported.</param>
    public void StartSearchingForMessages(Action<string, string>? handler, bool indefinitely, float timeToSearch = 5)
    {
        if (!Open()) return;
        messageReceivedDelegate = handler;
        searchEnds = indefinitely ? double.PositiveInfinity : Clock.Now + timeToSearch;
        // A second call during a search replaces the handler and the end time but keeps the
        // running loop, so two loops never compete for the socket.
        if (search is null) _ = Receive(udpClient!, (search = new CancellationTokenSource()).Token);
    }

    public void StopSearching()
    {
        search?.Cancel();
        search?.Dispose();
        search = null;
        messageReceivedDelegate = null;
        // Drops an undelivered text, which would otherwise reach the handler of the next search.
        waiting = null;
        CloseWhenIdle();
    }

    protected override void OnFrame()
    {
        if (IsBroadcasting && Clock.Now - broadcastTimeLastMessageSent > broadcastMessageSendInterval) Send();
        // Takes the text and empties the slot in one step, so one that arrives meanwhile is kept
        // for the next frame.
        if (Interlocked.Exchange(ref waiting, null) is { } heard) SafeCall.Raise(messageReceivedDelegate, heard.message, heard.senderIP);
        if (IsBroadcasting && Clock.Now > broadcastEnds) StopBroadcast();
        if (IsSearching && Clock.Now > searchEnds) StopSearching();
    }

    protected override void OnDestroyed()
    {
        StopBroadcast();
        StopSearching();
        base.OnDestroyed();
    }

    bool Open()
    {
        try
        {
            // An open socket is reused, so a changed port or LoopbackOnly affects its binding only
            // after both uses have stopped.
            udpClient ??= new UdpClient(new IPEndPoint(LoopbackOnly ? IPAddress.Loopback : IPAddress.Any, udpPort)) { EnableBroadcast = true };
        }
        catch (SocketException error)
        {
            Log.Warning($"[UDPBroadcaster] Could not open port {udpPort}: {error.Message}");
        }
        return udpClient is not null;
    }

    void CloseWhenIdle()
    {
        if (IsBroadcasting || IsSearching) return;
        udpClient?.Dispose();
        udpClient = null;
    }

    void Send()
    {
        // Noted before the attempt, so that a failed send waits a full interval instead of
        // repeating in the next frame.
        broadcastTimeLastMessageSent = Clock.Now;
        try
        {
            udpClient!.Send(Encoding.ASCII.GetBytes(broadcastUDPMessage), new IPEndPoint(LoopbackOnly ? IPAddress.Loopback : IPAddress.Broadcast, udpPort));
        }
        catch (SocketException error)
        {
            Log.Warning($"[UDPBroadcaster] Could not send: {error.Message}");
        }
    }

    async Task Receive(UdpClient socket, CancellationToken stop)
    {
        try
        {
            while (true)
            {
                // Continues off the main thread, which is why the text is stored for OnFrame and
                // the handler is not called here.
                var datagram = await socket.ReceiveAsync(stop).ConfigureAwait(false);
                if (datagram.Buffer.Length == 0) continue;
                Volatile.Write(ref waiting, new RecievedMessage(datagram.RemoteEndPoint.Address.ToString(), Encoding.ASCII.GetString(datagram.Buffer)));
            }
        }
        catch (Exception error) when (error is OperationCanceledException or ObjectDisposedException or SocketException)
        {
            if (stop.IsCancellationRequested) return;
            Log.Warning($"[UDPBroadcaster] Could not listen: {error.Message}");
            // Lets the next OnFrame see the search as expired and clean up on the main thread.
            searchEnds = double.NegativeInfinity;
        }
    }
}

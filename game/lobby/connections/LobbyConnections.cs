/*
 * Measures the round trip to each member whose address has arrived. GotIp stores the address in a
 * carrier for that member and starts one Measure loop for it, which pings, polls for the result,
 * pauses and repeats. A result goes into the carrier's Time, which raises OnPingUpdate on a change
 * and is what GetPing returns. The loops run until the member leaves or ClearData stops them.
 */
using System.Net;
using System.Net.Sockets;
using KZ.Platform.Lobby.Messages;
using KZ.Platform.Lobby.Utils;
using LV.CorePlatform;

namespace KZ.Platform.Lobby;

/// <summary>Exchanges the members' addresses, and pings each member every few seconds. The lobby manager does not add this part.</summary>
public sealed class LobbyConnections : LobbyPart
{
    /// <summary>The ping, in milliseconds, of a member that has not answered.</summary>
    public const int NoPing = 999;

    const float PollWait = 0.5f, PingWait = 4;

    sealed class PingCarrier(BaseUserInfo user)
    {
        /// <summary>
        /// Null while no ping is running, which is also how the IP setter tells Measure to give up
        /// a ping.
        /// </summary>
        public IPing? pinger;
        public Routine? looper;

        public bool PingActive => pinger is not null;

        public string IP
        {
            get;
            set
            {
                // A new address drops the running ping, so a late answer from the old address is
                // not reported; the same address again leaves it running.
                if (field != value) (field, pinger) = (value, null);
            }
        } = "";

        public int Time
        {
            get;
            set
            {
                // The value is stored while the arguments are evaluated, before handlers run. As
                // Time starts at NoPing, a first ping that fails raises nothing.
                if (field != value) SafeCall.Raise(OnPingUpdate, user, field = value);
            }
        } = NoPing;
    }

    public Func<IPAddress, IPing> StartPing = static address => new EchoPing(address);

    readonly Dictionary<BaseUserInfo, PingCarrier> _pings = [];
    readonly StringMessage _ipMessage = new() { MessageType = MessageTypes.LOBBY_USER_MESSAGE, Type = LobbyMessageFlags.LOBBY_USER_IP };

    /// <summary>Raised when a member's ping has changed, in milliseconds.</summary>
    public static event Action<BaseUserInfo, int>? OnPingUpdate;

    /// <summary>
    /// Gives 0 for this machine's own user and NoPing for a member without a carrier.
    /// </summary>
    public int GetPing(BaseUserInfo user) => user == Manager.MeCache ? 0 : _pings.GetValueOrDefault(user)?.Time ?? NoPing;

    /// <summary>Reads this machine's address. Without a network the last one stays.</summary>
    public void FindMyIP()
    {
        try
        {
            _ipMessage.Value = IPAddressFetcher.GetIPAddress();
        }
        catch (SocketException error)
        {
            Debug.LogWarning("[LobbyConnections] No address: {0}", error.Message);
        }
    }

    public void SendIp() => Platform.SendLobbyMessage(_ipMessage);
    public void SendIp(BaseUserInfo user, StringMessage request) => Platform.SendLobbyMessage(user, _ipMessage);

    public void GotIp(BaseUserInfo user, StringMessage message)
    {
        if (!_pings.TryGetValue(user, out var carrier)) _pings[user] = carrier = new PingCarrier(user);
        carrier.IP = message.Value;
        // The address is set before the loop starts. A later message finds the looper present and
        // only changes the address, so a member never gets a second loop.
        carrier.looper ??= Run(Measure(carrier));
    }

    public override void ClearData()
    {
        // The loops are stopped first, because clearing the table alone would leave them pinging.
        foreach (var carrier in _pings.Values) Stop(carrier.looper);
        _pings.Clear();
    }

    protected override void OnCreated()
    {
        LobbyPlayerManager.OnPlayerLeft += OnPlayerLeft;
        PlatformEvents.OnLobbyJoinedEvent += FindMyIP;
        LobbyPostBox.AddUserEvent<StringMessage>(LobbyMessageFlags.LOBBY_USER_IP_REQUEST, SendIp);
        LobbyPostBox.AddUserEvent<StringMessage>(LobbyMessageFlags.LOBBY_USER_IP, GotIp);
    }

    protected override void OnDestroyed()
    {
        LobbyPlayerManager.OnPlayerLeft -= OnPlayerLeft;
        PlatformEvents.OnLobbyJoinedEvent -= FindMyIP;
        LobbyPostBox.RemoveUserEvent<StringMessage>(LobbyMessageFlags.LOBBY_USER_IP_REQUEST, SendIp);
        LobbyPostBox.RemoveUserEvent<StringMessage>(LobbyMessageFlags.LOBBY_USER_IP, GotIp);
    }

    // Accepts addresses only in their usual form, because another member sends the text: a name would be looked up, and short forms hide
    // the real address.
    static IPAddress? Literal(string text) =>
        IPAddress.TryParse(text, out var address) && address.AddressFamily == AddressFamily.InterNetwork && address.ToString() == text
            ? address
            : null;

    void OnPlayerLeft(BaseUserInfo user)
    {
        if (_pings.Remove(user, out var carrier)) Stop(carrier.looper);
    }

    /// <summary>
    /// An address that Literal rejects starts no ping, but is tried again after PingWait, by when a
    /// new one may have come. An answer after 30 ms is noticed at the first poll, 0.5 s on, so the
    /// next ping starts about 4.5 s after the last.
    /// </summary>
    IEnumerator<Wait> Measure(PingCarrier carrier)
    {
        while (true)
        {
            if (Literal(carrier.IP) is { } address) carrier.pinger = StartPing(address);
            while (carrier.PingActive)
            {
                yield return PollWait;
                // The pattern also fails when the address changed during the wait and cleared the
                // pinger; the inner loop then ends without a result.
                if (carrier.pinger is { IsDone: true } done) (carrier.pinger, carrier.Time) = (null, done.Time);
            }
            yield return PingWait;
        }
    }

    internal static void ResetStatics() => OnPingUpdate = null;
}

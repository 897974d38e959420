/*
 * Plays the host towards a guest process over a raw connection, and reports the guest's longest
 * frame and growth in memory under a flood of messages. HostileHosts gives Assail a function that
 * turns a running number into a message; Crew, Say and Change build the bytes. Assail brings the
 * guest into the arena, takes its memory as the baseline and then sends for Assault seconds. Its
 * local functions share their state: Packet moves sent on, while Frame leads the guest onward and
 * keeps the maxima longest and most.
 */
using System.Diagnostics;
using KZ.Content;
using KZ.Networking.Messaging.Messages;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Show;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Wire;
using static KZ.Networking.Messaging.MessageCodes;
using static Skein.Messaging.MessageCodes;

namespace Bench;

// Measures the damage of a hostile host to its guest, which is a whole game in a process of its own.
partial class NetGroup
{
    /// <summary>Seconds for which a host does its worst.</summary>
    const int Assault = 15;

    /// <summary>How many records of a kind it sends.</summary>
    const int Most = 64;

    void HostileHosts()
    {
        Assail("orders to build the scores anew", static _ => RawPeer.Message(NET_ROUND_EVENT_CLIENT_JOINED));
        Assail("rounds", static i => RawPeer.Message((i % 4) switch
        {
            0 => NET_ROUND_EVENT_GAME_SETUP,
            1 => NET_ROUND_EVENT_GAME_START,
            2 => NET_ROUND_EVENT_POST_GAME_END,
            _ => NET_ROUND_EVENT_PRE_LEVEL_LOAD,
        }));
        Assail("texts", static i => Say(NET_SERVER_TEXT_MESSAGE, new NetServerMessage($"Text {i}", Vector3.Zero, 60)));
        // Assail has already inserted crews 0 to 63, so the numbers start at 64 and Change makes
        // updates of them.
        Assail("crews in new colours", static i => Crew(Most + i));
        // Messages 0 to 63 insert members, 64 to 127 insert platforms in slots 0 to 63, and later
        // ones declare the catch-up complete over the lists thus filled.
        Assail("copies of the model", static i => i switch
        {
            < Most => Change(MODEL_COLLECTION_NET_MEMBER, NetModelKeys.NET_MEMBERS, i, new NetMember { ConnectionId = i, Spectating = true }),
            < 2 * Most => Change(NET_PLATFORM_BASE_USER_RECEIVE, KZModelKeys.NET_PLATFORMS, i - Most, new NetPlatform { ConnectionId = i - Most }),
            _ => RawPeer.Message(NET_CATCH_UP_COMPLETE),
        });
        // One message in four is a player, and i / 4 counts these: i = 253 inserts slot 63, the
        // last, and i = 257 updates slot 0.
        Assail("stages, players and sounds", static i => (i % 4) switch
        {
            0 => Say(NET_NEW_LEVEL_SELECTED, new NetString(i % 8 == 0 ? "Arena" : "Ring")),
            1 => Change(MODEL_COLLECTION_NET_PLAYER, NetModelKeys.NET_PLAYERS, i / 4,
                new NetBruiser(i, new NetCostume(), Colour.White, Colour.White, i % 8, NetPlayer.PlayerType.Player)),
            2 => Say(NET_SERVER_AUDIO, new NetServerMessage("countdown", 1)),
            _ => Say(NET_TRIGGER_BRUISER_DEATH_SOUND, new NetBoolMessage(true)),
        });
    }

    /// <summary>
    /// The divisors 97 and 89 keep the values below 1 and share no factor, so a pair comes again
    /// only after 8633 numbers.
    /// </summary>
    static byte[] Crew(int i) =>
        Change(NET_CREW_BASE_USER_RECEIVE, KZModelKeys.NET_CREWS, i, new NetCrew(i, new Colour(i % 97 / 97f, i % 89 / 89f, 1)));

    static byte[] Say(short code, MessageBase message) => RawPeer.Message(code, message.Serialize);

    /// <summary>Fills a list, and then changes what is in it.</summary>
    static byte[] Change<T>(short code, string key, int i, T record) where T : NetObject, new() =>
        Say(code, new NetCollectionMessage<T>(key, i % Most, i < Most ? Operation.INSERT : Operation.UPDATE, record, force: true));

    void Assail(string what, Func<int, byte[]> message)
    {
        var hostsPort = RawPeer.FreePort();
        var clock = Stopwatch.StartNew();
        var sent = 0;
        using var host = RawPeer.Server(hostsPort);
        using var guest = new Guest("join", hostsPort);
        var longest = 0.0;
        var most = 0L;
        Await(60, () => host.Connected);
        host.Send(RawPeer.Message(NET_CATCH_UP_COMPLETE));
        host.Send(Say(MsgType.Scene, new StringMessage(Arena.Key)));
        host.Send(Say(MODEL_ITEM_NET_INT, new NetItemMessage<NetInt>(KZModelKeys.GAME_SHOW_LOADING, new NetInt(0), force: true)));
        // The longest score screen that there can be.
        host.Send(Say(MODEL_ITEM_NET_INT, new NetItemMessage<NetInt>(KZModelKeys.GAME_WINS_COUNT, new NetInt(99), force: true)));
        for (var crew = 0; crew < Most; crew++) host.Send(Crew(crew));
        Await(60, () => guest.Events.Contains($"sees {Arena.Key}"));
        for (var end = clock.Elapsed.TotalSeconds + 2; clock.Elapsed.TotalSeconds < end;) Frame();

        // The start, the loading and the two seconds of rest are left out: the baseline is taken
        // and the maxima are reset only now.
        var own = guest.Memory;
        longest = 0;
        most = own;
        var packet = Packet();
        // Up to 500 packets go out between two frames, fewer once Send returns false. The packet
        // it refused is kept and tried first after the next frame, so no number is skipped.
        for (var end = clock.Elapsed.TotalSeconds + Assault; clock.Elapsed.TotalSeconds < end && !host.Ended; Frame())
            for (var packets = 0; packets < 500 && host.Send(packet); packets++) packet = Packet();
        Console.Error.WriteLine($"{what}: {sent} messages, {(host.Ended ? "and the guest has left" : "and the guest stays")}");
        Figure($"longest frame of a guest whose host floods it with {what}", longest, "s", 1);
        Figure("its memory, against its own", most / (double)own, "times", 2);

        byte[] Packet()
        {
            var bytes = new List<byte>();
            // The var pattern always matches and just names the message. One that no longer fits
            // is not counted in sent, so it is built again from the same number for the next
            // packet. A message must not be longer than maxPacketSize, or the packet stays empty.
            while (message(sent) is var next && bytes.Count + next.Length <= NetworkServer.maxPacketSize)
            {
                bytes.AddRange(next);
                sent++;
            }
            return [.. bytes];
        }

        void Await(int seconds, Func<bool> holds)
        {
            for (var end = clock.Elapsed.TotalSeconds + seconds; !holds(); Frame())
                if (clock.Elapsed.TotalSeconds > end) throw new InvalidOperationException($"The guest did not come so far: {string.Join(", ", guest.Events)}");
        }

        // Both live by the wall clock, as the sockets do. The guest's own clock has run on a little while it started.
        void Frame()
        {
            // The timed span ends before Poll and Sleep, so the host's own work is not charged to
            // the guest.
            var began = clock.Elapsed.TotalSeconds;
            guest.Lead(began + 20);
            guest.Await();
            (longest, most) = (Math.Max(longest, clock.Elapsed.TotalSeconds - began), Math.Max(most, guest.Memory));
            host.Poll();
            Thread.Sleep(1);
        }
    }
}

using System.Globalization;
using KZ.Networking.Messages;
using KZ.Networking.Objects;
using Skein.Messaging;
using Skein.Messaging.Messages;
using Wire;
using static KZ.Networking.Messaging.MessageCodes;
using static Skein.Messaging.MessageCodes;

namespace KZ.Show;

/// <summary>A hostile machine: a dozen raw connections to a server on this one, each of which comes again when it was dropped.</summary>
public sealed class VandalScene : ShowScene
{
    public const string Silent = "silent", Greedy = "greedy", Guessing = "guessing", Noisy = "noisy";

    public override string Name => "vandal";

    public override string Shows =>
        "besieges a server: -port N, -address 127.0.0.N, -version N, -way silent (says nothing), greedy (announces -players N and brings none), "
        + "guessing (passwords) or noisy (says as much as a member may, and comes and goes)";

    public override void Build() => new GameObject("Vandal").Add<Vandal>();

    /// <summary>The answer to a server's first question.</summary>
    public static byte[] Answer(int players, string password, double version) =>
        RawPeer.Message(NET_MEMBER_AUTH_REPLY, new NetAuthMessage(true, players, "0", password, version, false).Serialize);

    sealed class Vandal : Component
    {
        const int Connections = 12, Speakers = 8;

        /// <summary>What the server passes on to everybody.</summary>
        static readonly (short Code, MessageBase Message)[] Sayings =
        [
            (NET_CLIENT_PAUSE_STATE_CHANGED, new NetBoolMessage(true)), (NET_PLATFORM_BASE_USER_RECEIVE, new NetPlatform()),
            (NET_CLIENT_ALTERED_VOIP_STATE, new NetChatMessage { Value = true }),
        ];

        readonly RawPeer?[] peers = new RawPeer?[Connections];
        readonly bool[] answered = new bool[Connections];

        /// <summary>What the server still allows each connection.</summary>
        readonly MessageBudget?[] budgets = new MessageBudget?[Connections];

        int guesses, said;

        protected override void OnFrame()
        {
            for (var i = 0; i < Connections; i++)
            {
                if (peers[i] is { Ended: false } peer)
                {
                    peer.Poll();
                    if (Given("-way") == Noisy && peer.Received.ContainsKey(NET_MEMBER_REQUEST_PLAYERS)) Disturb(i, peer);
                    if (!peer.Connected || answered[i] || Answer() is not { } answer) continue;
                    peer.Send(answer);
                    answered[i] = true;
                }
                else
                {
                    peers[i]?.Dispose();
                    (peers[i], answered[i], budgets[i]) = (RawPeer.Client((int)NetTrial.Number("-port"), Given("-address")!), false, null);
                }
            }
        }

        protected override void OnDestroyed()
        {
            foreach (var peer in peers) peer?.Dispose();
        }

        /// <summary>Speaks as long as that does not end the connection, or leaves at once to come again.</summary>
        void Disturb(int i, RawPeer peer)
        {
            if (i >= Speakers)
            {
                peer.Dispose();
                peers[i] = null;
                return;
            }
            var budget = budgets[i] ??= NewBudget();
            for (; budget.Spend(0); said++)
            {
                var (code, content) = Sayings[said % Sayings.Length];
                var message = RawPeer.Message(code, content.Serialize);
                budget.Spend(budget.CostOf(code, message.Length) + NetMessenger.RelayedCost);
                peer.Send(message);
            }

            // The server has charged the answer, and the last message may overdraw this budget, but not its.
            static MessageBudget NewBudget()
            {
                var budget = MessageBudget.ForClient();
                budget.Spend(3 * NetMessenger.RelayedCost + 50);
                return budget;
            }
        }

        byte[]? Answer()
        {
            var version = double.Parse(Given("-version")!, CultureInfo.InvariantCulture);
            return Given("-way") switch
            {
                Greedy => VandalScene.Answer((int)NetTrial.Number("-players"), Given("-serverpassword") ?? "", version),
                Guessing => VandalScene.Answer(1, $"{guesses++}", version),
                Noisy => VandalScene.Answer(0, Given("-serverpassword") ?? "", version),
                _ => null,
            };
        }
    }
}

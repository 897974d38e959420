using System.Globalization;
using Skein.Messaging.Messages;
using static Skein.Messaging.MessageCodes;

namespace KZ.Show;

/// <summary>A hostile machine: a dozen raw connections to a server on this one, each of which comes again when it was dropped.</summary>
public sealed class VandalScene : ShowScene
{
    public const string Silent = "silent", Greedy = "greedy", Guessing = "guessing";

    public override string Name => "vandal";

    public override string Shows =>
        "besieges a server: -port N, -address 127.0.0.N, -version N, -way silent (says nothing), greedy (announces -players N and brings none) or guessing (passwords)";

    public override void Build() => new GameObject("Vandal").Add<Vandal>();

    /// <summary>The answer to a server's first question.</summary>
    public static byte[] Answer(int players, string password, double version) =>
        RawPeer.Message(NET_MEMBER_AUTH_REPLY, new NetAuthMessage(true, players, "0", password, version, false).Serialize);

    sealed class Vandal : Component
    {
        const int Connections = 12;

        readonly RawPeer?[] peers = new RawPeer?[Connections];
        readonly bool[] answered = new bool[Connections];
        int guesses;

        protected override void OnFrame()
        {
            for (var i = 0; i < Connections; i++)
            {
                if (peers[i] is { Ended: false } peer)
                {
                    peer.Poll();
                    if (!peer.Connected || answered[i] || Answer() is not { } answer) continue;
                    peer.Send(answer);
                    answered[i] = true;
                }
                else
                {
                    peers[i]?.Dispose();
                    (peers[i], answered[i]) = (RawPeer.Client((int)NetTrial.Number("-port"), Given("-address")!), false);
                }
            }
        }

        protected override void OnDestroyed()
        {
            foreach (var peer in peers) peer?.Dispose();
        }

        byte[]? Answer()
        {
            var version = double.Parse(Given("-version")!, CultureInfo.InvariantCulture);
            return Given("-way") switch
            {
                Greedy => VandalScene.Answer((int)NetTrial.Number("-players"), Given("-serverpassword") ?? "", version),
                Guessing => VandalScene.Answer(1, $"{guesses++}", version),
                _ => null,
            };
        }
    }
}

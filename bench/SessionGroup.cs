using System.Reflection;
using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Show;
using Skein.Components;
using Skein.Components.Server;
using Skein.Messaging.Messages;
using Skein.Utils;
using Wire;
using static KZ.Networking.Messaging.MessageCodes;
using static Skein.Messaging.MessageCodes;

namespace Bench;

/// <summary>How quickly a session stands, whether joins get through a bad line, and what a host keeps of those who have gone.</summary>
sealed partial class SessionGroup : Group
{
    readonly int port = RawPeer.FreePort();

    public override string Name => "session";

    static Skein.NetworkManager Manager => Global.Instance.WireManager!;
    static bool RoundRuns => GameManagerNew.Instance.Live()?.CurrentState == GameManagerNew.GameState.Active;

    public override void Run()
    {
        AtOneMachine();

        StartDedicatedHost();
        new ScriptedClient { Deaf = true }.Enter(4).Load();
        var second = new ScriptedClient { Deaf = true }.Enter(4).Load();
        Until(static () => RoundRuns);
        Figure("allocated by a dedicated host's session components in a frame with eight players", AllocatedBySession(), "bytes", 0);
        second.Leave();
        ComingAndGoing();
        Rubbish();
        Engine.Close();

        StartDedicatedHost();
        JoinsOverABadLine();
        Engine.Close();
        Sieges();
        BadLines();
    }

    void AtOneMachine()
    {
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        Until(static () => GameStart.Done);
        LocalGame.EnterMany(8);
        var launched = Clock.RealNow;
        LocalGame.Start(Arena.Key, GameModeEnum.Melee);
        Until(static () => Manager.Get<NetServerSceneManager>()!.LoadState == NetServerSceneManager.ServerLoadState.Complete);
        Figure("from the launch of a host to the completed barrier", Clock.RealNow - launched, "s", 1.3);
        Until(static () => RoundRuns);
        Figure("allocated by the session's components in a frame with eight players at one machine", AllocatedBySession(), "bytes", 0);
        Engine.Close();
    }

    void StartDedicatedHost(params string[] options)
    {
        Engine.Start(GameStart.Options(Arguments(["-server", "-port", $"{port}", .. options])));
        Until(static () => NetworkServer.active);
        Log.Filter = static kind => kind == LogKind.Error;
        Until(static () => NetworkManager.networkSceneName is { Length: > 0 } stage && Scenes.Active.Name == stage && NetworkManager.LoadSystem!.IsDone);
    }

    /// <summary>Calls the frame callbacks of the session's components directly, so that nothing else is counted.</summary>
    static double AllocatedBySession()
    {
        Action[] callbacks =
        [
            .. Manager.GetAll<NetComponent>().Where(static component => component is not GameManagerNew).SelectMany(static component =>
                new[] { "OnFrame", "OnLateFrame", "OnStep" }.Select(name =>
                    component.GetType().GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic)!
                        .CreateDelegate<Action>(component))),
        ];
        return Allocated(() =>
        {
            foreach (var callback in callbacks) callback();
        });
    }

    void ComingAndGoing()
    {
        Visit();
        var first = Census.Take();
        for (var visit = 1; visit < 50; visit++) Visit();
        var last = Census.Take();
        Figure("records more after 50 joins and leavings than after the first", Math.Abs(last.Records - first.Records), "", 0);
        Figure("objects more", Math.Abs(last.Objects - first.Objects), "", 0);
        Figure("event subscribers more", Math.Abs(last.Subscribers - first.Subscribers), "", 0);

        static void Visit()
        {
            var visitor = new ScriptedClient { Deaf = true }.Enter(2).Load().Say(NET_CLIENT_ALTERED_VOIP_STATE, [1, 0, 1]);
            // Two more clients connect, and never get as far as being admitted.
            ScriptedClient[] strangers =
                [new ScriptedClient().Knock(), new ScriptedClient().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(1))];
            for (var frame = 0; frame < 5; frame++) Engine.Frame(0.02);
            if (NetUtils.GetMember(visitor) is null) throw new InvalidOperationException("The visitor was not let in.");
            foreach (var client in strangers.Append(visitor)) client.Leave();
            // The server lets five newcomers in a second.
            Engine.Frame(0.4);
        }
    }

    void Rubbish()
    {
        (short Code, MessageBase? Sound)[] messages =
        [
            (NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth()),
            (NET_MEMBER_PLAYERS, new NetPlayersMessage<NetBruiser>([ScriptedClient.Player(0)])),
            (NET_MEMBER_SETUP_STATE, new NetBoolMessage(true)), (NET_SCENE_CLIENT_LOADED, new NetSceneMessage(Arena.Key)),
            (NET_CATCH_UP_REQUEST, null), (NET_PLATFORM_BASE_USER_RECEIVE, new NetPlatform { overrideNames = { [1] = default } }),
            (NET_CLIENT_ALTERED_VOIP_STATE, new KZ.Networking.Messages.NetChatMessage()), (NET_CLIENT_REQUEST_IMMEDIATE_CLEANUP, null),
            (NET_SPAWN_OBJECT, new KZ.Networking.Messages.NetSpawnObjectMessage()),
            (NET_SPAWN_ACTOR, new KZ.Networking.Messages.NetSpawnObjectMessage()),
            (NET_CLIENT_PAUSE_STATE_CHANGED, new NetBoolMessage()), (NET_PLATFORM_SERVER_UPDATE, new NetData([1, 2, 3])),
        ];
        var dice = new Dice(7);
        var before = 0;
        var exceptions = 0;
        // A platform that does not exist gets its error line, and that is no exception.
        var errors = Console.Error;
        Console.SetError(TextWriter.Null);
        Log.Written += line => exceptions += line.Text.Contains("Exception") ? 1 : 0;
        for (var sender = 0; sender < 1000; sender++)
        {
            // By then each reason for which anybody is sent away has been noted once.
            if (sender == 200) before = Census.Take().Records;
            var client = new ScriptedClient { Deaf = true };
            if (sender % 4 > 0) client.Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth());
            for (var i = 0; i < 10; i++)
            {
                var (code, sound) = dice.Pick(messages);
                client.Say(code, Spoil(sound, dice));
            }
            if (sender % 10 == 0) Engine.Frame(2);
            client.Leave();
        }
        Console.SetError(errors);
        Figure("exceptions from 10,000 random and cut-off messages", exceptions, "", 0);
        Figure("records left when their senders have gone", Math.Abs(Census.Take().Records - before), "", 0);
    }

    /// <summary>A sound message with some bytes changed, or cut off, or random bytes in its place.</summary>
    static byte[] Spoil(MessageBase? sound, Dice dice)
    {
        var writer = new NetworkWriter();
        sound?.Serialize(writer);
        var bytes = dice.Chance(0.25f) ? new byte[dice.Range(0, 200)] : writer.ToArray();
        var changed = bytes.Length == writer.Position ? 0.05f : 1;
        for (var i = 0; i < bytes.Length; i++)
            if (dice.Chance(changed)) bytes[i] = (byte)dice.Range(0, 256);
        return dice.Chance(0.3f) ? bytes[..dice.Range(0, bytes.Length)] : bytes;
    }

    void JoinsOverABadLine()
    {
        const int joins = 20;
        using var guest = new Guest("join", port, "-players", "2", "-again", "1", "-loss", "5", "-latency", $"{100 / Guest.Speed}");
        // The bad line swallows its goodbye, so it often comes back into the round that it has left, and watches that first.
        Guest.Live(() => Played() == joins || guest.Events.Any(static told => told.StartsWith("left")), joins * 45, guest);
        if (Played() < joins) Console.Error.WriteLine($"The guest told last: {string.Join(", ", guest.Events.TakeLast(12))}");
        Figure($"of {joins} joins over 100 ms and 5 % loss, those that did not end in a played round", joins - Played(), "", 0);
        Figure("the guest's error lines", guest.ErrorLines, "", 0);

        int Played() => guest.Lines.Count(static line => line == ": bruisers 2 own 2 records 2");
    }

    static void Until(Func<bool> holds)
    {
        if (!GameStart.StepUntil(holds)) throw new InvalidOperationException("The session did not get where it was to be measured.");
    }
}

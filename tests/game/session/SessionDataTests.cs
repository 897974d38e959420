using KZ.Content;
using KZ.Data.Loading;
using KZ.Gamemodes;
using KZ.Networking.Components.Client;
using KZ.Networking.Components.Server;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using KZ.Show;
using LV.CorePlatform;
using Skein.Messaging;
using Skein.Model;
using Skein.Objects;
using Voriz;
using GameCodes = KZ.Networking.Messaging.MessageCodes;

namespace Tests.game.session;

public class SessionDataTests : SessionTest
{
    [Fact]
    public void A_crew_comes_with_its_first_bruiser_and_goes_with_its_last()
    {
        StartHost();
        NetBruiser[] bruisers = [new() { CrewId = 3 }, new() { CrewId = 3 }, new()];
        foreach (var bruiser in bruisers) Model.Add(NetModelKeys.NET_PLAYERS, bruiser);
        KZNetUtils.SetBruisersCrew(bruisers);
        Assert.Equal([3], KZNetUtils.GetActiveCrewIDs());
        Assert.True(KZNetUtils.SetCrewMapScore(3, 2) && KZNetUtils.SetCrewPlaylistScore(3, 5) && !KZNetUtils.SetCrewMapScore(4, 1));
        Assert.Equal((2, 5, -1), (KZNetUtils.GetCrewMapScore(3), KZNetUtils.GetCrewPlaylistScore(3), KZNetUtils.GetCrewMapScore(4)));

        KZNetUtils.RemoveBruiserFromCrew(bruisers[0]);
        KZNetUtils.RemoveBruiserFromCrew(bruisers[2]);
        Assert.Equal([3], KZNetUtils.GetActiveCrewIDs());
        KZNetUtils.RemoveBruiserFromCrew(bruisers[1]);
        Assert.Empty(KZNetUtils.GetActiveCrewIDs());
        Assert.Contains("Cannot remove from crew -1", Assert.Single(Complaints));
    }

    [Theory]
    [InlineData(0, -1, "\u0002Momo the Cub\u0003")]
    [InlineData(1, -1, "\u0002Momo the Cub [1]\u0003")]
    [InlineData(2, -1, "\u0002Pip\u0003")]
    [InlineData(0, 10, "Momo th...")]
    [InlineData(0, 2, "Mo")]
    public void Players_of_another_machine_go_by_the_names_that_it_has_sent_last(int controller, int limit, string name)
    {
        Host(HostKind.Room);
        var sent = new NetPlatform { ConnectionId = 0, overrideNames = { [2] = new BaseUserInfo(8, PlatformKeys.None, "Pip") } };
        sent.SetPlatformData("0", PlatformKeys.None, "Momo the Cub", 0);
        var client = new ScriptedClient().Enter(3).Say(GameCodes.NET_PLATFORM_BASE_USER_RECEIVE, sent);

        Assert.Equal([0, client.connectionId], KZNetUtils.GetPlatforms().Select(static platform => platform.ConnectionId));
        Assert.Equal(name, KZNetUtils.GetFriendlyPlatformName(KZNetUtils.GetPlatform(client)!, controller, limit));
    }

    [Fact]
    public void At_one_machine_players_go_by_their_colour_and_the_next_session_knows_nothing_of_them()
    {
        Play();
        var own = KZNetUtils.GetLocalPlatform()!;
        Assert.Equal(("<COLOUR_RED>", "Player 2"),
            (KZNetUtils.GetFriendlyPlatformName(own, 0), KZNetUtils.GetFriendlyPlatformName(own, 1)));
        KZNetUtils.DestroyBruisers();
        Assert.Empty(Actor.CachedActors);

        KZNetUtils.DisconnectSelf();
        Assert.Null(KZNetUtils.GetLocalPlatform());
        Play();
        Assert.NotSame(own, KZNetUtils.GetLocalPlatform());
    }

    [Theory]
    [InlineData(2, "-1 3 4")]
    [InlineData(3, "-1 1")]
    [InlineData(1, "-1 1 2 2 3 4")]
    public void The_pattern_for_the_mode_and_its_crews_switches_the_other_points_off(int crews, string left)
    {
        var patterns = new SpawnPatternCarrier
        {
            _options =
            [
                new() { Mode = GameModeEnum.Melee, MinCrews = 2, MaxCrews = 2, SpawnOptions = [3, 4] },
                new() { Mode = GameModeEnum.Melee | GameModeEnum.Rumble, MinCrews = 3, SpawnOptions = [1] },
                new() { Mode = GameModeEnum.Football, SpawnOptions = [2] },
            ],
        };
        new StageRow("Patterned", static () =>
        {
            foreach (var id in new[] { -1, 1, 2, 2, 3, 4 }) SpawnPoints.One(SpawnPoints.Start, default, default).ID = id;
        })
        { Data = () => new SceneData { SpawnPattern = patterns } }.Register();
        StartHost();
        Barrier.ChangeScene("Patterned");
        Until(static () => Scenes.Active.Name == "Patterned");
        for (var crew = 0; crew < crews; crew++) KZNetUtils.GetCrewByID(crew, createIfMissing: true);

        var spawns = Manager.Get<KZServerSpawnManager>()!;
        spawns.PrepSpawnLayout([]);
        Assert.Equal(left, string.Join(' ', spawns.RetrieveAllSpawnPoints(null).Cast<KZSpawnPoint>().Select(static point => point.ID)));
    }

    [Fact]
    public void Several_displays_hear_a_modes_message_until_they_stop_or_its_type_changes()
    {
        const short code = 1501;
        var heard = new List<string>();
        MessageCallback<NetInt> first = (seconds, _) => heard.Add($"first {seconds.Value}"), second = (_, _) => heard.Add("second");
        KZClientGamemodeInfoListener.AddEvent(code, first);
        StartHost();
        KZClientGamemodeInfoListener.AddEvent(code, second);
        Send(new NetInt(4));
        KZClientGamemodeInfoListener.RemoveEvent(code, first);
        Send(new NetInt(3));
        Expect("AddEvent type missmatch");
        KZClientGamemodeInfoListener.AddEvent<NetByteArray>(code, (_, _) => heard.Add("bytes"));
        Send(new NetByteArray([1]));
        Assert.Equal(["first 4", "second", "second", "bytes"], heard);

        static void Send(NetObject message)
        {
            NetMessenger.SendAsServer(code, message, sendToSelf: true);
            Frames(2);
        }
    }

    [Fact]
    public void Watchers_of_other_machines_get_name_bars_until_they_leave_or_the_round_ends()
    {
        LocalGame.NoMatch();
        OpenRoom();
        Skein.NetworkManager.OnServerPreLoad += () => Skein.NetworkManager.NetServerConfig!.ServerPort = Port;
        Manager.LaunchHost();
        var pair = new NetPlatform { overrideNames = { [1] = new BaseUserInfo(8, PlatformKeys.None, "Pip") } };
        ScriptedClient[] watchers =
            [new ScriptedClient().Enter().Say(GameCodes.NET_PLATFORM_BASE_USER_RECEIVE, pair), new ScriptedClient().Enter()];
        foreach (var watcher in watchers) Skein.Utils.NetUtils.GetMember(watcher)!.Spectating = true;
        new ScriptedClient().Enter();

        Seconds(4.3);
        Assert.Equal(3, Find.All<NameBarHandler>(inactive: true).Count);
        watchers[0].Leave();
        Assert.Single(Find.All<NameBarHandler>(inactive: true));
        Skein.Components.NetRoundOrganiser.Instance!.InvokeOnPostGameEnded();
        Assert.Empty(Find.All<NameBarHandler>(inactive: true));
    }
}

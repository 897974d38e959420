/*
 * Runs a dedicated server through its whole life: start options, waiting for players, rounds, the
 * change of stage, the end of a rotation and the start over. Tests that need certain stages write
 * a rotation as JSON into the user folder and pass it with -maplist. They then let clients enter
 * and load, end rounds by killing actors or by the time limit, and follow State from one phase to
 * the next. Clients must load again after each change of stage. The last test starts the server as
 * a process of its own, since it is about output and exit code.
 */
using System.Net;
using System.Net.Sockets;
using KZ.Content;
using KZ.Core;
using KZ.EngineServices.Matchmaking;
using KZ.Game;
using KZ.Networking;
using KZ.Networking.Components.Server;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Show;
using LV.CorePlatform.Utils;
using Skein.Utils;
using Wire;

namespace Tests.game.session;

public class DedicatedServerTests : SessionTest
{
    [Fact]
    public void It_waits_for_two_bruisers_and_begins_again_after_its_last_member()
    {
        Host(options: ["-maxplayers", "3"]);
        var first = new ScriptedClient().Enter().Load();
        // One bruiser is not enough to begin, however long it waits.
        Seconds(20);
        Assert.Equal(GameManagerNew.GameState.WaitingForClientsToLoad, State);
        // A player who waits alone sees the stage and can leave.
        Assert.Equal(0, Model.GetItem<Skein.Objects.NetInt>(KZ.Networking.Model.KZModelKeys.GAME_SHOW_LOADING)!.Value);
        // One is present and 3 are announced, which is 4 against the limit of 3 from the options.
        Assert.Equal(NetJSONKeys.Disconnect_Server_Full, new ScriptedClient().Enter(3).Reason);
        var second = BeginRound(players: 1);

        // The object is kept in a local because the server replaces it when it begins again. The
        // local is never assigned again, so its comparison with null can only come true through
        // the type's own equality, once the old object is destroyed.
        var networking = Global.Instance.NetworkObjRef;
        first.Leave();
        second.Leave();
        Until(() => networking == null && NetworkServer.active && State == GameManagerNew.GameState.WaitingForClientsToLoad);
        // The stage must be through loading before the actors are counted, and before new clients
        // enter.
        Until(static () => NetworkManager.LoadSystem!.IsDone);
        Assert.Empty(Voriz.Actor.CachedActors);
        BeginRound();
        // The limit from the command line has survived the new start.
        Assert.Equal(3, Members.MaxAllowedPlayers);
        Assert.False(NetworkClient.active);
    }

    [Fact]
    public void After_a_complete_rotation_it_sends_everybody_away_and_begins_again_without_scores()
    {
        var list = Path.Combine(Application.UserFolder, "rotation.json");
        // One win and one point are enough, so a single death ends the stage, the rotation and the
        // game.
        File.WriteAllText(list, """{ "Wins": 1, "GameConfigs": [{ "Map": "Arena", "Mode": "melee", "Score": 1 }] }""");
        Host(options: ["-maplist", list]);
        var client = BeginRound();
        KZNetUtils.GetActor(Bruisers[0])!.actorState = Voriz.Actor.ActorState.Dead;
        Until(() => client.Reason is not null);
        Assert.Equal(KZJSONKeys.Disconnect_Game_Complete, client.Reason);

        Until(static () => State == GameManagerNew.GameState.WaitingForClientsToLoad && NetworkManager.LoadSystem!.IsDone);
        BeginRound();
        // The winner of the first game would still have 1 here if scores were carried over the new
        // start.
        Assert.Equal([0, 0], KZNetUtils.GetActiveCrewIDs().Select(KZNetUtils.GetCrewPlaylistScore));
    }

    [Theory]
    [InlineData("koth")]
    [InlineData("rumble")]
    public void The_body_of_a_player_who_has_left_neither_holds_the_hill_nor_keeps_a_rumble_going(string mode)
    {
        Directory.CreateDirectory(Storage.StorageNoneDirectory());
        File.WriteAllText(Storage.StorageNoneDirectory() + GameMode_Rumble.OVERRIDE_INFO_FILE, """{ "totalplayers": 3, "spawntime": 0.2 }""");
        var list = Path.Combine(Application.UserFolder, "rotation.json");
        // With two dollar signs only the doubled braces are filled in, and the single ones belong
        // to the JSON.
        File.WriteAllText(list, $$"""{ "Wins": 2, "StageTimeLimit": 99, "GameConfigs": [{ "Map": "Arena", "Mode": "{{mode}}", "Score": 9 }] }""");
        Host(options: ["-maplist", list]);
        ScriptedClient[] clients = [new ScriptedClient().Enter().Load(), new ScriptedClient().Enter().Load()];
        UntilRound();
        Until(static () => Bruisers.TrueForAll(static bruiser => bruiser.Instance != null), 10);
        Seconds(1);
        // Both actors are fetched while both players are members, since the list of bruisers
        // shrinks when the first one leaves.
        var (left, stays) = (KZNetUtils.GetActor(Bruisers[0])!, KZNetUtils.GetActor(Bruisers[1])!);
        clients[0].Leave();
        if (mode == "koth")
        {
            var hill = Find.First<TheHill>()!;
            // The hill is fixed so that the bodies set on it cannot push it away.
            hill.Get<Body>()!.Kinematic = true;
            // Two have no room on it unless something keeps them there.
            foreach (var (bruiser, aside) in ((Voriz.Actor, float)[])[(left, -0.45f), (stays, 0.45f)])
            {
                bruiser.bodyHandeler.Hips.PartRigidbody!.Kinematic = true;
                bruiser.bodyHandeler.PlaceAt(hill.Transform.Position + new Vector3(aside, 1.2f, 0));
            }
            Seconds(4);
            // About a point a second for the one who stayed. A body that still contested the hill
            // would keep the score below 2.
            Assert.InRange(KZNetUtils.GetCrewMapScore(stays.crewID), 2, 4);
            return;
        }
        // FindAll gives a list of its own, so the kills may change CachedActors during the loop.
        // With the enemies dead the round must end, though the body of the player who left was not
        // killed.
        foreach (var enemy in Voriz.Actor.CachedActors.FindAll(static one => one.IsAI)) enemy.statusHandeler.TryKill(true);
        Until(static () => State == GameManagerNew.GameState.PostGame, 5);
    }

    /// <summary>
    /// In football the first two are dealt crews, and the first of them plays as crew 0, which is
    /// also what the newcomer asks for. The set point wins the stage for the first player alone. In
    /// waves everybody is killed, and nobody gets a win.
    /// </summary>
    [Theory]
    [InlineData("Pitch", "football", 1)]
    [InlineData("Arena", "waves", 0)]
    public void Who_joins_while_others_play_as_crew_0_gets_none_of_their_wins(string stage, string mode, int wins)
    {
        var list = Path.Combine(Application.UserFolder, "rotation.json");
        File.WriteAllText(list, $$"""
            { "Wins": 9, "StageTimeLimit": 3, "GameConfigs": [{ "Map": "{{stage}}", "Mode": "{{mode}}" }, { "Map": "Arena", "Mode": "melee" }] }
            """);
        // The stage differs from row to row, so the start waits for the named scene itself.
        Restart("-server", "-port", $"{Port}", "-maplist", list);
        Until(() => Scenes.Active.Name == stage && NetworkManager.LoadSystem!.IsDone);
        Enter(colour: 5).Load();
        Enter(colour: 7).Load();
        UntilRound();
        Enter(colour: 0).Load();
        Seconds(1);
        KZNetUtils.SetCrewMapScore(0, 1);
        if (mode == "waves") foreach (var bruiser in Bruisers) KZNetUtils.GetActor(bruiser).Live()?.statusHandeler.TryKill(true);
        Until(static () => State == GameManagerNew.GameState.ServerChangingScene);
        // A negative score is counted as no win.
        Assert.Equal([wins, 0, 0], Bruisers.Select(static bruiser => KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId)).Select(static score => Math.Max(score, 0)));
    }

    [Fact]
    public void It_deals_two_crews_for_a_crew_melee_and_everybody_takes_the_wins_along()
    {
        var list = Path.Combine(Application.UserFolder, "rotation.json");
        File.WriteAllText(list, """{ "Wins": 9, "GameConfigs": [{ "Map": "Arena", "Mode": "crew" }, { "Map": "Arena", "Mode": "melee" }] }""");
        Host(options: ["-maplist", list]);
        // Two machines with two players each are dealt as whole machines, so the expected crews
        // come in pairs.
        ScriptedClient[] clients = [new ScriptedClient().Enter(2).Load(), new ScriptedClient().Enter(2).Load()];
        UntilRound();
        // The first machine's first player is blue, as the second crew is.
        Assert.Equal([1, 1, 0, 0], Bruisers.Select(static bruiser => bruiser.CrewId));

        foreach (var loser in Bruisers.Take(2)) KZNetUtils.GetActor(loser)!.statusHandeler.TryKill(true);
        // The change of scene is awaited before the waiting state, so that the clients do not load
        // for the stage that is just ending.
        Until(static () => State == GameManagerNew.GameState.ServerChangingScene);
        Until(static () => State == GameManagerNew.GameState.WaitingForClientsToLoad);
        foreach (var client in clients) client.Load();
        UntilRound();
        Assert.Equal(4, KZNetUtils.GetActiveCrewIDs().Count);
        // The first two died as crew 1, so the other two won. In the melee each of the four has a
        // crew of its own, and both winners have brought the win along.
        Assert.Equal([0, 0, 1, 1], Bruisers.Select(static bruiser => KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId)));
        // The colours must have been dealt anew with the crews, or they would no longer belong to
        // the crew's index.
        Assert.All(Bruisers, static bruiser =>
            Assert.Equal(bruiser.CrewId, KZ.Data.ColorCacheHandler.GetIndexForColors(bruiser.PrimaryColor, bruiser.CostumeColor)));
    }

    [Theory]
    [InlineData(Arena.Key, GameMode_Crew.ID)]
    [InlineData(Arena.Key, GameMode_CTF.ID)]
    [InlineData(Pitch.Key, GameMode_Football.ID)]
    public void In_a_private_matchmade_game_the_players_keep_the_crews_that_they_have_chosen(string stage, string mode)
    {
        Restart("-server", "-port", $"{Port}");
        Until(static () => Global.HasInstance);
        // No list of stages is passed, so stage and mode come from the session's ticket, and the
        // session is set as soon as the server's objects exist.
        Manager.GameObject.Add<KZFleetServerCommunicator>()!.ActiveSessionData = new KZSessionData
        {
            MatchmakerTicket = new MatchmakingTicketModel
            {
                matchmakingFilters = new MatchmakingFilters { PrivateGame = true },
                Players = [new() { Data = new KZGameData { MapName = stage, Gamemode = mode, NumberOfWins = 2, StageTimeLimit = 99 } }],
            },
        };
        Until(() => Scenes.Active.Name == stage && NetworkManager.LoadSystem!.IsDone);
        // One against three is lopsided on purpose: any evening out would change it. All ask for
        // the same colour, so the crews can only come from CrewId.
        int[] chosen = [0, 1, 1, 1];
        // ConvertAll lets all four enter before the first one loads. A lazy Select would enter and
        // load them one at a time, and the barrier could complete too early.
        foreach (var client in Array.ConvertAll(chosen, static crew => Enter(colour: 5, crew))) client.Load();
        UntilRound();
        Assert.Equal(chosen, Bruisers.Select(static bruiser => bruiser.CrewId));
    }

    [Fact]
    public void Who_comes_just_before_the_players_are_put_on_the_stage_is_dealt_into_a_crew_and_takes_only_its_win_along()
    {
        var list = Path.Combine(Application.UserFolder, "rotation.json");
        File.WriteAllText(list, """{ "Wins": 9, "GameConfigs": [{ "Map": "Arena", "Mode": "melee" }, { "Map": "Arena", "Mode": "crew" }] }""");
        Host(options: ["-maplist", list]);
        ScriptedClient[] clients = [Enter(colour: 5).Load(), Enter(colour: 7).Load()];
        UntilRound();
        Beat(Bruisers[1]);
        Until(static () => State == GameManagerNew.GameState.WaitingForClientsToLoad);
        foreach (var client in clients) client.Load();
        // The newcomer has to enter in this short phase, after the barrier and before the round.
        Until(static () => State == GameManagerNew.GameState.GameSetup);
        Enter(colour: 0).Load();
        UntilRound();
        Assert.Equal(2, KZNetUtils.GetActiveCrewIDs().Count);
        Beat(Bruisers[0], Bruisers[1]);
        // The newcomer is red, and so joined the winner's crew.
        Assert.Equal([2, 0, 1], Bruisers.Select(static bruiser => KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId)));

        // Kills the given players and returns only when the stage is being changed, so that the
        // win is counted when the caller reads it.
        static void Beat(params NetBruiser[] losers)
        {
            foreach (var loser in losers) KZNetUtils.GetActor(loser)!.statusHandeler.TryKill(true);
            Until(static () => State == GameManagerNew.GameState.ServerChangingScene);
        }
    }

    [Fact]
    public void Its_log_tells_of_start_stage_admission_refusal_and_leaving_but_never_the_password()
    {
        Host(password: "Secret", options: ["-servername", "Zoo"]);
        var lines = new List<string>();
        Log.Written += line => lines.Add(line.Text);
        // The listener was attached after the first start, so the server begins again to let its
        // starting lines be heard.
        KZ.Networking.DedicatedServer.BeginAgain(KZJSONKeys.Disconnect_Game_Complete);
        Until(() => lines.Exists(static line => line.Contains("Stage: Arena")));
        new ScriptedClient().Enter(1, "Secret").Leave();
        // The wrong password contains the right one, so the last check would find either of them
        // in the log.
        new ScriptedClient().Enter(1, "Secrets");
        // It connects and never answers, and is sent away for that within 63 seconds.
        var typing = new ScriptedClient();
        Seconds(63);

        Assert.Equal(NetJSONKeys.Disconnect_Password_Timeout, typing.Reason);
        string[] told =
        [
            $"\"Zoo\" listens on 127.0.0.1:{Port}", "Connection 1 passed", "Connection 1 has left",
            "Connection 2 failed authentication: DISCONNECT_PASSWORD_INCORRECT",
            "Connection 3 has left: DISCONNECT_PASSWORD_INPUT_TIMEOUT",
        ];
        Assert.All(told, text => Assert.Single(lines, line => line.Contains(text)));
        Assert.DoesNotContain(lines, static line => line.Contains("Secret"));
    }

    [Fact]
    public void Misspelt_names_in_its_file_are_told_without_their_values()
    {
        var file = Path.Combine(Application.UserFolder, "server.json");
        // The lower-case name counts as misspelt, so names must match in case. ServerName is
        // accepted and is not in the complaint.
        File.WriteAllText(file, """{ "password": "Secret", "Pasword": "Secret", "ServerName": "Zoo" }""");
        Restart("-server", "-port", $"{Port}", "-cfgfile", file);
        // Once more, since a test hears nothing before the start is through.
        KZ.Networking.DedicatedServer.ReadOptions();
        // Unknown names are complained about but do not end the server.
        Assert.False(Application.Quitting);
        Assert.Single(Complaints, static line => line.Contains("ignored: password, Pasword."));
        Assert.DoesNotContain(Complaints, static line => line.Contains("Secret"));
    }

    /// <summary>
    /// BUSY becomes the port that the test itself occupies, and 70000 lies above the highest port,
    /// 65535. The password is missing in both of its rows, since a word that begins with a dash is
    /// not taken as a value.
    /// </summary>
    [Theory]
    [InlineData("cannot be had", "-port", "BUSY")]
    [InlineData("-port needs a number", "-port", "70000")]
    [InlineData("no address of this machine", "-ip", "203.0.113.7")]
    [InlineData("no address of this machine", "-ip", "somewhere")]
    [InlineData("-cfgfile", "-cfgfile", "missing.json")]
    [InlineData("needs a password", "-serverpassword")]
    [InlineData("needs a password", "-serverpassword", "-Secret")]
    public void A_bad_option_ends_it_with_one_line(string line, params string[] options)
    {
        using var other = new UdpClient(new IPEndPoint(IPAddress.Loopback, Port));
        var start = new System.Diagnostics.ProcessStartInfo("dotnet") { RedirectStandardOutput = true, RedirectStandardError = true };
        // The child would inherit this variable from the test run.
        start.Environment.Remove("KZ_PLAYTEST_SECONDS");
        string[] arguments = [typeof(KZ.App.GameStart).Assembly.Location, "-server", "-userfolder", Application.UserFolder, .. options];
        foreach (var argument in arguments) start.ArgumentList.Add(argument.Replace("BUSY", $"{Port}"));
        using var server = System.Diagnostics.Process.Start(start)!;
        // A server that accepts the bad option would run on, so it is ended after a minute.
        if (!server.WaitForExit(60_000)) server.Kill();

        var output = (server.StandardOutput.ReadToEnd() + server.StandardError.ReadToEnd()).Trim();
        // Both output streams are read together, and Assert.Single hands on its only element, so a
        // second line on either one fails the test.
        Assert.Contains(line, Assert.Single(output.Split('\n')));
        Assert.Equal(2, server.ExitCode);
    }

    /// <summary>
    /// Lets one client enter with a single player of the given colour. The crew is the same as the
    /// colour unless one is named. It does not load the stage, which is left to the caller.
    /// </summary>
    static ScriptedClient Enter(int colour, int? crew = null)
    {
        var player = ScriptedClient.Player(0, colour);
        player.CrewId = crew ?? colour;
        return new ScriptedClient().Knock().Say(Skein.Messaging.MessageCodes.NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth()).Deliver(player);
    }
}

/*
 * Runs a host in this process and a guest in a second one, and compares what the two see of the
 * same match. Join starts the guest, whose output comes back as Lines, and the events among them
 * as Events. Live keeps the host going until a condition on that output or on the host holds. A
 * test therefore changes something on the host, waits for the guest to tell of it, and then
 * compares the text with the host's own state.
 */
using System.Globalization;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Show;
using Skein.Components;
using Skein.Utils;
using Voriz;

namespace Tests.game.session;

/// <summary>A match as a second process sees it.</summary>
public class GuestTests : SessionTest
{
    static readonly string[] RoundEvents = ["loaded", "setup", "start", "ended", "scores", "next"];

    [Fact]
    public void Host_and_guest_hear_each_state_and_event_of_a_round_once_and_in_order_and_the_guest_sees_the_score()
    {
        Host(HostKind.Room);
        var here = new List<string>();
        var round = NetRoundOrganiser.Instance!;
        round.OnServerClientsLoaded += () => here.Add("loaded");
        round.OnGameSetup += () => here.Add("setup");
        round.OnGameStart += () => here.Add("start");
        round.OnGameEnded += () => here.Add("ended");
        round.OnPostGameEnded += () => here.Add("scores");
        round.OnPreLevelLoad += () => here.Add("next");

        // The guest's first player shares the host's crew.
        var guest = Join("-players", "2");
        Live(() => guest.Events.Contains("start"));
        // Crew 0 holds the host's player and the guest's first, so its end leaves crew 1, the
        // guest's second player, as the winner. This gives the score 0:0 1:1 checked below.
        foreach (var loser in KZNetUtils.GetBruisersInCrew(0)) KZNetUtils.GetActor(loser)!.actorState = Actor.ActorState.Dead;
        // The second setup belongs to the next round, so by now a whole round and the start of
        // another have been told.
        Live(() => guest.Events.Count(static told => told == "setup") == 2);

        string[] expected = [.. RoundEvents, "loaded", "setup"];
        Assert.Equal(expected, here);
        // Keeps state lines of exactly three words and the lines of the six round events; the
        // guest's other output would disturb the order.
        var story = guest.Lines.Where(static line => line.Split(' ') is [":", "state", _] || RoundEvents.Any(told => line == $"> {told}"));
        // The last word of a line names the state or event. Nine states and eight events make the
        // 17 words compared; what the guest tells later is cut off.
        Assert.Equal(
            "WaitingForClientsToLoad GameSetup loaded setup PreStartCountdown Active start PostGame ended DisplayingScores scores " +
            "ServerChangingScene next WaitingForClientsToLoad GameSetup loaded setup",
            string.Join(' ', story.Select(static line => line.Split(' ')[^1]).Take(17)));
        Assert.Equal(2, guest.Events.Count(static told => told == "joined"));
        Assert.Contains(": crews 0:0 1:1", guest.Lines);
        Assert.Contains(": bruisers 3 own 2 records 3", guest.Lines);
        Assert.Contains("text <NUMBER_3>", guest.Events);
    }

    [Fact]
    public void A_guest_reads_the_names_of_the_players_who_enter_a_rumble()
    {
        HostRoomOn(Arena.Key, GameModeEnum.Rumble);
        var guest = Join();
        Live(() => guest.Lines.Contains(": names a player"));
    }

    [Fact]
    public void The_guest_sees_the_same_costume_dye_and_voice_and_the_same_fallen_hat()
    {
        Host(HostKind.Room);
        var (here, round) = ("", NetRoundOrganiser.Instance!);
        // Taken at the moment the round ends, to be set against the one line of looks that the
        // guest prints.
        round.OnGameEnded += () => here = JoinScene.Looks();
        var guest = Join("-players", "2");
        Live(() => guest.Events.Contains("start"));
        var king = KZNetUtils.GetActor(Bruisers[0])!;
        Bruisers[0].Costume = new(new Costumes.CostumeSaveEntry([21, 8, 314, 0], includesColorIds: true) { Voice = "OOK" });
        king.Run(king.DressBruiser());
        // Dressing needs time to finish, or the hat fetched next would not be the new one.
        LiveFor(1);
        var hat = king.CostumeCompRef!.Hat!;
        hat.Get<Body>()!.Velocity = new Vector3(0, 400, 0);
        Live(() => hat.HasFallen);
        // Made kinematic before it is moved, so that physics cannot carry the hat on and both
        // sides describe the same resting place.
        hat.Get<Body>()!.Kinematic = true;
        hat.Get<Body>()!.Teleport(new Vector3(2, 5, -1), Quaternion.Identity);
        LiveFor(1);

        foreach (var loser in KZNetUtils.GetBruisersInCrew(1)) KZNetUtils.GetActor(loser)!.actorState = Actor.ActorState.Dead;
        Live(() => guest.Events.Contains("ended"));
        Assert.Contains("OOK hat at", here);
        Assert.Equal($": looks {here}", guest.Lines.Single(static line => line.StartsWith(": looks")));

        void LiveFor(double seconds)
        {
            // Waits by the real clock, since the guest runs in a process of its own and needs real
            // time to catch up.
            var until = Clock.RealNow + seconds;
            Live(() => Clock.RealNow > until);
        }
    }

    [Fact]
    public void A_late_joiner_watches_the_round_as_it_is_plays_on_the_next_stage_and_hears_when_the_host_goes()
    {
        Host(password: "Secret");
        var first = new ScriptedClient().Enter(2, "Secret").Load();
        UntilRound();
        var crate = Find.ByName("Crate")!;
        // Moved away from where the stage puts it, so a guest that merely loaded the stage would
        // show the crate in the wrong place.
        crate.Transform.Position = new Vector3(0, 1, -1.3f);
        Seconds(2);

        var guest = Join("-serverpassword", "Secret");
        Live(() => guest.Lines.Contains(": bruisers 2 own 0 records 3") && guest.Events.Contains("sees Arena"));
        // Sorted, because the two events may arrive in either order.
        Assert.Equal(["joined", "sees Arena"], guest.Events.Order());
        Vector3[] there = [.. guest.Lines.Where(static line => line.StartsWith(": at ")).Select(Place)];
        // The counts are compared first, since Zip stops at the shorter list and would hide a
        // missing object.
        Assert.Equal(JoinScene.Places().Count(), there.Length);
        Assert.All(JoinScene.Places().Zip(there), static both => Assert.True(Vector3.Distance(both.First, both.Second) < 0.3f, $"{both}"));

        KZNetUtils.GetActor(Bruisers[0])!.actorState = Actor.ActorState.Dead;
        Live(static () => State == GameManagerNew.GameState.WaitingForClientsToLoad);
        // The scripted client has to report the new stage too, or the round would go on waiting
        // for it.
        first.Load();
        Live(() => guest.Lines.Contains(": bruisers 3 own 1 records 3"));

        Manager.StopHost();
        Live(() => guest.Events[^1].StartsWith("left"));
        // One more second gives a second report of leaving the time to arrive, which the Single
        // below would then catch.
        var until = Clock.RealNow + 1;
        Live(() => Clock.RealNow > until);
        Assert.Equal($"left {NetJSONKeys.Disconnect_Default}", Assert.Single(guest.Events, static told => told.StartsWith("left")));

        // Skips the five characters of the prefix and reads three numbers with a decimal point,
        // whatever the machine's language: ": at 1.5 0 -2" becomes (1.5, 0, -2).
        static Vector3 Place(string line) =>
            new([.. line[5..].Split(' ').Select(static number => float.Parse(number, CultureInfo.InvariantCulture))]);
    }

    [Fact]
    public void A_guest_with_the_wrong_password_is_told_so_once()
    {
        Host(password: "Secret");
        // Differs from the host's password only in the case of its first letter.
        var guest = Join("-serverpassword", "secret");
        // Waits for the host to drop the connection as well, so a repeated message would already
        // be among the events.
        Live(() => guest.Events.Any(static told => told.StartsWith("left")) && NetUtils.GetConnections().Count == 0);
        Assert.Equal($"left {NetJSONKeys.Disconnect_Password_Incorrect}",
            Assert.Single(guest.Events, static told => told.StartsWith("left")));
    }
}

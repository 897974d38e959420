/*
 * Tests football between machines in a room. The constructor hosts the room, and xUnit runs it
 * anew for each test. The first test joins a guest and compares the lines it reports; the second
 * enters a scripted client with four players and looks at the message codes that reach it.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Show;
using Tests.game.session;
using Wire;

namespace Tests.game.ai;

public sealed class RoomFootballTests : SessionTest
{
    public RoomFootballTests()
    {
        HostRoomOn(Pitch.Key, GameModeEnum.Football, seconds: 60, wins: 0);
    }

    [Fact]
    public void A_second_machine_gets_the_ball_and_the_bots_and_sits_through_a_goal()
    {
        var guest = Join("-players", "2");
        Live(() => guest.Events.Contains("text <NUMBER_0>"));
        var ball = Football.Current!;
        // One metre behind the goal line and in the middle, which counts as a goal. The ball then
        // pops and must come back whole.
        ball.Get<Body>()!.Position = new Vector3(Pitch.HalfLength + 1, 1, 0);
        Live(() => ball.HasPopped);
        Live(() => !ball.HasPopped);
        // One host player and two guests leave five places for bots.
        Assert.Contains(": bruisers 8 own 2 records 8", guest.Lines);
        Assert.Contains(guest.Lines, static line => line.Split(' ') is [":", "at", "0", not "0", "0"]);
        Assert.DoesNotContain(guest.Lines, static line => line.Contains("Exception") || line.StartsWith("> left"));
    }

    [Fact]
    public void A_rooms_fifth_player_changes_sides_bots_fill_up_and_the_guest_hears_the_pop()
    {
        var guest = new ScriptedClient().Enter(4);
        // Puts all five people on one side, so that the assignment has to move one. Four stay, the
        // fifth joins crew 1, and three bots complete that side.
        foreach (var player in Bruisers) player.CrewId = 0;
        KZFutbolBots.PreasignarEquiposLan(GameManagerNew.Instance!.ActiveGameMode, Bruisers);
        guest.Load();
        UntilRound();

        Assert.Equal([0, 0, 0, 0, 1, 1, 1, 1], Bruisers.Select(static player => player.CrewId));
        Assert.Equal("Portero Atacante Apoyo", string.Join(' ', KZFutbolBots.Bots.Select(static bot => bot.Rol)));

        // Drops the codes received so far, so that a remote call found below comes from the pop.
        guest.Forget();
        Football.Current!.PopBall();
        Assert.Contains(MsgType.Rpc, guest.Codes);
        Assert.True(Football.Current.ballParticleSystem!.Playing);

        GameManagerNew.Instance.OnRestart();
        Assert.Equal((5, 2), (Bruisers.Count, KZNetUtils.GetActiveCrewIDs().Count));
    }
}

/*
 * Checks when the blur and the score screen come and go after a round, and in which cases they
 * stay away. Shown and Blurred read the state of the screen and the camera. Rounds are started
 * through Melee or a hosted room, or the end of one is raised directly on the NetRoundOrganiser.
 * Times are counted on the real clock from the moment the scores state begins.
 */
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Model;
using KZ.Networking.Utils;
using Skein.Components;
using Skein.Objects;
using Voriz;

namespace Tests.game.session;

public class ScoreScreenTests : SessionTest
{
    static bool Shown => Global.Instance.CoinScreenHandler!.CoinScreenActive;
    static bool Blurred => GlobalCamera.Current!.BlurTarget > 0;

    [Theory]
    [InlineData(false, 7.0)]
    [InlineData(true, 7.75)]
    public void After_a_round_the_picture_blurs_and_the_scores_stay_for_their_time(bool room, double gone)
    {
        if (room)
        {
            Host(HostKind.Room);
            BeginRound(players: 1);
        }
        else
        {
            Melee(crews: 2);
        }
        KZNetUtils.GetActor(Bruisers[1])!.actorState = Actor.ActorState.Dead;
        Until(static () => State == GameManagerNew.GameState.DisplayingScores);
        var began = Clock.RealNow;

        // These three must stay in order, since each wait moves the clock on and the times all
        // count from the same start. Locally the scores may go between 6.9 and 7.5 seconds.
        Assert.InRange(When(static () => Blurred), 2, 2.1);
        Assert.InRange(When(static () => Shown), 3, 3.1);
        Assert.InRange(When(static () => !Shown), gone - 0.1, gone + 0.5);
        Assert.False(Blurred);

        // Waits until the condition holds and returns the seconds since the scores state began,
        // rounded to hundredths.
        double When(Func<bool> holds)
        {
            Until(holds);
            return Math.Round(Clock.RealNow - began, 2);
        }
    }

    [Theory]
    [InlineData("melee", true)]
    [InlineData("koth", true)]
    [InlineData("football", false)]
    [InlineData("waves", false)]
    [InlineData("rumble", false)]
    public void Modes_that_count_otherwise_show_no_scores(string mode, bool shows)
    {
        StartHost();
        Model.SetItem(KZModelKeys.GAME_CONFIG_MODE, new NetString(mode));
        NetRoundOrganiser.Instance!.InvokeOnPostGameEnded();
        // Just past the three seconds after which the scores would have appeared.
        Seconds(3.2);
        Assert.Equal((shows, shows), (Shown, Blurred));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void A_single_crew_and_a_restart_get_no_scores(int crews, bool restart)
    {
        Melee(crews);
        // A restart skips the end of the round, so even two crews get no scores; the other case
        // ends normally but has a single crew.
        if (restart) NetRoundOrganiser.Instance!.RestartRound();
        else NetRoundOrganiser.Instance!.InvokeOnPostGameEnded();
        Seconds(3.2);
        Assert.False(Shown || Blurred);
    }

    static void Melee(int crews)
    {
        LocalGame.EnterMany(2, crews);
        // Two players in one crew need the crew mode; with two crews the plain melee does.
        LocalGame.Start(Arena.Key, crews == 1 ? GameModeEnum.CrewMelee : GameModeEnum.Melee);
        UntilRound();
    }
}

/*
 * Plays whole football matches to check how bots fill up the sides, behave and leave. KickOff
 * takes the crew of each person and starts a match; the tests then read the static Bots list and
 * the match records, or wait with the Until methods for something to happen. With one person there
 * are seven bots, those of the person's side first, and several tests pick bots by that order.
 */
using KZ.Game;
using KZ.Networking.Utils;
using Tests.game.rules;
using Voriz;
using static KZ.Game.KZFutbolBots;

namespace Tests.game.ai;

public sealed class FootballBotTests : PitchTest
{
    [Fact]
    public void One_player_gets_three_mates_and_four_rivals_who_score_and_leave_with_the_match()
    {
        KickOff([1], seconds: 600);
        // The person takes the fourth place on the own side, so a Defensa appears only among the
        // rivals.
        Assert.Equal(
            "300 1 Portero, 301 1 Atacante, 302 1 Apoyo, 303 0 Portero, 304 0 Atacante, 305 0 Apoyo, 306 0 Defensa",
            string.Join(", ", Bots.Select(static bot => $"{bot.Bruiser!.ControllerId} {bot.Cerebro!.Actor.crewID} {bot.Rol}")));
        // Homes of crew 0 lie at negative X, those of the other crew at positive X.
        Assert.All(Bots, static bot =>
            Assert.True(Vector3.Distance(bot.Casa, PosicionDe(bot.Cerebro!.Actor)) < 1.2f && bot.Casa.X < 0 == (bot.Crew == 0)));

        // With the senses of a computer fighter their kicks would aim at an enemy.
        Until(static () => Bots.Any(static bot => bot.Cerebro!.Actor.targetingHandeler.lowerIntrest.Live()?.Body == BallBody), 10);
        Until(static () => Goals.Sum() > 0, 240);

        Match.OnRestart();
        // Right after the restart only the person's record is left; the bots come back once the
        // match is in play.
        Assert.Equal((1, 1), (Records.Count, Goals.Length));
        UntilInPlay();
        Assert.Equal((8, 8), (Records.Count, Actor.CachedActors.Count));
    }

    [Fact]
    public void The_rivals_win_a_cup_and_a_restart_or_a_new_match_takes_their_wins()
    {
        KickOff([0], seconds: 1, wins: 2);
        Lose();
        Assert.Equal(1, WinsOfRivals());
        Match.OnRestart();
        UntilInPlay();
        Assert.Equal(0, WinsOfRivals());
        // Two wins end this cup: this goal and the next one bring the menu, and the new match must
        // start from 0.
        Lose();
        ScoreAgainst(Records[0].CrewId);
        UntilMenu();
        KickOff([0]);
        Assert.Equal(0, WinsOfRivals());

        // The crews here are 0 and 1, so 1 minus one of them is the other.
        static int WinsOfRivals() => KZNetUtils.GetCrewPlaylistScore(1 - Records[0].CrewId);

        static void Lose()
        {
            ScoreAgainst(Records[0].CrewId);
            // Waits for the scene change first, since the old match could still count as in play.
            UntilState(GameManagerNew.GameState.ServerChangingScene);
            UntilInPlay();
        }
    }

    [Fact]
    public void Two_at_one_machine_get_no_bots()
    {
        KickOff([0, 0]);
        Assert.Equal(2, Records.Count);
    }

    [Fact]
    public void A_dead_bot_is_back_at_home_after_two_seconds_and_plays_on()
    {
        KickOff([0]);
        // Keeps the old actor, because the bot itself stays and gets a new actor after its death.
        var (bot, old) = (Bots[4], Bots[4].Cerebro!.Actor);
        old.statusHandeler.TryKill(true);
        Assert.InRange(Until(() => old == null), 1.9, 2.2);
        Assert.True(Plano(PosicionDe(bot.Cerebro!.Actor) - bot.Casa).Length() < 0.3f && bot.Bruiser!.Alive && Records.Count == 8);
        Until(() => Plano(PosicionDe(bot.Cerebro.Actor) - bot.Casa).Length() > 2, 8);
    }

    /// <summary>
    /// The ball lies at the centre, so the numbers are distances to it. The attacker still goes
    /// when the support is 0.3 nearer, but not at 0.6. A person at 2 against 3 does not hold the
    /// attacker back; a person at 1 does.
    /// </summary>
    [Theory]
    [InlineData(3, 3.3f, 9, "Atacante")]
    [InlineData(3.3f, 3, 9, "Atacante")]
    [InlineData(3.6f, 3, 9, "Apoyo")]
    [InlineData(3, 5, 2, "Atacante")]
    [InlineData(3, 5, 1, "")]
    public void The_best_placed_of_a_side_goes_for_the_ball(float attacker, float support, float person, string chasers)
    {
        KickOff([0]);
        Put(Bots[1].Cerebro!.Actor, -attacker, 0);
        Put(Bots[2].Cerebro!.Actor, 0, support);
        Put(Bruiser(0), person, 0);
        Assert.Equal(chasers, string.Join(' ', Bots.Take(3).Where(static bot => EsPerseguidor(bot, default)).Select(static bot =>
            bot.Rol)));
        // The keeper, absent from the cases above, does go for a ball on its own half.
        Assert.True(EsPerseguidor(Bots[0], new Vector3(-5, 0, 0)));
    }

    [Fact]
    public void Goals_without_crews_are_lent_two_for_the_match()
    {
        // Takes the crews off the goals as the scene loads, so that the match has to lend them
        // some.
        Scenes.Loaded += static (_, _) => Find.All<FootballGoal>().ForEach(static goal => goal.CrewID = -1);
        KickOff([3]);
        var goals = Find.All<FootballGoal>();
        Assert.Equal([3, 3 + KZ.Data.ColorCacheHandler.TotalColoursAvailable / 2], goals.Select(static goal => goal.CrewID).Order());
        Limpiar();
        // Limpiar gives the goals back their -1, and only the person's crew stays active.
        Assert.Equal([-1, -1], goals.Select(static goal => goal.CrewID));
        Assert.Equal([3], KZNetUtils.GetActiveCrewIDs());
    }
}

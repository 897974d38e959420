/*
 * Plays football matches on a test pitch and checks the ball, the goals, the overtime and how wins
 * pass between crews and sides. Most tests begin with KickOff, which takes one crew number per
 * player and optionally the length of play and the wins needed. They then score or place the ball
 * and wait for a match state. For a stage, crews are gathered into two sides, 0 on the negative X
 * half and 1 on the other, and get their own numbers back afterwards.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.View.UI;
using Voriz;
using static KZ.Game.GameManagerNew;
using static KZ.NetworkedInput.InputState;

namespace Tests.game.rules;

public sealed class FootballTests : PitchTest
{
    [Theory]
    [InlineData(INPUT_KICK, 0.62f, 0.4f, 6)]
    [InlineData(INPUT_DUCK, 0.85f, 1.15f, 7)]
    public void A_kick_and_a_header_send_the_ball_ahead_and_up(string button, float ahead, float height, float leastRise)
    {
        KickOff([0, 1]);
        var player = Bruiser(0);
        // The header's ball, at 1.15, hangs without gravity so that it is still at head height
        // when the button takes effect. The kick's ball at 0.4 keeps its weight.
        BallBody.UsesGravity = height < 1;
        PutBall((player.bodyHandeler.Hips.Position + Vector3.UnitX * ahead) with { Y = height });
        player.inputHandler!.SetDigitalInput(button, true);
        Steps(3);
        player.inputHandler.SetDigitalInput(button, false);
        // The row's rise is eased by 1.5, so a kick has to pass 4.5 and a header 5.5 within 0.6
        // seconds.
        Until(() => BallBody.Velocity.X > 7 && BallBody.Velocity.Y > leastRise - 1.5f, 0.6);
    }

    [Fact]
    public void Who_walks_behind_the_ball_can_kick_it()
    {
        KickOff([0, 1]);
        var player = Bruiser(0);
        Put(player, -6, 0);
        PutBall(new Vector3(-4.5f, 0.4f, 0));
        player.inputHandler!.SetAnalogueInput(INPUT_HORIZONTAL_MOVEMENT, 1);
        // The player walks into the ball and pushes it along, so the kick meets a ball in motion
        // and not one placed at its foot.
        Seconds(1.6);
        player.inputHandler.SetDigitalInput(INPUT_KICK, true);
        Steps(5);
        player.inputHandler.SetDigitalInput(INPUT_KICK, false);
        Until(() => BallBody.Velocity is { X: > 7, Y: > 3 }, 0.6);
    }

    [Fact]
    public void The_ball_follows_who_dribbles_but_not_a_sleeper()
    {
        KickOff([0, 1]);
        var player = Bruiser(0);
        Assert.True(Pull() > 0.9f);
        player.statusHandeler.healthDamage = 150;
        Until(() => player.actorState == Actor.ActorState.Unconscious, 1);
        // The ball spends two steps out of reach, so the second measurement does not begin from
        // the first.
        PutBall(new Vector3(5, 0.4f, 0));
        Steps(2);
        Assert.True(Pull() < 0.1f);

        float Pull()
        {
            PutBall(player.bodyHandeler.Hips.Position + new Vector3(0.3f, 0, 1.15f));
            Steps(3);
            // The ball lies on the positive Z side of the player, so a speed towards the player is
            // negative and is turned round here.
            return -BallBody.Velocity.Z;
        }
    }

    [Fact]
    public void A_goal_counts_once_stops_the_clock_and_a_new_ball_comes_after_three_seconds()
    {
        KickOff([0, 1], seconds: 2);
        ScoreAgainst(1);
        Assert.Equal(InteractableObject.Damage.Default, Ball.Get<InteractableObject>()!.damageModifier);
        // This is longer than the whole 2 seconds of play, so a state that is still Active shows
        // that the clock stood still. It is also just short of the 3 second wait, which catches
        // the new ball while it is small.
        Seconds(2.8);
        Assert.Equal([1, 0], Goals);
        Assert.Equal((GameState.Active, InteractableObject.Damage.Punch),
            (Match.CurrentState, Ball.Get<InteractableObject>()!.damageModifier));
        Assert.InRange(Ball.Transform.LocalScale.X, 0.01f, 0.2f);

        UntilInPlay();
        Assert.True(Vector3.Distance(Ball.Position, Vector3.UnitY) < 0.1f);
        Assert.Equal((Vector3.One, Football.PlayMass, true), (Ball.Transform.LocalScale, BallBody.Mass, BallBody.UsesGravity));

        // An equaliser after the final whistle is too late.
        UntilState(GameState.PostGame);
        // This is beyond the goal of side 0, so it would have made the score 1-1 had play still
        // been on.
        PutBall(new Vector3(-Pitch.HalfLength - 1, 1, 0));
        UntilState(GameState.DisplayingScores);
        Assert.Equal(["<GAME_WINNER:<COLOUR_RED>>"], Banners);
        Assert.Equal([1, 0], Wins);
    }

    [Fact]
    public void The_scores_stand_on_the_side_of_their_goals_whoever_joined_first()
    {
        // The first player belongs to crew 1, so a strip ordered by joining would show "0" first.
        KickOff([1, 0]);
        ScoreAgainst(1);
        Steps(3);
        var strip = Find.All<ScoreUIController>().Single().GameObject;
        Assert.Equal(["1", "0"], strip.GetAllInChildren<Label>().Where(static label => label.GameObject.Active).Select(static label => label.Text));
    }

    [Fact]
    public void A_ball_over_the_net_pops_without_a_goal_and_one_against_it_stays_in()
    {
        KickOff([0, 1]);
        // 24 directions 15 degrees apart cover the full circle of the net.
        foreach (var way in Enumerable.Range(0, 24).Select(static i => Vector3.Transform(Vector3.UnitZ, Maths.FromEuler(0, i * 15, 0))))
        {
            Physics.Ray(new Vector3(0, 3, 0), way, out var net, 20);
            // Top speed from 1.5 units away is the hardest case for the collision: the ball could
            // pass through the net between two steps.
            PutBall(net.Point - way * 1.5f, way * Football.Fastest);
            Steps(10);
            Assert.False(Ball.HasPopped, $"against the net at {net.Point}");
            // Two units above the point that was hit, a slow ball clears the net and must pop
            // outside. The wait for a new ball then readies the next direction.
            PutBall(net.Point - way + Vector3.UnitY * 2, way * 6);
            Until(static () => Ball.HasPopped, 1);
            UntilInPlay();
        }
        Assert.Equal([0, 0], Goals);
    }

    [Fact]
    public void A_tie_goes_on_with_a_golden_ball_until_the_next_goal()
    {
        KickOff([0, 1], seconds: 1);
        // With the score level, the end of time pops the ball instead of ending the match. The 8
        // seconds cover the announcement and the arrival of the golden ball.
        Until(static () => Ball.HasPopped);
        Seconds(8);
        Assert.Equal(GameState.Active, Match.CurrentState);
        Assert.Same(Ball.overtimeMaterial, Ball.Get<MeshRenderer>()!.SharedMaterial);

        ScoreAgainst(0);
        UntilState(GameState.DisplayingScores, 4);
        Assert.Equal(["<GAMEMODE_FOOTBALL_TIME_UP>", "<GAMEMODE_FOOTBALL_OVERTIME>", "<GAME_WINNER:<COLOUR_BLUE>>"], Banners);
        Assert.Equal([0, 1], Wins);
        // The deciding goal brings no further ball.
        Assert.True(Ball.HasPopped);
    }

    [Theory]
    [InlineData(new[] { 4, 1 }, new[] { 0, 1 })]
    [InlineData(new[] { 0, 5, 5 }, new[] { 0, 1, 1 })]
    [InlineData(new[] { 2, 3, 4, 3 }, new[] { 1, 0, 1, 0 })]
    [InlineData(new[] { 6 }, new[] { 0 })]
    public void Any_crews_play_for_the_two_goals_and_take_their_wins_home(int[] crews, int[] sides)
    {
        KickOff(crews, seconds: 2, wins: 2);
        var people = Records.Take(crews.Length).ToList();
        // A single player plays for the nearer goal.
        if (crews.Length == 1) sides = [Bruiser(0).bodyHandeler.Hips.Position.X < 0 ? 0 : 1];
        Assert.Equal(sides, people.Select(static player => player.CrewId));
        Assert.All(people, static player =>
            Assert.Equal(player.CrewId == 0, KZNetUtils.GetActor(player)!.bodyHandeler.Hips.Position.X < 0));

        // The goal goes against the other side, so the first player's side wins the stage.
        ScoreAgainst(1 - sides[0]);
        UntilState(GameState.ServerChangingScene);
        Assert.Equal(crews, Records.Select(static player => player.CrewId));
        Assert.Equal(crews.Distinct().Order(), KZNetUtils.GetActiveCrewIDs().Order());
        // Every crew on the winning side gets the win. With crews 2, 3, 4, 3 on sides 1, 0, 1, 0
        // the scores are 1, 0, 1, 0: crews 2 and 4 both gain, and crew 3 does not.
        Assert.Equal(sides.Select(side => side == sides[0] ? 1 : 0), crews.Select(KZNetUtils.GetCrewPlaylistScore));

        UntilInPlay();
        // The first player may have changed sides, so the goal is chosen by the present crew
        // number. This second win completes the cup.
        ScoreAgainst(1 - Records[0].CrewId);
        UntilMenu();
    }

    [Fact]
    public void A_cup_that_begins_again_finds_nobody_with_old_wins_also_after_a_change_of_sides()
    {
        KickOff([4, 1], seconds: 1, wins: 2);
        Match.RotationConfig!.RestartOnCompletion = true;
        // Two stage wins for the first player finish the cup, which then starts over. The side is
        // read anew each time, since it may differ between stages.
        for (var stage = 0; stage < 2; stage++)
        {
            UntilInPlay();
            ScoreAgainst(1 - Records[0].CrewId);
            UntilState(GameState.ServerChangingScene);
        }
        Assert.Equal([0, 0], Wins);
    }

    [Fact]
    public void Nobody_takes_home_the_wins_of_a_partner()
    {
        KickOff([0, 1, 2, 3], seconds: 1, wins: 5);
        Match.OnRestart();
        UntilState(GameState.ServerChangingScene);
        // The scores are set between stages, while the players bear their own crew numbers.
        KZNetUtils.SetCrewPlaylistScore(2, 2);
        KZNetUtils.SetCrewPlaylistScore(3, 1);
        UntilInPlay();
        // Crews 0 and 2 share a side that shows 2, and crews 1 and 3 one that shows 1.
        Assert.Equal([2, 1], Wins);
        ScoreAgainst(1);
        UntilState(GameState.ServerChangingScene);
        // The winning partners gain one each on their own scores: crew 0 goes from 0 to 1 and crew
        // 2 from 2 to 3. Crew 0 does not take over the 2 shown for its side.
        Assert.Equal([1, 0, 3, 1], Wins);
    }

    [Fact]
    public void A_single_crew_of_eight_finds_room_and_its_own_goal_scores_for_nobody()
    {
        KickOff(new int[8]);
        Assert.Equal(8, Actor.CachedActors.Count);
        // Single finds exactly one actor within a distance of 1, which is the actor itself, so no
        // two spawned on top of each other.
        Assert.All(Actor.CachedActors, static one => Assert.Single(Actor.CachedActors,
            other => Vector3.Distance(one.Transform.Position, other.Transform.Position) < 1));
        ScoreAgainst(0);
        UntilInPlay();
        ScoreAgainst(1);
        // With a single crew there is one score. The first ball went into that crew's own goal and
        // left no trace in it.
        Assert.Equal([1], Goals);
    }

    [Fact]
    public void A_side_whose_rivals_have_left_wins_when_the_time_is_up()
    {
        KickOff([0, 1], seconds: 2);
        // No goal is scored in this match, so the win rests on the rivals' absence alone.
        KZNetUtils.RemoveBruiserFromCrew(Records[1]);
        UntilState(GameState.DisplayingScores, 10);
        Assert.Equal([1], Wins);
    }

    [Fact]
    public void A_stage_without_goals_is_a_draw()
    {
        Expect("Football cannot initialise");
        // The game is started by hand, as this stage is not the pitch.
        LocalGame.EnterMany(2);
        LocalGame.Start(Arena.Key, GameModeEnum.Football);
        Listen();
        UntilState(GameState.DisplayingScores);
        Assert.Equal(["<GAME_DRAW>"], Banners);
    }

    [Theory]
    [InlineData(2.5)]
    [InlineData(6.5)]
    public void A_restart_silences_the_old_kick_off_and_overtime(double after)
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(Pitch.Key, GameModeEnum.Football, seconds: 1);
        UntilState(GameState.Active);
        Seconds(after);
        Match.OnRestart();
        Steps(2);
        // Listening starts after the restart, so a banner from the old match shows up only if
        // something of it is still running.
        Listen();
        UntilState(GameState.Active);
        Seconds(4);
        Bruiser(0).inputHandler!.SetDigitalInput(INPUT_LIFT, true);
        // The button was just pressed but reads as false, so the new kick-off still holds the
        // players back. A leftover of the old one would have released them early.
        Assert.False(Bruiser(0).inputHandler!.GetDigitalInput(INPUT_LIFT));
        UntilInPlay();
        Steps(2);
        // One clean countdown, with no doubled numbers and no overtime banner from before.
        Assert.Equal(["<NUMBER_3>", "<NUMBER_2>", "<NUMBER_1>", "<NUMBER_0>"], Banners);
    }

    [Fact]
    public void A_new_ball_is_taken_out_of_the_hands_that_held_the_old_one()
    {
        KickOff([0, 1]);
        var (input, body) = (Bruiser(0).inputHandler!, Bruiser(0).bodyHandeler);
        PutBall(body.Hips.Position + Vector3.UnitX * 0.8f);
        input.SetDigitalInput(INPUT_GRAB_LEFT, true);
        Until(() => body.leftGrabRigidbody == BallBody, 3);
        Ball.ResetBall(overtime: false);
        // Checked without a step in between: the reset itself has to break the grip.
        Assert.True(body.leftGrabJoint == null);
    }
}

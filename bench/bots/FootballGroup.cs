/*
 * Plays ten seeded football matches one after another, each in its own engine, and judges them by
 * goals, lost balls, kicks and standstills. Play steps through a match and compares the state
 * before and after each frame to detect events; Run adds up the resulting records. Nobody steers
 * the player's own bruiser.
 */
using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using Voriz;

namespace Bench;

/// <summary>Ten matches of four minutes in which seven bots play and the player does nothing.</summary>
sealed class FootballGroup : Group
{
    const int Matches = 10, Minutes = 4;

    readonly record struct Match(int First, int Second, int Pops, int Kicks, int Shots, double LongestRest, int Escaped, double Bytes);

    public override string Name => "football";

    public override void Run()
    {
        // ToList plays all matches here, once; without it each figure below would play them again.
        var matches = Enumerable.Range(1, Matches).Select(Play).ToList();
        Console.WriteLine("  " + string.Join("  ", matches.Select(static match => $"{match.First}:{match.Second}")));
        Figure("matches with at least four goals", matches.Count(static match => match.First + match.Second >= 4), "of 10", least: 9);
        Figure("matches in which each side scored", matches.Count(static match => match.First > 0 && match.Second > 0), "of 10", least: 8);
        Figure("goals", matches.Average(static match => match.First + match.Second) / Minutes, "a minute");
        // A goal pops the ball too, so goals are taken off: 9 pops at 3:2 leave 4 balls out, which
        // is 1 a minute.
        Figure("balls out", matches.Average(static match => match.Pops - match.First - match.Second) / Minutes, "a minute", 2);
        // Divides the totals, so a match with many kicks weighs more than one with few.
        Figure("kicks that sent the ball flying", 100.0 * matches.Sum(static match => match.Shots) / matches.Sum(static match =>
            match.Kicks), "%");
        Figure("longest time of the ball within a metre", matches.Max(static match => match.LongestRest), "seconds", 10);
        Figure("bruisers outside the fence", matches.Sum(static match => match.Escaped), "at the end", 0);
        Figure("allocated in the median step", matches.Max(static match => match.Bytes), "bytes", 0);
    }

    static Match Play(int seed)
    {
        Dice.StartRun(seed);
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        GameStart.StepUntil(static () => GameStart.Done);
        LocalGame.Start(Pitch.Key, GameModeEnum.Football, seconds: 3600);
        GameStart.StepUntil(static () => KZFutbolBots.Modo is { BallInPlay: true }, 60);

        var ball = Football.Current!;
        var body = Football.Current!.Get<Body>()!;
        int pops = 0, kicks = 0, shots = 0, kicking = 0;
        double rest = 0, longest = 0;
        var place = ball.Position;
        var bytes = new List<double>();
        // The clock stands still while the ball is popped, so each match has four minutes with a
        // live ball, however long the pauses are.
        for (var played = 0.0; played < Minutes * 60; played += ball.HasPopped ? 0 : Clock.Step)
        {
            var popped = ball.HasPopped;
            var velocity = body.Velocity;
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            Engine.Frame(Clock.Step);
            bytes.Add(GC.GetAllocatedBytesForCurrentThread() - allocated);

            var now = Actor.CachedActors.Count(static actor => actor.controlHandeler.leftKick || actor.controlHandeler.rightKick);
            // Only a rise counts, since a kick lasts several steps: from 1 to 3 kicking bruisers
            // adds 2, and a fall back to 1 adds nothing.
            kicks += Math.Max(now - kicking, 0);
            kicking = now;
            // The last condition keeps out bounces: a ball that falls at 5 and springs up at 4
            // changes by 9 with no help from a foot.
            if (now > 0 && !popped && body.Velocity.Y - velocity.Y > 4.5f && (body.Velocity - velocity).Length() > 8 && velocity.Y > -2)
                shots++;
            if (ball.HasPopped && !popped) pops++;
            rest += Clock.Step;
            // The place moves along only when the ball is over a metre away from it, so rolling to
            // and fro nearby still counts as rest. A popped ball starts the time anew.
            if (popped || Vector3.Distance(place, ball.Position) > 1)
            {
                rest = 0;
                place = ball.Position;
            }
            longest = Math.Max(longest, rest);
        }
        // Absolute values fold all four sides into one. Within the goal's width the limit lies
        // deeper by the goal's depth, so a bruiser in the goal is not outside.
        var escaped = Actor.CachedActors.Select(static actor => Vector3.Abs(actor.bodyHandeler.Hips.Position))
            .Count(static at => at.Z > Pitch.HalfWidth || at.X > Pitch.HalfLength + (at.Z < Pitch.GoalWidth / 2 ? Pitch.GoalDepth : 0));
        var match = new Match(KZNetUtils.GetCrewMapScore(0), KZNetUtils.GetCrewMapScore(1), pops, kicks, shots, longest, escaped,
            bytes.Order().ElementAt(bytes.Count / 2));
        Engine.Close();
        return match;
    }
}

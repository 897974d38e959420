/*
 * Keeps a set of human players seen swimming and scores each swim once: 1 for getting out, 0 for
 * dying. The sum over the count is thus the share saved, so three out and one dead reads "3 of 4".
 */
using KZ.Content;
using Voriz;

namespace KZ.Tour;

/// <summary>How many of those who fall into the water get out again.</summary>
sealed class SwimmersSaved : Check
{
    const string Out = "swimmers get out";

    readonly HashSet<Life> swimmers = [];

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan.Stage is Trawler.Key or Buoy.Key;

    public override void Step(Line line)
    {
        foreach (var life in line.Living.Where(life => line.InRound && !life.IsComputer))
        {
            // Remove comes last, so only a recorded swimmer standing above 0.6 is scored and
            // forgotten.
            if (life.Actor.actorState == Actor.ActorState.Swim) swimmers.Add(life);
            else if (life.Actor.controlHandeler.onGround && life.Place.Y > 0.6f && swimmers.Remove(life)) line.Tally.Add(Out, 1);
        }
    }

    public override void Died(Line line, Life life)
    {
        if (swimmers.Remove(life)) line.Tally.Add(Out, 0);
    }

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Sum(Out)} of {tally.Count(Out)} {Out}";
}

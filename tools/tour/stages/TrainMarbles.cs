/*
 * Lists the marbles when a round begins, inactive ones included, because a marble counts as
 * falling once it is active.
 */
using KZ.Content;

namespace KZ.Tour;

/// <summary>The second half of the train's joke.</summary>
sealed class TrainMarbles() : StageCount(CircusTrain.Key, "marbles fall")
{
    List<BoulderTracker> marbles = [];

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        marbles = Find.All<BoulderTracker>(inactive: true);
    }

    public override void Step(Line line)
    {
        if (marbles.Exists(static marble => marble.Active)) Happened();
    }
}

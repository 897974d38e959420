using KZ.NetworkedInput;

namespace KZ.Tour;

/// <summary>Without an enemy a pilot cheers, strolls about, and in the end walks off the stage: that ends a practice round.</summary>
sealed class Strolling : Habit
{
    const float Cheers = 3, Bored = 20;

    double since, last = double.NegativeInfinity, nextTurn;
    Vector3 way;
    Vector3? drop;

    public override Rank Urgency => Rank.Leisure;

    public override bool Act(Pilot pilot)
    {
        // A fall or a climb does not begin the stroll anew, but a fight does.
        if (Clock.Now - last > Cheers) since = Clock.Now;
        last = Clock.Now;
        if (Clock.Now - since < Cheers)
        {
            pilot.Hold(InputState.INPUT_LIFT);
            return true;
        }
        if (Clock.Now >= nextTurn)
        {
            way = Maths.Direction(pilot.Dice.Direction() with { Y = 0 });
            drop = Clock.Now - since > Bored ? Ground.NearestDrop(pilot.Place) : null;
            nextTurn = Clock.Now + (drop is null ? 2 : 6);
            if (drop is { } edge) way = Maths.Direction(edge - pilot.Place);
        }
        pilot.Walk(pilot.Place + way * 2, run: drop is not null, mindEdges: drop is null);
        return true;
    }
}

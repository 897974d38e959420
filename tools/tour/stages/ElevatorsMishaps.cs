using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke of the lifts: gravity turns, or a cable snaps.</summary>
sealed class ElevatorsMishaps() : StageCount(Elevators.Key, "a jolt or a snap")
{
    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        foreach (var cable in Find.All<Chain>()) cable.Snapped += _ => Happened();
    }

    public override void Step(Line line)
    {
        if (Physics.Gravity.Y > 0) Happened();
    }
}

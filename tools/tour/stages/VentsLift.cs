using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke of the vents: the wind holds somebody a metre and a half above the bridge.</summary>
sealed class VentsLift() : StageCount(Vents.Key, "a lift")
{
    /// <summary>Steps for which somebody must be up there: no jump lasts so long.</summary>
    const int Hovering = 50;

    int steps;

    public override void Step(Line line)
    {
        steps = line.Living.Any(static life => life.Place is { Y: > Vents.Top + 1.9f, X: > 2.1f and < 7.9f or < -2.1f and > -7.9f })
            ? steps + 1 : 0;
        if (steps >= Hovering) Happened();
    }
}

using KZ.Content;
using KZ.Game.Tool;

namespace KZ.Tour;

/// <summary>Shows that the seeds have seen both day and night.</summary>
sealed class Nights() : StageCount(Billboard.Key, "night")
{
    public override bool Suits(MatchPlan plan) => plan is { Stage: Billboard.Key or Trucks.Key, HasRounds: true };

    public override void Step(Line line)
    {
        if (KZNightMode.CurrentIsNight) Happened();
    }
}

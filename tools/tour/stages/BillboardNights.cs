using KZ.Content;
using KZ.Game.Tool;

namespace KZ.Tour;

/// <summary>Shows that the seeds have seen both day and night.</summary>
sealed class BillboardNights() : StageCount(Billboard.Key, "night")
{
    public override void Step(Line line)
    {
        if (KZNightMode.CurrentIsNight) Happened();
    }
}

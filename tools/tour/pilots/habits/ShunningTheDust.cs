using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Under the bed no pilot follows an enemy into the dust or a tube.</summary>
sealed class ShunningTheDust : Habit
{
    const float Margin = 1;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Subway.Key;

    public override bool Act(Pilot pilot)
    {
        var place = pilot.Place;
        var (isInDust, isInTube) = (MathF.Abs(place.X) > Subway.Drifts - Margin, place.Z > Subway.Portal - Margin);
        if (pilot.Load != null || !isInDust && !isInTube) return false;
        pilot.Walk(isInTube ? place with { Z = 0 } : place with { X = 0 });
        return true;
    }
}

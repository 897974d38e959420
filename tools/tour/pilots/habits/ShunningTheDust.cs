using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Under the bed no pilot follows an enemy into the dust.</summary>
sealed class ShunningTheDust : Habit
{
    const float Margin = 1;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Subway.Key;

    public override bool Act(Pilot pilot)
    {
        if (pilot.Load != null || MathF.Abs(pilot.Place.X) < Subway.Drifts - Margin) return false;
        pilot.Walk(pilot.Place with { X = 0 });
        return true;
    }
}

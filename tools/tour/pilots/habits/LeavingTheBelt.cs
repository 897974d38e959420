using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Like a player, a pilot steps off the belt that leads into the oven; with a load it rides on for a while, and leaves that.</summary>
sealed class LeavingTheBelt : Habit
{
    const float Beside = 1.9f, SideBeltsEnd = 1.2f, DeliversAt = 2.4f;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Incinerator.Key;

    public override bool Act(Pilot pilot)
    {
        var at = pilot.Place;
        if (MathF.Abs(at.X) > Beside || at.Y > 2 || at.Z < (pilot.Load != null ? DeliversAt : SideBeltsEnd)) return false;

        pilot.Walk(at + new Vector3(at.X < 0 ? -2 : 2, 0, at.Z > 4.5f ? -4 : -1));
        return true;
    }
}

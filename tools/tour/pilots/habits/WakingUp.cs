using KZ.NetworkedInput;

namespace KZ.Tour;

/// <summary>Knocked out, a pilot hammers the buttons.</summary>
sealed class WakingUp : Habit
{
    public override Rank Urgency => Rank.Reflex;

    public override bool Act(Pilot pilot)
    {
        if (pilot.Actor.IsLimp) pilot.Tap(InputState.INPUT_KICK);
        return pilot.Actor.IsLimp;
    }
}

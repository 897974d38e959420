using KZ.Content;
using KZ.Gamemodes;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

/// <summary>Like a player, a pilot sees two signs in three coming: it ducks under a board, and jumps over a bar.</summary>
public sealed class DodgingSigns : Habit
{
    /// <summary>Seconds before a sign at which it stops fighting, and presses the jump; and after it, when it goes on.</summary>
    const float Notices = 1, Jumps = 0.5f, Passed = -0.2f;

    List<Gantry>? signs;
    bool? heeds;

    /// <summary>The share of signs that it sees.</summary>
    public float Attention { get; init; } = 2 / 3f;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Trucks.Key;

    public override bool Act(Pilot pilot)
    {
        foreach (var sign in signs ??= Find.All<Gantry>())
        {
            if (sign == null || sign.SecondsTo(pilot.Place) is not (> Passed and < Notices and var left)
                || !sign.Sweeps(pilot.Place)) continue;
            if (!(heeds ??= pilot.Dice.Chance(Attention))) return false;

            if (!sign.IsLow) pilot.Hold(INPUT_DUCK);
            else if (left is < Jumps and >= Jumps - Pilot.Tick) pilot.Hold(INPUT_JUMP);
            return true;
        }
        heeds = null;
        return false;
    }
}

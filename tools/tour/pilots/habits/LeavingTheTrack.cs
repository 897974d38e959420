using KZ.Content;
using KZ.Gamemodes;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

/// <summary>Like a player, a pilot drops everything when the signal of its track shows, and scrambles up the nearer platform.</summary>
sealed class LeavingTheTrack : Habit
{
    List<TrackSignal>? signals;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Subway.Key;

    public override bool Act(Pilot pilot)
    {
        foreach (var signal in signals ??= Find.All<TrackSignal>())
        {
            if (signal == null || !signal.Shows) continue;
            var aside = pilot.Place.X - signal.Transform.Position.X;
            if (MathF.Abs(aside) > (Subway.Kerb - Subway.Island) / 2 + 0.2f || pilot.Place.Y > 1.5f) continue;

            pilot.Walk(pilot.Place + Vector3.UnitX * MathF.CopySign(2, aside));
            if (MathF.Abs(aside) < 0.7f) return true;
            if (pilot.OnGround) pilot.Tap(INPUT_JUMP);
            pilot.Grab();
            return true;
        }
        return false;
    }
}
